/*
 * Sends the waiting accessories of the batch to their gateway as one command, then polls until the
 * service reports which were taken over. The batch's state serves as the running flag:
 * synchronising keeps the polling alive and result ends it. An outcome, a refusal or the time
 * limit leads to end, which leaves the marks in the batch's list and the failure flag here. A
 * gateway must be selected in the batch before the start.
 */
import { Injectable, inject, signal } from '@angular/core';
import { CommonService } from '../../common.service';
import { CurrentHome } from '../../home/current-home';
import { HttpService } from '../../requests/http.service';
import { UrlService } from '../../requests/url.service';
import { syncPosition } from '../phone-position';
import { Progress } from '../progress';
import { Steps } from '../steps';
import { AccessoryBatch } from './accessory-batch';
import { OVARO_NB_VERSION } from './host-gateways';

const LIMIT = 600_000;
const POLL_PAUSE = 2000;
/** The figure never promises the end: it stands here when the time is up. */
const HIGHEST_GUESS = 90;

/** Hands a batch to its gateway and finds out which of the accessories it has taken over. */
@Injectable()
export class AccessorySync {
  private readonly http = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly currentHome = inject(CurrentHome);
  private readonly batch = inject(AccessoryBatch);
  private readonly steps = new Steps();
  private startedAt = 0;

  readonly progress = new Progress(this.steps);
  readonly existPlcUpDataFailed = signal(false);

  /** Its limit has passed while the phone held the app's timers. */
  get isOverdue(): boolean {
    // Compares clock times, so it holds even if the limit's timer has not fired.
    return this.isRunning && Date.now() - this.startedAt >= LIMIT;
  }

  async notifyPlcDevUpData(): Promise<void> {
    const host = this.batch.selectedNbDev();
    if (!host || this.isRunning || this.batch.isSending()) return;
    // A poll of an earlier run can still be out after its limit. It is given up before the state
    // changes, since its loop would see synchronising and go on beside the new one.
    this.steps.giveUp();
    this.batch.state.set('synchronising');
    // One step about every 6667 ms, so 90 is reached as the ten minutes end.
    this.progress.run(1, LIMIT / HIGHEST_GUESS, HIGHEST_GUESS);
    this.startedAt = Date.now();

    const { tiroCode } = host;
    const stored = this.currentHome.read()?.deviceList?.find((gateway) => gateway.tiroCode === tiroCode);
    // The stored home goes before the caller's value, and 10 is the last resort. With 10 stored
    // and 12 from the caller, 10 is used and the command is VX701.
    const versionModbusProtocol =
      stored?.versionModbusProtocol ?? host.versionModbusProtocol ?? OVARO_NB_VERSION;
    const command = this.commandFor(tiroCode, versionModbusProtocol);
    const reply = await this.steps.reply(
      this.http.httpPost<{ operateTime?: number } | null>(
        this.urlService.getUrl('NOTIFY_PLC_UP_DATA'),
        command,
      ),
    );
    if (reply?.code !== '200') return this.bindPlcFailed(reply?.message);
    // This time runs from the accepted command, whereas isOverdue counts from before it was sent.
    this.steps.after(LIMIT, () => this.bindPlcFailed(), 'limit');
    await this.getPlcUpLoadInfo({
      tiroCode,
      operateTime: reply.data?.operateTime ?? 0,
      versionModbusProtocol,
    });
  }

  /** Does nothing unless a synchronisation runs. */
  bindPlcFailed(message?: string): void {
    if (!this.isRunning) return;
    this.commonService.showToast(message);
    // Earlier successes are cleared too, so the next run sends the whole list again.
    this.batch.plcDevList.update((list) => list.map((item) => ({ ...item, configSuccess: false })));
    this.end(true);
  }

  private get isRunning(): boolean {
    return this.batch.state() === 'synchronising';
  }

  private commandFor(tiroCode: string, protocol: number) {
    // After a partial success a further run sends just the rest: with b taken over out of a and b,
    // it sends a and a count of 1.
    const waiting = this.batch.plcDevList().filter(({ configSuccess }) => !configSuccess);
    return {
      homeId: this.batch.homeId,
      ctrlType: protocol >= 11 ? 'VX704' : 'VX701',
      tiroCode,
      plcOperateCount: waiting.length,
      plcCodeList: waiting.map(({ plcCode, plcType }) => ({ plcCode, plcType })),
      ...syncPosition(),
    };
  }

  /** An outcome that comes after the limit still counts. */
  private async getPlcUpLoadInfo(errand: object): Promise<void> {
    const address = this.urlService.getUrl('GET_PLC_INFO', errand);
    while (this.isRunning) {
      const reply = await this.steps.reply(
        this.http.httpGet<{ plcCodeList?: string[] } | null>(address, { noNetTip: true }),
      );
      // The state is not checked again here, which is how a reply from after the limit can still
      // correct the marks.
      if (reply?.code === '200') return this.takeOutcome(reply.data?.plcCodeList ?? []);
      // 201 and a missing reply both mean asking again after the pause. Other codes end the run
      // with the service's message.
      if (reply && reply.code !== '201') return this.bindPlcFailed(reply.message);
      await this.steps.wait(POLL_PAUSE);
    }
  }

  private takeOutcome(takenOver: string[]): void {
    // Marks are only added, so accessories from an earlier run stay taken over although this
    // outcome does not name them.
    const list = this.batch
      .plcDevList()
      .map((item) => (takenOver.includes(item.plcCode) ? { ...item, configSuccess: true } : item));
    this.batch.plcDevList.set(list);
    this.end(list.some(({ configSuccess }) => !configSuccess));
  }

  private end(hasFailures: boolean): void {
    // Without this the timer of a finished run could fire during a later one and fail it. After a
    // late outcome this method runs a second time and replaces the failure flag.
    this.steps.stop('limit');
    this.progress.stopAt(100);
    this.existPlcUpDataFailed.set(hasFailures);
    this.batch.state.set('result');
  }
}
