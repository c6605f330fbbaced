import type { Flag } from './session';
import type { IuFunctionRecord } from './unit';

/** What an air monitor measures: degrees, percent, and four levels that count up from 1. */
export type ReadingField =
  'qp_temp' | 'qp_humi' | 'qp_pm25Level' | 'qp_co2Level' | 'qp_pm100Level' | 'qp_tvocLevel';

/** A reading at or above ("ge"), or at or below ("le"), a threshold. */
export interface BoxCondition {
  field: ReadingField;
  cmp: 'ge' | 'le';
  value: number;
}

export interface BoxConditions {
  conditions: BoxCondition[];
  join: 'OR' | 'AND';
}

/** After the stop the units are switched off, stay as they are, or become what they were before the start. */
export type EndBehaviour = 'OFF' | 'RETAIN' | 'RESTORE';

/** When a linkage scene starts and stops. Empty for a scene without units. */
export interface BoxSceneJson {
  condBegin?: BoxConditions;
  condEnd?: BoxConditions;
  endBehaviour?: EndBehaviour;
}

/** What a scene that an air monitor starts has besides. */
export interface LinkageFields {
  /** The daily window in seconds of the clock; an end on the next day is 86400 or more. */
  effectFrom?: number;
  effectTo?: number;
  boxSceneJson?: BoxSceneJson;
}

/** The daily window in times such as "07:30". */
export interface TimeWindow {
  sTime: string;
  eTime: string;
}

/** A unit of a linkage scene: the home's record of it, its place, and what its card last showed. */
export interface LinkageUnit extends IuFunctionRecord {
  groupName: string;
  /** The `type` of its gateway. */
  deviceType: string;
  selected?: boolean;
  iu30Wind?: string;
  onoff?: Flag;
  mode?: number;
  wind?: number;
  temp?: string;
}
