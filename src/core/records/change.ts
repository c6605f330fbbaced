/** What several pages show of one thing, and one of them can change. */
export type ChangedKind =
  | 'home'
  | 'room'
  | 'unit'
  | 'accessory'
  | 'pillow'
  | 'monitor'
  | 'scene'
  | 'sleepCurve'
  | 'user'
  | 'serviceOrder';

/** A change that the service has taken. */
export interface Change {
  kind: ChangedKind;
  /** The thing's own id or code. Nothing when a new one was made whose id is not known, or when all are concerned. */
  id?: number | string;
  homeId?: number | string;
  /** Its new name, if that was changed. */
  name?: string;
  /** Its new version stamp, if the reply held one. */
  updateTime?: number;
  /** The sign of whoever asked for the change and shows it already, so that they need not look again. */
  by?: symbol;
}
