import { DestroyRef, Injectable, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { hear } from '../../core/event-bus';
import { sameIuId } from '../../core/ids';
import { Questions } from '../../core/questions';
import type { PlcControlJson } from '../../core/records/command';
import type { PlcStatusRecord } from '../../core/records/home';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { CommonService } from '../common.service';
import { CommandDialogs } from '../control/command-dialogs';
import type { GatewayAddress } from '../control/control-request';
import { ControlService } from '../control/control.service';
import { FRESH_FOR, lookWhenSettled, untilAnswered } from '../control/settled';
import { kindOfAccessory } from '../home/device-card';
import { isSatisfied } from '../home/satisfied-timers';
import { nameFault, noLongerThan, noSigns, notAmong } from '../names';
import type { RequestOptions } from '../requests/http.service';
import { ShownAccessory } from './shown-accessory';
import { SocketTrend } from './socket-trend';
import { WayTimers } from './way-timers';
import { type PlcData, type PlcWayInfo, type WayNumber, statesOf, waysOf } from './ways';

/** Taps are ignored for this long after a command's reply. */
const PAUSE = 2000;
const TRIAL_REPLY_TIME = 200;
/** The service's clock in the samples. */
const SAMPLE_TIME = 1605490521466;

/** Reads, switches and names the ways of one accessory. Its page provides it. */
@Injectable()
export class AccessoryControl {
  /** What was switched last, until the next tap counts. */
  readonly switching = signal<{ way: WayNumber; onoff: 0 | 1 } | undefined>(undefined);

  private readonly accessory = inject(ShownAccessory);
  private readonly wayTimers = inject(WayTimers);
  private readonly trend = inject(SocketTrend);
  private readonly controlService = inject(ControlService);
  private readonly commandDialogs = inject(CommandDialogs);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly logger = inject(Logger);
  private readonly destroyRef = inject(DestroyRef);
  private readonly timers = new Timers();

  private gateway: GatewayAddress = {};
  /** What the accessory does as far as anybody knows, and since when that is known. */
  private reported: PlcControlJson = {};
  private askedAt = 0;
  /** What the user has chosen, until the service has answered. */
  private choice: PlcControlJson = {};
  private readonly loads = new Questions();
  private readonly loadUntilAnswered = untilAnswered((options) => this.getLatestIuData(options));

  constructor() {
    const isShown = (device: string) => sameIuId(device, this.accessory.iuData().plcCode);
    hear('devicesChanged', (changes) => {
      for (const { state } of changes.filter(({ device }) => isShown(device))) this.showStates(state);
    });
    lookWhenSettled(isShown, (options) => this.getLatestIuData(options));
    hear('changed', ({ kind, id }) => {
      if (kind === 'accessory' && id === this.accessory.iuData().plcCode) this.loads.outdate();
    });
  }

  open(iuData: PlcData, gateway: GatewayAddress, virtualExperience = false): void {
    this.gateway = gateway;
    this.accessory.isTrial = virtualExperience || StaticVariable.isShowModel;
    this.accessory.show(this.accessory.isTrial ? { ...iuData, timerSimpleFlg1: '0' } : iuData);
    this.reported = statesOf(this.accessory.iuData().plcType, iuData);
    this.wayTimers.onOutdated = () => void this.loadUntilAnswered();
    if (this.accessory.isTrial) this.wayTimers.setClock(iuData.systemTime ?? SAMPLE_TIME);
  }

  /** The page, or the whole app, has come to the front. */
  async lookAgain(options?: RequestOptions): Promise<void> {
    this.wayTimers.clearAllTimer();
    await this.loadUntilAnswered(options);
    // The service's timers run on, also when it could not be asked.
    if (!this.destroyRef.destroyed) this.wayTimers.initTimer();
  }

  /** Shows the way switched at once, and as it was again unless the service takes the command. */
  async switchWay({ way, controlName }: PlcWayInfo, onoff: 0 | 1): Promise<void> {
    if (this.switching()) return;
    this.switching.set({ way, onoff });
    this.choice = { [controlName]: onoff };
    this.accessory.change(this.choice);
    if (this.accessory.isTrial) {
      this.timers.after(TRIAL_REPLY_TIME, () => this.switching.set(undefined));
      return this.timers.after(TRIAL_REPLY_TIME, () => this.succeed(way));
    }

    const reply = (await this.knowsOtherWays()) ? await this.controlPlc().catch(() => undefined) : undefined;
    this.timers.after(PAUSE, () => this.switching.set(undefined));
    if (reply?.code === '200') this.succeed(way);
    this.choice = {};
    this.accessory.change({ [controlName]: this.reported[controlName] });
    if (!reply) this.commandDialogs.runError();
    else if (reply.code !== '200') this.commandDialogs.runRefused(reply.message);
  }

  /** A timer that was going to do the same is not wanted any more. */
  private succeed(switched: WayNumber): void {
    this.commandDialogs.runSucceed();
    const satisfied = satisfiedWays(this.accessory.iuData()).filter(({ way }) => way === switched);
    void this.wayTimers.slienceDelSimpleTimer(satisfied);
  }

  /** A command sets all ways, and must not undo what somebody else has done to the others. */
  private async knowsOtherWays(): Promise<boolean> {
    const isFresh = Date.now() - this.askedAt < FRESH_FOR;
    return isFresh || this.accessory.ways().length < 2 || this.readAgain();
  }

  async rename({ way, plcName }: PlcWayInfo, name: string): Promise<void> {
    const { homeId, iuData, ways, isTrial } = this.accessory;
    const fault = nameFault(
      name,
      noSigns(this.translate.instant('COMMON.ERROR_EMOJI')),
      notAmong([plcName], '名称未修改'),
      noLongerThan(10, '最多可输入10个字符。'),
      notAmong(
        ways().flatMap((other) => other.plcName || []),
        '名称重复，请重新修改',
      ),
    );
    if (fault) return this.commonService.showToast(fault);
    const field = `plcName${way}` as const;
    const request = { plcCode: iuData().plcCode, homeId: Number(homeId), [field]: name };
    const { isDone, reply } = isTrial
      ? { isDone: true }
      : await this.accessory.write({
          send: () => this.controlService.modifyPlcName(request, field),
          isDone: (record) => (record[field] ?? '') === name,
        });
    if (!isDone) {
      this.logger.warn('A way was not renamed', reply?.code ?? 'no reply');
      return void this.loadUntilAnswered();
    }
    this.commonService.showToast('名称修改成功!');
    this.accessory.change({ [field]: name });
  }

  /** Returns whether the accessory has arrived as it is now. */
  private async getLatestIuData(options: RequestOptions): Promise<boolean> {
    if (this.destroyRef.destroyed) return true;
    const { homeId, iuData, isTrial } = this.accessory;
    if (isTrial) {
      this.backImageStatus();
      return true;
    }
    const isNewest = this.loads.ask();
    const [record, status] = await Promise.all([this.accessory.read(options), this.readStatus(options)]);
    if (this.destroyRef.destroyed) return true;
    if (!record || !status) {
      this.logger.warn('An accessory was not read');
      return false;
    }
    if (!isNewest()) return false;
    const { groupName, groupId, tiroName } = iuData();
    this.wayTimers.setClock(record.systemTime);
    this.take({ ...record, groupName, groupId, tiroName, homeId: Number(homeId) }, status);
    return true;
  }

  /** Whether the accessory's state has arrived. */
  private async readAgain(): Promise<boolean> {
    const status = await this.readStatus();
    if (!status) return false;
    // A command may wait for it though its page is gone.
    if (this.destroyRef.destroyed) this.showStates(statesOf(this.accessory.iuData().plcType, status));
    else this.take(this.accessory.iuData(), status);
    return true;
  }

  private async readStatus(options?: RequestOptions): Promise<PlcStatusRecord | undefined> {
    const { plcCode, tiroCode } = this.accessory.iuData();
    const askedAt = Date.now();
    const reply = await this.controlService
      .getPlcDeviceStatus({ plcCode, tiroCode, timestamp: 0 }, options)
      .catch(() => undefined);
    const status = reply?.code === '200' ? reply.data?.plcStatusList?.[0] : undefined;
    if (status) this.askedAt = askedAt;
    return status;
  }

  private take(record: PlcData, status: PlcStatusRecord): void {
    this.accessory.show(record);
    this.showStates(statesOf(record.plcType, status));
    const shown = { ...this.accessory.iuData(), ...this.reported };
    void this.wayTimers.slienceDelSimpleTimer(satisfiedWays(shown, status.timestamp));
    this.wayTimers.initTimer();
    this.backImageStatus();
  }

  /** What the user has just chosen stays until the service has answered. */
  private showStates(states: PlcControlJson): void {
    this.reported = { ...this.reported, ...states };
    this.accessory.change({ ...this.reported, ...this.choice });
  }

  private backImageStatus(): void {
    if (kindOfAccessory(this.accessory.iuData().plcType) === 'cha') void this.trend.getTodayTrend();
  }

  private controlPlc() {
    const record = this.accessory.iuData();
    const { plcCode, plcType, tiroCode } = record;
    const plc = { plcCode, plcType, ctrlJson: statesOf(plcType, record) };
    return this.controlService.iuOuControl(
      this.controlService.buildRequest({ ...this.gateway, tiroCode }, { plc }),
    );
  }
}

/** `timestamp` is that of the state that the record shows, unless the user has just made it so. */
function satisfiedWays(record: PlcData, timestamp?: number): PlcWayInfo[] {
  return waysOf(record).filter(
    ({ way, timerSimpleTime }) => timerSimpleTime && isSatisfied(record, { ...record, timestamp }, way),
  );
}
