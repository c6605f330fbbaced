import { nameFault, noLongerThan, noPunctuation, noSigns, notAmong, notEmpty } from './names';

const rules = [notEmpty('empty'), noSigns('signs'), noLongerThan(4, 'long'), notAmong(['主卧'], 'taken')];

it.each([
  [undefined, 'empty'],
  ['一 二三四五', 'signs'],
  ['一二三四五', 'long'],
  ['主卧', 'taken'],
  ['(Ａ-1', undefined],
])('tells the first rule that %s breaks', (name, fault) => {
  expect(nameFault(name, ...rules)).toBe(fault);
});

it.each(['a-b', 'a(', 'a)', 'a b'])('refuses %s where no punctuation is allowed', (name) => {
  expect(nameFault(name, noPunctuation('signs'))).toBe('signs');
});
