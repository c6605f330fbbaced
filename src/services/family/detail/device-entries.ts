/*
 * Opens the pages for a home's rooms, gateways and devices, and gathers the parameters each page
 * needs from ShownHome and the chosen record. The settings pages of units and accessories combine
 * three parts: the device's own fields, its gateway from behind and its room from roomWith. Adding
 * and uploading first check a limit or a right, and may show a message.
 */
import { Injectable, inject } from '@angular/core';
import { sameIuId } from '../../../core/ids';
import { PageStack } from '../../../core/navigation/page-stack';
import type { GatewayRecord, PillowRecord, PlcRecord, RoomRecord } from '../../../core/records/home';
import type { IuFunctionRecord } from '../../../core/records/unit';
import { waitingAt } from './accessories';
import { ShownHome } from './shown-home';

/**
 * Counts gateways alone: with seven another may be added, with eight the user is refused.
 */
const MOST_GATEWAYS = 8;
const LARGEST_BATCH = 10;

/** The ways from the home that shows to the pages of its rooms and devices. */
@Injectable()
export class DeviceEntries {
  private readonly home = inject(ShownHome);
  private readonly pages = inject(PageStack);

  toRoomManage(): void {
    void this.pages.push('RoomPage', { fromPage: 'familyDetailPage', homeId: this.home.homeId });
  }

  toElec(): void {
    // Needs a home that has been loaded. A home without settings for the reminder starts with the
    // limit 0 and the flag "0".
    const { adminId, energyLimitPlug, energyLimitPlugFlg } = this.home.homeDetail()!;
    void this.pages.push('ElecInfoPage', {
      homeId: this.home.homeId,
      adminId,
      energyLimitPlug: energyLimitPlug ?? 0,
      energyLimitPlugFlg: energyLimitPlugFlg ?? '0',
    });
  }

  /** The limit of gateways holds for whatever is to be added. */
  addDev(): void {
    if (this.home.deviceList().length >= MOST_GATEWAYS) return this.home.say('FAMILY_DETAIL.ADD_DEVICE_TOP');
    void this.pages.push('BindingPage', { homeId: this.home.homeId, homeDetail: this.home.homeDetail() });
  }

  /**
   * The unit is looked up in the rooms with sameIuId and not with ===, since rooms and gateways
   * may write the same id in different case, such as "T0A" and "T0a".
   */
  toUnitSet(gateway: GatewayRecord, { systemNo, iuNo, iuId, iuName, updateTime }: IuFunctionRecord): void {
    void this.pages.push('DeviceSetPage', {
      ...{ deviceType2: 'iu', systemNo, iuNo, iuId, iuName, updateTime },
      ...this.behind(gateway),
      ...this.roomWith(({ iuList }) => iuList?.some((unit) => sameIuId(unit.iuId, iuId))),
    });
  }

  /**
   * Accessories are matched by their exact code, unlike units.
   */
  toAccessorySet(gateway: GatewayRecord, { plcCode, plcName, updateTime }: PlcRecord): void {
    void this.pages.push('DeviceSetPage', {
      ...{ deviceType2: 'plc', plcCode, plcName, updateTime },
      ...this.behind(gateway),
      ...this.roomWith(({ plcList }) => plcList?.some((accessory) => accessory.plcCode === plcCode)),
    });
  }

  /**
   * A pillow has no gateway, so tiroCode is empty and its mac also serves as iuId. The caller's
   * index counts from 0 and groupx from 1, so the first pillow gets 1.
   */
  toPillowSet({ deviceMac: mac, deviceName, updateTime }: PillowRecord, index: number): void {
    void this.pages.push('DeviceSetPage', {
      homeId: this.home.homeId,
      iuId: mac,
      iuName: deviceName,
      updateTime,
      tiroCode: '',
      groupId: this.roomWith(({ sbrList }) => sbrList?.some(({ deviceMac }) => deviceMac === mac)).groupId,
      groupx: index + 1,
      virtualExperience: false,
      deviceType2: 'sbr',
      deviceType: 1,
      mac,
    });
  }

  /** Searches the indoor units behind a gateway. */
  search({ updateTime, tiroCode, homeId, type }: GatewayRecord): void {
    // A gateway record without a homeId is taken to belong to the home that shows.
    void this.pages.push('BindNbPage', {
      nbUpdateTime: updateTime,
      tiroCode,
      homeId: homeId ?? this.home.homeId,
      step: 3,
      onlyBindNb: false,
      deviceType: type,
    });
  }

  /**
   * Passes the list on as it is; uploadDevice is what limits it to one batch.
   */
  uploadPLC({ versionModbusProtocol }: GatewayRecord, reUploadPlcList: PlcRecord[]): void {
    const { homeId } = this.home;
    void this.pages.push('BindPlcPage', {
      homeId,
      reUploadPlc: true,
      reUploadPlcList,
      versionModbusProtocol,
    });
  }

  /** What does not fit into one batch waits for the next. */
  uploadDevice(gateway: GatewayRecord): void {
    if (!this.home.mayAdminister()) return;
    const waiting = waitingAt(gateway);
    // The message does not stop the upload: with 12 waiting the first 10 go on to the page and 2
    // remain.
    if (waiting.length > LARGEST_BATCH) this.home.say('单次最多可上传10台智能家居硬件。');
    this.uploadPLC(gateway, waiting.slice(0, LARGEST_BATCH));
  }

  changeRouter(): void {
    void this.pages.push('BindBoxLitePage', { homeId: this.home.homeId, isChangeRouter: true });
  }

  /**
   * The gateway must be the very object from the device list, as indexOf compares identity. The
   * second one gives 1 + 1 = 2, while a copy would give -1 + 1 = 0.
   */
  private behind(gateway: GatewayRecord) {
    const { tiroCode, tiroName } = gateway;
    const groupx = this.home.deviceList().indexOf(gateway) + 1;
    return { homeId: this.home.homeId, tiroCode, tiroName, groupx, virtualExperience: false };
  }

  /**
   * If several rooms hold the device, the last one wins. Without a room, or before the home is
   * loaded, id and name are empty text and not undefined.
   */
  private roomWith(holdsDevice: (room: RoomRecord) => boolean | undefined) {
    const room = this.home.homeDetail()?.groupList?.findLast(holdsDevice);
    return { groupId: room?.groupId ?? ('' as const), groupName: room?.groupName ?? '' };
  }
}
