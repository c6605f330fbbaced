/*
 * Checks which fan speeds a unit offers, with their codes, names and order, from two registers and
 * the speed it is running at.
 */
import { TestBed } from '@angular/core/testing';
import texts from '../../assets/i18n/zh_CN.json';
import { WIND_CODE } from '../../core/codes/device-dictionary';
import { WindHandlerService } from './wind-handler.service';

describe('the fan speeds on offer', () => {
  const service = TestBed.inject(WindHandlerService);
  const noAuto = '0000000000000000';
  // Position 11 marks automatic.
  const withAuto = '0000000000010000';

  // With '11111000' just three speeds remain, so code 3 is named 低风 instead of 超低风. The "0" at
  // position 0 in '01111000' adds nothing. Running at 0 keeps automatic on offer without its mark.
  it.each([
    { modbus21: '11111000', modbus20: noAuto, iu30Wind: 2, speeds: '3低风 2中风 1高风' },
    { modbus21: '11111000', modbus20: noAuto, iu30Wind: 0, speeds: '3低风 2中风 1高风 0自动' },
    { modbus21: '11111000', modbus20: withAuto, iu30Wind: 2, speeds: '3低风 2中风 1高风 0自动' },
    { modbus21: '01111000', modbus20: noAuto, iu30Wind: 2, speeds: '3低风 2中风 1高风' },
    {
      modbus21: '00000000',
      modbus20: noAuto,
      iu30Wind: 2,
      speeds: '6微风 3超低风 5低风 2中风 1高风 4超高风',
    },
    { modbus21: '11111111', modbus20: noAuto, iu30Wind: 2, speeds: '' },
    { modbus21: '11111111', modbus20: withAuto, iu30Wind: 2, speeds: '0自动' },
  ])('$modbus21, $modbus20, running at $iu30Wind: $speeds', ({ modbus21, modbus20, iu30Wind, speeds }) => {
    const dict = service.getWindDict(WIND_CODE, texts.CONTROL);
    const offered = service.getWindArray(dict, modbus21, modbus20, { iu30Wind });
    expect(offered.map(({ windId, windName }) => `${windId}${windName}`).join(' ')).toBe(speeds);
  });
});
