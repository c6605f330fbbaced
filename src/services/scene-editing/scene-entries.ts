/*
 * Turns stored actions and newly picked devices into the entries that a SceneDraft edits, and
 * turns a unit's target back into an action. Cached records and cards are looked up by a device
 * key, and whatever is missing falls back to the action or the picked device. Picked devices first
 * take their present state, then the defaults of the scene's type, and for a curve are finally
 * split into one entry per phase. In a unit's entry the target fields are what is shown, while
 * ctrlJson is what will be saved.
 */
import type { IuControlJson, PlcControlJson } from '../../core/records/command';
import type { HomeDetail } from '../../core/records/home';
import {
  LOUVRE_FIELDS,
  NO_ROOM,
  type PickedAccessory,
  type PickedUnit,
  type SceneIuEntry,
  type ScenePlcEntry,
  SleepTypeEnum,
  type UnitTarget,
} from '../../core/records/scene';
import type { IuFunctionRecord } from '../../core/records/unit';
import type { IuCard, PlcCard } from '../home/device-card';
import { WAYS } from '../accessories/ways';
import { given, hasLouvres, wholeNumber } from '../scenes/scene-codes';
import { dealIuSettingParmaBySmartType, dealPlcSettingParmaBySmartType } from '../scenes/scene-defaults';
import { accessoryKey, byKey, roomNames, unitKey } from './device-offer';
import { firstDirectionKey } from './louvre-groups';
import { accessoryInPhases, unitInPhases } from './sleep-phases';

/** What the phone has stored of the home. Any of it may be missing. */
export interface Caches {
  homeDetail?: HomeDetail | null;
  capabilities?: readonly IuFunctionRecord[] | null;
  iuList?: readonly IuCard[] | null;
  plcList?: readonly PlcCard[] | null;
}

/** The scene that the entries are for. */
export interface Owner {
  type: string;
  smartId: number | '';
  isCurve: boolean;
}

/** The actions of a stored scene or curve with their present names and rooms. */
export function loadedUnits(
  actions: readonly SceneIuEntry[],
  caches: Caches,
  keepsNames = false,
): SceneIuEntry[] {
  const roomOf = roomNames(caches.homeDetail?.groupList);
  const records = byKey(caches.capabilities, unitKey);
  const cards = byKey(caches.iuList, unitKey);
  return actions.map((action) => {
    const record = records.get(unitKey(action));
    const card = cards.get(unitKey(action));
    // Without keepsNames a unit that has no record is named by its numbers: systemNo '00' and iuNo
    // '0a' give '00-0a'. The copy is shallow, so an existing ctrlJson is still the object that was
    // passed in, and edits in place reach it.
    const entry: SceneIuEntry = {
      ...action,
      ctrlJson: action.ctrlJson ?? {},
      iuName: keepsNames ? action.iuName : (record?.iuName ?? `${action.systemNo}-${action.iuNo}`),
      iuType: record?.iuType ?? action.iuType,
      boardWindDirectionName: firstDirectionKey(record?.modbus20),
      groupName: roomOf(unitKey(action)),
      curveMode: action.ctrlJson?.curveMode,
      canChangeSetting: true,
    };
    if (!card || action.ctrlPhase !== SleepTypeEnum.AFTER_SLEEP) return entry;
    // What a curve leaves open for the morning shows as the unit is now.
    const louvres = { adCtrl2: card.iu33Ad2, adCtrl3: card.iu33Ad3, adCtrl4: card.iu33Ad4 };
    const present = { onoff: card.iu28Onoff, ...settingsOf(card), ...louvreOf(card), ...louvres };
    // Later spreads win: the card fills in the present state, then the stored action overrides it.
    // ctrlJson itself stays as stored, so the values from the card are not saved unless takeTarget
    // copies them there after an edit.
    return { ...entry, ...addressOf(card, entry), ...given(present), ...given(entry.ctrlJson) };
  });
}

export function loadedAccessories(actions: readonly ScenePlcEntry[], caches: Caches): ScenePlcEntry[] {
  const roomOf = roomNames(caches.homeDetail?.groupList);
  const cards = byKey(caches.plcList, accessoryKey);
  return actions.map((action) => {
    // Without a card all five names are undefined, and given then drops them, so the names in the
    // action survive.
    const { plcName, plcName1, plcName2, plcName3, plcName4 }: Partial<PlcCard> =
      cards.get(accessoryKey(action)) ?? {};
    return {
      ...action,
      ...given({ plcName, plcName1, plcName2, plcName3, plcName4 }),
      ctrlJson: action.ctrlJson ?? {},
      groupName: roomOf(accessoryKey(action)),
      canChangeSetting: true,
    };
  });
}

/** A picked unit starts switched off with its present settings, unless the type of the scene says otherwise. */
export function pickedUnits(picked: readonly PickedUnit[], owner: Owner, caches: Caches): SceneIuEntry[] {
  const cards = byKey(caches.iuList, unitKey);
  return picked.flatMap((unit) => {
    const card = cards.get(unitKey(unit));
    // The copy and the fresh ctrlJson keep later edits away from the picked unit.
    const entry: SceneIuEntry = { ...unit, ctrlJson: {} };
    if (card) {
      const louvres = { ...louvreOf(card), adCtrl2: '-', adCtrl3: '-', adCtrl4: '-' };
      // Only a unit without louvres carries the smartId, as in the body that sceneBody builds. For
      // the others louvres 2 to 4 start at '-' and only the first takes its present position.
      const own = hasLouvres(unit.modbus20) ? louvres : { smartId: owner.smartId };
      Object.assign(entry, addressOf(card, entry), { onoff: '0' }, given({ ...settingsOf(card), ...own }));
    }
    // This changes the entry in place and must follow the card's settings, or they would overwrite
    // the defaults of the scene's type. It must also precede the split, so that both phases
    // inherit the result.
    dealIuSettingParmaBySmartType(owner.type, entry);
    return owner.isCurve ? unitInPhases(entry) : entry;
  });
}

/** A picked accessory starts as it is now, unless the type of the scene says otherwise. */
export function pickedAccessories(
  picked: readonly PickedAccessory[],
  { type, smartId, isCurve }: Owner,
  caches: Caches,
): ScenePlcEntry[] {
  const cards = byKey(caches.plcList, accessoryKey);
  return picked.flatMap((accessory) => {
    const card = cards.get(accessoryKey(accessory));
    // The card's gateway code and type win over the picked ones, and the type decides which ways
    // exist.
    const { tiroCode, plcType } = card ?? accessory;
    // A way that the card does not report, or a missing card, counts as 0, so a lamp with three
    // ways starts with three zeros.
    const states = (WAYS[plcType] ?? []).map((way) => [way, Number(card?.[way] ?? 0)]);
    const ctrlJson: PlcControlJson = Object.fromEntries(states);
    const entry = dealPlcSettingParmaBySmartType(type, {
      ...accessory,
      tiroCode,
      plcType,
      smartId,
      ctrlJson,
    });
    // In a curve each phase's own action replaces the states gathered above, or {} when there is
    // no card. An accessory whose kind acts in no phase yields no entry.
    return isCurve ? accessoryInPhases(entry, !!card) : entry;
  });
}

/** A unit's target as the service takes it. What has no value is left out. */
export function targetAsAction(entry: SceneIuEntry, withLouvres: boolean): IuControlJson {
  const { humi, temp } = entry;
  // The entry may hold these three as text, so '1' becomes 1; humi and temp pass unchanged.
  const [onoff, wind, mode] = [entry.onoff, entry.wind, entry.mode].map(wholeNumber);
  const settings = given({ humi, onoff, temp, wind, mode });
  if (!withLouvres) return settings;
  const louvres = Object.fromEntries(LOUVRE_FIELDS.map((field) => [field, entry[field]]));
  // The air supply comes from modbus19, not from the entry's afCtrl, and louvre fields that are
  // null or undefined are dropped.
  return given({ afCtrl: entry.modbus19, ...settings, ...louvres });
}

function addressOf({ tiroCode, systemNo, iuNo, iuId, iuName, groupName }: IuCard, entry: SceneIuEntry) {
  // An empty room name counts as missing too, so the entry's own room and then NO_ROOM take its
  // place.
  return { tiroCode, systemNo, iuNo, iuId, iuName, groupName: groupName || entry.groupName || NO_ROOM };
}

function settingsOf(card: IuCard): UnitTarget {
  return { temp: card.iu31Temp, wind: card.iu30Wind, mode: card.iu29Mode, humi: card.iu32Humi };
}

function louvreOf(card: IuCard): UnitTarget {
  return { afCtrl: card.iu36, adCtrl1: card.iu33Ad1 };
}
