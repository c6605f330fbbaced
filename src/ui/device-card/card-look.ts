import { PlcType } from '../../core/codes/device-codes';
import { sameId } from '../../core/ids';
import {
  type BoxCard,
  type DeviceCard,
  type IuCard,
  type PlcCard,
  type SbrCard,
  TIMED_WAYS,
  type TimedWay,
  isSocket,
} from '../../services/home/device-card';
import { SCENE_PICTURES } from '../../services/control/control.service';
import { WAYS } from '../../services/accessories/ways';
import { isFaulty, isFullHeat, isHeatExchanger } from '../../services/unit/unit-state';
import { accessoryPicture, monitorPicture } from '../picture/device-pictures';

/** One thing that the line under a card's name says. Words of the app come by key, all others as they stand. */
export interface Mark {
  picture?: string;
  key?: string;
  text?: string;
  tone?: 'accent' | 'reminder' | 'fault';
}

/** An indoor unit's ring. */
export interface Ring {
  /** The temperature; nothing for a unit that has none, "--" while it is not known. */
  figure?: string;
  /** The half degree behind it, drawn smaller. */
  half?: string;
  light: 'cooling' | 'heating' | 'still';
}

/** What a card shows of its device. */
export interface CardLook {
  ring?: Ring;
  /** The drawing of the device or, in a ring, of its mode. */
  picture?: string;
  marks: Mark[];
  /** The scenes on the keys of a panel; a key without one stays empty. */
  keys?: (string | undefined)[];
  /** Only what can be switched from its card has a switch. Not known until the first state arrived. */
  power?: 'on' | 'off' | 'unknown';
}

const NO_VALUE = '--';

/** The first slide tells what a unit is set to, the others do so for ventilation units, too. */
export function lookOf(card: DeviceCard, isFirstSlide: boolean): CardLook {
  switch (card.deviceType2) {
    case 'iu':
      return unitLook(card, isFirstSlide);
    case 'plc':
      return accessoryLook(card);
    case 'sbr':
      return pillowLook(card);
    case 'box':
      return monitorLook(card);
  }
}

/** In a room every unit tells its fan and any fault, and every panel shows four keys. */
export function lookInRoom(card: DeviceCard): CardLook {
  const look = lookOf(card, true);
  switch (card.deviceType2) {
    case 'iu': {
      const ring = { ...(card.temp === NO_TEMPERATURE ? {} : digits(card.temp)), light: light(card) };
      return { ...look, ring, marks: [fan(card), ...care(card, isFaulty(card))] };
    }
    case 'plc':
      return { ...look, keys: card.plcType >= PlcType.ONE_KEY_SCENE_PANEL ? panelKeys(card) : undefined };
    case 'sbr':
      return { ...look, picture: 'pillow' };
    case 'box':
      return look;
  }
}

// Indoor units

const HEATING_MODES = [4, 10];
const WINDS = [0, 1, 2, 3, 4, 5, 6, 7];
const NO_WIND = '-';
const NO_TEMPERATURE = '-';
const NO_ALARM = '00';

function unitLook(card: IuCard, isFirstSlide: boolean): CardLook {
  return {
    ring: { ...figure(card, isFirstSlide), light: light(card) },
    picture: card.modeIcon,
    marks: unitMarks(card),
    power: power(card.iu28Onoff, card.offline),
  };
}

function figure(card: IuCard, isFirstSlide: boolean): Pick<Ring, 'figure' | 'half'> {
  const hasNone = isFirstSlide && (isFullHeat(card.iuType) || isHeatExchanger(card.iuType));
  return hasNone ? {} : digits(isFirstSlide ? card.temp : card.iu31Temp);
}

function digits(temperature: string | number | undefined): Pick<Ring, 'figure' | 'half'> {
  const [whole, half] = String(temperature ?? '').split('.');
  return { figure: whole || NO_VALUE, half };
}

function light({ modeIcon, iu29Mode = -1, iuType }: IuCard): Ring['light'] {
  if (!modeIcon?.startsWith('backgroundOnline')) return 'still';
  return HEATING_MODES.includes(iu29Mode) && !isFullHeat(iuType) ? 'heating' : 'cooling';
}

function unitMarks(card: IuCard): Mark[] {
  if (sameId(card.otaFlg, 1)) return [{ picture: 'icon_warning', text: '系统升级中', tone: 'accent' }];
  const hasFault = isFaulty(card) && card.iu35Alarm !== NO_ALARM;
  return [...(card.windName === NO_WIND ? [] : [fan(card)]), ...care(card, hasFault)];
}

function fan({ iu30Wind = -1, windName }: IuCard): Mark {
  return { picture: WINDS.includes(iu30Wind) ? 'icon_fan' : undefined, text: windName || NO_VALUE };
}

function care(card: IuCard, hasFault: boolean): Mark[] {
  if (hasFault) return [{ picture: 'icon_wrong', key: 'DEVICE.FAULT', tone: 'fault' }];
  const isDirty = sameId(card.iu34Status4, 1);
  return isDirty ? [{ picture: 'icon_filter', key: 'DEVICE.STRAINER_CLEAN', tone: 'reminder' }] : [];
}

function power(onoff: unknown, offline: boolean | undefined): CardLook['power'] {
  if (offline || sameId(onoff, 0)) return 'off';
  return sameId(onoff, 1) ? 'on' : 'unknown';
}

// Accessories

function accessoryLook(card: PlcCard): CardLook {
  const timedWays = TIMED_WAYS.slice(0, WAYS[card.plcType]?.length ?? 0);
  const marks: Mark[] = timedWays.flatMap((way) => countdown(card, way));
  if (card.plcType === PlcType.AMPERE_SOCKET_10 && sameId(card.plugAlarm, 1)) {
    marks.push({ picture: 'icon_wrong', text: card.plugAlarmName, tone: 'fault' });
  }
  return {
    picture: accessoryPicture(card.plcType),
    marks,
    keys: card.plcType === PlcType.FOUR_KEY_SCENE_PANEL ? panelKeys(card) : undefined,
    power: isSocket(card) ? power(card.onoffPlug, card.offline) : undefined,
  };
}

function countdown(card: PlcCard, way: TimedWay): Mark[] {
  const hours = card[`timerStr${way}`];
  if (!hours || !sameId(card[`timerSimpleFlg${way}`], 1)) return [];
  return [{ text: `${hours}\u00a0小时后${sameId(card[`onoff${way}`], 0) ? '关闭' : '打开'}` }];
}

function panelKeys(card: PlcCard): (string | undefined)[] {
  const { panel1SmartType, panel2SmartType, panel3SmartType, panel4SmartType } = card;
  return [panel1SmartType, panel2SmartType, panel3SmartType, panel4SmartType].map(
    (type) => SCENE_PICTURES[type ?? ''],
  );
}

// Pillows and air monitors

function pillowLook(card: SbrCard): CardLook {
  return { picture: sameId(card.deviceType, 1) ? 'pillow' : undefined, marks: [] };
}

function monitorLook(card: BoxCard): CardLook {
  return { picture: monitorPicture(card.subType), marks: [] };
}

/** The linkage scenes of air monitors by their types. */
export const LINKAGE_PICTURES: Partial<Record<string, string>> = {
  G: 'scene_summer',
  H: 'scene_winter',
  J: 'scene_dry',
  K: 'scene_purify',
};
