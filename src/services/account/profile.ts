import { isPresent } from '../../core/ids';
import type { UserInfo } from '../../core/records/session';
import { isNickname } from '../session/rules';

const LONGEST_NAME = 10;
const EIGHT_HOURS = 28_800_000;

/** Whoever has no nickname goes by the phone number. */
export const nicknameOf = (user: UserInfo | undefined) => user?.userName || user?.phoneNo || '';

/** The service writes a missing WeChat or Apple identity in several ways. */
export const isLinked = (identity: string | null | undefined) =>
  isPresent(identity) && !['null', 'undefined'].includes(identity);

/** The service keeps a birthday as eight in the morning of that day, in universal time. */
export const birthdayOn = (day: Date) =>
  Date.UTC(day.getFullYear(), day.getMonth(), day.getDate()) + EIGHT_HOURS;

/** What is wrong with a nickname, as the key of a text. */
export function faultOfNickname(name: string): string | undefined {
  if (name.length > LONGEST_NAME) return 'MODIFY_REGISTERED_MOBILE.USERNAME_MAX';
  if (!name) return 'MODIFY_REGISTERED_MOBILE.USERNAME_MIN';
  return isNickname(name) ? undefined : 'COMMON.ERROR_EMOJI';
}

/** Unlike a nickname, a real name may be taken away again. */
export function faultOfRealName(name: string): string | undefined {
  if (name.length > LONGEST_NAME) return 'MODIFY_LOGIN_PASSWORD.USERNAME_MAX';
  return !name || isNickname(name) ? undefined : 'COMMON.ERROR_EMOJI';
}
