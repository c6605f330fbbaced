import type { DaySleepReport, HourlyRates, SleepBin } from '../../../../core/records/sleep';
import { NORMAL_BREATH_RATE, NORMAL_HEART_RATE } from '../../../../services/pillow/ratings';
import { ratePoints, totalOf } from '../../../../services/pillow/sleep-figures';
import { type Band, MINUTE, type PeriodItem, type SleepChartInput } from './chart-data';
import { ChartsExpand } from './charts-expand';
import { STAGES } from './palette';
import { TOTAL_MINUTES } from './reasonable-interval.component';

/** One entry without its time would take the whole time axis with it. */
const counted = (bins?: SleepBin[]): PeriodItem[] =>
  (bins ?? []).filter(({ time }) => time).map(({ time, value }) => ({ startTime: time * 1000, value }));

/** Never empty, because the charts take their time axes from it: without segments these begin now. */
function stageSegments({ sleep_data }: DaySleepReport): PeriodItem[] {
  const segments = (sleep_data ?? []).flatMap(({ status, start, end }) => {
    const stage = STAGES[status - 1];
    if (!stage || !start || !end) return [];
    return {
      startTime: start * 1000,
      endTime: end * 1000,
      value: stage.level,
      color: stage.color,
      name: stage.name,
    };
  });
  const now = Date.now();
  return segments.length
    ? segments
    : STAGES.map(({ color, name }) => ({ startTime: now, endTime: now, value: 0, color, name }));
}

/** Each stage with its share of the reference night, not with the minutes that were measured. */
export function stageDurations(report: DaySleepReport | undefined): SleepChartInput {
  const chart = (report ? STAGES : []).map(({ key, name }) => {
    const value = report![key]?.percentage ?? 0;
    return { startTime: 0, endTime: Math.floor((value * TOTAL_MINUTES) / 100) * MINUTE, value, name };
  });
  return { dataSet: { chart } };
}

/** The five charts of a night. One for which the report has nothing is missing. */
export function nightDrawings(night: Date, report: DaySleepReport) {
  const { sleep_data, snore_count, snore, heart_beat, breath, body_move, body_revolve } = report;
  const chart = stageSegments(report);
  const curve = (rates: HourlyRates | undefined, normal: Band) =>
    new ChartsExpand.LineAndBarChart({
      dataSet: { chart, markArea: [normal], line: ratePoints(night, rates) },
    });
  const snores = { chart: counted(snore_count), markArea: counted(snore) };
  const movements = { chart, topChart: counted(body_revolve), bottomChart: counted(body_move) };
  const hasSnores = [...snores.chart, ...snores.markArea].some(({ value }) => value > 0);
  const hasMovements = totalOf(body_move) > 0 || totalOf(body_revolve) > 0;
  return {
    stages: sleep_data && new ChartsExpand.SleepQualityChart({ dataSet: { chart } }),
    snoring: hasSnores ? new ChartsExpand.ScatterPlotChart({ dataSet: snores }) : undefined,
    heart: curve(heart_beat, NORMAL_HEART_RATE),
    breath: breath && curve(breath, NORMAL_BREATH_RATE),
    movement: hasMovements ? new ChartsExpand.BodyMovementChart({ dataSet: movements }) : undefined,
  };
}
