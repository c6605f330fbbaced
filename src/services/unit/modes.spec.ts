/*
 * Runs three services against tables of register values and card fields and compares the exact
 * text that they return. The first block covers which modes are offered and in which order, the
 * second the class of a mode picture, the third the temperature text. The blocks share no state,
 * and each takes its service from the injector once for all its cases.
 */
import { TestBed } from '@angular/core/testing';
import texts from '../../assets/i18n/zh_CN.json';
import { MODE_CODE } from '../../core/codes/device-dictionary';
import { DeviceModeHandlerService } from './device-mode-handler.service';
import { IuTempStatusService } from './iu-temp-status.service';
import { ModeIconService } from './mode-icon.service';

describe('the modes on offer', () => {
  const service = TestBed.inject(DeviceModeHandlerService);
  const none = '0'.repeat(16);
  // The mark sits at position 13 from the left. Set, it offers automatic even where `modbus22`
  // does not.
  const extraAuto = '0000000000000100';

  // A "0" in `modbus22` means supported. In the second row both registers can offer automatic, yet
  // it appears once. In the last row it comes from `word2` alone and so stands at the end, not in
  // fifth place as in the row before. A heat exchanger does not get it from `word2`.
  it.each([
    { modbus22: '11110000', word2: none, exchanger: false, names: '制冷 除湿 送风 制热' },
    { modbus22: '11100000', word2: extraAuto, exchanger: false, names: '制冷 除湿 送风 制热 自动' },
    { modbus22: '11110000', word2: extraAuto, exchanger: false, names: '制冷 除湿 送风 制热 自动' },
    { modbus22: '11110000', word2: extraAuto, exchanger: true, names: '制冷 除湿 送风 制热' },
    { modbus22: '10000000', word2: none, exchanger: false, names: '制冷 除湿 送风 制热 自动 供热 除湿' },
    { modbus22: '10010000', word2: extraAuto, exchanger: false, names: '制冷 除湿 送风 制热 供热 除湿 自动' },
  ])('$modbus22 with $word2, heat exchanger $exchanger: $names', ({ modbus22, word2, exchanger, names }) => {
    const modes = service.getDeviceModeDict(MODE_CODE, texts.CONTROL, modbus22, word2, exchanger);
    // Joining the names checks their order together with their presence.
    expect(modes.map(({ showModeName }) => showModeName).join(' ')).toBe(names);
  });

  it('tells auto dehumidify from dry by its own name', () => {
    // Position 1 holds the only "0", so the first entry has to be mode 5.
    const [mode] = service.getDeviceModeDict(MODE_CODE, texts.CONTROL, '10111111', none, false);
    expect(mode).toMatchObject({ modeId: 5, modeName: '自动除湿', showModeName: '除湿' });
  });

  it('a full-heat unit has modes of its own', () => {
    const modes = service.getFullHeatModeDict(MODE_CODE, texts.CONTROL, '11110000');
    expect(modes.map(({ modeId, modeName }) => `${modeId} ${modeName}`)).toEqual([
      '3 循环净化',
      '2 节能新风',
      '1 普通换气',
      '0 智慧自动',
    ]);
  });
});

describe("a card's mode picture", () => {
  const service = TestBed.inject(ModeIconService);

  // Flags match as number or string, and a missing `offline` counts as reachable. Mode 0 is spelt
  // differently lit and outlined. Mode 4 is known to ordinary units but not to '4D', whose table
  // ends at 3.
  it.each([
    { onoff: 1, offline: false, mode: 0, iuType: '01', icon: 'backgroundOnline_atuo' },
    { onoff: '1', offline: undefined, mode: 1, iuType: undefined, icon: 'backgroundOnline_code' },
    { onoff: 1, offline: true, mode: 1, iuType: '01', icon: 'backgroundOutline_code' },
    { onoff: 0, offline: false, mode: 0, iuType: '01', icon: 'backgroundOutline_auto' },
    { onoff: 0, offline: false, mode: 11, iuType: '01', icon: undefined },
    { onoff: undefined, offline: false, mode: 1, iuType: '01', icon: undefined },
    { onoff: 1, offline: false, mode: 2, iuType: '4D', icon: 'backgroundOnline_save_air' },
    { onoff: 1, offline: false, mode: 4, iuType: '4D', icon: undefined },
  ])(
    '$iuType in mode $mode, on $onoff, offline $offline: $icon',
    ({ onoff, offline, mode, iuType, icon }) => {
      expect(service.getIUModeIcon(onoff, offline, mode, iuType)).toBe(icon);
    },
  );
});

describe("a card's temperature", () => {
  const service = TestBed.inject(IuTempStatusService);

  // A set temperature of 0 must read '0', not count as missing. Type '4D' reads '-' even though
  // its record holds 26.
  it.each([
    [{ iuType: '4D', iu31Temp: 26 }, '-'],
    [{ iuType: '01', iu31Temp: 23.5 }, '23.5'],
    [{ iu31Temp: 0 }, '0'],
    [{ iuType: '01' }, undefined],
  ])('%o reads %s', (unit, text) => {
    expect(service.getIuTemp(unit)).toBe(text);
  });
});
