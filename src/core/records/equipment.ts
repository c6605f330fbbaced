import type { BoxRecord, GatewayRecord, OtaItem, PillowRecord } from './home';

/** A gateway in the list of all homes' devices. */
export interface GatewayEntry extends GatewayRecord {
  iuCount?: number;
  plcCount?: number;

  // Set by the app, from the gateway's offer of firmware; its `otaFlg` too
  showUpdate?: boolean;
  otaList?: OtaItem[] | null;
  isOnlyMcuUpdate?: boolean;
  progress?: string;
}

export interface HomeDevicesRecord {
  homeId: number;
  homeName: string;
  deviceList?: GatewayEntry[];
  sbrList?: PillowRecord[];
  boxList?: BoxRecord[];
}

/** A package of firmware on its way into a gateway. */
export interface OtaProgressItem {
  tiroCode: string;
  /** In per cent. */
  progress: string;
  otaId?: string | number;
  otaType?: string;
  /** The indoor units that it concerns. */
  inIuList: { inIuId: string }[];
}
