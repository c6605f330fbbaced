/*
 * Checks which readings and which reminder state LatestAir shows as answers come, fail or are
 * delayed. AirMonitorService is replaced by two mocks, while MonitorReach stays real and finds the
 * set-up record that a test puts into localStorage. Opening a monitor does not wait for its
 * answer, so the tests poll the signals.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { Overlays } from '../../core/overlays/overlays';
import { CommonService } from '../common.service';
import { HttpService } from '../requests/http.service';
import { AirMonitorService } from './air-monitor.service';
import { LatestAir } from './latest-air';

afterEach(() => localStorage.clear());

const getLatest = vi.fn();
const setReminder = vi.fn();

function opened(isFresh = false): LatestAir {
  TestBed.configureTestingModule({
    providers: [
      LatestAir,
      { provide: AirMonitorService, useValue: { getLatest, setReminder } },
      ...[CommonService, Overlays, HttpService, TranslateService].map((provide) => ({
        provide,
        useValue: {},
      })),
    ],
  });
  const air = TestBed.inject(LatestAir);
  air.getBoxData({ homeId: 7, boxCode: 'B' }, isFresh);
  return air;
}

// The grace of 90,000 ms excludes its own end: at 60,000 the stored 75 is shown without a request,
// at 90,000 the service's 12.
it.each([
  [60_000, 75],
  [90_000, 12],
])('%i ms after its set-up, a monitor whose card is still marked shows PM2.5 %i', async (age, shown) => {
  localStorage.setItem('boxLiteInfo', JSON.stringify({ pm25: 75, timestamp: Date.now() - age }));
  getLatest.mockResolvedValue({ hasChanged: true, today: { qp_pm25: { latest: 12 } } });
  const air = opened(true);
  await vi.waitFor(() => expect(air.today()?.qp_pm25?.latest).toBe(shown));
});

// Undefined is what AirMonitorService gives for a refused or lost request, so only that case is a
// failure. The clean index must stay undefined, as a 0 would be rated the worst.
it.each([
  ['has not answered yet', new Promise(() => undefined), false],
  ['has none yet', { hasChanged: false }, false],
  ['did not answer', undefined, true],
])('claims no readings when the service %s', async (_what, answer, isFailure) => {
  getLatest.mockResolvedValue(answer);
  const air = opened();
  await vi.waitFor(() => expect(air.isUnknown()).toBe(true));
  expect([air.hasFailed(), air.cleanIndex(), air.cleanIndexStr()]).toEqual([isFailure, undefined, undefined]);
});

it.each([
  ['one after the other, until the service has the last', [true, true], [true, false], false],
  ['and is asked for again when the answer to one was lost', [false], [true], true],
])('changes of the reminder are sent %s', async (_what, taken, sent, shown) => {
  getLatest.mockResolvedValue({ hasChanged: true, remindFlg: '0' });
  const air = opened();
  await vi.waitFor(() => expect(air.today()).toBeDefined());
  const answers: (() => void)[] = [];
  // The reset drops the calls of the case before, which the last expectation would otherwise
  // count.
  setReminder.mockReset().mockImplementation(
    (_monitor, isOn: boolean) =>
      new Promise((resolve) =>
        answers.push(() => {
          // The service has the change even where its answer is then given as false, so reading
          // again turns the switch back on.
          getLatest.mockResolvedValue({ hasChanged: true, remindFlg: isOn ? '1' : '0' });
          resolve(taken[answers.length - 1]);
        }),
      ),
  );
  void air.airQualityClick(true);
  // The first change is still unanswered here, so this one has to wait for it.
  if (!shown) void air.airQualityClick(false);
  for (let answer = 0; answer < sent.length; answer++) {
    // The length must match exactly: two changes sent at once would never pass through 1.
    await vi.waitFor(() => expect(answers).toHaveLength(answer + 1));
    answers[answer]();
  }
  await vi.waitFor(() => expect(air.airQualityIsSelected()).toBe(shown));
  expect(setReminder.mock.calls.map(([, isOn]) => isOn)).toEqual(sent);
});
