/*
 * Holds two constant records of one indoor unit, the state it reports and what it can do, tied
 * together by a shared address.
 */
import type { ControlledUnit } from '../../core/records/control-page';
import type { IuFunctionRecord } from '../../core/records/unit';

/**
 * `iuId` must stay `tiroCode`, `systemNo` and `iuNo` joined, as `ordersOf` builds a unit's id.
 */
const address = {
  tiroCode: '861500040000001',
  iuId: '8615000400000010000',
  systemNo: '00',
  iuNo: '00',
};

/** The unit that stands in where a page is opened without one. */
export const defaultIuData: ControlledUnit = {
  ...address,
  roundTime: 0,
  iu28Onoff: 1,
  iu29Mode: 1,
  iu30Wind: 3,
  iu31Temp: 26,
  iu32Humi: 26,
  iu33Ad1: '1',
  iu33Ad2: '1',
  iu33Ad3: '1',
  iu33Ad4: '1',
  iu34Status01: 0,
  iu34Status4: 0,
  iu35Alarm: '00',
  iu36: '1111111111111111',
  iu39Ti: 28,
};

/**
 * `modbus19` needs exactly 16 characters, otherwise `IndoorUnitControl.readFunctions` returns
 * before setting any extra functions.
 */
export const defaultIuFunction: IuFunctionRecord = {
  ...address,
  iuName: '',
  iuSn: '0000000000000',
  iuType: '01',
  coldMin: 16,
  coldMax: 32,
  heatMin: 16,
  heatMax: 32,
  halfSupport: '0',
  modbus19: '0001111111111111',
  modbus20: '1010000000100111',
  modbus21: '11111000',
  modbus22: '11110000',
  modbus5766: '0200000000000000000015191F00040001202002',
};
