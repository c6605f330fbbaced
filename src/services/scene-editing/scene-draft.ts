import { computed, signal } from '@angular/core';
import { SceneType } from '../../core/codes/scene-types';
import type { PlcControlJson } from '../../core/records/command';
import type { GatewayRecord } from '../../core/records/home';
import type { OffTimerChoice, SceneIuEntry, ScenePlcEntry } from '../../core/records/scene';
import { kindOfAccessory } from '../home/device-card';
import { WAYS } from '../accessories/ways';
import { isOn } from '../scenes/scene-codes';
import { byKey, unitKey } from './device-offer';
import { targetAsAction } from './scene-entries';
import { PHASES, SOCKET_MINUTES, inPhase } from './sleep-phases';

/** The field that holds a way's off-timer. Curtains have none. */
export function minutesField({ plcType }: ScenePlcEntry, way: number): keyof PlcControlJson | undefined {
  const field = WAYS[plcType]?.[way - 1];
  return field && kindOfAccessory(plcType) !== 'chuang'
    ? (`${field}Minute` as keyof PlcControlJson)
    : undefined;
}

/**
 * The devices of a scene or of a sleep curve while they are being edited. A curve has one entry for each phase that a
 * device acts in. Entries change in place, because the editors that are given one write into it.
 */
export class SceneDraft {
  readonly iuList = signal<readonly SceneIuEntry[]>([], { equal: () => false });
  readonly plcList = signal<readonly ScenePlcEntry[]>([], { equal: () => false });

  /** A scene's devices are one section; a curve has one for each phase, in the order of a night. */
  readonly sections = computed(() => {
    const [units, accessories] = [this.iuList(), this.plcList()];
    if (this.type !== SceneType.SLEEP_MANAGEMENT) return [{ title: '', units, accessories }];
    return PHASES.map(({ phase, title }) => ({ title, ...inPhase(phase, units, accessories) }));
  });
  readonly isEmpty = computed(() =>
    this.sections().every(({ units, accessories }) => !units.length && !accessories.length),
  );

  /** The user has changed the devices or what they do. */
  isTouched = false;

  constructor(readonly type: string) {}

  /** Takes devices in place of those that are there. */
  pick(iuList: readonly SceneIuEntry[] | undefined, plcList: readonly ScenePlcEntry[] | undefined): void {
    this.isTouched = true;
    if (iuList) this.iuList.set(iuList);
    if (plcList) this.plcList.set(plcList);
  }

  /** Whether the way's off-timer can be set here. */
  hasOffTimer(entry: ScenePlcEntry, way: number): boolean {
    if (this.type === SceneType.SLEEP_MANAGEMENT) return kindOfAccessory(entry.plcType) === 'cha';
    return this.type === SceneType.BEFORE_SLEEP && !!minutesField(entry, way);
  }

  /** A lamp's way and a socket change over; a curtain goes to the side that was tapped. */
  changeType(entry: ScenePlcEntry, way: number, side?: number): void {
    const field = WAYS[entry.plcType]?.[way - 1];
    if (!field) return;
    const value = side ?? (isOn(entry.ctrlJson[field]) ? 0 : 1);
    const hasTimer = field === 'onoffPlug' && this.hasOffTimer(entry, way);
    this.setWays(entry, { [field]: value, ...(hasTimer && { onoffPlugMinute: value * SOCKET_MINUTES }) });
  }

  setOffTimer({ hour, switchNo, lightDevice }: OffTimerChoice): void {
    const entry = this.sections()
      .flatMap(({ accessories }) => accessories)
      .find(({ plcCode }) => plcCode === lightDevice.plcCode);
    const field = entry && minutesField(entry, switchNo);
    if (field) this.setWays(entry, { [field]: Math.round(60 * hour) });
  }

  /** After the unit's editor has written into the entry. */
  takeTarget(entry: SceneIuEntry): void {
    this.setUnit(entry, {}, targetAsAction(entry, true));
  }

  setRaise(entry: SceneIuEntry, tempUp: number): void {
    this.setUnit(entry, {}, { tempUp });
  }

  changeFSJNOnoff(entry: SceneIuEntry): void {
    this.setUnit(entry, { onoff: isOn(entry.onoff) ? '0' : '1' });
  }

  changeCurveModeOnoff(entry: SceneIuEntry, curveMode: number): void {
    this.setUnit(entry, { curveMode }, { curveMode });
  }

  /** Whether a unit moves by half degrees, as its gateway says now. */
  refreshSteps(gateway: GatewayRecord | undefined): void {
    const records = byKey(gateway?.iuList, unitKey);
    for (const entry of this.iuList()) {
      const record = records.get(unitKey(entry));
      if (record) entry.halfSupport = record.halfSupport;
    }
  }

  remove(entry: SceneIuEntry | ScenePlcEntry): void {
    this.pick(
      this.iuList().filter((other) => other !== entry),
      this.plcList().filter((other) => other !== entry),
    );
  }

  private setWays(entry: ScenePlcEntry, ways: PlcControlJson): void {
    Object.assign(entry.ctrlJson, ways);
    this.pick(undefined, this.plcList());
  }

  private setUnit(entry: SceneIuEntry, fields: Partial<SceneIuEntry>, action: SceneIuEntry['ctrlJson'] = {}) {
    Object.assign(entry, fields);
    Object.assign(entry.ctrlJson, action);
    this.pick(this.iuList(), undefined);
  }
}
