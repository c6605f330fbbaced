/*
 * Tests the two ways in which wheels depend on each other, on plain data without a component. In
 * chained regions a turn clears what follows; in dates the later values are kept as far as the new
 * ranges allow. Both compare the choice as one line of text.
 */
import { dateBy, dateWheels } from './date-wheels';
import { type Wheel, chainedBy, chainedWheels, choiceOf } from './wheels';

/**
 * A wheel with nothing chosen appears as a dash.
 */
const shown = (wheels: readonly Wheel[]) =>
  choiceOf(wheels)
    .map(({ text }) => text || '-')
    .join(' ');

describe('wheels of regions', () => {
  const regions: Record<string, string[]> = {
    '': ['浙江', '北京', '海南'],
    浙江: ['杭州', '宁波'],
    北京: ['北京市'],
    海南: ['三沙'],
    杭州: ['西湖', '滨江'],
    宁波: ['海曙', '鄞州'],
    北京市: ['东城', '西城'],
    三沙: ['西沙'],
  };
  // Only the last name is looked up, so the names used as keys must differ between levels. An
  // unknown name gives an empty wheel.
  const below = (chosen: readonly string[]) => regions[chosen.at(-1) ?? ''] ?? [];
  // Sets the new index before the rule runs, in the same order as `WheelsComponent.turn`.
  const turn = (wheels: readonly Wheel[], index: number, chosen: number) =>
    chainedBy(below)(
      wheels.map((wheel, at) => (at === index ? { ...wheel, chosen } : wheel)),
      index,
    );

  it('open on the names given, and ask for the others', () => {
    expect(shown(chainedWheels(['', '', ''], below))).toBe('- - -');
    expect(shown(chainedWheels(['', '', ''], below, ['浙江', '', '']))).toBe('浙江 - -');
    // A wheel with a single entry is chosen without asking, and that goes on down the chain.
    expect(shown(chainedWheels(['', '', ''], below, ['海南', '', '']))).toBe('海南 三沙 西沙');
    expect(shown(chainedWheels(['', '', ''], below, ['浙江', '宁波', '鄞州']))).toBe('浙江 宁波 鄞州');
    expect(shown(chainedWheels(['', '', ''], below, ['别处', '某市', '某区']))).toBe('- - -');
  });

  it('ask again for what follows a turn, unless there is only one', () => {
    const start = chainedWheels(['', '', ''], below, ['北京', '北京市', '西城']);
    const zhejiang = turn(start, 0, 0);
    expect(shown(zhejiang)).toBe('浙江 - -');
    // 浙江 offers two cities, but the third wheel has no entries until one of them is chosen.
    expect(zhejiang.map(({ entries }) => entries.length)).toEqual([3, 2, 0]);
    expect(shown(turn(zhejiang, 1, 1))).toBe('浙江 宁波 -');
    expect(shown(turn(zhejiang, 0, 1))).toBe('北京 北京市 -');
    expect(shown(turn(zhejiang, 0, 2))).toBe('海南 三沙 西沙');
  });
});

describe('wheels of a date', () => {
  // Months count from 0 here: 1 October 2019 to 15 March 2020.
  const limits = { earliest: new Date(2019, 9, 1), latest: new Date(2020, 2, 15) };
  // Name, opening date, turned wheel, text it is turned to, and the result. Turning 31 January to
  // month 2 clamps the day to 29, to month 3 to the limit's 15.
  const cases: [string, Date, number, string, string][] = [
    ['keep a day that exists', new Date(2020, 0, 15), 1, '2', '2020 2 15'],
    ['take the last day of a shorter month', new Date(2020, 0, 31), 1, '2', '2020 2 29'],
    ['end today', new Date(2020, 0, 31), 1, '3', '2020 3 15'],
    ['start at the earliest month', new Date(2020, 1, 3), 0, '2019', '2019 10 3'],
  ];
  for (const [what, date, index, text, expected] of cases) {
    it(what, () => {
      const wheels = dateWheels(['', '', ''], limits, date);
      const turned = wheels.map((wheel, at) =>
        at === index ? { ...wheel, chosen: wheel.entries.indexOf(text) } : wheel,
      );
      expect(shown(dateBy(limits)(turned, index))).toBe(expected);
    });
  }

  it('offer nothing beyond the limits', () => {
    // The year is clamped to 2020 and then the month to 3, so the day wheel ends at 15.
    const [years, months, days] = dateWheels(['', '', ''], limits, new Date(2030, 5, 5));
    expect([years.entries, months.entries, days.entries.length]).toEqual([
      ['2019', '2020'],
      ['1', '2', '3'],
      15,
    ]);
  });
});
