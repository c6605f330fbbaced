/*
 * Supplies the sleep reports of a pillow, night by night and summed up over a period. `nightOf`
 * prefers a report that was put into `state.nights` and otherwise has `madeNight` invent one from
 * chances fixed by pillow and day, so nothing invented needs storing. `periodOf` gathers its
 * nights through `nightOf`, so both views agree. Days come in as milliseconds, while the times
 * inside a report are seconds.
 */
import { sum } from '../src/core/numbers.ts';
import type { DaySleepReport, PeriodSleepReport, SleepBin, SleepSegment } from '../src/core/records/sleep.ts';
import { clockAt, DAY, HOUR, startOf, startsFrom } from './china-time.ts';
import { currentTime } from './clock.ts';
import { chanceOf } from './socket-use.ts';
import type { CloudState } from './state.ts';

/**
 * Limits only the invented nights; one put in by hand is found at any age.
 */
const KEPT_NIGHTS = 120;
/** In seconds, like all times of a report. */
const MINUTE = 60;
const BIN = 10 * MINUTE;
/**
 * Statuses 5 and 6 also occur among the segments, but count towards none of these four stages.
 */
const [DEEP, LIGHT, REM, AWAKE] = [1, 2, 3, 4];

const dateOf = (time: number) => clockAt(time).toISOString().slice(0, 10);
/**
 * An empty list gives 0 rather than NaN.
 */
const average = (values: number[]) => (values.length ? Math.round(sum(values) / values.length) : 0);
const total = (bins: SleepBin[] = []) => sum(bins.map(({ value }) => value));

/** Gives a pillow this report for the night that begins on a day such as "2026-03-09"; null leaves it without one. */
export function pillowReports(
  state: CloudState,
  mac: string,
  date: string,
  report: DaySleepReport | null,
): void {
  state.nights[`${mac} ${date}`] = report;
}

/** The report of the night that begins on the day that begins then. */
export function nightOf(state: CloudState, mac: string, day: number): DaySleepReport | undefined {
  const given = state.nights[`${mac} ${dateOf(day)}`];
  // Null and undefined differ here: a stored null ends the search without a report, a missing
  // entry goes on to an invented night.
  if (given !== undefined) return given ?? undefined;
  // In whole days: 1 is the night that began yesterday, and 0, the coming one, has no report yet.
  const age = (startOf(dateOf(currentTime())) - day) / DAY;
  // Last night is what the pillow's page opens with, so nobody was away then.
  const wasAway = age > 1 && chanceOf(mac, day, 'away') <= 0.1;
  return age >= 1 && age <= KEPT_NIGHTS && !wasAway ? madeNight(mac, day) : undefined;
}

/** Always the same for the same pillow and day. A better night has more deep sleep, and is quieter. */
export function madeNight(mac: string, day: number): DaySleepReport {
  // Numbers the draws, so each gets its own chance. The order of the calls is thus part of the
  // result: a draw added or moved changes everything drawn after it.
  let drawn = 0;
  const between = (least: number, most: number) =>
    Math.round(least + (most - least) * chanceOf(mac, day, drawn++));
  const score = between(60, 97);
  // From 0.075 at a score of 97 up to 1 at a score of 60.
  const unrest = (100 - score) / 40;

  // Between 21:40 and 23:20, turned from milliseconds into seconds.
  const bedtime = (day + 22 * HOUR) / 1000 + between(-20, 80) * MINUTE;
  const segments: SleepSegment[] = [];
  const pass = (status: number, minutes: number) => {
    // Each segment starts where the one before ended, which leaves no gaps or overlaps.
    const start = segments.at(-1)?.end ?? bedtime;
    segments.push({ status, start, end: start + minutes * MINUTE });
  };
  pass(5, 2);
  pass(AWAKE, between(8, 15 + 25 * unrest));
  const asleep = segments.at(-1)!.end;
  for (let cycle = 0; cycle < 5; cycle++) {
    pass(LIGHT, between(18, 32));
    // Deep sleep shrinks with each cycle while REM grows. The shortest possible is 28 - 12 - 14 =
    // 2 minutes, so the length stays positive.
    pass(DEEP, between(28, 42) - 3 * cycle - Math.round(14 * unrest));
    pass(LIGHT, between(14, 28));
    pass(REM, between(8, 16) + 3 * cycle);
    // With a score of 80, unrest is 0.5 and about one cycle in four is followed by waking. The
    // last cycle never is, so sleep ends with REM.
    if (cycle === 4 || between(0, 100) > 50 * unrest) continue;
    pass(AWAKE, between(4, 12));
    pass(6, between(2, 5));
  }
  // Taken before the last waking segment is added, so `sleep_data` runs on past `time_end`.
  const end = segments.at(-1)!.end;
  pass(AWAKE, between(3, 10));

  const minutesOf = (...stages: number[]) =>
    sum(segments.filter(({ status }) => stages.includes(status)).map((one) => one.end - one.start)) / MINUTE;
  // Shares are of the four stages only, and are rounded one by one, so they may not add up to
  // exactly 100.
  const summary = (stage: number) => ({
    value: minutesOf(stage),
    percentage: Math.round((100 * minutesOf(stage)) / minutesOf(DEEP, LIGHT, REM, AWAKE)),
  });
  // The count is rounded up: 425 minutes of sleep give 43 bins, the last reaching past the end. A
  // quiet bin takes one draw and any other two.
  const bins = (percent: number, most: number) =>
    startsFrom(asleep, Math.ceil((end - asleep) / BIN), BIN).map((time) => ({
      time,
      value: between(0, 100) < percent ? between(1, most) : 0,
    }));
  // Whole clock hours touched by the sleep: from 22:50 to 06:10 gives nine entries, 22 to 6.
  // `asleep` is in seconds, but `HOUR` is in milliseconds.
  const firstHour = Math.floor(asleep / 3600);
  const hours = startsFrom(firstHour * HOUR, Math.floor(end / 3600) - firstHour + 1, HOUR);
  // The sine is 0 at the first hour and near 1 halfway, so the rate dips by about `sway` in the
  // middle of the night.
  const rates = (usual: number, sway: number) => ({
    time: hours.map((hour) => clockAt(hour).getUTCHours()),
    num: hours.map(
      (_, index) =>
        between(usual, usual + sway) - Math.round(sway * Math.sin((Math.PI * index) / hours.length)),
    ),
  });
  const [heart, breath] = [rates(between(56, 66), 9), rates(between(14, 17), 3)];
  // About a quarter of the nights have no snoring at all, which leaves `snore` empty too.
  const snores = between(0, 100) < 25 ? [] : bins(15 + 25 * unrest, 25 + 45 * unrest);

  // The two `bins` calls below still draw, so swapping these fields would change their numbers.
  return {
    score,
    go_to_bed_time: bedtime,
    time_start: asleep,
    time_end: end,
    wake_up_time: end,
    sleep_data: segments,
    deep: summary(DEEP),
    light: summary(LIGHT),
    rem: summary(REM),
    awake: summary(AWAKE),
    snore_count: snores,
    snore: snores
      .filter(({ value }) => value > 24)
      .map(({ time, value }) => ({ time, value: Math.round(value / 4) })),
    body_move: bins(12 + 25 * unrest, 3 + 3 * unrest),
    body_revolve: bins(10 + 12 * unrest, 3),
    heart_beat: heart,
    heart_beat_avg: average(heart.num),
    breath,
    breath_avg: average(breath.num),
  };
}

/** What the nights of these days add up to; nothing when there is none. */
export function periodOf(state: CloudState, mac: string, days: number[]): PeriodSleepReport | undefined {
  // A night counts by the day on which it begins: Sunday's is a weekend night, Friday's is not.
  const nights = days.flatMap((day) => {
    const night = nightOf(state, mac, day);
    return night ? { ...night, date: dateOf(day), isWeekend: [0, 6].includes(clockAt(day).getUTCDay()) } : [];
  });
  if (!nights.length) return undefined;
  type Night = (typeof nights)[number];
  // Nights without an entry are left out, so the lists can differ in length; `date` tells which
  // night an entry belongs to.
  const list = <Entry>(entryOf: (night: Night) => Entry | undefined) =>
    nights.flatMap((night) => {
      const entry = entryOf(night);
      return entry ? { date: night.date, ...entry } : [];
    });
  // An undefined value drops the night from the average instead of counting as 0, which is how
  // workdays and weekends are kept apart.
  const mean = (valueOf: (night: Night) => number | undefined) =>
    average(nights.flatMap((night) => valueOf(night) ?? []));
  // Without the check, an empty list would give -Infinity and Infinity.
  const range = (rates: number[] = []) =>
    rates.length ? { max: Math.max(...rates), min: Math.min(...rates) } : undefined;
  return {
    scoreList: list(({ score }) => (score ? { score } : undefined)),
    sleepSpanList: list(({ time_start: start, wake_up_time: end }) =>
      start && end ? { start, end } : undefined,
    ),
    sleepPhaseList: list(({ sleep_data }) => sleep_data && { phaseList: sleep_data }),
    snoreList: list((night) => ({ snore: total(night.snore_count), intervene: total(night.snore) })),
    bodyActionList: list((night) => ({ move: total(night.body_move), revolve: total(night.body_revolve) })),
    heartRateList: list(({ heart_beat }) => range(heart_beat?.num)),
    breathRateList: list(({ breath }) => range(breath?.num)),
    avgScore: mean(({ score }) => score),
    workdayAvgScore: mean(({ score, isWeekend }) => (isWeekend ? undefined : score)),
    weekendAvgScore: mean(({ score, isWeekend }) => (isWeekend ? score : undefined)),
    avgSleepDurationInSeconds: mean(
      ({ deep, light, rem }) => MINUTE * sum([deep, light, rem].map((one) => one?.value ?? 0)),
    ),
    avgDeepInMinutes: mean(({ deep }) => deep?.value),
    avgSnoreCount: mean(({ snore_count }) => total(snore_count)),
    avgSnoreInterveneCount: mean(({ snore }) => total(snore)),
    avgHeartRate: mean(({ heart_beat_avg }) => heart_beat_avg),
    avgBreathRate: mean(({ breath_avg }) => breath_avg),
    avgBodyMoveCount: mean(({ body_move }) => total(body_move)),
    avgBodyRevolveCount: mean(({ body_revolve }) => total(body_revolve)),
  };
}
