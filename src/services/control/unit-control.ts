import { Injectable, computed, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { ControlType } from '../../core/codes/device-codes';
import { MODE_CODE, WIND_CODE } from '../../core/codes/device-dictionary';
import { sameIuId } from '../../core/ids';
import type { IuControlJson } from '../../core/records/command';
import type { ControlPageParams, ControlledUnit } from '../../core/records/control-page';
import type { IuFunctionRecord, IuStatusRecord } from '../../core/records/unit';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { LogFile } from '../../platform/log-file';
import { CommonService } from '../common.service';
import { StorageService } from '../storage.service';
import type { ControlTexts } from '../unit/control-texts';
import type { ModeEntry } from '../unit/device-mode-handler.service';
import { type UnitLimits, unitLimits } from '../unit/registers';
import { isFaulty } from '../unit/unit-state';
import { WindHandlerService } from '../unit/wind-handler.service';
import { ControlService } from './control.service';
import { defaultIuData, defaultIuFunction } from './sample-unit';
import { type Settings, changedSettings, reportedSettings, takenSettings } from './settings';

/** How a command ended. Nothing at all: there was nothing to send, or another one is still under way. */
export type Outcome = 'sent' | 'unanswered' | { refusal: string } | undefined;

/** Units need a moment between two commands. */
const PAUSE = 2000;
/** By then a unit has done what it was told and has reported it. */
const REPORT_AFTER = 30000;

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
 * One unit as its page shows it: what it last reported, and what the user has set since. Settings are only staged;
 * `controlAir` sends them, and a unit that does not take them is shown as it last reported itself.
 */
@Injectable()
export abstract class UnitControl {
  protected readonly controlService = inject(ControlService);
  protected readonly commonService = inject(CommonService);
  protected readonly translate = inject(TranslateService);
  protected readonly texts = this.translate.instant('CONTROL') as ControlTexts;
  private readonly windHandlerService = inject(WindHandlerService);
  private readonly storageService = inject(StorageService);
  private readonly logFile = inject(LogFile);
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

  protected readonly staged = signal<Settings>({});
  readonly isOn = computed(() => this.staged().onoff === 1);
  readonly mode = computed(() => this.staged().mode ?? 0);

  abstract readonly modeArray: () => ModeEntry[];
  readonly modeIndex = computed(() => indexOf(this.modeArray(), ({ modeId }) => modeId === this.mode()));
  readonly windArray = computed(() => {
    const { modbus20, modbus21 } = this.iuFunction();
    const dict = this.windHandlerService.getWindDict(WIND_CODE, this.texts);
    return this.windHandlerService.getWindArray(dict, modbus21, modbus20, {
      iu30Wind: this.iuData().iu30Wind ?? 0,
    });
  });
  readonly windIndex = computed(() =>
    indexOf(this.windArray(), ({ windId }) => windId === this.staged().wind),
  );

  readonly isModeFree = computed(() => !this.faultFlag() && !this.limits().isModeFix);
  readonly isWindFree = computed(() => !this.faultFlag() && !this.limits().isWdyDis);

  /** What the unit knows: the settings it reported or was sent last. */
  protected oldControlJson: Settings = {};
  /** The user has set something since the page last showed what the unit knows. */
  protected isEdited = false;
  /** A command is under way, or has only just ended. */
  readonly butGray = signal(false);

  /** Takes over what the page was opened with; what is missing comes from a sample. */
  open(params: ControlPageParams): void {
    this.params = params;
    this.isTrial = !!params.virtualExperience || StaticVariable.isShowModel;
    this.iuData.set(structuredClone(params.iuData ?? defaultIuData));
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
    this.logFile.write(`Unit ${unit.iuId}: ${JSON.stringify(unit)}`);
    this.iuFunction.set(unit);
    this.limits.update((before) => keepLocks(before, unitLimits(unit.modbus5766)));
    this.restore();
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

  /** Sends what was set, one command at a time. */
  async controlAir(): Promise<Outcome> {
    if (this.butGray()) return undefined;
    const changes = this.takeChanges();
    if (!changes) return undefined;
    this.butGray.set(true);
    const outcome = this.isTrial ? await this.pretend() : await this.send(changes);
    this.timers.after(this.isTrial ? 0 : PAUSE, () => this.butGray.set(false));
    if (outcome === 'sent') this.awaitReport();
    return outcome;
  }

  /** The unit may be changing: once it has had its time, the page shows what it reports. */
  awaitReport(): void {
    if (!this.isTrial) this.timers.after(REPORT_AFTER, () => void this.showReport(), 'report');
  }

  /** The unit was switched without a confirmation here. What else the user has set stays. */
  showSwitched(onoff: 0 | 1): void {
    this.iuData.update((unit) => ({ ...unit, iu28Onoff: onoff }));
    this.staged.update((staged) => ({ ...staged, onoff }));
    this.oldControlJson = { ...this.oldControlJson, onoff };
  }

  /** Shows the unit as it last reported itself. */
  restore(): void {
    this.staged.set(reportedSettings(this.iuData()));
    this.oldControlJson = this.staged();
    this.isEdited = false;
  }

  /** For a page that was opened before the latest state of its unit had arrived. Returns whether it is known now. */
  async complete(): Promise<boolean> {
    const status = await this.askForStatus();
    if (!status) return false;
    this.iuData.update((unit) => ({ ...unit, ...status }));
    this.faultFlag.set(isFaulty(status));
    if (this.isEdited && !this.faultFlag()) this.keepEdits();
    else this.load(this.iuFunction());
    return true;
  }

  /** The phone was asleep, and the unit may have changed. What the user was just setting stays. */
  async lookAgain(): Promise<void> {
    if (this.isTrial || !(await this.readStatus())) return;
    if (this.isEdited) this.keepEdits();
    else this.restore();
  }

  /** The page stays as the user set it, and the next command says all in which the unit differs from that. */
  private keepEdits(): void {
    this.oldControlJson = reportedSettings(this.iuData());
  }

  /** Shows what became of a command. Whatever was set meanwhile gives way to it. */
  private async showReport(): Promise<void> {
    if (await this.readStatus()) this.restore();
    else if (!this.timers.isRunning('report')) this.awaitReport();
  }

  /** Returns whether the unit's state has arrived. */
  private async readStatus(): Promise<boolean> {
    const status = await this.askForStatus();
    if (!status) return false;
    const reported = Object.fromEntries(RE_READ.map((field) => [field, status[field]]));
    this.iuData.update((unit) => ({ ...unit, ...reported }));
    return true;
  }

  private async askForStatus(): Promise<IuStatusRecord | undefined> {
    const { tiroCode, iuId } = this.iuData();
    const iuIds = [{ iuId: iuId.toUpperCase(), timestamp: 0 }];
    const reply = await this.controlService.getIuDeviceStatus({ tiroCode, iuIds }).catch(() => undefined);
    // A command that was sent in the meantime makes the answer old news.
    const isOldNews = this.butGray() || this.timers.isRunning('report');
    return reply?.code === '200' && !isOldNews ? reply.data?.statusList?.[0]?.values?.[0] : undefined;
  }

  protected tell(text: keyof ControlTexts): void {
    this.commonService.showToast(this.texts[text]);
  }

  protected stage(settings: Settings): void {
    this.staged.update((staged) => ({ ...staged, ...settings }));
    this.isEdited = true;
  }

  /** What the next command says; nothing when the unit knows it all. From then on it counts as known. */
  protected takeChanges(): IuControlJson | undefined {
    const changes = changedSettings(this.staged(), this.oldControlJson);
    this.oldControlJson = this.staged();
    this.isEdited = false;
    return Object.keys(changes).length ? changes : undefined;
  }

  /** Sends a change to this unit. One that is taken counts as reported, one that is not is undone on the page. */
  protected async send(ctrlJson: IuControlJson): Promise<Outcome> {
    this.logFile.write(`Command to ${this.iuData().iuId}: ${JSON.stringify(ctrlJson)}`);
    const reply = await this.controlService.iuOuControl(this.request(ctrlJson)).catch(() => undefined);
    if (reply?.code === '200') {
      this.iuData.update((unit) => ({ ...unit, ...takenSettings(ctrlJson) }));
      return 'sent';
    }
    this.restore();
    // It may be the answer that was lost, and not the command.
    if (!reply) this.awaitReport();
    return reply ? { refusal: reply.message } : 'unanswered';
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

  private pretend(): Promise<Outcome> {
    return new Promise((resolve) => this.timers.after(PAUSE, () => resolve('sent')));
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
