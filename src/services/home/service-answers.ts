import { StaticVariable } from '../../core/static-variable';
import type { AnyUrlKey } from '../requests/url.service';
import type { UrlKey } from '../requests/urls';

/** By reply code, the text that tells the user. */
export type Refusals = Partial<Record<string, string>>;

/** The home is not there, or not the user's any more. */
export const NO_HOME = '201';

/** What is told when the service refuses a question about the home. */
export const REFUSALS: Refusals = {
  [NO_HOME]: 'DEVICE.MSG_201',
  '400': 'COMMON.ERROR_PARAM',
  '500': 'COMMON.ERROR_SERVER',
};

/** In demonstration mode every home but the first has files of its own. */
export function keyOfHome(key: UrlKey): AnyUrlKey {
  const home = Number(StaticVariable.currentHomeId);
  return StaticVariable.isShowModel && home > 0 ? `${key}_${home}` : key;
}
