/*
 * Feeds hand-made cards to `lookOf` and compares the ring, the marks and the power that come out.
 * Two builders supply a plain card of each kind, and a case changes just the fields that matter to
 * it. The texts in the tables are the app's own words or translation keys, since nothing is
 * translated here.
 */
import { PlcType } from '../../core/codes/device-codes';
import type { DeviceCard, IuCard, PlcCard } from '../../services/home/device-card';
import { lookOf } from './card-look';

/**
 * A running, cooling unit set to 26 degrees. The cast lets fields be left out, so `iuType` or
 * `otaFlg` is undefined unless a case sets it.
 */
const unit = (changes: Partial<IuCard>) =>
  ({
    deviceType2: 'iu',
    iu28Onoff: 1,
    iu29Mode: 1,
    iu30Wind: 2,
    iu31Temp: 26,
    temp: '26',
    windName: '中风',
    modeIcon: 'backgroundOnline_code',
    ...changes,
  }) as IuCard;

const accessory = (plcType: PlcType, changes: Partial<PlcCard> = {}) =>
  ({
    deviceType2: 'plc',
    plcType,
    title: plcType === 8 || plcType === 9 ? 'cha' : 'deng',
    ...changes,
  }) as PlcCard;

/**
 * Reduces each mark to its key or, without one, its text. Pictures and tones are not compared.
 */
const texts = (card: DeviceCard) => lookOf(card, true).marks.map(({ key, text }) => key ?? text);

describe('the ring of a unit', () => {
  it.each([
    ['its set temperature', {}, true, { figure: '26', half: undefined }],
    ['half a degree apart', { temp: '23.5' }, true, { figure: '23', half: '5' }],
    ['0 as a temperature', { temp: '0' }, true, { figure: '0', half: undefined }],
    ['"--" before the first state', { temp: undefined }, true, { figure: '--', half: undefined }],
    ['nothing for a ventilation unit', { iuType: '4D', temp: '-' }, true, {}],
    ['nothing for a heat exchanger', { iuType: '0D' }, true, {}],
    [
      'the temperature of a ventilation unit in its room',
      { iuType: '4D', temp: '-' },
      false,
      { figure: '26' },
    ],
  ])('shows %s', (_what, changes, isFirstSlide, figure) => {
    // The light has its own table below. `toEqual` takes an undefined property for a missing one,
    // so `half: undefined` also matches a ring without a half.
    const { light: _light, ...shown } = lookOf(unit(changes), isFirstSlide).ring!;
    expect(shown).toEqual(figure);
  });

  // The icon decides first: mode 4 stands for heating, yet 'backgroundOutline_hot' does not start
  // with 'backgroundOnline', so that ring is still.
  it.each([
    ['cooling', {}],
    ['heating', { iu29Mode: 4, modeIcon: 'backgroundOnline_hot' }],
    ['still', { modeIcon: 'backgroundOutline_hot', iu29Mode: 4, iu28Onoff: 0 as const }],
    ['still', { modeIcon: undefined }],
  ])('has the light of %s', (light, changes) => {
    expect(lookOf(unit(changes), true).ring?.light).toBe(light);
  });
});

describe('the line under the name of a unit', () => {
  // An upgrade hides all other marks. A fault hides the filter, but only with an alarm code other
  // than '00'.
  it.each([
    ['only that it is being upgraded', { otaFlg: '1' as const, iu34Status4: 1 }, ['系统升级中']],
    ['a filter that needs cleaning', { iu34Status4: 1 }, ['中风', 'DEVICE.STRAINER_CLEAN']],
    [
      'the filter, when the fault has no code',
      { iu34Status4: 1, iu34Status01: 3, iu35Alarm: '00' },
      ['中风', 'DEVICE.STRAINER_CLEAN'],
    ],
    [
      'a fault before the filter',
      { iu34Status4: 1, iu34Status01: 3, iu35Alarm: '31' },
      ['中风', 'DEVICE.FAULT'],
    ],
    ['nothing of a fan without speeds', { windName: '-' }, []],
    ['"--" for a speed without a name', { iu30Wind: 7, windName: undefined }, ['--']],
  ])('tells %s', (_what, changes, marks) => {
    expect(texts(unit(changes))).toEqual(marks);
  });
});

describe('the switch of a card', () => {
  // Being offline outweighs a reported 1, and a missing state is unknown, not off. A lamp has no
  // power at all, whatever its `onoffLamp1` says.
  it.each([
    ['on', unit({})],
    ['off', unit({ iu28Onoff: 0 })],
    ['off', unit({ offline: true })],
    ['unknown', unit({ iu28Onoff: undefined })],
    ['on', accessory(PlcType.AMPERE_SOCKET_16, { onoffPlug: 1 })],
    [undefined, accessory(PlcType.ONE_KEY_LIGHT, { onoffLamp1: 1 })],
  ])('is %s', (power, card) => {
    expect(lookOf(card, true).power).toBe(power);
  });
});

describe('the line under the name of an accessory', () => {
  // Way 1 will switch off and way 2 on. Way 3 has hours but its flag is '0', so it must stay out
  // even on a device with enough ways.
  const timers: Partial<PlcCard> = {
    timerStr1: 0.5,
    timerSimpleFlg1: '1',
    onoff1: 0,
    timerStr2: 2,
    timerSimpleFlg2: '1',
    onoff2: 1,
    timerStr3: 3,
    timerSimpleFlg3: '0',
  };
  const alarm: Partial<PlcCard> = { plugAlarm: 1, plugAlarmName: '电压过载' };

  it.each([
    [
      'the running timers of all its ways',
      accessory(PlcType.FOUR_KEY_LIGHT, timers),
      ['0.5 小时后关闭', '2 小时后打开'],
    ],
    ['no timers of ways it lacks', accessory(PlcType.ONE_KEY_LIGHT, timers), ['0.5 小时后关闭']],
    ['the alarm of a small socket', accessory(PlcType.AMPERE_SOCKET_10, alarm), ['电压过载']],
    ['no alarm of a large one', accessory(PlcType.AMPERE_SOCKET_16, alarm), []],
  ])('tells %s', (_what, card, marks) => {
    // The look joins number and unit with a no-break space; the tables are written with a plain
    // one.
    expect(texts(card).map((text) => text?.replace('\u00a0', ' '))).toEqual(marks);
  });
});
