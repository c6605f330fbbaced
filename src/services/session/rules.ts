/** What people type on the pages around signing in, and when it will do. */

/** Fields hold eleven characters at most, so this is a number that begins with 13 to 19 and nothing else. */
export const isPhoneNumber = (text: string) => /1[3-9][0-9]{9}/.test(text);

/** 6 to 16 letters and digits, some of each. */
export const isPassword = (text: string) => /^(?![0-9]+$)(?![a-zA-Z]+$)[0-9A-Za-z]{6,16}$/.test(text);

/** The code of a text message. It stays a text, because it may begin with 0. */
export const isCode = (text: string) => /^[0-9]{6}$/.test(text);

/** Ideographs, Latin letters and digits, also full-width ones. Unlike other names it has no punctuation. */
export const isNickname = (text: string) =>
  /^[\u4E00-\u9FA5a-zA-Z\uFF41-\uFF5A\uFF21-\uFF3A0-9\uFF10-\uFF19]+$/.test(text);
