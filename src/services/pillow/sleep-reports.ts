/*
 * Keeps one chosen date for each kind of period, asks for its report and holds the replies in
 * signals for the page. A choice takes effect at once, so the label follows a tap while the
 * request may still wait. Replies are checked against the choice when they arrive, so their order
 * does not matter. A held report stays until another of its kind is accepted, so what shows may
 * belong to an earlier choice and carries its own date. Call open first: the requests need the
 * pillow it sets.
 */
import { Injectable, computed, inject, signal } from '@angular/core';
import { addDays } from 'date-fns/addDays';
import { addMonths } from 'date-fns/addMonths';
import { addWeeks } from 'date-fns/addWeeks';
import { isSameDay } from 'date-fns/isSameDay';
import { lightFormat } from 'date-fns/lightFormat';
import { startOfDay } from 'date-fns/startOfDay';
import { startOfISOWeek } from 'date-fns/startOfISOWeek';
import { startOfMonth } from 'date-fns/startOfMonth';
import type { DaySleepReport, ReportInput, ReportType, SleepReportOf } from '../../core/records/sleep';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { type PillowAddress, SleepRequests, isRefused, reportIn } from './sleep-requests';

const ARROW_PAUSE = 300;

interface Period {
  add: (date: Date, count: number) => Date;
  label: (date: Date) => string;
  /** Where its tab leads. The night stays the one that was last chosen. */
  current?: (today: Date) => Date;
}

const sundayOf = (monday: Date) => addDays(monday, 6);
const dayLabel = (date: Date) => lightFormat(date, 'yyyy.MM.dd');

/**
 * A week is kept as its Monday and a month as its first day, and adding weeks or months keeps them
 * there. From a 31st, addMonths would have to shorten the date in a shorter month.
 */
const PERIODS: Record<ReportType, Period> = {
  DAY: { add: addDays, label: dayLabel },
  WEEK: {
    add: addWeeks,
    label: (monday) => `${dayLabel(monday)} - ${dayLabel(sundayOf(monday))}`,
    current: startOfISOWeek,
  },
  MONTH: { add: addMonths, label: (first) => lightFormat(first, 'yyyy.MM'), current: startOfMonth },
};

/** The night, week or month that the pillow's page has chosen, and the last report of each kind. The page provides it. */
@Injectable()
export class SleepReports {
  private readonly requests = inject(SleepRequests);
  private readonly logger = inject(Logger);
  private readonly timers = new Timers();
  private pillow!: PillowAddress;

  readonly segment = signal<ReportType>('DAY');
  /**
   * On Tuesday 10 March 2026 these are the 9th, Monday the 9th and the 1st. Dates are compared by
   * day, so a picked night may carry a time.
   */
  private readonly chosen = signal<Record<ReportType, Date>>({
    DAY: startOfDay(addDays(new Date(), -1)),
    WEEK: startOfISOWeek(new Date()),
    MONTH: startOfMonth(new Date()),
  });
  private readonly reports = signal<{ [T in ReportType]?: ReportInput<SleepReportOf[T]> }>({});
  /** Of each kind, the last period whose report was refused or lost. */
  private readonly missed = signal<{ [T in ReportType]?: Date }>({});
  /**
   * forNight is the later of the two nights: the report of the 8th is held with forNight the 9th.
   * If it arrives before the report of the 9th, it stays hidden until that one shows.
   */
  private readonly comparison = signal<{ forNight: Date; report?: DaySleepReport } | undefined>(undefined);

  readonly myDate = computed(() => this.chosen().DAY);
  readonly label = computed(() => PERIODS[this.segment()].label(this.chosen()[this.segment()]));
  readonly daySleepReport = computed(() => this.reports().DAY);
  private readonly week = computed(() => this.reports().WEEK);
  readonly weekSleepReport = computed(() => {
    const week = this.week();
    return week && { ...week, myDateEnd: sundayOf(week.date) };
  });
  readonly monthSleepReport = computed(() => this.reports().MONTH);
  /** Of the night before the one whose report shows, and of no other. */
  readonly yesterdayReport = computed(() => {
    const [shown, before] = [this.daySleepReport(), this.comparison()];
    return (shown && before && isSameDay(before.forNight, shown.date) && before.report) || null;
  });
  /** The report of the chosen period is still to come. */
  readonly isAwaited = computed(
    () => !this.hasFailed() && !this.holds(this.segment(), this.chosen()[this.segment()]),
  );
  /** Nobody knows whether the chosen period has a report. */
  readonly hasFailed = computed(() => {
    // A later success does not clear the mark, so a held report has to overrule it.
    const [missed, chosen] = [this.missed()[this.segment()], this.chosen()[this.segment()]];
    return !!missed && isSameDay(missed, chosen) && !this.holds(this.segment(), chosen);
  });

  open(pillow: PillowAddress): void {
    this.pillow = pillow;
    this.segmentChanged('DAY');
  }

  segmentChanged(type: ReportType): void {
    this.segment.set(type);
    // A night has no current date, so its tab returns to the night last chosen. The report is
    // asked for even if one is held, which shows meanwhile.
    this.load(type, this.choose(type, PERIODS[type].current?.(new Date()) ?? this.chosen()[type]));
  }

  /** Of quick taps on one arrow, only the last asks for its report. */
  step(by: -1 | 1): void {
    // Type and date are fixed at the tap, so a change of tab during the pause does not redirect
    // the request.
    const type = this.segment();
    const date = this.choose(type, PERIODS[type].add(this.chosen()[type], by));
    // Each direction has its own timer. A tap back and one forward both ask, and the reply for the
    // date that was left is dropped.
    this.timers.after(ARROW_PAUSE, () => this.load(type, date), `arrow ${by}`);
  }

  /**
   * An arrow function keeps its this when it is passed on as a callback. It asks for the chosen
   * report alone, without the night before.
   */
  readonly askAgain = (): Promise<void> => this.loadReport(this.segment(), this.chosen()[this.segment()]);

  /**
   * The tab stays as it is; only the night changes.
   */
  pickNight(night: Date): void {
    this.load('DAY', this.choose('DAY', night));
  }

  private choose(type: ReportType, date: Date): Date {
    this.chosen.update((chosen) => ({ ...chosen, [type]: date }));
    return date;
  }

  private load(type: ReportType, date: Date): void {
    // The two requests run side by side, so neither waits for the other or fails with it.
    void this.loadReport(type, date);
    if (type === 'DAY') void this.loadNightBefore(date);
  }

  private async loadReport(type: ReportType, date: Date): Promise<void> {
    const reply = await this.ask(type, date);
    // Compared with the choice of its own kind, not with the open tab, so a reply still counts
    // after a change of tab.
    if (!isSameDay(date, this.chosen()[type])) return;
    // No reply means that the request failed. A 201 is no refusal: it is stored below without
    // data, and the period then counts as answered.
    if (!reply || isRefused(reply)) return this.missed.update((missed) => ({ ...missed, [type]: date }));
    this.reports.update((reports) => ({ ...reports, [type]: { code: reply.code, data: reply.data, date } }));
  }

  private async loadNightBefore(forNight: Date): Promise<void> {
    const reply = await this.ask('DAY', addDays(forNight, -1));
    // A lost reply keeps the former comparison, which yesterdayReport shows only beside its own
    // night. A reply without data replaces it by one without a report.
    if (reply && isSameDay(forNight, this.myDate()))
      this.comparison.set({ forNight, report: reportIn(reply) });
  }

  private holds(type: ReportType, date: Date): boolean {
    const held = this.reports()[type];
    return !!held && isSameDay(held.date, date);
  }

  /**
   * A rejected request is logged and becomes undefined, so the callers test the reply instead of
   * catching.
   */
  private ask<T extends ReportType>(type: T, date: Date) {
    return this.requests
      .read(this.pillow, type, date)
      .catch((error) => void this.logger.warn('A sleep report was not read', String(error)));
  }
}
