/*
 * Checks that a unit counts as offline through its own alarm code or through its gateway.
 */
import { isUnitOffline } from './unit-state';

describe('an indoor unit', () => {
  const tiroCode = 'T1';
  it.each([
    { alarm: '00', lastOnline: true, offline: false },
    { alarm: '64', lastOnline: true, offline: true },
    { alarm: '03', lastOnline: 1, offline: false },
    { alarm: '00', lastOnline: false, offline: true },
    { alarm: '00', lastOnline: 0, offline: true },
    { alarm: '00', lastOnline: '0', offline: true },
  ])('with alarm $alarm behind a gateway that is $lastOnline: offline $offline', (given) => {
    // The offline 'T2' comes first, so a lookup that ignored `tiroCode` would fail the rows that
    // expect the unit to be online.
    const gateways = [
      { tiroCode: 'T2', lastOnline: false },
      { tiroCode, lastOnline: given.lastOnline },
    ];
    expect(isUnitOffline({ iu35Alarm: given.alarm, tiroCode }, gateways)).toBe(given.offline);
  });

  it('counts as online before any gateway was asked', () => {
    expect(isUnitOffline({ iu35Alarm: '00', tiroCode })).toBe(false);
  });
});
