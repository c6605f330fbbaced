/*
 * Supplies fixed chart data for show mode, one set for each chart kind, with labels counted up
 * from a first number or taken from the weekdays.
 */
import { twoDigits } from '../../core/numbers';
import { type ChartKind, type TrendChartData, WEEKDAYS } from './echarts.service';

/**
 * One label per figure keeps both lists equally long: 24 figures from 0 run to 23.
 */
const sample = (first: number, seriesDate: number[]): TrendChartData => ({
  xData: seriesDate.map((_, index) => twoDigits(first + index)),
  seriesDate,
});

/** What a socket that is only demonstrated has used. */
export const SAMPLE_TRENDS: Record<ChartKind, TrendChartData> = {
  day: sample(0, [1, 2, 3, 4, 5, 4, 3, 2, 1, 2, 3, 4, 5, 4, 3, 2, 1, 2, 3, 4, 5, 6, 3, 1]),
  year: { xData: WEEKDAYS, seriesDate: [10, 20, 30, 50, 30, 22, 3] },
  month: sample(
    1,
    [10, 20, 30, 40, 50, 40, 30, 20, 22, 9, 10, 8, 6, 14, 22, 9, 5, 9, 5, 4, 3, 2, 1, 0, 0, 2, 3, 4, 5],
  ),
};
