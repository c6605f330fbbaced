/** One socket of a home, as its statistics list it. */
export interface ElecPlugItem {
  plcCode: string;
  plcName?: string;
  plcType?: number;
  /** The app's own: whether the socket counts in the chart. */
  isChecked?: boolean;
}

/** One gateway's share of a monthly report. Its values are kilowatt hours, from the first day of the month on. */
export interface GatewayEnergyItem {
  tiroCode?: string;
  tiroName?: string | null;
  energyIndex?: number | null;
  ratedValue?: number[] | null;
  realValue?: number[] | null;
}

/** What the air conditioning of a home used in a month. A month without a report is an empty object. */
export interface EnergyDetail {
  /** Written yyyyMM. */
  yearMonth?: string;
  homeId?: number;
  energyIndex?: number;
  tips?: string;
  energyList?: GatewayEnergyItem[] | null;
}

/** A month that has a report. */
export interface EnergyListItem {
  yearMonth?: string | null;
  energyIndex?: number | null;
  homeId?: number;
  tiroCode?: string;
  origin?: string;
  type?: string;
}
