import { Injectable, inject } from '@angular/core';
import { sameId, sameIuId } from '../../core/ids';
import type { DeviceChange, StatusQuery } from '../../core/records/command';
import type {
  GatewayOnline,
  HomeDetail,
  PlcRecord,
  PlcStatusRecord,
  StatusReply,
} from '../../core/records/home';
import type { RoomLists } from '../../core/records/room';
import type { IuStatusRecord } from '../../core/records/unit';
import { getPlcOnOffX } from '../accessories/ways';
import { MonitorReach } from '../air-monitor/monitor-reach';
import {
  type BoxCard,
  type IuCard,
  type PlcCard,
  type SbrCard,
  TIMED_WAYS,
  cardKey,
  dealTimerDate,
  kindOfAccessory,
} from '../home/device-card';
import { type AccessoryState, DeviceLook, isAccessoryOffline } from '../home/device-look';
import { HomeIndex } from '../home/home-index';
import { isGatewayOffline, isUnitOffline } from '../unit/unit-state';
import { deviceKey } from './room-devices';

/** A card of a device that reports its state. */
export type StateCard = IuCard | PlcCard;

/** Asks for the whole state of every device of a room. A kind that the room lacks is left out. */
export function statusQuery({ iuList, plcList, boxList }: RoomLists): Partial<StatusQuery> {
  const gatewayOf = ({ tiroCode }: { tiroCode?: string }) => tiroCode ?? '';
  const query = {
    iuIdList: [...new Set(iuList.map(gatewayOf))].map((tiroCode) => ({
      tiroCode,
      iuIds: iuList
        .filter((unit) => gatewayOf(unit) === tiroCode)
        .map(({ iuId }) => ({ iuId, timestamp: 0 })),
    })),
    plcList: plcList.map(({ tiroCode, plcCode }) => ({ tiroCode, timestamp: 0, plcCode })),
    boxList: boxList.map(({ boxCode }) => ({ boxCode, timestamp: 0 })),
  };
  return Object.fromEntries(Object.entries(query).filter(([, list]) => list.length));
}

/** What the first unit of the reply measures, in reach or not. */
export function setTemp(statusList: StatusReply['statusList']): string {
  return String(statusList?.[0]?.values?.[0]?.iu39Ti ?? '--');
}

const NO_ROOM = { groupId: '' } as const;

/** A report that leaves its gateway out, as that of the current home does in another's room, says nothing of it. */
const isOutOfReach = (accessory: AccessoryState, report: readonly GatewayOnline[] = []) =>
  isGatewayOffline(accessory.tiroCode, report) || isAccessoryOffline(accessory, undefined);

/** Makes the cards of a room from its devices' states and the records of its home. */
@Injectable({ providedIn: 'root' })
export class RoomCards {
  private readonly look = inject(DeviceLook);
  private readonly reach = inject(MonitorReach);

  /** `report` is what was last heard of the gateways, if anything. */
  ofStates(
    reply: StatusReply,
    home: HomeDetail,
    groupName: string,
    report?: readonly GatewayOnline[],
  ): StateCard[] {
    const records = new HomeIndex(home);
    const units = (reply.statusList ?? []).flatMap(({ values }) => values ?? []);
    return [
      ...units.map((status) => ({ ...this.unit(status, records, report), groupName })),
      ...(reply.plcStatusList ?? []).map((status) => this.accessory(status, records, home.sysTime, report)),
    ];
  }

  /** Of an accessory that is only tried out, and can always be reached. */
  sample(accessory: PlcRecord): PlcCard {
    return {
      ...accessory,
      ...NO_ROOM,
      ...{ plcEnableFlg: true, onlineFlg: 1, offline: false },
      deviceType2: 'plc',
      title: kindOfAccessory(accessory.plcType),
      haveStatus: true,
    };
  }

  /** A gateway that is back brings its accessories back at once, its units only with their next state. */
  afterReport(card: StateCard, report: readonly GatewayOnline[]): StateCard {
    if (card.deviceType2 === 'plc') return { ...card, offline: isOutOfReach(card, report) };
    return isGatewayOffline(card.tiroCode, report)
      ? { ...card, offline: true, modeIcon: this.look.modeIcon({ ...card, offline: true }) }
      : card;
  }

  /** What its device does since a command. */
  afterChange(card: StateCard, changes: readonly DeviceChange[]): StateCard {
    const state = changes.find(({ device }) => sameIuId(device, cardKey(card)))?.state;
    if (!state) return card;
    return card.deviceType2 === 'iu'
      ? { ...card, ...state, ...this.look.ofUnit({ ...card, ...state }) }
      : { ...card, ...state };
  }

  pillows({ sbrList }: RoomLists, home: HomeDetail): SbrCard[] {
    return sbrList.map(({ deviceMac }) => {
      const key = deviceKey('sbr', deviceMac);
      const record = home.sbrList?.find((pillow) => deviceKey('sbr', pillow.deviceMac) === key);
      const { deviceName = '', groupName } = record ?? {};
      return { ...NO_ROOM, deviceType2: 'sbr', title: 'pillow', deviceMac, deviceName, groupName };
    });
  }

  /** `offline` holds the codes of those that are. */
  monitors({ boxList }: RoomLists, home: HomeDetail, offline: readonly string[]): BoxCard[] {
    return boxList.map(({ boxCode, subType }) => {
      const record = home.boxList?.find((monitor) => monitor.boxCode === boxCode);
      return {
        ...NO_ROOM,
        deviceType2: 'box',
        title: 'box',
        boxCode,
        subType: subType ?? record?.subType ?? '',
        boxName: record?.boxName ?? '',
        groupName: record?.groupName,
        haveStatus: true,
        offline: offline.includes(boxCode),
        smartList: [],
      };
    });
  }

  offlineMonitors({ boxStatusList }: StatusReply, monitors: readonly BoxCard[]): string[] {
    return (boxStatusList ?? [])
      .filter((status) => {
        const subType = monitors.find(({ boxCode }) => boxCode === status.boxCode)?.subType;
        return this.reach.getBoxOffLine({ ...status, subType }).offline;
      })
      .map(({ boxCode }) => boxCode);
  }

  private unit(status: IuStatusRecord, records: HomeIndex, report?: readonly GatewayOnline[]): IuCard {
    const { iuName = '', iuType = status.iuType, modbus21 } = records.unit(status.iuId) ?? {};
    const unit = { ...status, iuName, iuType, modbus21, offline: isUnitOffline(status, report) };
    return {
      ...unit,
      ...this.look.ofUnit(unit),
      ...NO_ROOM,
      deviceType2: 'iu',
      title: 'iu',
      haveStatus: true,
    };
  }

  private accessory(
    status: PlcStatusRecord,
    records: HomeIndex,
    now = Date.now(),
    report?: readonly GatewayOnline[],
  ) {
    const record = records.accessory(status.plcCode);
    const plcType = Number(status.plcType ?? record?.plcType);
    const plcEnableFlg = records.gateway((record ?? status).tiroCode)?.plcEnableFlg ?? false;
    const card: PlcCard = {
      plcName: '',
      ...record,
      ...status,
      ...NO_ROOM,
      deviceType2: 'plc',
      title: kindOfAccessory(plcType),
      plcType,
      plcEnableFlg,
      plugAlarmName: record?.plugAlarmName ?? status.plugAlarmName,
      haveStatus: true,
      // By the home's record, not by the state.
      offline: isOutOfReach({ ...(record ?? status), plcEnableFlg }, report),
    };
    for (const way of TIMED_WAYS) {
      if (!record || !sameId(record[`timerSimpleFlg${way}`], 1)) continue;
      card[`timerStr${way}`] = dealTimerDate(record[`timerSimpleTime${way}`] ?? 0, now);
      card[`onoff${way}`] = getPlcOnOffX(record, way);
    }
    return card;
  }
}
