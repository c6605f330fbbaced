import { Injectable, computed, inject, signal } from '@angular/core';
import { ControlType } from '../../core/codes/device-codes';
import { ADDITIONAL_CODE, MODE_CODE } from '../../core/codes/device-dictionary';
import { clamp } from '../../core/numbers';
import type { IuControlJson } from '../../core/records/command';
import type { IuFunctionRecord, IuStatusRecord } from '../../core/records/unit';
import { CheckExtraFunctionService } from '../unit/check-extra-function.service';
import { DeviceModeHandlerService } from '../unit/device-mode-handler.service';
import {
  type ExtraFunction,
  type ExtraFunctionCode,
  ExtraFunctionHandlerService,
} from '../unit/extra-function-handler.service';
import { registerWord } from '../unit/registers';
import { fitTemperature, temperatureRange, temperatureStep } from '../unit/temperature-range';
import { isHeatExchanger } from '../unit/unit-state';
import type { WindDirection } from '../unit/wind-direction-handler.service';
import { Louvres, type PlacedDirection } from './louvres';
import { changedSettings } from './settings';
import { type Outcome, UnitControl } from './unit-control';

/** The settings of the motion sensor. */
export type MotionSettings = Pick<IuControlJson, 'iu37Bit1Rg' | 'iu37Bit78'>;

/** The kinds of gateways that pass extra functions on. */
const GATEWAYS_WITH_FUNCTIONS = ['1', '4', '5', '7'];
const HUMIDITY_MODES: number[] = [MODE_CODE.MODE_AUTO_WET, MODE_CODE.MODE_COOL_WET];
const { ADDITIONAL_FOREST_WIND, ADDITIONAL_HUMAN_FEELING2 } = ADDITIONAL_CODE;

const MOTION_OFF: MotionSettings = { iu37Bit1Rg: 0, iu37Bit78: '00' };

/** Whether the user wants a function to run. The others are left as the unit has them. */
type Choices = ReadonlyMap<ExtraFunctionCode, boolean>;
const NO_CHOICES: Choices = new Map();

/** An ordinary indoor unit or a heat exchanger. */
@Injectable()
export class IndoorUnitControl extends UnitControl {
  private readonly deviceModeHandlerService = inject(DeviceModeHandlerService);
  private readonly extraFunctionHandlerService = inject(ExtraFunctionHandlerService);
  private readonly checkExtraFunctionService = inject(CheckExtraFunctionService);
  readonly louvres = inject(Louvres);

  readonly isHeatExchanger = computed(() => isHeatExchanger(this.iuFunction().iuType));
  readonly modeArray = computed(() => {
    const { modbus22, modbus5766 } = this.iuFunction();
    const word2 = registerWord(modbus5766, 2);
    return this.deviceModeHandlerService.getDeviceModeDict(
      MODE_CODE,
      this.texts,
      modbus22,
      word2,
      this.isHeatExchanger(),
    );
  });
  readonly range = computed(() => temperatureRange(this.mode(), this.iuFunction()));
  readonly step = computed(() => temperatureStep(this.iuFunction()));
  readonly temp = computed(() => this.staged().temp!);
  readonly humi = computed(() => this.staged().humi);
  /** The dial shows the set humidity. */
  readonly isDry = computed(() => HUMIDITY_MODES.includes(this.mode()));

  /** The extra functions as the unit reports them. */
  private readonly reported = signal<readonly ExtraFunction[]>([]);
  /** What the user has chosen since the last confirmation, and what was confirmed until it is answered. */
  private readonly choices = signal(NO_CHOICES);
  private readonly choicesUnderWay = signal(NO_CHOICES);
  /** The motion sensor is on for as long as its own settings say so; switching off does not touch them. */
  private readonly hasMotion = computed(() => isMotionOn(this.staged()));
  private readonly functions = computed(() => {
    const choices: Choices = new Map([...this.choicesUnderWay(), ...this.choices()]);
    return this.reported().map((entry): ExtraFunction => {
      const { additionalId } = entry;
      const isMotion = additionalId === ADDITIONAL_HUMAN_FEELING2 && this.hasMotion();
      const isRunning = isMotion || (entry.isSelected && !this.isEnded(additionalId, choices));
      return { ...entry, isSelected: choices.get(additionalId) ?? isRunning };
    });
  });
  /** The extra functions, those enabled that can be used now. */
  readonly extrasArray = computed(() => {
    if (!this.takesFunctions) return this.functions();
    const isAutoDry = this.mode() === MODE_CODE.MODE_AUTO_WET;
    return this.checkExtraFunctionService.checkExtraFunctionByDeviceMode(
      this.functions(),
      this.mode(),
      'xkq',
      this.isOn(),
      isAutoDry,
    );
  });

  readonly isForestWind = computed(() => this.isSelected(ADDITIONAL_FOREST_WIND));

  /** Something was set that the settings do not hold: louvres, extra functions. */
  private valueIsChange = false;
  /** Whether the louvres show what the unit does, or what the user wants. */
  private louvreState: 'known' | 'under way' | 'set' = 'known';
  /** The first command after the unit was loaded also repeats how the motion sensor is set. */
  private repeatsMotion = true;

  protected override load(unit: IuFunctionRecord): void {
    super.load(unit);
    this.choices.set(NO_CHOICES);
    this.repeatsMotion = true;
    this.readFunctions();
    this.readLouvres();
  }

  protected override take(state: Partial<IuStatusRecord>): void {
    const [wasOn, mode] = [this.isOn(), this.mode()];
    super.take(state);
    this.readFunctions();
    // What the user has set must go with what somebody else has done.
    if (wasOn && !this.isOn()) this.choices.set(NO_CHOICES);
    if (mode !== this.mode()) {
      const { xkqDict } = this.checkExtraFunctionService;
      this.choices.update((all) => new Map([...all].filter(([code]) => !xkqDict[code].endsWithMode)));
      this.louvres.fitToMode(this.mode());
    }
    if (this.louvreState === 'known') this.readLouvres();
  }

  protected override end(outcome: Outcome): void {
    super.end(outcome);
    this.choicesUnderWay.set(NO_CHOICES);
    if (this.louvreState !== 'under way') return;
    if (outcome === 'sent') this.louvreState = 'known';
    else this.readLouvres();
  }

  private readLouvres(): void {
    const mode = this.known().mode ?? 0;
    this.louvres.read(this.iuFunction().modbus20, this.iuData(), mode);
    if (mode !== this.mode()) this.louvres.fitToMode(this.mode());
    this.valueIsChange = true;
    this.louvreState = 'known';
  }

  private readFunctions(): void {
    const handler = this.extraFunctionHandlerService;
    const { modbus19 } = this.iuFunction();
    const { iu36 } = this.iuData();
    if (!iu36 || modbus19?.length !== 16) return;
    const dict = handler.setExtraFunctionArray(iu36, handler.getExtraFunctionDict(this.texts));
    this.reported.set(handler.getExtraFunctionArray(dict, modbus19));
  }

  /** Whether the unit said that it is cleaning itself. */
  get isCleaning(): boolean {
    return this.checkExtraFunctionService.checkHasAutoCleanStatus(this.iuData().iu36);
  }

  // What the user sets

  override onOffSwitch(): void {
    if (this.faultFlag()) return;
    if (this.isOn()) {
      const ended = this.checkExtraFunctionService.shutdownCancelFunction(this.functions());
      this.choose(ended.filter(({ additionalId }) => additionalId !== ADDITIONAL_HUMAN_FEELING2));
    }
    super.onOffSwitch();
    this.noteChange();
  }

  override readonly isModeFree = computed(
    () => !this.faultFlag() && !this.limits().isModeFix && !this.isHeatExchanger(),
  );

  override checkMode(): void {
    if (this.isHeatExchanger() && !this.limits().isModeFix && !this.faultFlag()) {
      this.tell('HEAT_EXCHANGER_NOT_MODE');
    } else {
      super.checkMode();
    }
  }

  /** Whether the mode could be chosen. A unit that only cools says why not. */
  switchModel(index: number): boolean {
    if (!this.mayChoose(index)) return false;
    const { modeId } = this.modeArray()[index];
    const range = temperatureRange(modeId, this.iuFunction());
    this.choose(this.checkExtraFunctionService.checkModeChangeCancelSelection(this.functions()));
    this.stage({ mode: modeId, temp: fitTemperature(this.temp(), range) });
    this.louvres.fitToMode(modeId);
    this.noteChange();
    return true;
  }

  temperatureSubtract(): void {
    this.moveBy(-1);
  }

  temperatureAdd(): void {
    this.moveBy(1);
  }

  readonly isTemperatureFree = computed(
    () =>
      !this.faultFlag() &&
      !this.limits().isDis &&
      !this.isHeatExchanger() &&
      !this.checkExtraFunctionService.checkTemperatureNotAdjust(this.functions()),
  );

  /** Says why the temperature cannot be set, unless the page shows it. */
  clickTemperatureAdjust(): void {
    const isLocked = this.checkExtraFunctionService.checkTemperatureNotAdjust(this.functions());
    if (isLocked) this.checkExtraFunctionService.clickTemperatureAdjust(this.functions());
    else if (this.limits().isDis && !this.faultFlag()) this.tell('TEMP_IS_FIXED');
  }

  setTemperature(temp: number): void {
    this.stage({ temp });
  }

  override readonly isWindFree = computed(
    () =>
      !this.faultFlag() &&
      !this.limits().isWdyDis &&
      !this.isForestWind() &&
      !this.checkExtraFunctionService.checkAirVolumeNotAdjust(this.functions()),
  );

  override clickAirVolumeAdjust(): void {
    if (this.faultFlag() || this.limits().isWdyDis) super.clickAirVolumeAdjust();
    else if (this.isForestWind()) this.tell('WIND_FAULT_BY_FOREST_WIND');
    else this.checkExtraFunctionService.clickAirVolumeAdjust(this.functions());
  }

  windDirectionModeClick(direction: WindDirection): void {
    if (!this.isOn()) return this.tell('WIND_MODE_FIXED');
    if (this.isForestWind()) return this.tell('WIND_FAULT_BY_FOREST_WIND');
    this.louvres.windDirectionModeClick(direction);
    this.noteLouvres();
  }

  readonly isLouvreFree = computed(() => !this.faultFlag() && this.isOn() && !this.isForestWind());

  /** Says why a louvre cannot be moved. */
  checkBoard(): void {
    if (this.faultFlag()) this.tell('WIND_SHIELD_FAULT');
    else if (!this.isOn()) this.tell('WIND_SHIELD_FIXED');
    else if (this.isForestWind()) this.tell('WIND_SHIELD_FAULT_BY_FOREST_WIND');
  }

  moveLouvre(alias: PlacedDirection, index: number): void {
    this.louvres.choose(alias, index);
    this.noteLouvres();
  }

  // Extra functions

  toggleFunction({ additionalId, isSelected, enable }: ExtraFunction): void {
    if (enable) this.select(additionalId, !isSelected);
    else this.tell('EXFUNCUNENABLE');
  }

  get motion(): MotionSettings {
    const { iu37Bit1Rg, iu37Bit78 } = this.staged();
    return { iu37Bit1Rg, iu37Bit78 };
  }

  setMotion(motion: MotionSettings): void {
    this.stage(motion);
    this.select(ADDITIONAL_HUMAN_FEELING2, isMotionOn(motion));
  }

  /** Cleaning needs no confirmation: the unit begins, or ends, at once. */
  async cleanSelf(isStart: boolean): Promise<Outcome> {
    if (this.takesFunctions) this.select(ADDITIONAL_CODE.ADDITIONAL_CLEAN_SELF, isStart);
    const onoff = isStart ? 1 : 0;
    this.stage({ onoff });
    const outcome = this.isTrial ? 'sent' : await this.send({ afCtrl: this.afCtrl(), onoff });
    if (this.isTrial) this.take({ iu28Onoff: onoff });
    this.unstage('onoff');
    this.end(outcome);
    return outcome;
  }

  /** Tells the unit that its filter is clean again. */
  resetFilter() {
    return this.controlService.iuOuControl(
      this.request({ resetClean: '1' }, ControlType.FILTER_RESET_CONTROL),
    );
  }

  protected override changes(): IuControlJson | undefined {
    const motion = this.repeatsMotion ? changedSettings(this.motion, {}) : {};
    const changes = { ...super.changes(), ...motion };
    if (!Object.keys(changes).length && !this.valueIsChange) return undefined;
    const louvres = this.valueIsChange ? this.louvres.command() : {};
    return { ...changes, ...louvres, afCtrl: this.afCtrl() };
  }

  protected override async send(ctrlJson: IuControlJson): Promise<Outcome> {
    const iu36 = this.extraFunctionHandlerService.buildReportedValue(this.functions(), this.louvres.is3D);
    this.choicesUnderWay.set(this.choices());
    this.choices.set(NO_CHOICES);
    this.louvreState = 'under way';
    this.valueIsChange = this.repeatsMotion = false;
    return super.send(ctrlJson, this.iuData().iu36 ? { iu36 } : {});
  }

  private afCtrl(): string {
    return this.extraFunctionHandlerService.buildPostValue(this.functions(), this.louvres.is3D);
  }

  private moveBy(direction: 1 | -1): void {
    if (!this.isTemperatureFree()) return this.clickTemperatureAdjust();
    const humi = this.humi();
    if (this.isDry()) {
      if (humi !== undefined) this.stage({ humi: clamp(humi + direction, 0, 100) });
      return;
    }
    const temp = fitTemperature(this.temp() + direction * this.step(), this.range());
    // A temperature beyond its range never moves further away, nor back against the button's sign.
    if ((temp - this.temp()) * direction > 0) this.setTemperature(temp);
  }

  /** Turns a function on or off, and with it off what cannot run beside it. */
  private select(code: ExtraFunctionCode, isSelected: boolean): void {
    const position = this.functions().findIndex(({ additionalId }) => additionalId === code);
    if (position < 0) return;
    const hadMotion = this.isSelected(ADDITIONAL_HUMAN_FEELING2);
    const functions = this.functions().map((entry, place) =>
      place === position ? { ...entry, isSelected } : entry,
    );
    this.choose(this.checkExtraFunctionService.checkXkqExtraFunction(functions, position));
    if (hadMotion && !this.isSelected(ADDITIONAL_HUMAN_FEELING2)) this.stage(MOTION_OFF);
    this.noteChange();
  }

  /** Keeps what these change. What is put back to what the unit does follows the unit again. */
  private choose(functions: readonly ExtraFunction[]): void {
    const changed = functions.filter((entry) => entry.isSelected !== this.isSelected(entry.additionalId));
    // What ends for another function comes first: it stays off when that one goes again.
    changed.sort((one, other) => Number(one.isSelected) - Number(other.isSelected));
    for (const { additionalId, isSelected } of changed) {
      const others = [...this.choices()].filter(([code]) => code !== additionalId);
      this.choices.set(new Map(others));
      if (this.isSelected(additionalId) !== isSelected)
        this.choices.set(new Map([...others, [additionalId, isSelected]]));
    }
  }

  /** Whether a function that somebody else has turned on cannot go on with what the user has set. */
  private isEnded(code: ExtraFunctionCode, choices: Choices): boolean {
    const { onoff, mode } = this.known();
    const rules = this.checkExtraFunctionService;
    return (
      (onoff === 1 && !this.isOn()) ||
      ((mode ?? 0) !== this.mode() && !!rules.xkqDict[code].endsWithMode) ||
      [...choices].some(
        ([chosen, isOn]) => isOn && rules.hasMutuallyExclusiveRelationship(chosen, code, 'xkq'),
      )
    );
  }

  private noteChange(): void {
    this.valueIsChange = true;
    this.catchUp();
  }

  private noteLouvres(): void {
    this.louvreState = 'set';
    this.noteChange();
  }

  private isSelected(code: ExtraFunctionCode): boolean {
    return !!this.extraFunctionHandlerService.getActiveStatusByExtraFunctionId(this.functions(), code);
  }

  private get takesFunctions(): boolean {
    return GATEWAYS_WITH_FUNCTIONS.includes(String(this.params.deviceType));
  }
}

function isMotionOn({ iu37Bit1Rg, iu37Bit78 }: MotionSettings): boolean {
  return iu37Bit1Rg === 1 || iu37Bit78 === '01' || iu37Bit78 === '10';
}
