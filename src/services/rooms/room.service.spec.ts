/*
 * Pins down how monitors are judged offline, which linkage scenes they get and what an accessory's
 * timer will do. The clock is frozen before the service is made, so ages can be written as exact
 * distances from `NOW`. Tests reach stored state through the same injected `StorageService` that
 * the service gets.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Overlays } from '../../core/overlays/overlays';
import type { PlcRecord, SmartScene } from '../../core/records/home';
import { CommonService } from '../common.service';
import { HttpService } from '../requests/http.service';
import { StorageService } from '../storage.service';
import { RoomService } from './room.service';

const NOW = 1_000_000_000;

describe('RoomService', () => {
  let service: RoomService;
  let storage: StorageService;

  beforeEach(() => {
    // Set before anything is injected; every timestamp below counts on this time.
    vi.useFakeTimers({ now: NOW });
    localStorage.clear();
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: HttpService, useValue: {} },
        { provide: Overlays, useValue: {} },
        { provide: CommonService, useValue: {} },
      ],
    });
    service = TestBed.inject(RoomService);
    storage = TestBed.inject(StorageService);
  });
  afterEach(() => void vi.useRealTimers());

  // The limit is inclusive: an age of 120,000 ms is still online, 120,001 is not. A flag of '0'
  // outweighs a fresh timestamp, and a missing timestamp alone does not make a monitor offline.
  it.each([
    ['that spoke up two minutes ago', { timestamp: NOW - 120_000, onlineFlg: 1 }, false],
    ['that was silent for longer', { timestamp: NOW - 120_001, onlineFlg: 1 }, true],
    ['that says so', { timestamp: NOW, onlineFlg: '0' }, true],
    ['that has never spoken', { onlineFlg: 1 }, false],
  ])('judges a monitor %s', (_what, status, offline) => {
    expect(service.getBoxOffLine({ subType: '1201', ...status }).offline).toBe(offline);
  });

  it('takes a lite monitor for online while it is new', () => {
    const status = { subType: '1203', timestamp: 0, onlineFlg: 0 };
    // One millisecond short of the 90 seconds, the stored time still outweighs the flag 0; at
    // exactly 90,000 it no longer does. Subtype 1201 gets no such grace.
    storage.set('boxLiteInfo', { timestamp: NOW - 89_999 });
    expect(service.getBoxOffLine({ ...status })).toMatchObject({ offline: false, onLineFake: true });
    expect(service.getBoxOffLine({ ...status, subType: '1201' }).offline).toBe(true);
    storage.set('boxLiteInfo', { timestamp: NOW - 90_000 });
    expect(service.getBoxOffLine({ ...status }).offline).toBe(true);
  });

  it('gives a monitor the first scene of each linkage type, and stands in for those still to be made', () => {
    const scene = (type: string, boxCode: string, smartName = type) =>
      ({ type, boxCode, smartName }) as SmartScene;
    const scenes = [
      scene('H', 'A'),
      scene('G', 'A', 'first'),
      scene('G', 'A'),
      scene('5', 'A'),
      scene('J', 'B'),
    ];
    const monitor = { boxCode: 'A', smartList: [] as SmartScene[] };
    // Fills the list of the monitor passed in. G comes before H although H is first in the input;
    // type 5 and B's scene stay out.
    service.getBoxSmartList(monitor, scenes);
    expect(monitor.smartList.map(({ smartName }) => smartName)).toEqual(['first', 'H']);

    storage.set('currentBoxList', [{ boxCode: 'A' }, { boxCode: 'B' }] as never);
    expect(service.addBoxFalseSmartList(scenes)).toEqual([]);
    storage.set('homeDetail', { deviceList: [{ iuList: [{}] }] } as never);
    // A has G and H and lacks two; B has only J and lacks three. The names for the second monitor
    // end in 1.
    expect(service.addBoxFalseSmartList(scenes).map(({ smartName }) => smartName)).toEqual([
      ...['除湿智能场景', '净化智能场景'],
      ...['夏季智能场景1', '冬季智能场景1', '净化智能场景1'],
    ]);
  });

  it('knows what the timer of a way will do', () => {
    const lamp = { plcType: 3, ctrlJson1: { onoffLamp1: 1 }, ctrlJson2: { onoffLamp2: 0 } } as PlcRecord;
    // Way 2 must give 0, not undefined: a timer that switches off differs from no timer, as way 3
    // has.
    expect([1, 2, 3].map((way) => service.getPlcOnOffX(lamp, way as 1 | 2 | 3))).toEqual([1, 0, undefined]);
  });
});
