import type { PlcType } from '../codes/device-codes';

/** What the service says about the 18-character code of an accessory. Of a new one it knows nothing but the code. */
export interface PlcCheckResult {
  plcCompleteCode: string;
  plcCode: string;
  plcName: string;
  plcType: PlcType | '';
  groupId: number | '';
  groupName: string;
  /** New, or added to the home but not yet taken over by its gateway. */
  plcStatus: 'NOT_BIND' | 'BIND_NOT_UPLOAD';
}

/** What a gateway reports about itself before it is bound. */
export interface NbIotInfo {
  tiroCode: string;
  version: string;
  versionModbus: string;
  versionModbusProtocol: number;
}

/** An indoor unit that a search has found. Its other fields go back to the service as they came. */
export interface FoundUnit {
  iuId: string;
  iuNo: string;
  iuName?: string | null;
}

/** What a gateway has found behind itself. It goes back whole, with the names that the user gave. */
export interface IuSearchResult extends Partial<NbIotInfo> {
  period?: number;
  systemCount?: number;
  /** Separated by commas. */
  systemNos?: string;
  ouCount?: number;
  iuCount?: number;
  otaFlg?: string;
  iuList?: FoundUnit[] | null;
  ouList?: object[] | null;
}
