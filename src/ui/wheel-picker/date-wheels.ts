/*
 * Turns a date and its limits into three wheels, and a choice on them back into a date. Opening
 * and every later turn go through `wheelsAt`, which builds the wheels anew from left to right,
 * since each range depends on the values before it.
 */
import { clamp } from '../../core/numbers';
import { type TurnRule, type Wheel, type WheelChoice, choiceOf } from './wheels';

/** Year, month (1 to 12) and day. */
type Day = [number, number, number];

export interface DateLimits {
  earliest: Date;
  latest: Date;
}

/** The wheels of a date offer only days between the limits; a day beyond them becomes the nearest one. */
export function dateWheels(labels: readonly string[], limits: DateLimits, date: Date): Wheel[] {
  return wheelsAt(labels, dayOf(limits.earliest), dayOf(limits.latest), dayOf(date));
}

export function dateBy({ earliest, latest }: DateLimits): TurnRule {
  return (wheels) => {
    const labels = wheels.map(({ label }) => label);
    return wheelsAt(labels, dayOf(earliest), dayOf(latest), dayChosen(choiceOf(wheels)));
  };
}

export function dateChosen(choice: readonly WheelChoice[]): Date {
  const [year, month, day] = dayChosen(choice);
  return new Date(year, month - 1, day);
}

function wheelsAt(labels: readonly string[], earliest: Day, latest: Day, wanted: Day): Wheel[] {
  const chosen: number[] = [];
  return labels.map((label, index) => {
    // A limit binds a wheel only while all values before it equal the limit's own; for the year
    // nothing stands before, so both limits bind.
    const startsAt = chosen.every((value, before) => value === earliest[before]);
    const endsAt = chosen.every((value, before) => value === latest[before]);
    const first = startsAt ? earliest[index] : 1;
    const last = endsAt ? latest[index] : index === 1 ? 12 : daysIn(chosen[0], chosen[1]);
    // Clamped before it is pushed, so the next wheel's range follows the value really shown.
    const value = clamp(wanted[index], first, last);
    chosen.push(value);
    const entries = Array.from({ length: last - first + 1 }, (_, offset) => String(first + offset));
    return { label, entries, chosen: value - first };
  });
}

const dayOf = (date: Date): Day => [date.getFullYear(), date.getMonth() + 1, date.getDate()];
const dayChosen = (choice: readonly WheelChoice[]) => choice.map(({ text }) => Number(text)) as Day;
/**
 * Day 0 of the following month is the last of this one: (2020, 2) gives 29.
 */
const daysIn = (year: number, month: number) => new Date(year, month, 0).getDate();
