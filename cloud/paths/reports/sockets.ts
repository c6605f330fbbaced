/*
 * Reports the energy used by sockets and stores a home's limit for them. The curve paths turn a
 * date into the starts of hours or days and ask useInHour or useInDay for each, passing the
 * request's time along. The two limit paths go through administeredHome and write straight into
 * the home's record.
 */
import { twoDigits } from '../../../src/core/numbers.ts';
import { clockAt, DAY, daysOfMonth, HOUR, startOf, startsFrom } from '../../china-time.ts';
import { type Handlers, ok, timeOf, wrongParameter } from '../../routing.ts';
import { socketsOf, sumOf, useInDay, useInHour } from '../../socket-use.ts';
import { accessoryOf } from '../devices.ts';
import { administeredHome, homeOf } from '../homes.ts';

const wrongValue = () => wrongParameter();

/**
 * An unreadable date comes back from startOf as NaN; it is refused here, before any starts are
 * derived from it.
 */
function startOfPeriod(date: string): number {
  const start = startOf(date);
  if (Number.isNaN(start)) throw wrongValue();
  return start;
}

export const socketPaths: Handlers = {
  'GET /api/appdevice/homes/:homeId/equips/:tiroCode/plcs/:plcCode/elecCurve/day/:day': (request) => {
    const { plcCode } = accessoryOf(request);
    const hours = startsFrom(startOfPeriod(request.params['day']), 24, HOUR);
    return ok({
      elecList: hours.map((start, hour) => ({
        hour: twoDigits(hour),
        value: useInHour(plcCode, start, timeOf(request)),
      })),
    });
  },

  'GET /api/appdevice/homes/:homeId/equips/:tiroCode/plcs/:plcCode/elecCurve/yearMonth/:yearMonth': (
    request,
  ) => {
    const { plcCode } = accessoryOf(request);
    // The place in the month counts from 0, so the first day needs + 1 to be labelled "01".
    const days = daysOfMonth(startOfPeriod(request.params['yearMonth']));
    return ok({
      elecList: days.map((start, day) => ({
        day: twoDigits(day + 1),
        value: useInDay(plcCode, start, timeOf(request)),
      })),
    });
  },

  'GET /api/appdevice/homes/:homeId/elecPlugList': (request) =>
    ok({
      plcList: socketsOf(homeOf(request)).map(({ plcCode, plcName, plcType }) => ({
        plcCode,
        plcName,
        plcType,
      })),
    }),

  'GET /api/appdevice/homes/:homeId/plugElecCurve/date/:date': (request) => {
    const codes = socketsOf(homeOf(request)).map(({ plcCode }) => plcCode);
    const { date } = request.params;
    const day = startOfPeriod(date);
    // getUTCDay gives 0 for Sunday, so this steps back to the Sunday on or before the date: for
    // Wednesday 15 May 2024 it is 3, which leads to 12 May.
    const sunday = day - clockAt(day).getUTCDay() * DAY;

    const period = (starts: number[], keyOf: (place: number) => string, useIn: typeof useInDay) => {
      // One row for each socket, one column for each start. The total adds up a column across the
      // sockets, and plcList gives out the rows, so both use the same figures.
      const uses = codes.map((code) => starts.map((start) => useIn(code, start, timeOf(request))));
      const byKey = (values: number[]) => Object.fromEntries(values.map((use, place) => [keyOf(place), use]));
      return {
        sumData: { elecData: byKey(starts.map((_, place) => sumOf(uses.map((own) => own[place])))) },
        plcList: codes.map((plcCode, index) => ({ plcCode, elecData: byKey(uses[index]) })),
      };
    };
    // One date yields three periods: 20240515 gives its 24 hours, the week of 12 to 18 May and,
    // through the first six digits, the whole of May. The keys run "00" to "23", "0" for Sunday to
    // "6", and from "01".
    return ok({
      dayValue: period(startsFrom(day, 24, HOUR), twoDigits, useInHour),
      weekValue: period(startsFrom(sunday, 7, DAY), String, useInDay),
      monthValue: period(
        daysOfMonth(startOfPeriod(date.slice(0, 6))),
        (place) => twoDigits(place + 1),
        useInDay,
      ),
    });
  },

  'PUT /api/apphome/homes/:homeId/energyLimitPlug': (request) => {
    const home = administeredHome(request, '202');
    // A missing body or value means 0. Text such as '500' is refused, as Number.isInteger does not
    // convert it.
    const topValue = request.body?.topValue ?? 0;
    if (!Number.isInteger(topValue) || topValue < 0 || topValue > 699_999) throw wrongValue();
    home.energyLimitPlug = topValue;
    return ok();
  },

  'PUT /api/apphome/homes/:homeId/energyLimitPlugFlg': (request) => {
    const home = administeredHome(request, '202');
    // Without a body the flag is undefined and refused here, so the next statement can read the
    // body.
    if (!['0', '1'].includes(request.body?.flag)) throw wrongValue();
    home.energyLimitPlugFlg = request.body.flag;
    return ok();
  },
};
