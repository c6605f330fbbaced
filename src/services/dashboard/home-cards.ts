import { Injectable } from '@angular/core';
import { PlcType } from '../../core/codes/device-codes';
import { sameId } from '../../core/ids';
import type { BoxRecord, GatewayOnline, HomeDetail, PlcRecord } from '../../core/records/home';
import type { IuFunctionRecord } from '../../core/records/unit';
import { StaticVariable } from '../../core/static-variable';
import { getPlcOnOffX } from '../accessories/ways';
import {
  type BoxCard,
  type DeviceCard,
  type IuCard,
  type PlcCard,
  type SbrCard,
  TIMED_WAYS,
  cardKey,
  dealTimerDate,
  kindOfAccessory,
} from '../home/device-card';
import { isAccessoryOffline } from '../home/device-look';
import type { HomeIndex } from '../home/home-index';
import { addBoxFalseSmartList, getBoxSmartList } from '../scenes/linkage/linkage-scenes';

/** What a card takes from the home and not from the device's state. */
const UNIT_FIELDS: readonly (keyof IuCard)[] = [
  ...(['deviceType2', 'title', 'groupId', 'groupName'] as const),
  ...(['iuId', 'iuName', 'modbus21', 'updateTime'] as const),
];

const ACCESSORY_FIELDS = [
  ...['deviceType2', 'title', 'groupId', 'groupName', 'plcType', 'plcEnableFlg'],
  ...['plcName', 'plcName1', 'plcName2', 'plcName3', 'plcName4'],
  ...TIMED_WAYS.flatMap((way) => [
    ...[`timerSimpleTime${way}`, `timerSimpleFlg${way}`, `ctrlJson${way}`],
    ...[`sysTime${way}`, `timerStr${way}`, `onoff${way}`],
  ]),
  ...[1, 2, 3, 4].flatMap((key) => [`panel${key}SmartType`, `panel${key}SmartName`]),
] as readonly (keyof PlcCard)[];

/** Puts a device's new state, or the last one that is known, on its card. */
export function withUnitState(card: IuCard, state: Partial<IuCard>): IuCard {
  return { ...state, iuType: state.iuType ?? card.iuType, ...pick(card, UNIT_FIELDS) } as IuCard;
}

export function withAccessoryState(card: PlcCard, state: Partial<PlcCard>): PlcCard {
  return { ...state, ...pick(card, ACCESSORY_FIELDS) } as PlcCard;
}

/**
 * Makes the cards of a home that was loaded. Cards that are known from before keep the states they show until the
 * first new ones arrive, but only while the home has exactly the same devices of that kind.
 */
@Injectable({ providedIn: 'root' })
export class HomeCards {
  units(home: HomeDetail, index: HomeIndex, known: readonly IuCard[]): IuCard[] {
    const units = (home.deviceList ?? []).flatMap(({ iuList }) => iuList ?? []);
    const cards = units.map((unit) => unitCard(unit, index));
    return index.inRoomOrder('iu', keepStates(cards, known, withUnitState), cardKey);
  }

  accessories(
    home: HomeDetail,
    index: HomeIndex,
    known: readonly PlcCard[],
    gateways: readonly GatewayOnline[] | undefined,
  ): PlcCard[] {
    const accessories = (home.deviceList ?? []).flatMap(({ plcList }) => plcList ?? []);
    const cards = accessories.map((accessory) => this.accessoryCard(accessory, home, index));
    const kept = keepStates(cards, known, (card, state) => {
      const renewed = withAccessoryState(card, state);
      return StaticVariable.isShowModel
        ? renewed
        : { ...renewed, offline: isAccessoryOffline(renewed, gateways) };
    });
    return index.inRoomOrder('plc', kept, cardKey);
  }

  monitors(home: HomeDetail, index: HomeIndex): BoxCard[] {
    const scenes = home.smartList ?? [];
    const linkageScenes = [...scenes, ...addBoxFalseSmartList(scenes, home)];
    const cards = (home.boxList ?? []).map((monitor: BoxRecord) => {
      const card: BoxCard = {
        ...monitor,
        deviceType2: 'box',
        title: 'box',
        groupId: index.groupIdOf('box', monitor.boxCode),
        haveStatus: false,
        offline: false,
        smartList: [],
      };
      getBoxSmartList(card, linkageScenes);
      return card;
    });
    return index.inRoomOrder('box', cards, cardKey);
  }

  pillows(home: HomeDetail, index: HomeIndex): SbrCard[] {
    return (home.sbrList ?? []).map((pillow) => ({
      ...pillow,
      deviceType2: 'sbr',
      title: 'pillow',
      groupId: index.groupIdOf('sbr', pillow.deviceMac),
    }));
  }

  private accessoryCard(accessory: PlcRecord, home: HomeDetail, index: HomeIndex): PlcCard {
    return {
      ...accessory,
      ...this.plcTimer(accessory, home.sysTime ?? Date.now()),
      deviceType2: 'plc',
      title: kindOfAccessory(accessory.plcType),
      groupId: index.groupIdOf('plc', accessory.plcCode),
      plcEnableFlg: index.gateway(accessory.tiroCode)?.plcEnableFlg ?? false,
      haveStatus: false,
    };
  }

  /** The simple timers that run on an accessory: in how many hours, and what they will do. */
  private plcTimer(accessory: PlcRecord, sysTime: number): Partial<PlcCard> {
    const hasTimers = accessory.plcType < PlcType.ONE_KEY_SCENE_PANEL;
    return Object.assign(
      {},
      ...TIMED_WAYS.map((way) => {
        const due = accessory[`timerSimpleTime${way}`] ?? 0;
        const isRunning = hasTimers && sameId(accessory[`timerSimpleFlg${way}`], 1);
        return {
          [`sysTime${way}`]: sysTime,
          [`timerStr${way}`]: isRunning ? dealTimerDate(due, sysTime) : null,
          [`onoff${way}`]: isRunning ? getPlcOnOffX(accessory, way) : undefined,
        };
      }),
    );
  }
}

function unitCard(unit: IuFunctionRecord, index: HomeIndex): IuCard {
  return {
    ...unit,
    deviceType2: 'iu',
    title: 'iu',
    groupId: index.groupIdOf('iu', unit.iuId),
    haveStatus: false,
  };
}

function keepStates<C extends DeviceCard>(
  cards: C[],
  known: readonly C[],
  withState: (card: C, state: C) => C,
): C[] {
  const states = new Map(known.map((card) => [cardKey(card), card]));
  const areTheSame = states.size === cards.length && cards.every((card) => states.has(cardKey(card)));
  return areTheSame ? cards.map((card) => withState(card, states.get(cardKey(card))!)) : cards;
}

function pick<T extends object, K extends keyof T>(record: T, fields: readonly K[]): Pick<T, K> {
  return Object.fromEntries(
    fields.filter((field) => field in record).map((field) => [field, record[field]]),
  ) as Pick<T, K>;
}
