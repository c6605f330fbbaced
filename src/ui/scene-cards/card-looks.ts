import type { PlcType } from '../../core/codes/device-codes';
import type { UnitTarget } from '../../core/records/scene';
import { WAYS } from '../../services/accessories/ways';
import { isHeating, isOff, isOn, modeNameKey, windNameKey } from '../../services/scenes/scene-codes';
import type { SceneModeImgService } from '../../services/scenes/scene-mode-img.service';
import { isFullHeat, isHeatExchanger } from '../../services/unit/unit-state';

/** A mode or a fan speed: the key of its name, and its picture. Either may be missing. */
export interface SettingLook {
  nameKey?: string;
  picture?: string;
}

export interface UnitCardLook {
  name?: string;
  room?: string;
  /** The card of a unit that is not to be on fades. */
  isOn: boolean;
  isHeating?: boolean;
  /** What stands in the ring; without it, a drawing of the unit does. */
  temperature?: number | string;
  mode?: SettingLook;
  fan?: SettingLook;
}

export interface WayLook {
  /** Shown where the accessory has several ways. */
  name?: string;
  /** On, or open. */
  isOn: boolean;
  /** Curtains only: they have a button for each side, and both or neither may be lit. */
  isClosed?: boolean;
  /** The line under the way. The empty text shows nothing and keeps the line's place. */
  line?: string;
}

export interface AccessoryCardLook {
  name?: string;
  room?: string;
  isCurtain: boolean;
  isFaded: boolean;
  /** With more than one, the card takes the whole width. */
  ways: readonly WayLook[];
}

type NamedUnit = UnitTarget & { iuName?: string; groupName?: string; iuType?: string };

/** A unit's target in the plain names and pictures. A page with rules of its own lays them over this. */
export function unitCardLook(unit: NamedUnit, pictures: SceneModeImgService): UnitCardLook {
  const { onoff, mode, wind, iuType } = unit;
  const isKnown = isOn(onoff) || isOff(onoff);
  return {
    name: unit.iuName,
    room: unit.groupName,
    isOn: isOn(onoff),
    isHeating: isHeating(mode),
    temperature: isFullHeat(iuType) || isHeatExchanger(iuType) ? undefined : unit.temp,
    mode: { nameKey: modeNameKey(mode, iuType), picture: pictures.getIUModeImg(onoff, mode, iuType) },
    fan: {
      nameKey: windNameKey(wind),
      picture: isKnown ? pictures.getIuWindImg(wind, String(onoff)) : undefined,
    },
  };
}

/** The accessories that get a card, in the order of their cards: those with one way, then those with several. */
export function inCardOrder<T extends { plcType: PlcType }>(accessories: readonly T[]): T[] {
  const waysOf = ({ plcType }: T) => WAYS[plcType]?.length ?? 0;
  return [...accessories.filter((one) => waysOf(one) === 1), ...accessories.filter((one) => waysOf(one) > 1)];
}
