/*
 * Checks how the registers of a unit become the choices for a scene, and how edits move through
 * them. The helpers supply a plain unit and a cooling state, so a case names just the fields that
 * matter to it.
 */
import type { IuFunctionRecord } from '../../core/records/unit';
import {
  type TargetState,
  chosenTarget,
  stepLouvre,
  stepMode,
  stepTemperature,
  stepWind,
  targetState,
  unitChoices,
} from './unit-target';

/**
 * Seven hex words, of which two vary. In the second, '0004' adds automatic mode and '000C' leaves
 * neither automatic nor heating; in the seventh, '0023' raises the cooling minimum by 2 and lowers
 * the heating maximum by 3.
 */
const words = (second: string, seventh = '0000') => `0000${second}${'0000'.repeat(4)}${seventh}`;
const choices = (fields: Partial<IuFunctionRecord> = {}, knowsAutoWind = false) =>
  unitChoices(
    {
      ...{ iuType: '01', coldMin: 16, coldMax: 30, heatMin: 16, heatMax: 30, modbus5766: '' },
      ...{ modbus19: '0'.repeat(16), modbus20: '0'.repeat(16), modbus21: '11111000', modbus22: '11110000' },
      ...fields,
    } as IuFunctionRecord,
    knowsAutoWind,
  );
const on = (state: Partial<TargetState>): TargetState => ({
  onoffFlg: true,
  iuMode: 1,
  adCtrl1: 0,
  ...state,
});

// A '0' in register 22 offers a mode, while register 20 needs a '1'. The third unit has the
// automatic bit, but its type withholds mode 0.
it.each<[Partial<IuFunctionRecord>, number[]]>([
  [{ modbus20: '0000111111000000', modbus5766: words('0004') }, [1, 2, 3, 4, 8, 9, 5, 6, 7, 10, 0]],
  [{ modbus5766: words('000C') }, [1, 2, 3]],
  [{ iuType: '0D', modbus22: '11111011', modbus5766: words('0004') }, [3]],
  [{ iuType: '4D', modbus22: '11100010' }, [3, 2, 0]],
])('offers a unit with %j its modes', (fields, modes) => expect(choices(fields).modeList).toEqual(modes));

it('offers the breeze for mute, and automatic once and last', () => {
  expect(choices({ modbus21: '11000000' }).windList).toEqual([7, 3, 5, 2, 1, 4]);
  expect(choices({ modbus20: '0000000000010000' }, true).windList).toEqual([3, 2, 1, 0]);
  expect(choices({}, true).windList).toEqual([3, 2, 1, 0]);
});

// In the sixth row a cooling-only unit in mode 4 uses the cooling range, so 16 wraps to 30 and not
// to 27. The last row has crossed limits, 31 to 30, and keeps its temperature.
it.each<[Partial<TargetState>, number, Partial<IuFunctionRecord>, number]>([
  [{ iuTemp: 30 }, 1, {}, 16],
  [{ iuTemp: 15 }, -1, {}, 30],
  [{ iuTemp: 24 }, 0.5, {}, 24.5],
  [{}, -1, { modbus5766: words('0000', '0023') }, 18],
  [{ iuTemp: 16, iuMode: 4 }, -1, { modbus5766: words('0000', '0023') }, 27],
  [{ iuTemp: 16, iuMode: 4 }, -1, { modbus5766: words('0008', '0003') }, 30],
  [{ iuTemp: 20 }, 1, { coldMin: 31 }, 20],
])('steps %j by %d within %j', (state, degrees, fields, expected) => {
  expect(stepTemperature(on(state), choices(fields), degrees).iuTemp).toBe(expected);
});

it('enters a list at its ends from a value outside it, and stays where there is none', () => {
  const steps = [1, -1] as const;
  expect(steps.map((step) => stepWind(on({ iuWind: 6 }), choices(), step).iuWind)).toEqual([3, 1]);
  // Cooling ends at position 5, so 7 lies outside the ring.
  expect(steps.map((step) => stepLouvre(on({ adCtrl1: 7 }), step).adCtrl1)).toEqual([0, 5]);
  expect(stepMode(on({ iuMode: 2 }), choices({ modbus22: '11111111' }), 1).iuMode).toBe(2);
});

it('writes the one louvre, drops several, and invents nothing', () => {
  const state = targetState({ onoff: 1, adCtrl1: '-' });
  expect(chosenTarget(state, undefined)).toStrictEqual({ onoff: '1' });
  expect(chosenTarget(state, choices({ modbus19: '0001000000000000' }))).toMatchObject({
    adCtrl1: '0',
    adCtrl4: '-',
  });
  // Positions 13 and 14 hold '01', not '00', so the louvre fields become null.
  expect(chosenTarget(state, choices({ modbus20: '0000000000000011' }))).toMatchObject({
    adCtrl1: null,
    adCtrl4: null,
  });
});
