/*
 * Reports the use of one socket by the hour of a day or by the day of a month. The date in the
 * path becomes a start time, that becomes a list of starts, and the use is looked up for each of
 * them.
 */
import { daysOfMonth, HOUR, startOf, startsFrom } from '../china-time.ts';
import { ok, Refusal, type Handlers } from '../routing.ts';
import { useInDay, useInHour } from '../socket-use.ts';
import { accessoryOf } from './devices.ts';

const label = (number: number) => String(number).padStart(2, '0');

function startOfPeriod(date: string): number {
  const start = startOf(date);
  // An unreadable date comes back as NaN and must stop here, before it spreads through every
  // start.
  if (Number.isNaN(start)) throw new Refusal('400', '参数有误', 'Parameter error');
  return start;
}

export const socketPaths: Handlers = {
  'GET /api/appdevice/homes/:homeId/equips/:tiroCode/plcs/:plcCode/elecCurve/day/:day': (request) => {
    const { plcCode } = accessoryOf(request);
    // The index is the hour itself, so the labels run from "00" to "23".
    const hours = startsFrom(startOfPeriod(request.params['day']), 24, HOUR);
    return ok({
      elecList: hours.map((start, hour) => ({ hour: label(hour), value: useInHour(plcCode, start) })),
    });
  },

  'GET /api/appdevice/homes/:homeId/equips/:tiroCode/plcs/:plcCode/elecCurve/yearMonth/:yearMonth': (
    request,
  ) => {
    const { plcCode } = accessoryOf(request);
    // Days count from 1, so index 0 is labelled "01" below.
    const days = daysOfMonth(startOfPeriod(request.params['yearMonth']));
    return ok({
      elecList: days.map((start, day) => ({ day: label(day + 1), value: useInDay(plcCode, start) })),
    });
  },
};
