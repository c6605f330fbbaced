/*
 * Serves the sleep report of one device in the home's sbrList for a day, a week or a month. The
 * type picks a builder from REPORTS, and a builder that returns undefined leads to refusal 201.
 */
import { DAY, daysOfMonth, startOf, startsFrom } from '../../china-time.ts';
import { type Handlers, Refusal, noSuchDevice, ok, wrongParameter } from '../../routing.ts';
import { nightOf, periodOf } from '../../sleep.ts';
import type { CloudState } from '../../state.ts';
import { homeOf } from '../homes.ts';

const REPORTS: Record<string, (state: CloudState, mac: string, start: number) => object | undefined> = {
  DAY: nightOf,
  // The week is the seven days from the date sent, whatever weekday that is.
  WEEK: (state, mac, start) => periodOf(state, mac, startsFrom(start, 7, DAY)),
  MONTH: (state, mac, start) => periodOf(state, mac, daysOfMonth(start)),
};

export const sleepReportPaths: Handlers = {
  'GET /api/appdevice/homes/:homeId/smartbedroom/:mac/sleepreport': (request) => {
    // Both sides are put in upper case, so the spelling of the address does not matter.
    const mac = request.params['mac'].toUpperCase();
    if (!homeOf(request).sbrList?.some(({ deviceMac }) => deviceMac.toUpperCase() === mac))
      throw noSuchDevice('202');
    const [type, start] = [request.query['type'], startOf(request.query['date'])];
    // Object.hasOwn keeps inherited names such as "constructor" from being called as builders.
    if (!Object.hasOwn(REPORTS, type) || Number.isNaN(start)) throw wrongParameter();
    const report = REPORTS[type](request.state, mac, start);
    if (!report) throw new Refusal('201', '暂无睡眠报告', 'No sleep report');
    return ok({ report });
  },
};
