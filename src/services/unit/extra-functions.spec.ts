/*
 * Tests the extra functions from register text to command text, together with the rules on
 * exclusion, modes, locks and alerts. Entries are decoded by the real handler and changed by the
 * real rule services; only the toast service is replaced. Functions are identified by their
 * Chinese names from the translation file, so a changed text there breaks the expectations here.
 */
import { TestBed } from '@angular/core/testing';
import texts from '../../assets/i18n/zh_CN.json';
import { CommonService } from '../common.service';
import { CheckAlertService } from './check-alert.service';
import { CheckExtraFunctionService } from './check-extra-function.service';
import { type ExtraFunction, ExtraFunctionHandlerService } from './extra-function-handler.service';

/**
 * The zeros cover bits 10 to 13, counted from the right, which stand for no function.
 */
const ALL = '1100001111111111';
const NONE = '0'.repeat(16);

describe('extra functions', () => {
  let handler: ExtraFunctionHandlerService;
  let rules: CheckExtraFunctionService;
  const showToast = vi.fn();

  beforeEach(() => {
    // The mock is shared by all the tests, so calls left from an earlier one would be counted in
    // the toast expectations.
    showToast.mockReset();
    TestBed.configureTestingModule({ providers: [{ provide: CommonService, useValue: { showToast } }] });
    handler = TestBed.inject(ExtraFunctionHandlerService);
    rules = TestBed.inject(CheckExtraFunctionService);
  });

  // Selection has to come before filtering: `setExtraFunctionArray` matches entries to bits by
  // their position in the full list of 16, which filtering would shift.
  const decode = (modbus19: string, iu36: string) =>
    handler.getExtraFunctionArray(
      handler.setExtraFunctionArray(iu36, handler.getExtraFunctionDict(texts.CONTROL)),
      modbus19,
    );

  /** Every function, those with these names selected. */
  const running = (names: string) =>
    decode(ALL, NONE).map((entry) => ({
      ...entry,
      isSelected: names.split(' ').includes(entry.additionalName),
    }));

  // Names come out in list order, bit 0 first, so the expected texts follow that order and not the
  // order in which functions were turned on.
  const names = (entries: ExtraFunction[], which: 'isSelected' | 'enable') =>
    entries
      .filter((entry) => entry[which])
      .map(({ additionalName }) => additionalName)
      .join(' ');

  // The first register sets bits 0 to 12 but offers ten functions, because bits 10, 11 and 12 have
  // no slot.
  it.each([
    ['0001111111111111', '节能 静音 睡眠 健康 辅电 无风感 森林风 自清洁 加湿 人感'],
    [ALL, '节能 静音 睡眠 健康 辅电 无风感 森林风 自清洁 加湿 人感 强力 高温杀菌'],
    [NONE, ''],
  ])('register 19 %s offers %s', (modbus19, offered) => {
    expect(
      decode(modbus19, NONE)
        .map(({ additionalName }) => additionalName)
        .join(' '),
    ).toBe(offered);
  });

  // The two texts order functions differently. The first row's function is the rightmost digit
  // when reported but has code 0, so it is sent as the leftmost. The motion sensor has no
  // `postValue` and therefore leaves `afCtrl` all zeros even while selected.
  it.each([
    { runs: '节能', iu36: '0000000000000001', afCtrl: '1000000000000000' },
    { runs: '自清洁', iu36: '0000000010000000', afCtrl: '0000000100000000' },
    { runs: '强力', iu36: '0100000000000000', afCtrl: '0000000001000000' },
    { runs: '高温杀菌', iu36: '1000000000000000', afCtrl: '0000000000001000' },
    { runs: '人感', iu36: '0000001000000000', afCtrl: NONE },
    { runs: '', iu36: '0', afCtrl: NONE },
  ])('reported as $iu36, $runs is sent as $afCtrl', ({ runs, iu36, afCtrl }) => {
    const entries = decode(ALL, iu36);
    expect(names(entries, 'isSelected')).toBe(runs);
    expect(handler.buildPostValue(entries, false)).toBe(afCtrl);
  });

  // Codes 0 and 1 fill the first two places, and the 3D flag adds place 4 although auxiliary
  // heating is not selected.
  it('sends 3D air supply in the place of auxiliary heating', () => {
    expect(handler.buildPostValue(running('节能 静音'), true)).toBe('1100100000000000');
  });

  // The function turned on is already selected when the check runs, as after a toggle. In the
  // fourth row the motion sensor ends auxiliary heating but leaves the strong function, which its
  // rule does not name.
  it.each([
    { turnedOn: '节能', beside: '静音 健康', left: '节能 健康' },
    { turnedOn: '健康', beside: '辅电 自清洁', left: '健康' },
    { turnedOn: '强力', beside: '健康 辅电 人感', left: '健康 辅电 人感 强力' },
    { turnedOn: '人感', beside: '强力 辅电', left: '人感 强力' },
    { turnedOn: '加湿', beside: '节能 高温杀菌', left: '节能 加湿 高温杀菌' },
  ])('turning on $turnedOn beside $beside leaves $left', ({ turnedOn, beside, left }) => {
    const entries = running(`${turnedOn} ${beside}`);
    const position = entries.findIndex(({ additionalName }) => additionalName === turnedOn);
    expect(names(rules.checkXkqExtraFunction(entries, position), 'isSelected')).toBe(left);
  });

  it('turning a function off ends no other', () => {
    // Position 0 is the energy-saving function, which is not selected here. The two selected ones
    // exclude each other, yet both stay, because exclusions are applied only for an entry that is
    // on.
    expect(names(rules.checkXkqExtraFunction(running('静音 睡眠'), 0), 'isSelected')).toBe('静音 睡眠');
  });

  it('a new mode ends some functions, switching off ends all', () => {
    const entries = running('睡眠 健康 无风感');
    expect(names(rules.checkModeChangeCancelSelection(entries), 'isSelected')).toBe('健康 无风感');
    expect(names(rules.shutdownCancelFunction(entries), 'isSelected')).toBe('');
  });

  // The mode table allows four functions in mode 0, but two of them need the unit to be off, which
  // leaves two. With the unit off the mode is not consulted, so modes 1 and 10 give the same
  // result. Mode 5 has no row of its own and allows something only with the dry flag.
  it.each([
    { mode: 0, usable: '健康 人感' },
    { mode: 1, usable: '节能 静音 睡眠 健康 无风感 森林风 人感 强力' },
    { mode: 2, usable: '节能 静音 睡眠 健康 无风感 人感' },
    { mode: 3, usable: '静音 健康 无风感 人感' },
    { mode: 4, usable: '节能 静音 睡眠 健康 辅电 无风感 人感 强力' },
    { mode: 5, usable: '' },
    { mode: 5, isDry: true, usable: '节能 静音 睡眠 健康 无风感 人感' },
    { mode: 7, usable: '节能 静音 睡眠 健康 无风感 人感' },
    { mode: 1, isOn: false, usable: '自清洁 高温杀菌' },
    { mode: 10, isOn: false, usable: '自清洁 高温杀菌' },
  ])('mode $mode, on $isOn, dry $isDry allows $usable', ({ mode, isOn = true, isDry = false, usable }) => {
    const entries = rules.checkExtraFunctionByDeviceMode(running(''), mode, 'xkq', isOn, isDry);
    expect(names(entries, 'enable')).toBe(usable);
  });

  it.each([
    { runs: '节能', temperature: '节能设定中，温度不可更改', wind: '节能设定中，风量不可更改' },
    { runs: '健康 静音', temperature: undefined, wind: '静音设定中，风量不可更改' },
    { runs: '加湿', temperature: undefined, wind: undefined },
  ])('while $runs runs: $temperature, $wind', ({ runs, temperature, wind }) => {
    const entries = running(runs);
    expect(rules.checkTemperatureNotAdjust(entries)).toBe(!!temperature);
    expect(rules.checkAirVolumeNotAdjust(entries)).toBe(!!wind);
    rules.clickTemperatureAdjust(entries);
    rules.clickAirVolumeAdjust(entries);
    // An undefined expectation means no toast at all, so it is filtered out; the rest must appear
    // with temperature before wind, as called above.
    expect(showToast.mock.calls.flat()).toEqual([temperature, wind].filter(Boolean));
  });

  it('ends the selection of a function that needs an alert first', () => {
    const alerts = TestBed.inject(CheckAlertService);
    // Code 2 is the sleep function. The table is changed on this test's own instance, since
    // TestBed builds the services anew for each test.
    alerts.xkqDict[2] = true;
    expect(names(alerts.checkAlertByExtraFuncArray(running('静音 睡眠 健康'), 'xkq'), 'isSelected')).toBe(
      '静音 健康',
    );
  });
});
