import type { HomeDetail } from './home';
import type { IuFunctionRecord, IuStatusRecord } from './unit';

type Address = Pick<IuStatusRecord, 'tiroCode' | 'iuId' | 'systemNo' | 'iuNo'>;

/** An indoor unit's card as its own page takes it over: the state is missing until the first one has arrived. */
export interface ControlledUnit extends Address, Partial<Omit<IuStatusRecord, keyof Address>> {
  iuName?: string;
  updateTime?: number | '';
  groupId?: number | string;
  /** The name of its gateway. */
  tiroName?: string;
  /** Its page shows neither temperature nor louvres. */
  isTotalHeat?: boolean;
}

/** What the pages of indoor units are opened with. */
export interface ControlPageParams {
  iuData?: ControlledUnit;
  iuFunction?: IuFunctionRecord | '';
  /** 1 for the units of the home's first gateway. */
  groupx?: number | string;
  versionModbusProtocol?: number;
  plcGatewayMac?: string;
  /** The gateway's `type`. */
  deviceType?: string | number;
  /** The unit may have changed since `iuData` was true. */
  isOutdated?: boolean;
  /** True while somebody without such a unit tries the page out. */
  virtualExperience?: boolean;
  /** 0 when that person has no home yet. */
  addFamilyFlag?: number;
  homeDetail?: HomeDetail;
}

/** What the settings page of a unit, an accessory or a pillow is opened with. It reads what its kind needs. */
export interface DeviceSetParams extends Partial<Address> {
  deviceType2?: 'iu' | 'plc' | 'sbr';
  /** The current home unless it is given. */
  homeId?: number | string;
  /** Also a pillow's name, as `iuId` is also its MAC. */
  iuName?: string;
  plcName?: string;
  plcCode?: string;
  tiroName?: string;
  updateTime?: number | '';
  /** The room that the device is believed to be in. */
  groupId?: number | string;
  groupName?: string;
  virtualExperience?: boolean;
  mac?: string;
  /** "0": the pillow was out of reach a moment ago. */
  blueStatus?: string;
}
