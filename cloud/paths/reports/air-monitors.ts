/*
 * Serves the latest readings, histories and monthly reports of a home's air monitors, and lets
 * users rename a monitor or switch its reminder. Histories are not stored: history computes them
 * from the box code, the reading and the start of the period. Charts, report summaries and the
 * daily values of a report all draw on it, so they share one curve. Requests find their monitor
 * through monitorOf, which refuses a box that is not in the home.
 */
import { sum, toDecimals } from '../../../src/core/numbers.ts';
import type { BoxRecord } from '../../../src/core/records/home.ts';
import { airOf, type AirReadings, measured, ORDINARY_AIR } from '../../air.ts';
import { clockAt, DAY, daysOfMonth, HOUR, startOf, startsFrom } from '../../china-time.ts';
import { currentTime } from '../../clock.ts';
import {
  type CloudRequest,
  type Handlers,
  Refusal,
  noSuchDevice,
  ok,
  wrongParameter,
} from '../../routing.ts';
import { chanceOf } from '../../socket-use.ts';
import { homeOf } from '../homes.ts';

type Reading = keyof AirReadings;

const LITE = '1203';
/** The readings by the `indexFlag` of their history. */
const READINGS: Partial<Record<string, Reading>> = {
  1: 'pm25',
  2: 'co2',
  4: 'temp',
  5: 'humi',
  7: 'tvoc',
  8: 'pm100',
};

/** When each point of a history begins; the points are labelled from 1. */
const POINTS: Partial<Record<string, (start: number) => number[]>> = {
  // The day starts at 01:00 and has 23 points, so that the label, counted from 1, is also the
  // hour: point 5 is 05:00.
  day: (start) => startsFrom(start + HOUR, 23, HOUR),
  week: (start) => startsFrom(start, 7, DAY),
  month: daysOfMonth,
};
/** The points of every period in which the monitor was silent. They leave one value alone between two gaps. */
const SILENT: Partial<Record<string, number[]>> = { day: [3, 5], week: [4, 6], month: [12, 13, 15] };

function monitorOf(request: CloudRequest): BoxRecord {
  const monitor = homeOf(request).boxList?.find(({ boxCode }) => boxCode === request.params['boxCode']);
  if (!monitor) throw noSuchDevice('201');
  return monitor;
}

/**
 * The range must be a key of POINTS, which the callers see to. The first chance shifts the whole
 * wave for a period, the second moves each point by itself. If both were 0, the first point would
 * have the wave sin 0 + 0 − 0.5 = −0.5 and the value usual − 2 × sway, or usual − 3 × sway for
 * cleanIndex.
 */
function history(boxCode: string, reading: Reading, range: string, start: number): (number | null)[] {
  const { usual, sway } = ORDINARY_AIR[reading];
  return POINTS[range]!(start).map((time, index) => {
    // Points still to come are null like the silent ones. The index counts from 0 and the labels
    // from 1, hence the + 1.
    if (time > currentTime() || SILENT[range]!.includes(index + 1)) return null;
    const wave =
      Math.sin(index / 1.7 + 6 * chanceOf(boxCode, reading, start)) + chanceOf(reading, time) - 0.5;
    return measured(reading, usual + sway * (reading === 'cleanIndex' ? 4 * wave - 1 : 4 * wave));
  });
}

const reportedMonths = (request: CloudRequest) => airOf(request.state, monitorOf(request).boxCode).reports;

function summary(request: CloudRequest, yearMonth: string) {
  const { boxCode } = monitorOf(request);
  // Silent and future days are dropped before averaging; counted as 0 they would pull the index
  // down.
  const days = history(boxCode, 'cleanIndex', 'month', startOf(yearMonth)).filter((day) => day !== null);
  // The last day's start plus one day is the start of the next month, so the report for 202402 is
  // dated 2024-03-01.
  const createTime = daysOfMonth(startOf(yearMonth)).at(-1)! + DAY;
  return {
    yearMonth,
    homeId: homeOf(request).homeId,
    boxCodes: boxCode,
    deviceBrand: '1',
    cleanIndex: toDecimals(sum(days) / days.length, 1),
    createTime,
    createTimeStr: clockAt(createTime).toISOString().slice(0, 10),
  };
}

export const airMonitorPaths: Handlers = {
  'GET /api/appdevice/homes/:homeId/box/:boxCode/data/latest': (request) => {
    const { boxCode, subType } = monitorOf(request);
    const { readings, battery, remindFlg } = airOf(request.state, boxCode);
    const timestamp = request.state.monitors[boxCode]?.timestamp ?? currentTime();
    // A caller who already has this state gets no readings. Without a timestamp in the query the
    // number is NaN, the comparison is false, and the full answer follows.
    if (timestamp <= Number(request.query['timestamp'])) return ok({ hasChanged: false });
    // A monitor shows one of these two readings: the subtype in LITE goes without tvoc, the others
    // without pm100.
    const lacking = subType === LITE ? 'tvoc' : 'pm100';
    const today = (Object.keys(readings) as Reading[])
      .filter((reading) => reading !== lacking)
      .map((reading) => {
        const [latest, { usual, sway }] = [readings[reading], ORDINARY_AIR[reading]];
        // The maximum never falls below the latest value. The average leans three to one towards
        // the usual: with 40 usual and 80 latest it is (120 + 80) / 4 = 50.
        const max = Math.max(latest, measured(reading, usual + 7.5 * sway));
        return [`qp_${reading}`, { latest, max, avg: measured(reading, (3 * usual + latest) / 4) }];
      });
    return ok({ hasChanged: true, remindFlg, today: { ...Object.fromEntries(today), battery, timestamp } });
  },

  'PUT /api/appdevice/homes/:homeId/box/:boxCode/remindFlg': (
    request: CloudRequest<{ remindFlg: string }>,
  ) => {
    const { remindFlg } = request.body;
    if (remindFlg !== '0' && remindFlg !== '1') throw wrongParameter();
    airOf(request.state, monitorOf(request).boxCode).remindFlg = remindFlg;
    return remindFlg === '1' ? ok(null, '提醒已开启', 'Reminder on') : ok(null, '提醒已关闭', 'Reminder off');
  },

  'PUT /api/appdevice/homes/:homeId/box/:boxCode': (request: CloudRequest<{ boxName: string }>) => {
    if (!request.body.boxName) throw wrongParameter();
    Object.assign(monitorOf(request), { boxName: request.body.boxName, updateTime: currentTime() });
    return ok(null, '修改成功', 'Saved');
  },

  'GET /api/appdevice/homes/:homeId/box/:boxCode/index/:indexFlag/:queryRange/:date': (request) => {
    const { indexFlag, queryRange, date } = request.params;
    const [reading, start] = [READINGS[indexFlag], startOf(date)];
    // history reads its tables by queryRange without a check, so an unknown range has to stop
    // here. Object.hasOwn also turns away inherited names such as "toString".
    if (!reading || !Object.hasOwn(POINTS, queryRange) || Number.isNaN(start)) throw wrongParameter();
    const values = history(monitorOf(request).boxCode, reading, queryRange, start);
    return ok({ chartData: values.map((value, index) => ({ label: String(index + 1), value })) });
  },

  'GET /api/appdevice/homes/:homeId/box/:boxCode/report': (request) => {
    const [size, page] = [Number(request.query['pageSize']), Number(request.query['pageNum'])];
    // Written as a negation so that a missing or unreadable number, which becomes NaN, is refused
    // too.
    if (!(size > 0 && page > 0)) throw wrongParameter();
    const months = reportedMonths(request);
    // Pages count from 1: size 10 and page 2 take months 10 to 19 of the list, counted from 0. A
    // page past the end is empty, while total stays the full count.
    const reportList = months.slice((page - 1) * size, page * size).map((month) => summary(request, month));
    return ok({ reportList, total: months.length });
  },

  'GET /api/appdevice/homes/:homeId/box/:boxCode/report/:year/:month': (request) => {
    const yearMonth = request.params['year'] + request.params['month'].padStart(2, '0');
    if (!reportedMonths(request).includes(yearMonth))
      throw new Refusal('201', '报告不存在', 'No such report');
    // Unlike the summary, this keeps the silent days as the word NULL, as in "12,NULL,15", so that
    // a value's place still tells its day.
    const daily = (reading: Reading) =>
      history(monitorOf(request).boxCode, reading, 'month', startOf(yearMonth))
        .map((value) => value ?? 'NULL')
        .join();
    return ok({
      ...summary(request, yearMonth),
      valuesIndex: daily('cleanIndex'),
      valuesPm25: daily('pm25'),
      valuesPm100: daily('pm100'),
      valuesVoc: daily('tvoc'),
      valuesCo2: daily('co2'),
    });
  },
};
