/*
 * Tests SleepReports with requests that stay open until a test settles them, so replies can arrive
 * in any order or fail. The clock stands at 10 March 2026, and opening the pillow asks for the
 * night of the 9th and, to compare, the 8th. Tests name a request by its type and day of the
 * month, such as "DAY 9".
 */
import { TestBed } from '@angular/core/testing';
import { lightFormat } from 'date-fns/lightFormat';
import { SleepReports } from './sleep-reports';
import { SleepRequests } from './sleep-requests';

const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms);
let reports: SleepReports;
let asked: { what: string; settle: (score?: number) => void }[];

/** Answers the last request about that day of March with a score; without one it fails. */
async function answer(what: string, score?: number): Promise<void> {
  // The same day can be asked for twice, first as the night before and then as the chosen night;
  // the newest request is meant.
  asked.findLast((request) => request.what === what)!.settle(score);
  await pass();
}

/** The day of the report that shows, its score, and the score that it is compared with. */
function shown() {
  const night = reports.daySleepReport();
  return [night?.date.getDate(), night?.data?.report?.score, reports.yesterdayReport()?.score];
}

async function stepBack(): Promise<void> {
  reports.step(-1);
  await pass(300);
}

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 2, 10, 8) });
  asked = [];
  const read = (_: unknown, type: string, day: Date) =>
    new Promise((resolve, reject) => {
      const settle = (score?: number) =>
        score ? resolve({ code: '200', data: { report: { score } } }) : reject('lost');
      asked.push({ what: `${type} ${lightFormat(day, 'd')}`, settle });
    });
  TestBed.configureTestingModule({
    providers: [SleepReports, { provide: SleepRequests, useValue: { read } }],
  });
  reports = TestBed.inject(SleepReports);
  reports.open({ homeId: 7, mac: 'AB' });
});
afterEach(() => vi.useRealTimers());

it('asks 300 ms after the last of several taps, and for that night alone', async () => {
  // Forgets the two requests that opening has made.
  asked = [];
  for (const label of ['2026.03.08', '2026.03.07', '2026.03.06']) {
    reports.step(-1);
    expect(reports.label()).toBe(label);
    // One millisecond short of the pause, so each tap replaces the waiting one before it runs out.
    await pass(299);
  }
  expect(asked).toEqual([]);
  await pass(1);
  // The 6th is the chosen night and the 5th its comparison; nothing was asked for the 8th or 7th
  // as chosen nights.
  expect(asked.map(({ what }) => what)).toEqual(['DAY 6', 'DAY 5']);
});

// 15 March 2026 is a Sunday. The step leads to the week of the 16th, and choosing the tab again
// leads back to Monday the 9th.
it('returns to the current week, which on a Sunday began six days before', () => {
  vi.setSystemTime(new Date(2026, 2, 15, 23));
  reports.segmentChanged('WEEK');
  reports.step(1);
  reports.segmentChanged('WEEK');
  expect([reports.label(), asked.at(-1)!.what]).toEqual(['2026.03.09 - 2026.03.15', 'WEEK 9']);
});

it('takes a reply under another tab, but none about a night that was left', async () => {
  // Kept by hand, because after the step back answer would find the newer request for the 8th.
  const [night, nightBefore] = asked;
  await stepBack();
  reports.segmentChanged('MONTH');
  await answer('DAY 7', 70);
  await answer('DAY 8', 80);
  // Both late replies belong to the 9th, which is no longer chosen: neither its 90 nor the 81 for
  // its comparison may replace what shows.
  night.settle(90);
  nightBefore.settle(81);
  await pass();
  expect(shown()).toEqual([8, 80, 70]);
});

// After the step back the 9th still shows beside the 8th. If the 8th arrives first, its own
// comparison is missing; if the 7th does, it belongs to the 8th and must not stand beside the 9th.
// A lost reply leaves both scores as they were.
it.each([
  ['DAY 8', 80, [8, 80, undefined]],
  ['DAY 7', 70, [9, 90, undefined]],
  ['DAY 7', undefined, [9, 90, 80]],
  // It is told apart from a night without sleep.
  ['DAY 8', undefined, [9, 90, 80]],
])(
  'compares only neighbours when, a night further back, %s is answered first with %s',
  async (what, score, expected) => {
    await answer('DAY 9', 90);
    await answer('DAY 8', 80);
    await stepBack();
    expect([shown(), reports.isAwaited()]).toEqual([[9, 90, 80], true]);
    await answer(what, score);
    expect(shown()).toEqual(expected);
    expect(reports.hasFailed()).toBe(what === 'DAY 8' && !score);
  },
);

it.each([
  [{ code: '200', data: null }, 'it has none'],
  [{ code: '201' }, 'it has none'],
  [{ code: '500', data: null }, 'nobody knows'],
])('answered with %o, says of a period that %s', async (reply, said) => {
  // The requests from opening stay unanswered, so only this reply can settle a period.
  TestBed.inject(SleepRequests).read = async () => reply as never;
  for (const type of ['DAY', 'WEEK', 'MONTH'] as const) {
    reports.segmentChanged(type);
    await pass();
    expect(reports.isAwaited()).toBe(false);
    expect(reports.hasFailed() ? 'nobody knows' : 'it has none').toBe(said);
  }
});

// The failure is noted for the 9th, but the report already held for that night outweighs it.
it('keeps the report of a night when asking for it again fails', async () => {
  await answer('DAY 9', 90);
  reports.segmentChanged('DAY');
  await answer('DAY 9');
  expect(shown()).toEqual([9, 90, undefined]);
});
