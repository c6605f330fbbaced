/*
 * Checks that a stored scene counts as the sent one when it says at least as much, and not when a
 * decided field or an action differs. The table lays one change at a time over a matching scene;
 * the last test goes into nested rules.
 */
import type { SmartScene } from '../../core/records/home';
import { isStoredAs } from './stored-as';

const unit = { tiroCode: 'T', iuId: 't0a', systemNo: '00', iuNo: '0a', ctrlJson: { onoff: 1, temp: 26 } };
const lamp = { tiroCode: 'T', plcCode: 'L', plcType: 2, ctrlJson: { onoffLamp1: 0 } };
const sent = { smartName: '晚安', timeRule: '', iuList: [unit], plcList: [lamp] };
/**
 * Differs from `sent` in ways that must not count: "1" for the number 1, capitals in the iuId, and
 * added fields such as `wind` or `smartId`.
 */
const stored = {
  ...{ smartName: '晚安', timeRule: null, openFlg: '1', updateTime: 5, plcList: [{ ...lamp, smartId: 3 }] },
  iuList: [{ ...unit, iuId: 'T0A', iuName: '主卧', ctrlJson: { onoff: '1', temp: 26, wind: 2 } }],
};

it.each([
  ['with more fields, and texts for numbers', {}, true],
  ['under another name', { smartName: '早安' }, false],
  ['with another time', { timeRule: '0 00 07 1' }, false],
  ['without its units', { iuList: undefined }, false],
  ['with a further lamp', { plcList: [lamp, { ...lamp, plcCode: 'M' }] }, false],
  ['with a lamp that does something else', { plcList: [{ ...lamp, ctrlJson: { onoffLamp1: 1 } }] }, false],
])('a scene that is held %s counts as stored: %#', (_, change, isStored) => {
  // An undefined in `change` still overwrites the spread field, so the scene without its units
  // compares no units with one and fails on length.
  expect(isStoredAs(sent, { ...stored, ...change } as unknown as SmartScene)).toBe(isStored);
});

// The comparison walks down through `condBegin`, `conditions` and index 0 to `value`, where 27
// against 28 fails the whole rule.
it('compares the rules of a linkage scene as deep as they go', () => {
  const rules = (value: number) => ({ condBegin: { join: 'OR', conditions: [{ field: 'qp_temp', value }] } });
  const isHeld = (value: number) => isStoredAs({ boxSceneJson: rules(28) }, { boxSceneJson: rules(value) });
  expect([isHeld(28), isHeld(27)]).toEqual([true, false]);
});
