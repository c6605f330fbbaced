/** 1 deep sleep, 2 light sleep, 3 REM, 4 awake; 5 and 6 occur too and are shown nowhere. Times are in seconds. */
export interface SleepSegment {
  status: number;
  start: number;
  end: number;
}

/** How often something happened in the ten minutes that begin at `time`, in seconds. */
export interface SleepBin {
  time: number;
  value: number;
}

/** A rate for each hour of the night; `time` holds the hours of the day, from 0 to 23. */
export interface HourlyRates {
  num?: number[];
  time?: number[];
}

export interface StageSummary {
  /** In minutes. */
  value: number;
  percentage: number;
}

/** One night on a pillow. Times are in seconds. */
export interface DaySleepReport {
  sleep_data?: SleepSegment[];
  /** The snores. */
  snore_count?: SleepBin[];
  /** The pillow's interventions against them. */
  snore?: SleepBin[];
  body_move?: SleepBin[];
  /** The turn-overs. */
  body_revolve?: SleepBin[];
  heart_beat?: HourlyRates;
  breath?: HourlyRates;
  go_to_bed_time?: number;
  /** Falling asleep. */
  time_start?: number;
  wake_up_time?: number;
  time_end?: number;
  score?: number;
  heart_beat_avg?: number;
  breath_avg?: number;
  deep?: StageSummary;
  light?: StageSummary;
  rem?: StageSummary;
  awake?: StageSummary;
}

/** An entry about the night that begins on a day, which is a text or milliseconds. */
export interface OfNight {
  date: string | number;
}

export interface DayScore extends OfNight {
  score: number;
}

export interface RateRange extends OfNight {
  max: number;
  min: number;
}

/** The nights of a week or a month. An average of 0 means none. */
export interface PeriodSleepReport {
  scoreList?: DayScore[];
  sleepSpanList?: (OfNight & { start: number; end: number })[];
  sleepPhaseList?: (OfNight & { phaseList?: SleepSegment[] })[];
  snoreList?: (OfNight & { snore: number; intervene: number })[];
  bodyActionList?: (OfNight & { move: number; revolve: number })[];
  heartRateList?: RateRange[];
  breathRateList?: RateRange[];
  avgScore?: number;
  workdayAvgScore?: number;
  weekendAvgScore?: number;
  avgSleepDurationInSeconds?: number;
  avgDeepInMinutes?: number;
  avgSnoreCount?: number;
  avgSnoreInterveneCount?: number;
  avgHeartRate?: number;
  avgBreathRate?: number;
  avgBodyMoveCount?: number;
  avgBodyRevolveCount?: number;
}

export interface SleepReportOf {
  DAY: DaySleepReport;
  WEEK: PeriodSleepReport;
  MONTH: PeriodSleepReport;
}
export type ReportType = keyof SleepReportOf;

export interface ReportReply<Report> {
  code?: string;
  data?: { report?: Report } | null;
}

/** What a report's view is handed: the reply, with the night or the first day of the period that it is about. */
export interface ReportInput<Report> extends ReportReply<Report> {
  date: Date;
}

export interface WeekInput extends ReportInput<PeriodSleepReport> {
  /** Its Sunday. */
  myDateEnd: Date;
}
