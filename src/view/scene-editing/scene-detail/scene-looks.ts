/*
 * Works out what the card of a unit or an accessory shows in a scene. For units the general card
 * look is taken first and then corrected for the scene's type; for accessories the look is built
 * from the control fields of their ways. Nothing is stored: the results depend on the entry, the
 * scene type or draft, and the picture service.
 */
import { PlcType } from '../../../core/codes/device-codes';
import { SceneType } from '../../../core/codes/scene-types';
import { sameId } from '../../../core/ids';
import { toDecimals } from '../../../core/numbers';
import { type SceneIuEntry, type ScenePlcEntry, SleepTypeEnum } from '../../../core/records/scene';
import { kindOfAccessory } from '../../../services/home/device-card';
import { WAYS } from '../../../services/accessories/ways';
import { type SceneDraft, minutesField } from '../../../services/scene-editing/scene-draft';
import { SceneMode, SceneWind, isOff, isOn, modeNameKey } from '../../../services/scenes/scene-codes';
import type { SceneModeImgService } from '../../../services/scenes/scene-mode-img.service';
import { isFullHeat } from '../../../services/unit/unit-state';
import { type AccessoryCardLook, type UnitCardLook, unitCardLook } from '../../../ui/scene-cards/card-looks';

export function unitLook(entry: SceneIuEntry, type: string, pictures: SceneModeImgService): UnitCardLook {
  const isAfterSleep = entry.ctrlPhase === SleepTypeEnum.AFTER_SLEEP;
  const isRaised = type === SceneType.SUN_PROTECTION;
  // After waking, a ventilation unit shows like any other.
  const iuType = isAfterSleep && isFullHeat(entry.iuType) ? undefined : entry.iuType;
  // A rise of 0 is kept and shows as +0. A set temperature of 0, however, counts as missing and
  // gives way to the entry's own.
  const temp = isRaised ? (entry.ctrlJson.tempUp ?? 0) : entry.ctrlJson.temp || entry.temp;
  const look = unitCardLook({ ...entry, iuType, temp }, pictures);
  if (isRaised) {
    const temperature = look.temperature === undefined ? undefined : `+${temp}`;
    return { ...look, temperature, isHeating: false, mode: undefined, fan: undefined };
  }
  // Only the name is replaced; the picture stays that of the entry's own mode.
  if (sameId(entry.mode, SceneMode.MODE_AUTO_WET)) {
    look.mode = { ...look.mode, nameKey: modeNameKey(SceneMode.MODE_WET) };
  }
  if (sameId(entry.wind, SceneWind.WIND_BREEZE)) {
    look.fan = {
      ...look.fan,
      picture: pictures.getIuWindImg(entry.wind, type === SceneType.LEAVE_HOME ? '0' : '1'),
    };
  }
  return look;
}

export function accessoryLook(entry: ScenePlcEntry, draft: SceneDraft): AccessoryCardLook {
  const { plcType, ctrlJson } = entry;
  // A four key light shows its first two ways, other types up to three. A type that WAYS does not
  // know has none.
  const fields = WAYS[plcType]?.slice(0, sameId(plcType, PlcType.FOUR_KEY_LIGHT) ? 2 : 3) ?? [];
  const states = fields.map((field) => ctrlJson[field]);
  // Names are matched by position from 0, while the draft and minutesField count ways from 1,
  // hence index + 1.
  const names = [entry.plcName1, entry.plcName2, entry.plcName3];
  return {
    name: entry.plcName,
    room: entry.groupName,
    isCurtain: kindOfAccessory(plcType) === 'chuang',
    isFaded: states.length > 1 ? isOff(states[0]) && isOff(states[1]) : !isOn(states[0]),
    ways: states.map((state, index) => ({
      name: names[index],
      isOn: isOn(state),
      isClosed: isOff(state),
      line: draft.hasOffTimer(entry, index + 1)
        ? offTimerLabel(isOn(state) ? ctrlJson[minutesField(entry, index + 1)!] : undefined)
        : undefined,
    })),
  };
}

/**
 * 0 minutes invites the user to set a timer, and 90 gives '1.5小时后关闭'. A negative number gives an
 * empty line.
 */
function offTimerLabel(minutes: number | undefined): string {
  if (sameId(minutes, 0)) return '点击设定定时';
  return minutes && minutes > 0 ? `${toDecimals(minutes / 60, 2)}小时后关闭` : '';
}
