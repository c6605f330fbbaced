/** One wheel of a picker. */
export interface Wheel {
  /** Its name for screen readers, also shown above it where the picker shows labels. */
  label: string;
  entries: readonly string[];
  /** The index of the chosen entry; -1 while there is none. */
  chosen: number;
}

export interface WheelChoice {
  index: number;
  /** Empty while nothing is chosen. */
  text: string;
}

/** Returns how the wheels stand after the user turned one of them. */
export type TurnRule = (wheels: readonly Wheel[], turned: number) => readonly Wheel[];

export function choiceOf(wheels: readonly Wheel[]): WheelChoice[] {
  return wheels.map(({ entries, chosen }) => ({ index: chosen, text: entries[chosen] ?? '' }));
}

/** What the next wheel offers, given the choices on the wheels before it. */
export type EntriesBelow = (chosen: readonly string[]) => readonly string[];

/**
 * Wheels of which each depends on the ones before it, such as provinces, cities and districts. Where no name is given,
 * nothing is chosen yet, unless there is nothing to choose.
 */
export function chainedWheels(
  labels: readonly string[],
  below: EntriesBelow,
  names: readonly string[] = [],
): Wheel[] {
  const chosen: string[] = [];
  return labels.map((label, index) => {
    const entries = chosen.length === index ? below(chosen) : [];
    const name = names[index] || (entries.length === 1 ? entries[0] : '');
    if (name) chosen.push(name);
    return { label, entries, chosen: entries.indexOf(name) };
  });
}

/** After a turn, the wheels behind it have to be chosen anew, except where there is nothing to choose. */
export function chainedBy(below: EntriesBelow): TurnRule {
  return (wheels, turned) => {
    const chosen = choiceOf(wheels.slice(0, turned + 1)).map(({ text }) => text);
    return wheels.map((wheel, index) => {
      if (index <= turned) return wheel;
      const entries = chosen.length === index ? below(chosen) : [];
      if (entries.length !== 1) return { ...wheel, entries, chosen: -1 };
      chosen.push(entries[0]);
      return { ...wheel, entries, chosen: 0 };
    });
  };
}
