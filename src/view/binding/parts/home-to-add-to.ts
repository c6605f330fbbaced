import { isPresent } from '../../../core/ids';
import { StaticVariable } from '../../../core/static-variable';

/** The home that a page was opened for, or else the current one. */
export function homeToAddTo(homeId: number | string | undefined): number | string {
  return isPresent(homeId) ? homeId : Number(StaticVariable.currentHomeId);
}
