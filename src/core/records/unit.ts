import type { Flag } from './session';

/**
 * What an indoor unit can do. The registers travel as texts of "0" and "1", highest bit first;
 * `modbus5766` alone holds ten 16-bit words in hexadecimal.
 */
export interface IuFunctionRecord {
  iuId: string;
  tiroCode: string;
  systemNo: string;
  iuNo: string;
  iuName: string;
  iuSn: string;
  /** "0D" heat exchanger, "4D" full-heat ventilation unit, anything else an ordinary indoor unit. */
  iuType: string;
  coldMin: number;
  coldMax: number;
  heatMin: number;
  heatMax: number;
  /** "1": the set temperature moves by half degrees. */
  halfSupport: string;
  /** Extra functions. */
  modbus19: string;
  /** Louvres, extra modes and automatic fan. */
  modbus20: string;
  /** Fan speeds; "0" is supported. */
  modbus21: string;
  /** Modes; "0" is supported. */
  modbus22: string;
  modbus5766: string;
  groupName?: string;
  capacity?: number;
  updateTime?: number;
}

/** The state that a unit last reported; fields are named after its registers. */
export interface IuStatusRecord {
  /** When the values were read, in milliseconds; sent back with the next query. */
  roundTime: number;
  tiroCode: string;
  iuId: string;
  systemNo: string;
  iuNo: string;
  /** Not every reply carries it; the home detail always does. */
  iuType?: string;
  iu28Onoff: Flag;
  iu29Mode: number;
  iu30Wind: number;
  iu31Temp?: number;
  iu32Humi?: number;
  /** "1" to "7" a position, "0" automatic: up and down, left and right, and further louvres. */
  iu33Ad1?: string;
  iu33Ad2?: string;
  iu33Ad3?: string;
  iu33Ad4?: string;
  /** 3 is a fault. */
  iu34Status01?: number;
  /** 1: the filter needs cleaning. */
  iu34Status4?: number;
  iu35Alarm?: string;
  /** The extra functions that run; function b is character 15 − b. */
  iu36?: string;
  iu37Bit1Rg?: number;
  iu37Bit78?: string;
  iu39Ti?: number;
  /** Set by the app, never by the service. */
  offline?: boolean;
}
