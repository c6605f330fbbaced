import { BodyMovementChart, LineAndBarChart, ScatterPlotChart, SleepQualityChart } from './night-charts';
import { ReasonableIntervalComponent } from './reasonable-interval.component';
import { ScoreChart } from './score-chart';

/** What the sleep reports draw by rules of their own. A chart's `config` is the option of an `app-chart`. */
export const ChartsExpand = {
  SleepQualityChart,
  ReasonableIntervalComponent,
  ScatterPlotChart,
  LineAndBarChart,
  BodyMovementChart,
  ScoreChart,
};
