import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { Overlays } from '../../core/overlays/overlays';
import { CommonService } from '../common.service';
import { HttpService } from '../requests/http.service';
import { AirMonitorService } from './air-monitor.service';
import { LatestAir } from './latest-air';

afterEach(() => localStorage.clear());

it.each([
  [60_000, 75],
  [90_000, 12],
])('%i ms after its set-up, a monitor whose card is still marked shows PM2.5 %i', async (age, shown) => {
  localStorage.setItem('boxLiteInfo', JSON.stringify({ pm25: 75, timestamp: Date.now() - age }));
  const getLatest = async () => ({ hasChanged: true, today: { qp_pm25: { latest: 12 } } });
  TestBed.configureTestingModule({
    providers: [
      LatestAir,
      { provide: AirMonitorService, useValue: { getLatest } },
      ...[CommonService, Overlays, HttpService, TranslateService].map((provide) => ({
        provide,
        useValue: {},
      })),
    ],
  });
  const air = TestBed.inject(LatestAir);
  air.getBoxData({ homeId: 7, boxCode: 'B' }, true);
  await vi.waitFor(() => expect(air.today()?.qp_pm25?.latest).toBe(shown));
});
