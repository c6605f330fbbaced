import { type NameRule, nameFault, noLongerThan, noSigns, notEmpty } from '../names';

export const LONGEST_NAME = 10;
export const NAME_TOO_LONG = '最多可输入10个字符。';

/** Why a device cannot be added under this name and with this room. */
export function namingFault(
  name: string,
  room: object | undefined,
  texts = { noName: '请输入名称', noRoom: '请选择房间' },
  ...furtherRules: NameRule[]
): string | undefined {
  return nameFault(
    name,
    notEmpty(texts.noName),
    noSigns('不支持输入特殊符号'),
    noLongerThan(LONGEST_NAME, NAME_TOO_LONG),
    () => (room ? undefined : texts.noRoom),
    ...furtherRules,
  );
}
