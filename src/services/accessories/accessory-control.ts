import { DestroyRef, Injectable, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { PlcControlJson } from '../../core/records/command';
import type { PlcStatusRecord } from '../../core/records/home';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { CommonService } from '../common.service';
import { CommandDialogs } from '../control/command-dialogs';
import type { GatewayAddress } from '../control/control-request';
import { ControlService } from '../control/control.service';
import { kindOfAccessory } from '../home/device-card';
import { isSatisfied } from '../home/satisfied-timers';
import { Logger } from '../logger';
import { nameFault, noLongerThan, noSigns, notAmong } from '../names';
import { Session } from '../session/session';
import { ShownAccessory } from './shown-accessory';
import { SocketTrend } from './socket-trend';
import { WayTimers } from './way-timers';
import { type PlcData, type PlcWayInfo, statesOf, waysOf } from './ways';

/** Taps are ignored for this long after a command's reply. */
const PAUSE = 2000;
/** The accessory has reacted by then, so its state tells what the command really did. */
const REACTION_TIME = 30_000;
const TRIAL_REPLY_TIME = 200;
/** The service's clock in the samples. */
const SAMPLE_TIME = 1605490521466;

/** A way that the user has switched. */
interface Choice {
  controlName: keyof PlcControlJson;
  onoff: number;
  /** Where it goes back to. */
  before?: number;
  isAnswered?: boolean;
}

/** Reads, switches and names the ways of one accessory. Its page provides it. */
@Injectable()
export class AccessoryControl {
  /** While this is set, taps on switches do nothing. */
  readonly butGray = signal(false);

  private readonly accessory = inject(ShownAccessory);
  private readonly wayTimers = inject(WayTimers);
  private readonly trend = inject(SocketTrend);
  private readonly controlService = inject(ControlService);
  private readonly commandDialogs = inject(CommandDialogs);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly session = inject(Session);
  private readonly logger = inject(Logger);
  private readonly destroyRef = inject(DestroyRef);
  private readonly timers = new Timers();

  private gateway: GatewayAddress = {};
  /** The last one, unless it came to nothing. */
  private choice?: Choice;
  private loads = 0;

  open(iuData: PlcData, gateway: GatewayAddress, virtualExperience = false): void {
    this.gateway = gateway;
    this.accessory.isTrial = virtualExperience || StaticVariable.isShowModel;
    this.accessory.show({ ...iuData, timerSimpleFlg1: '0' });
    this.wayTimers.onOutdated = () => void this.getLatestIuData();
    if (this.accessory.isTrial) this.wayTimers.setClock(iuData.systemTime ?? SAMPLE_TIME);
  }

  /** The page, or the whole app, has come to the front. */
  async lookAgain(): Promise<void> {
    this.wayTimers.clearAllTimer();
    await this.getLatestIuData();
    // The service's timers run on, also when it could not be asked.
    if (!this.destroyRef.destroyed) this.wayTimers.initTimer();
  }

  /** Shows the way switched at once, and as it was again unless the service takes the command. */
  async switchWay({ controlName, onoff: before }: PlcWayInfo, onoff: 0 | 1): Promise<void> {
    if (this.butGray()) return;
    this.butGray.set(true);
    const choice: Choice = (this.choice = { controlName, onoff, before });
    this.accessory.change({ [controlName]: onoff });
    const satisfied = satisfiedWays(this.accessory.iuData());
    const succeed = () => {
      this.commandDialogs.runSucceed();
      void this.wayTimers.slienceDelSimpleTimer(satisfied);
    };
    if (this.accessory.isTrial) {
      this.timers.after(TRIAL_REPLY_TIME, () => this.butGray.set(false));
      return this.timers.after(TRIAL_REPLY_TIME, succeed);
    }

    const isSameSession = this.session.mark();
    const reply = await this.controlPlc().catch(() => undefined);
    choice.isAnswered = true;
    this.timers.after(PAUSE, () => this.butGray.set(false));
    if (!isSameSession()) return;
    if (reply?.code === '200') {
      succeed();
      return this.timers.after(REACTION_TIME, () => void this.readAgain(), 'controlTimer');
    }
    this.revertControl(choice);
    if (reply) this.commandDialogs.runRefused(reply.message);
    else this.commandDialogs.runError();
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
    if (!isTrial) {
      const reply = await this.controlService.modifyPlcName(request, field).catch(() => undefined);
      if (reply?.code !== '200') return this.logger.warn('A way was not renamed', reply?.code ?? 'no reply');
    }
    this.commonService.showToast('名称修改成功!');
    this.accessory.change({ [field]: name });
  }

  private async getLatestIuData(): Promise<void> {
    if (this.destroyRef.destroyed) return;
    const { homeId, iuData, isTrial } = this.accessory;
    if (isTrial) return this.backImageStatus();
    const [load, answered] = [++this.loads, this.answeredChoice()];
    const [record, status] = await Promise.all([
      this.controlService.getPlcDataByPlcCode(Number(homeId), iuData().plcCode).catch(() => undefined),
      this.readStatus(),
    ]);
    if (load !== this.loads || this.destroyRef.destroyed) return;
    if (record?.code !== '200' || !record.data || !status)
      return this.logger.warn('An accessory was not read');
    const { groupName, groupId, tiroName } = iuData();
    this.wayTimers.setClock(record.data.systemTime);
    this.take({ ...record.data, groupName, groupId, tiroName, homeId: Number(homeId) }, status, answered);
  }

  private async readAgain(): Promise<void> {
    const answered = this.answeredChoice();
    const status = await this.readStatus();
    if (status && !this.destroyRef.destroyed) this.take(this.accessory.iuData(), status, answered);
  }

  private async readStatus(): Promise<PlcStatusRecord | undefined> {
    const { plcCode, tiroCode } = this.accessory.iuData();
    const reply = await this.controlService
      .getPlcDeviceStatus({ plcCode, tiroCode, timestamp: 0 })
      .catch(() => undefined);
    return reply?.code === '200' ? reply.data?.plcStatusList?.[0] : undefined;
  }

  /** A state that was asked for before a command had its answer knows nothing of that command. */
  private take(record: PlcData, status: PlcStatusRecord, answeredBefore: Choice | undefined): void {
    this.accessory.show({ ...record, ...statesOf(record.plcType, status) });
    const reported = this.accessory.iuData();
    const { choice } = this;
    if (choice && choice !== answeredBefore) {
      choice.before = reported[choice.controlName];
      this.accessory.change({ [choice.controlName]: choice.onoff });
    }
    void this.wayTimers.slienceDelSimpleTimer(satisfiedWays(reported));
    this.wayTimers.initTimer();
    this.backImageStatus();
  }

  private answeredChoice(): Choice | undefined {
    return this.choice?.isAnswered ? this.choice : undefined;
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

  private revertControl({ controlName, before }: Choice): void {
    this.choice = undefined;
    this.accessory.change({ [controlName]: before });
  }
}

function satisfiedWays(record: PlcData): PlcWayInfo[] {
  return waysOf(record).filter(
    ({ way, timerSimpleTime }) => timerSimpleTime && isSatisfied(record, record, way),
  );
}
