/*
 * Checks the limits at which MonitorReach calls a monitor offline. The clock stands still at NOW,
 * so ages are exact to the millisecond, and the set-up record goes through the real
 * StorageService.
 */
import { TestBed } from '@angular/core/testing';
import { StorageService } from '../storage.service';
import { MonitorReach } from './monitor-reach';

const NOW = 1_000_000_000;

describe('MonitorReach', () => {
  let reach: MonitorReach;
  let storage: StorageService;

  beforeEach(() => {
    vi.useFakeTimers({ now: NOW });
    localStorage.clear();
    reach = TestBed.inject(MonitorReach);
    storage = TestBed.inject(StorageService);
  });
  afterEach(() => void vi.useRealTimers());

  // Silence must exceed 120,000 ms to count, the flag may be text or a number, and a missing
  // timestamp gives an age of 0.
  it.each([
    ['that spoke up two minutes ago', { timestamp: NOW - 120_000, onlineFlg: 1 }, false],
    ['that was silent for longer', { timestamp: NOW - 120_001, onlineFlg: 1 }, true],
    ['that says so', { timestamp: NOW, onlineFlg: '0' }, true],
    ['that has never spoken', { onlineFlg: 1 }, false],
  ])('judges a monitor %s', (_what, status, offline) => {
    expect(reach.getBoxOffLine({ subType: '1201', ...status }).offline).toBe(offline);
  });

  it('takes a lite monitor for online while it is new', () => {
    // Both the age and the flag say offline, so only the grace can make this monitor online.
    const status = { subType: '1203', timestamp: 0, onlineFlg: 0 };
    storage.set('boxLiteInfo', { timestamp: NOW - 89_999 });
    // The copy matters, because getBoxOffLine writes its verdict onto the record it is given.
    expect(reach.getBoxOffLine({ ...status })).toMatchObject({ offline: false, onLineFake: true });
    expect(reach.getBoxOffLine({ ...status, subType: '1201' }).offline).toBe(true);
    storage.set('boxLiteInfo', { timestamp: NOW - 90_000 });
    expect(reach.getBoxOffLine({ ...status }).offline).toBe(true);
  });
});
