/*
 * Checks what a picked device turns into on its way into a scene. Units go from dashboard card to
 * entry to `ctrlJson`; accessories have their ways toggled and their timer note read.
 */
import type { PickedUnit } from '../../core/records/scene';
import type { IuCard } from '../home/device-card';
import { type AccessoryEntry, simpleTimerNote, unitAction, unitAsItIs, withWayToggled } from './new-scene';

describe('a device of a new scene', () => {
  const unit = { iuId: 'T0a', tiroCode: 'T', deviceType: '1', modbus19: 'CAN', modbus20: '0000000000000001' };
  // The id differs from the unit's in case only, and must still match. `iu36` must not reach
  // `afCtrl`, which comes from `modbus19`.
  const card = {
    iuId: 'T0A',
    iu28Onoff: 1,
    iu29Mode: 4,
    iu30Wind: 0,
    iu31Temp: 21.5,
    iu36: 'RUNS',
    iu33Ad1: '3',
  };
  const sent = (cards: object[], edits = {}) => {
    const action = unitAction({ ...unitAsItIs(unit as PickedUnit, cards as IuCard[]), ...edits }, []);
    // The round trip through JSON drops keys that are undefined.
    return JSON.parse(JSON.stringify(action.ctrlJson));
  };
  const asItIs = { onoff: 1, temp: 21.5, wind: 0, mode: 4, afCtrl: 'CAN' };

  it('with louvres sends the positions that it has a value for', () => {
    expect(sent([card])).toEqual({ ...asItIs, adCtrl1: '3' });
    expect(sent([card], { adCtrl1: null, adCtrl2: '-' })).toEqual({ ...asItIs, adCtrl2: '-' });
  });

  it('without a card sends nothing in place of its state', () => {
    expect(sent([])).toEqual({ afCtrl: 'CAN' });
    expect(sent([{ iuId: 'T0A' }], { modbus20: '' })).toEqual({ tempUp: 0, tempDown: 0 });
  });

  it('toggles only the ways that show, and its timer note follows', () => {
    const lamp = {
      plcType: 5,
      onoffLamp1: '1',
      timerSimpleFlg2: '1',
      timerSimpleMinute2: 120,
    } as unknown as AccessoryEntry;
    // Way 1 goes from '1' to 0, way 2 from missing to 1; way 3 has no field and changes nothing.
    expect([1, 2, 3].reduce(withWayToggled, lamp)).toEqual({ ...lamp, onoffLamp1: 0, onoffLamp2: 1 });
    // 120 minutes give 2 and 0, unpadded.
    expect([lamp, withWayToggled(lamp, 2)].map((one) => simpleTimerNote(one, 2))).toEqual([
      '2:0后开启',
      '2:0后关闭',
    ]);
  });
});
