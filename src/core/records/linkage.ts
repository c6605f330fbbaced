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
