import { Injectable, inject, signal } from '@angular/core';
import { Busy } from '../../core/busy';
import { sameId } from '../../core/ids';
import type { PlcControlJson } from '../../core/records/command';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { CommonService } from '../common.service';
import { ControlService, NO_SUCH_TIMER } from '../control/control.service';
import { REACTION_TIME } from '../control/orders';
import { hasTimer } from '../home/running-timers';
import type { RequestOptions } from '../requests/http.service';
import type { WriteOutcome } from '../requests/sure-writes';
import { ShownAccessory } from './shown-accessory';
import { type PlcWayInfo, type WayNumber, dealTimerDate } from './ways';

/** What the user has chosen in the dialog of a simple timer. */
export interface SimpleTimerResult {
  onoff: number;
  timerSimpleMinute: number;
  way: WayNumber;
  controlName: keyof PlcControlJson;
}

const timerKey = ({ way, timerSimpleTime }: PlcWayInfo) => `${way} ${timerSimpleTime}`;

/** The simple timers of an accessory's ways. The service keeps and fires them; here they are set, counted and deleted. */
@Injectable()
export class WayTimers {
  /** Called when only the service knows how things stand: a timer has run out, or an answer was lost. */
  onOutdated?: () => void;

  /** By its number, whether the user's last change of a way's timer is still under way. No other begins then. */
  readonly changing: Record<WayNumber, Busy> = { 1: new Busy(), 2: new Busy(), 3: new Busy(), 4: new Busy() };

  private readonly accessory = inject(ShownAccessory);
  private readonly controlService = inject(ControlService);
  private readonly commonService = inject(CommonService);
  private readonly logger = inject(Logger);
  private readonly timers = new Timers();

  /** The service's clock, and the phone's when that was read. */
  private clock?: { systemTime: number; readAt: number };
  private readonly now = signal<number | undefined>(undefined);
  /** The timers whose end has been acted on. One that the service keeps anyway is left alone. */
  private readonly runOut = new Set<string>();
  private readonly deletions = new Map<string, Promise<WriteOutcome<unknown>>>();

  /** The time left of a way that has a timer. */
  timerStr({ timerSimpleTime }: PlcWayInfo): string {
    const now = this.now();
    return now && timerSimpleTime ? dealTimerDate(timerSimpleTime, now) : '--:--:--';
  }

  setClock(systemTime = Date.now()): void {
    this.clock = { systemTime, readAt: Date.now() };
  }

  /** Counts on from the service's clock, in whole seconds since that was read, for as long as any timer runs. */
  initTimer(): void {
    if (!this.clock) return;
    const passed = Math.max(0, Date.now() - this.clock.readAt);
    const now = this.clock.systemTime + passed - (passed % 1000);
    this.now.set(now);
    const timed = this.accessory.ways().filter(({ timerSimpleTime }) => timerSimpleTime);
    const ended = timed.filter(({ timerSimpleTime }) => timerSimpleTime! <= now);
    if (ended.length < timed.length)
      this.timers.after(1000 - (passed % 1000), () => this.initTimer(), 'tick');
    void this.end(ended.filter((way) => !this.runOut.has(timerKey(way))));
  }

  /** Stops counting, and gives the timers that have run out another try afterwards. */
  clearAllTimer(): void {
    this.timers.stop('tick');
    this.runOut.clear();
  }

  async setSimpleTimer(chosen: SimpleTimerResult): Promise<void> {
    await this.changing[chosen.way].run(() => this.add(chosen));
  }

  private async add({ onoff, timerSimpleMinute, way, controlName }: SimpleTimerResult): Promise<void> {
    const ctrlJson = { [controlName]: onoff };
    const start = (timerSimpleTime: number) => {
      this.accessory.change({
        [`timerSimpleFlg${way}`]: '1',
        [`timerSimpleTime${way}`]: timerSimpleTime,
        [`timerSimpleMinute${way}`]: timerSimpleMinute,
        [`ctrlJson${way}`]: ctrlJson,
      });
      this.initTimer();
    };
    if (this.accessory.isTrial) {
      this.initTimer();
      return start(this.now()! + timerSimpleMinute * 60_000);
    }
    const { homeId, iuData } = this.accessory;
    const request = { ctrlJson, homeId, plcCode: iuData().plcCode, timerSimpleMinute, timerNo: way };
    const { isDone, reply } = await this.accessory.write({
      send: () => this.controlService.setPlcSimpleTimer(request),
      isDone: (record) =>
        sameId(record[`timerSimpleFlg${way}`], 1) &&
        sameId(record[`timerSimpleMinute${way}`], timerSimpleMinute) &&
        sameId(record[`ctrlJson${way}`]?.[controlName], onoff),
    });
    if (isDone) this.commonService.showToast('简易定时添加成功');
    else if (reply) return this.commonService.showToast(`简易定时添加失败:${reply.message ?? ''}`);
    if (reply?.code !== '200' || !reply.data?.timerSimpleTime) return this.onOutdated?.();
    this.setClock(reply.data.systemTime);
    start(reply.data.timerSimpleTime);
  }

  /** The user wants this timer gone, and is told what became of it. */
  async deletetSimpleTimer(way: PlcWayInfo): Promise<void> {
    const outcome = await this.changing[way.way].run(() => this.delete(way));
    if (!outcome) return;
    const { isDone, reply } = outcome;
    if (this.accessory.isTrial) return;
    if (isDone || reply) this.commonService.showToast(isDone ? '删除成功!' : '删除失败!');
    if (!isDone) this.onOutdated?.();
  }

  /** Deletes timers that have nothing left to do, without a word. */
  async slienceDelSimpleTimer(ways: readonly PlcWayInfo[]): Promise<void> {
    const outcomes = await Promise.all(ways.map((way) => this.delete(way, { noNetTip: true })));
    if (outcomes.some(({ isDone, reply }) => !isDone && !reply)) this.lookLater();
  }

  private async end(ways: PlcWayInfo[]): Promise<void> {
    if (!ways.length) return;
    for (const way of ways) this.runOut.add(timerKey(way));
    await this.slienceDelSimpleTimer(ways);
    this.onOutdated?.();
    this.lookLater();
  }

  /** By then the accessory has done what a timer told it. */
  private lookLater(): void {
    this.timers.after(REACTION_TIME, () => this.onOutdated?.(), 'look');
  }

  /** A timer that is being deleted already is not asked for twice. */
  private delete(way: PlcWayInfo, options?: RequestOptions): Promise<WriteOutcome<unknown>> {
    const key = timerKey(way);
    const deletion =
      this.deletions.get(key) ?? this.askToDelete(way, options).finally(() => this.deletions.delete(key));
    this.deletions.set(key, deletion);
    return deletion;
  }

  private async askToDelete(
    { way, timerSimpleTime }: PlcWayInfo,
    options?: RequestOptions,
  ): Promise<WriteOutcome<unknown>> {
    const { homeId, iuData, isTrial } = this.accessory;
    if (isTrial) this.commonService.showToast('删除成功!');
    const timer = { homeId, plcCode: iuData().plcCode, timerNo: way, timerSimpleTime: timerSimpleTime! };
    const outcome = isTrial
      ? { isDone: true }
      : await this.accessory.write({
          send: () => this.controlService.deletePlcSimpleTimer(timer, options),
          isDone: (record) => !hasTimer(record, timer),
          stale: [NO_SUCH_TIMER],
        });
    if (!outcome.isDone)
      this.logger.warn('A simple timer was not deleted', outcome.reply?.code ?? 'no reply');
    // The way may have another timer by now.
    else if (iuData()[`timerSimpleTime${way}`] === timerSimpleTime) {
      this.accessory.change({ [`timerSimpleFlg${way}`]: '0' });
    }
    return outcome;
  }
}
