import { sameId } from '../../../core/ids';
import type { GatewayEntry, HomeDevicesRecord } from '../../../core/records/equipment';
import type { BoxRecord, PillowRecord } from '../../../core/records/home';
import type { DevicePicture } from '../../../ui/picture/device-pictures';

export interface EquipmentCard {
  picture: DevicePicture;
  /** A name that the user gave, or else the key of a text. */
  name?: string;
  titleKey?: string;
  /** By the keys of their labels in `CONTROLLER_INFO`. */
  rows: [label: string, value: string | number | undefined][];
  /** A gateway that is offered new firmware. */
  upgradable?: GatewayEntry;
}

/** All gateways, then all pillows, then all monitors. */
export function equipmentCards(homes: readonly HomeDevicesRecord[]): EquipmentCard[] {
  return [
    ...homes.flatMap(({ deviceList }) => deviceList ?? []).map(gatewayCard),
    ...homes.flatMap(({ sbrList }) => sbrList ?? []).map(pillowCard),
    ...homes.flatMap(({ boxList }) => boxList ?? []).map(monitorCard),
  ];
}

const gatewayCard = (gateway: GatewayEntry): EquipmentCard => ({
  picture: 'gateway',
  name: gateway.tiroName,
  rows: [
    ['AIR_NUM', gateway.tiroCode],
    ['VERSION_MCU', gateway.versionMcu],
    ['VERSION', gateway.version],
    ['CONFIGURED', gateway.iuCount],
    ['CONFIGURED2', gateway.plcCount ?? 0],
  ],
  upgradable: gateway.showUpdate && sameId(gateway.otaFlg, 0) ? gateway : undefined,
});

const pillowCard = ({ deviceName, deviceMac }: PillowRecord): EquipmentCard => ({
  picture: 'pillow',
  name: deviceName,
  rows: [['AIR_NUM', deviceMac]],
});

const monitorCard = ({ subType, boxName, version, boxCode }: BoxRecord): EquipmentCard => ({
  ...(sameId(subType, 1201)
    ? { picture: 'monitor', titleKey: 'CONTROLLER_INFO.QP_AIR_BOX' }
    : { picture: 'monitor_lite', titleKey: 'CONTROLLER_INFO.QP_AIR_BOX_LITE' }),
  rows: [
    ['NAME', boxName],
    ['EDITION', version],
    ['MAC_ADDRESS', boxCode],
  ],
});
