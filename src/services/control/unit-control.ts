import { Injectable, computed, inject, linkedSignal, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { ControlType } from '../../core/codes/device-codes';
import { MODE_CODE, WIND_CODE } from '../../core/codes/device-dictionary';
import { hear } from '../../core/event-bus';
import { sameId, sameIuId } from '../../core/ids';
import type { IuControlJson } from '../../core/records/command';
import type { ControlPageParams, ControlledUnit } from '../../core/records/control-page';
import type { IuFunctionRecord, IuStatusRecord } from '../../core/records/unit';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { CommonService } from '../common.service';
import type { RequestOptions } from '../requests/http.service';
import { StorageService } from '../storage.service';
import type { ControlTexts } from '../unit/control-texts';
import type { ModeEntry } from '../unit/device-mode-handler.service';
import { type UnitLimits, unitLimits } from '../unit/registers';
import { isFaulty } from '../unit/unit-state';
import { WindHandlerService } from '../unit/wind-handler.service';
import { ControlService } from './control.service';
import { defaultIuData, defaultIuFunction } from './sample-unit';
import { FRESH_FOR, lookWhenSettled, untilAnswered } from './settled';
import { type Settings, changedSettings, reportedSettings, takenSettings } from './settings';

/** How a command ended. Nothing at all: there was nothing to send, or another one is still under way. */
export type Outcome = 'sent' | 'unanswered' | { refusal: string } | undefined;

/** Units need a moment between two commands. */
const PAUSE = 2000;
/** What a re-read takes over. The alarm, the filter and the room's temperature stay as they were at opening. */
const RE_READ = [
  'iu28Onoff',
  'iu29Mode',
  'iu37Bit1Rg',
  'iu37Bit78',
  'iu30Wind',
  'iu31Temp',
  'iu32Humi',
  'iu33Ad1',
  'iu33Ad2',
  'iu33Ad3',
  'iu33Ad4',
  'iu34Status01',
  'iu36',
] as const satisfies readonly (keyof IuStatusRecord)[];

/**
 * One unit as its page shows it: what it does, and over that what the user has set since. Settings are only staged;
 * `controlAir` sends them, and those that are not taken give way to what the unit does.
 */
@Injectable()
export abstract class UnitControl {
  protected readonly controlService = inject(ControlService);
  protected readonly commonService = inject(CommonService);
  protected readonly translate = inject(TranslateService);
  protected readonly texts = this.translate.instant('CONTROL') as ControlTexts;
  private readonly windHandlerService = inject(WindHandlerService);
  private readonly storageService = inject(StorageService);
  private readonly logger = inject(Logger);
  protected readonly timers = new Timers();

  protected params: ControlPageParams = {};
  /** In the virtual experience and in demonstration mode no unit hears anything. */
  isTrial = false;
  readonly iuData = signal<ControlledUnit>(defaultIuData);
  readonly iuFunction = signal<IuFunctionRecord>(defaultIuFunction);
  readonly iuName = computed(() => this.iuFunction().iuName);
  /** Taken once: a unit that was faulty when its page opened looks so until the page is closed. */
  readonly faultFlag = signal(false);
  readonly limits = signal<UnitLimits>(unitLimits(''));

  /** What the user has set since the last confirmation. */
  private readonly edits = signal<Settings>({});
  /** What was confirmed, until the service has answered. */
  private readonly underWay = signal<Settings>({});
  protected readonly known = computed(() => reportedSettings(this.iuData()));
  private readonly confirmed = computed<Settings>(() => ({ ...this.known(), ...this.underWay() }));
  protected readonly staged = computed<Settings>(() => ({ ...this.confirmed(), ...this.edits() }));
  readonly isOn = computed(() => this.staged().onoff === 1);
  readonly mode = computed(() => this.staged().mode ?? 0);

  abstract readonly modeArray: () => ModeEntry[];
  readonly modeIndex = computed(() => indexOf(this.modeArray(), ({ modeId }) => modeId === this.mode()));
  /** Automatic stays among the speeds after another was chosen: the page does not take away what it has shown. */
  private readonly ranOnAutomatic = linkedSignal<unknown, boolean>({
    source: () => this.iuData().iu30Wind,
    computation: (wind, before) => !!before?.value || sameId(wind, 0),
  });
  readonly windArray = computed(() => {
    const { modbus20, modbus21 } = this.iuFunction();
    const dict = this.windHandlerService.getWindDict(WIND_CODE, this.texts);
    const iu30Wind = this.ranOnAutomatic() ? 0 : (this.iuData().iu30Wind ?? 0);
    return this.windHandlerService.getWindArray(dict, modbus21, modbus20, { iu30Wind });
  });
  readonly windIndex = computed(() =>
    indexOf(this.windArray(), ({ windId }) => windId === this.staged().wind),
  );

  readonly isModeFree = computed(() => !this.faultFlag() && !this.limits().isModeFix);
  readonly isWindFree = computed(() => !this.faultFlag() && !this.limits().isWdyDis);

  /** A command is under way, or has only just ended. */
  readonly butGray = signal(false);
  /** Its gateway is being upgraded, and says nothing about its units meanwhile. */
  isUpgrading = false;
  private readonly lookUntilAnswered = untilAnswered((options) => this.look(options));
  /** When the page last began to learn what the unit does. */
  private askedAt = 0;

  constructor() {
    const isShown = (device: string) => !this.isTrial && sameIuId(device, this.iuData().iuId);
    hear('devicesChanged', (changes) => {
      for (const { state } of changes.filter(({ device }) => isShown(device))) this.take(state);
    });
    lookWhenSettled(isShown, (options) => this.look(options));
  }

  /** Takes over what the page was opened with; what is missing comes from a sample. */
  open(params: ControlPageParams): void {
    this.params = params;
    this.isTrial = !!params.virtualExperience || StaticVariable.isShowModel;
    this.iuData.set(structuredClone(params.iuData ?? defaultIuData));
    this.askedAt = Date.now();
    this.faultFlag.set(isFaulty(this.iuData()));
    const iuName = this.translate.instant('BINDING.MASTER_BEDROOM');
    this.load(params.iuFunction || { ...defaultIuFunction, iuName });
  }

  rename(iuName: string, updateTime?: number): void {
    this.iuFunction.update((unit) => ({ ...unit, iuName }));
    this.iuData.update((unit) => ({ ...unit, iuName, updateTime: updateTime ?? unit.updateTime }));
  }

  /** The home was loaded anew, and with it what the unit can do. Settings that were not sent are gone. */
  reload(): void {
    const units = this.storageService.get('iuAllList') ?? [];
    this.load(units.find(({ iuId }) => sameIuId(iuId, this.iuData().iuId)) ?? this.iuFunction());
  }

  protected load(unit: IuFunctionRecord): void {
    this.logger.debug(`Unit ${unit.iuId}: ${JSON.stringify(unit)}`);
    this.iuFunction.set(unit);
    this.limits.update((before) => keepLocks(before, unitLimits(unit.modbus5766)));
    this.edits.set({});
  }

  /** Says why the mode cannot be changed, unless the page shows it. */
  checkMode(): void {
    if (this.limits().isModeFix && !this.faultFlag()) this.tell('MODE_IS_FIXED');
  }

  /** A unit that only cools says why it has not this mode. Ventilation modes with the same numbers count, too. */
  mayChoose(index: number): boolean {
    const isRefused = this.limits().isSingleCold && needsHeating(this.modeArray()[index].modeId);
    if (isRefused) this.tell('MODE_IS_SINGLE_COLD');
    return !isRefused;
  }

  abstract switchModel(index: number): void;

  /** Says why the fan speed cannot be changed, unless the page shows it. */
  clickAirVolumeAdjust(): void {
    if (this.limits().isWdyDis && !this.faultFlag()) this.tell('WIND_IS_FIXED');
  }

  onOffSwitch(): void {
    if (!this.faultFlag()) this.stage({ onoff: this.isOn() ? 0 : 1 });
  }

  setWind(index: number): void {
    this.stage({ wind: this.windArray()[index].windId });
  }

  /** Sends what was set, one command at a time. What is set meanwhile stays for the next. */
  async controlAir(): Promise<Outcome> {
    if (this.butGray()) return undefined;
    const changes = this.changes();
    this.underWay.set(changes ? this.edits() : {});
    this.edits.set({});
    if (!changes) return undefined;
    this.butGray.set(true);
    const outcome = await (this.isTrial ? this.pretend(changes) : this.send(changes));
    this.end(outcome);
    this.timers.after(this.isTrial ? 0 : PAUSE, () => this.butGray.set(false));
    return outcome;
  }

  /** A command was answered, or is not going to be: from now on the page shows what the unit does. */
  protected end(_outcome: Outcome): void {
    this.underWay.set({});
  }

  /** What the unit does by now. What the user has set stays. */
  protected take(state: Partial<IuStatusRecord>): void {
    this.iuData.update((unit) => ({ ...unit, ...state }));
  }

  /** For a page that was opened before the latest state of its unit had arrived. Returns whether it is known now. */
  async complete(options?: RequestOptions): Promise<boolean> {
    const status = await this.askForStatus(options);
    if (!status) return false;
    this.faultFlag.set(isFaulty(status));
    if (this.faultFlag()) this.edits.set({});
    this.take(status);
    return true;
  }

  /** The phone was asleep, and the unit may have changed. */
  async lookAgain(): Promise<void> {
    if (!this.isTrial) await this.lookUntilAnswered();
  }

  /** Returns whether the unit's state has arrived. */
  private async look(options: RequestOptions): Promise<boolean> {
    const status = await this.askForStatus(options);
    if (status) this.take(Object.fromEntries(RE_READ.map((field) => [field, status[field]])));
    return !!status;
  }

  /** The user begins to set something: a command may repeat what others have done, and must not wait for it. */
  protected catchUp(): void {
    if (Date.now() - this.askedAt >= FRESH_FOR) void this.lookAgain();
  }

  private async askForStatus(options?: RequestOptions): Promise<IuStatusRecord | undefined> {
    this.askedAt = Date.now();
    const { tiroCode, iuId } = this.iuData();
    const iuIds = [{ iuId: iuId.toUpperCase(), timestamp: 0 }];
    const reply = await this.controlService
      .getIuDeviceStatus({ tiroCode, iuIds }, options)
      .catch(() => undefined);
    const gateway = reply?.code === '200' ? reply.data?.statusList?.[0] : undefined;
    this.isUpgrading = sameId(gateway?.otaFlg, 1);
    return gateway?.values?.[0];
  }

  protected tell(text: keyof ControlTexts): void {
    this.commonService.showToast(this.texts[text]);
  }

  /** What is set back to what the unit does follows the unit again. */
  protected stage(settings: Settings): void {
    const edits = Object.entries({ ...this.edits(), ...settings });
    const confirmed = this.confirmed();
    this.edits.set(
      Object.fromEntries(edits.filter(([name, value]) => value !== confirmed[name as keyof Settings])),
    );
    this.catchUp();
  }

  protected unstage(setting: keyof Settings): void {
    this.edits.update(({ [setting]: _, ...others }) => others);
  }

  /** What the next command says; nothing when the unit knows it all. */
  protected changes(): IuControlJson | undefined {
    const changes = changedSettings(this.staged(), this.known());
    return Object.keys(changes).length ? changes : undefined;
  }

  /** `also` is what the unit will report besides what the command says in its words. */
  protected async send(ctrlJson: IuControlJson, also?: Partial<IuStatusRecord>): Promise<Outcome> {
    this.logger.debug(`Command to ${this.iuData().iuId}: ${JSON.stringify(ctrlJson)}`);
    const reply = await this.controlService.iuOuControl(this.request(ctrlJson), also).catch(() => undefined);
    if (!reply) return 'unanswered';
    return reply.code === '200' ? 'sent' : { refusal: reply.message };
  }

  protected request(ctrlJson: IuControlJson, ctrlType?: ControlType) {
    const { versionModbusProtocol, plcGatewayMac, deviceType } = this.params;
    const { iuNo, systemNo, iuSn, iuType } = this.iuFunction();
    return this.controlService.buildRequest(
      { tiroCode: this.iuData().tiroCode, deviceType, versionModbusProtocol, plcGatewayMac },
      { iu: { iuNo, systemNo, iuSn, iuType, ctrlJson } },
      ctrlType,
    );
  }

  private async pretend(ctrlJson: IuControlJson): Promise<Outcome> {
    await new Promise<void>((resolve) => this.timers.after(PAUSE, resolve));
    this.take(takenSettings(ctrlJson));
    return 'sent';
  }
}

/** The modes that a unit which only cools does not have. */
function needsHeating(mode: number): boolean {
  return mode === MODE_CODE.MODE_AUTO || mode === MODE_CODE.MODE_HOT;
}

/** The first entry stands for what a unit does not offer. */
function indexOf<T>(entries: readonly T[], isChosen: (entry: T) => boolean): number {
  return Math.max(0, entries.findIndex(isChosen));
}

/** A lock that was found once holds until the page is closed. */
function keepLocks(before: UnitLimits, now: UnitLimits): UnitLimits {
  return {
    ...now,
    isModeFix: before.isModeFix || now.isModeFix,
    isWdyDis: before.isWdyDis || now.isWdyDis,
    isDis: before.isDis || now.isDis,
    isSingleCold: before.isSingleCold || now.isSingleCold,
  };
}
