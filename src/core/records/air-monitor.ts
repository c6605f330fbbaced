import type { Flag } from './session';

/** One reading of today. */
export interface BoxReading {
  latest: number;
  max?: number | null;
  avg?: number | null;
}

/** `qp_pm100` is PM10. */
export type ReadingField = `qp_${'pm25' | 'co2' | 'temp' | 'humi' | 'tvoc' | 'pm100'}`;

export interface BoxToday extends Partial<Record<ReadingField | 'qp_cleanIndex', BoxReading | null>> {
  /** `status` is 1 while it charges. */
  battery?: { percentage?: number | null; status?: Flag | null } | null;
  /** Of the newest readings. */
  timestamp?: number;
}

export interface BoxLatestStatus {
  /** False when nothing is newer than the timestamp that was sent; nothing else is then. */
  hasChanged: boolean;
  remindFlg?: Flag;
  today?: BoxToday | null;
}

/** A point of a reading's history: an hour, a weekday from 1 (Monday) to 7, or a day of the month. */
export interface BoxIndexPoint {
  label: string;
  value?: number | null;
}

export interface BoxReportItem {
  /** Such as "202205". */
  yearMonth: string;
}

/** Each text holds the month's days from the first on, parted by commas, with "NULL" for a day without a value. */
export interface BoxReportDetail extends BoxReportItem {
  cleanIndex: number;
  valuesIndex?: string | null;
  valuesPm25?: string | null;
  valuesPm100?: string | null;
  valuesVoc?: string | null;
  valuesCo2?: string | null;
}
