/*
 * Holds each typing rule against texts it must accept and texts it must refuse, many of them just
 * past a limit: the longest right password has 16 characters, the longest wrong one 17.
 */
import { isCode, isNickname, isPassword, isPhoneNumber } from './rules';

describe('What may be typed', () => {
  it.each([
    {
      rule: isPhoneNumber,
      right: ['13800138000', '19912345678'],
      wrong: ['', '1380013800', '12800138000', '1a800138000', '23800138000'],
    },
    {
      rule: isPassword,
      right: ['abc123', 'ABCDEFGHIJKLMNO1'],
      wrong: ['', 'abcdef', '123456', 'abc12', 'abc 123', 'abc_123', '密码abc123', 'ABCDEFGHIJKLMNOP1'],
    },
    { rule: isCode, right: ['012345'], wrong: ['', '12345', '1234567', '12345a', '１２３４５６'] },
    {
      rule: isNickname,
      right: ['林知夏', 'Ａｂｃ１２３', 'Summer7'],
      wrong: ['', 'a b', 'a-b', 'a(b)', '夏😀'],
    },
  ])('$rule.name', ({ rule, right, wrong }) => {
    // Comparing the leftovers with an empty list makes a failure name the texts that were
    // misjudged.
    expect(right.filter((text) => !rule(text))).toEqual([]);
    expect(wrong.filter(rule)).toEqual([]);
  });
});
