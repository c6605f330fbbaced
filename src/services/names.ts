import { hasEmoji } from '../core/base-component';

/** Says why a name will not do, or nothing when it will. */
export type NameRule = (name: string) => string | undefined;

const rule =
  (isWrong: (name: string) => unknown, text: string): NameRule =>
  (name) =>
    isWrong(name) ? text : undefined;

export const notEmpty = (text: string) => rule((name) => !name, text);

/** Ideographs, Latin letters, digits, "-", "(" and ")". A blank is a sign. */
export const noSigns = (text: string) => rule(hasEmoji, text);

/** Like `noSigns`, but without "-", "(" and ")". */
export const noPunctuation = (text: string) => rule((name) => hasEmoji(name) || /[-()]/.test(name), text);

export const noLongerThan = (longest: number, text: string) => rule((name) => name.length > longest, text);

export const notAmong = (taken: readonly (string | null | undefined)[], text: string) =>
  rule((name) => taken.includes(name), text);

/**
 * The text of the first rule that a name breaks. Every form has its own order and its own words:
 *
 *     const fault = nameFault(name, notEmpty('请输入名称'), noSigns('不支持输入特殊符号'));
 */
export function nameFault(name: string | null | undefined, ...rules: NameRule[]): string | undefined {
  return rules.map((check) => check(name ?? '')).find((text) => text !== undefined);
}
