/*
 * Computes energy reports for a home's gateways, month by month, without storing them. monthOf
 * makes the expected and the used energy for one gateway, and reportOf averages the gateways'
 * indexes and picks a tip. The detail and list paths both offer the months from reportedMonths and
 * build on reportOf, so their indexes agree. The sharing path merely echoes its query as text.
 */
import { sum } from '../../../src/core/numbers.ts';
import type { EnergyDetail, EnergyListItem } from '../../../src/core/records/energy.ts';
import type { GatewayRecord, HomeDetail } from '../../../src/core/records/home.ts';
import { daysOfMonth, monthsBefore, startOf } from '../../china-time.ts';
import { ok, Plain, timeOf, type CloudRequest, type Handlers } from '../../routing.ts';
import { chanceOf } from '../../socket-use.ts';
import { homeOf } from '../homes.ts';

/** Kilowatt hours on an ordinary day of each month: heating in winter, cooling in summer. */
const ORDINARY_DAY = [15, 13, 9, 5, 7, 12, 18, 19, 12, 6, 8, 14];

const tenths = (value: number) => Math.round(value * 10) / 10;

/** The index says what was expected in hundredths of what was used. */
function monthOf({ tiroCode, tiroName }: GatewayRecord, yearMonth: string) {
  // Takes the month from the last two digits: 202402 gives 2, then place 1, so 13.
  const ordinary = ORDINARY_DAY[Number(yearMonth.slice(4)) - 1];
  const weather = 6 * chanceOf(tiroCode, yearMonth, 'weather');
  // Thrifty and wasteful months take turns.
  const habit = 1 + (Number(yearMonth) % 2 ? 1 : -1) * (0.03 + 0.15 * chanceOf(tiroCode, yearMonth));
  const ratedValue = daysOfMonth(startOf(yearMonth)).map((_, day) =>
    tenths(ordinary * (1 + 0.15 * Math.sin(weather + day / 4))),
  );
  // In odd months habit is above 1 and more is used than in the even ones, where it is below 1.
  // The sine adds a rhythm of seven days.
  const realValue = ratedValue.map((rated, day) => {
    const week = 0.2 * Math.sin(weather + (2 * Math.PI * day) / 7);
    return tenths(rated * habit * (0.95 + week + 0.1 * chanceOf(tiroCode, yearMonth, day)));
  });
  // Doubling before rounding and halving after gives steps of 0.5. With 300 expected and 320 used,
  // 187.5 rounds to 188 and the index is 94; above 100 means less was used than expected.
  const energyIndex = Math.round((200 * sum(ratedValue)) / sum(realValue)) / 2;
  return { tiroCode, tiroName, energyIndex, ratedValue, realValue };
}

/**
 * Needs at least one gateway, since the average divides by their number. reportedMonths sees to it
 * by offering no months to a home without gateways.
 */
export function reportOf({ homeId, deviceList = [] }: HomeDetail, yearMonth: string) {
  const energyList = deviceList.map((gateway) => monthOf(gateway, yearMonth));
  const energyIndex = tenths(sum(energyList.map((one) => one.energyIndex)) / energyList.length);
  const tips = energyIndex < 100 ? '耗电高于理论值，出门前请记得关闭空调' : '节能状态良好，请保持!';
  return { yearMonth, homeId, energyIndex, tips, energyList } satisfies EnergyDetail;
}

const reportedMonths = (request: CloudRequest) =>
  homeOf(request).deviceList?.length ? monthsBefore(timeOf(request), 12) : [];

export const energyReportPaths: Handlers = {
  'GET /api/apphome/homes/:homeId/energyDetail/:yearMonth': (request) => {
    const { yearMonth } = request.params;
    return ok(reportedMonths(request).includes(yearMonth) ? reportOf(homeOf(request), yearMonth) : {});
  },

  'GET /api/apphome/homes/:homeId/energyList': (request) => {
    const energyList = reportedMonths(request).map((yearMonth): EnergyListItem => {
      const { homeId, energyIndex, energyList: gateways } = reportOf(homeOf(request), yearMonth);
      return { yearMonth, origin: '2', type: '2', tiroCode: gateways[0].tiroCode, homeId, energyIndex };
    });
    // With no months to report, the data is an empty array and not an object holding an empty
    // list.
    return ok(energyList.length ? { energyList } : []);
  },

  'GET /energyShare': ({ query }) => {
    const lines = Object.entries(query).map(([name, value]) => `${name}: ${value}`);
    return new Plain(['耗电报告', ...lines].join('\n'), 'text/plain');
  },
};
