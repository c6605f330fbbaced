/*
 * Decides whether an edited scene or sleep curve can be saved and builds the body of the request
 * that saves it. The editing mode of a scene's type selects the checks that count and whether a
 * time rule is sent. Scene bodies take the draft's flat lists, whereas curve bodies take its
 * sections and so hold only actions that belong to their phase. The body functions do not repeat
 * the checks, so a caller has to ask for a fault first. Building a scene's body can also reset
 * off-timers in the draft's own entries.
 */
import { SceneType } from '../../core/codes/scene-types';
import { sameId } from '../../core/ids';
import type {
  HomeDetail,
  PillowRecord,
  SceneIuAction,
  ScenePlcAction,
  SmartScene,
} from '../../core/records/home';
import type { SceneIuEntry, ScenePlcEntry } from '../../core/records/scene';
import { kindOfAccessory } from '../home/device-card';
import { HomeIndex } from '../home/home-index';
import { nameFault, noLongerThan, noSigns, notAmong, notEmpty } from '../names';
import { WAYS } from '../accessories/ways';
import { given, hasLouvres, wholeNumber } from '../scenes/scene-codes';
import { type SceneTiming, writeTimeRule } from '../scenes/time-rule';
import { editingMode } from './editing-modes';
import { type SceneDraft, minutesField } from './scene-draft';
import { targetAsAction } from './scene-entries';

const MOST_UNITS = 32;
const MOST_ACCESSORIES = 50;
export const LONGEST_NAME = 10;

/** A scene as the user has left it. */
export interface EditedScene extends SceneTiming {
  homeId: number | string;
  smartId: number | '';
  smartName: string;
  updateTime?: number;
  draft: SceneDraft;
}

/** A sleep curve as the user has left it; a new one has no id. */
export interface EditedCurve {
  homeId: number | string;
  curveId?: number;
  curveName: string;
  updateTime?: number;
  pillow?: Partial<PillowRecord>;
  draft: SceneDraft;
}

/** Why the scene cannot be saved yet: the key of a text, or a text that is the same in every language. */
export function sceneFault(scene: EditedScene, smartList: readonly SmartScene[]): string | undefined {
  const { draft } = scene;
  const { isOwn, timerFlag, needsDevices } = editingMode(draft.type);
  // Names clash only within one type, and the scene's own stored record is left out so that it can
  // be saved again under its present name.
  const taken = smartList
    .filter(({ type, smartId }) => type === draft.type && !sameId(smartId, scene.smartId))
    .map(({ smartName }) => smartName);
  // The order decides which text the user sees when several checks fail. The result is worked out
  // for any type but used only when isOwn is set.
  const ownFault = nameFault(
    scene.smartName,
    notEmpty('SCENE.NAME_INPUT'),
    notAmong(taken, 'SCENE.SCENE_NAME_DUPLICATE'),
    () => (draft.iuList().length > MOST_UNITS ? 'SCENE.SCENE_IU_OVER32' : undefined),
    () => (draft.plcList().length > MOST_ACCESSORIES ? 'SCENE.SCENE_PLC_OVER50' : undefined),
    noSigns('COMMON.ERROR_EMOJI'),
    noLongerThan(LONGEST_NAME, 'SCENE.VALID_NAME'),
  );
  if (isOwn && ownFault) return ownFault;
  if (timerFlag && !scene.time) return '请重新选择时间';
  return needsDevices && draft.isEmpty() ? 'SERVE.ADD_FAIL_4' : undefined;
}

/**
 * An undefined result means that nothing stands in the way. Emptiness is judged by the draft's
 * sections, so a curve counts as empty when its entries all belong to no phase in which they may
 * act.
 */
export function curveFault({ curveName, pillow, draft }: EditedCurve): string | undefined {
  return nameFault(
    curveName,
    notEmpty('SCENE.NAME_INPUT'),
    () => (pillow?.deviceName ? undefined : '请选择触发设备'),
    () => (draft.isEmpty() ? '请添加联动设备' : undefined),
    noSigns('COMMON.ERROR_EMOJI'),
  );
}

/** The stored home says which units have louvres and what their gateways are; without it the entries do. */
export function sceneBody(scene: EditedScene, home: HomeDetail | undefined) {
  const { homeId, smartId, smartName, updateTime, draft } = scene;
  const { type } = draft;
  const { isOwn, timerFlag } = editingMode(type);
  // Without a stored home the index is empty, its lookups find nothing, and the fallbacks in
  // unitAction use the entry's own values.
  const index = new HomeIndex(home ?? {});
  // A type that is neither isOwn nor timed gets no timeRule key, while an own scene without a
  // timer sends an empty one.
  return {
    homeId: wholeNumber(homeId),
    smartName,
    type,
    updateTime,
    iuList: draft.iuList().flatMap((entry) => unitAction(entry, { type, smartId }, index)),
    plcList: draft.plcList().map((entry) => accessoryAction(entry, type)),
    ...((isOwn || timerFlag) && { timeRule: timerFlag ? writeTimeRule(scene) : '' }),
  };
}

/** The actions run from the morning back to the evening. */
export function curveBody({ homeId, curveName, curveId, updateTime, pillow, draft }: EditedCurve) {
  // The copy matters: reversing in place would turn round the array that the computed signal keeps
  // and hands to its other readers.
  const phases = draft.sections().toReversed();
  // A new curve is stamped with the present time, while a stored one sends back the updateTime it
  // came with.
  return {
    curveDetail: {
      homeId,
      curveName,
      updateTime: curveId === undefined ? Date.now() : updateTime,
      sbrList: [{ deviceMac: pillow?.deviceMac, deviceType: pillow?.deviceType }],
      plcList: phases
        .flatMap(({ accessories }) => accessories)
        .map(({ tiroCode, plcCode, plcType, ctrlPhase, ctrlJson }) => ({
          tiroCode,
          plcCode,
          plcType,
          ctrlPhase,
          ctrlJson,
        })),
      iuList: phases
        .flatMap(({ units }) => units)
        .map((entry) => ({ ...addressOf(entry), ctrlPhase: entry.ctrlPhase, ctrlJson: entry.ctrlJson })),
    },
  };
}

/**
 * Naming the fields keeps what is only for display or editing, such as iuName or halfSupport, out
 * of the request.
 */
function addressOf({ iuId, tiroCode, systemNo, iuNo, iuSn, iuType, deviceType }: SceneIuEntry) {
  return { iuId, tiroCode, systemNo, iuNo, iuSn, iuType, deviceType };
}

function unitAction(
  entry: SceneIuEntry,
  { type, smartId }: Pick<SmartScene, 'type' | 'smartId'>,
  home: HomeIndex,
): SceneIuAction | [] {
  const withLouvres = hasLouvres(home.unit(entry.iuId)?.modbus20 ?? entry.modbus20);
  // The empty array disappears in the caller's flatMap, so a unit for which hasLouvres gives
  // undefined is not sent.
  if (withLouvres === undefined) return [];
  // A missing raise is dropped here, so the tempUp of 0 below stands; a raise of 3 replaces it.
  const raise = given({ tempUp: wholeNumber(entry.ctrlJson.tempUp), onoff: wholeNumber(entry.onoff) });
  // The order of the spreads counts: deviceType must follow addressOf, which brings the entry's
  // own, and the zeros must precede the settings that may replace them.
  return {
    ...addressOf(entry),
    ...(!withLouvres && { smartId }),
    deviceType: home.gateway(entry.tiroCode)?.type ?? entry.deviceType,
    ctrlJson: {
      tempUp: 0,
      tempDown: 0,
      ...(type === SceneType.SUN_PROTECTION ? raise : targetAsAction(entry, withLouvres)),
    },
  };
}

/** A way that is to be off has no off-timer, in the entry as well. */
function accessoryAction(entry: ScenePlcEntry, type: string): ScenePlcAction {
  const { smartId, tiroCode, plcCode, plcType, ctrlJson } = entry;
  const mayHaveTimers = type === SceneType.BEFORE_SLEEP || kindOfAccessory(plcType) === 'deng';
  // Ways are counted from 1 in minutesField, hence index + 1. Only a numeric 0 clears the minutes;
  // a way that is missing leaves them alone. A lamp with onoffLamp1 at 0 and 30 minutes is sent
  // with 0 minutes.
  WAYS[plcType]?.forEach((way, index) => {
    const minutes = minutesField(entry, index + 1);
    if (mayHaveTimers && minutes && ctrlJson[way] === 0) ctrlJson[minutes] = 0;
  });
  return { smartId, tiroCode, plcCode, plcType, ctrlJson };
}
