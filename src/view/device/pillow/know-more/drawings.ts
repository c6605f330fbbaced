/*
 * Gathers the drawings of the explanation pages and registers them under names beginning with
 * `more-`. Each SVG is imported as text, so its markup is part of the bundle. The registration
 * happens as a side effect of loading the module, while the type exported at the end lets the page
 * texts refer to the drawings by name.
 */
import breathRate from './drawings/breath-rate.svg' with { loader: 'text' };
import heartRate from './drawings/heart-rate.svg' with { loader: 'text' };
import monthData from './drawings/month-data.svg' with { loader: 'text' };
import monthData2 from './drawings/month-data2.svg' with { loader: 'text' };
import monthData3 from './drawings/month-data3.svg' with { loader: 'text' };
import move from './drawings/move.svg' with { loader: 'text' };
import sleepCycleMonth from './drawings/sleep-cycle-month.svg' with { loader: 'text' };
import sleepCycle from './drawings/sleep-cycle.svg' with { loader: 'text' };
import sleepScoreMonth from './drawings/sleep-score-month.svg' with { loader: 'text' };
import sleepScoreMonth2 from './drawings/sleep-score-month2.svg' with { loader: 'text' };
import sleepScoreWeek from './drawings/sleep-score-week.svg' with { loader: 'text' };
import sleepScoreWeek2 from './drawings/sleep-score-week2.svg' with { loader: 'text' };
import sleepScore from './drawings/sleep-score.svg' with { loader: 'text' };
import sleepState from './drawings/sleep-state.svg' with { loader: 'text' };
import sleepState2 from './drawings/sleep-state2.svg' with { loader: 'text' };
import sleepState3 from './drawings/sleep-state3.svg' with { loader: 'text' };
import sleepTimeMonth from './drawings/sleep-time-month.svg' with { loader: 'text' };
import sleepTime from './drawings/sleep-time.svg' with { loader: 'text' };
import snoreMonth from './drawings/snore-month.svg' with { loader: 'text' };
import snore from './drawings/snore.svg' with { loader: 'text' };
import weekData from './drawings/week-data.svg' with { loader: 'text' };
import weekData2 from './drawings/week-data2.svg' with { loader: 'text' };
import weekData3 from './drawings/week-data3.svg' with { loader: 'text' };
import { addPictures } from '../../../../core/picture/pictures';

/** Drawn into the page itself, where their figures stand in the app's own fonts. */
const DRAWINGS = {
  'more-breath-rate': breathRate,
  'more-heart-rate': heartRate,
  'more-month-data': monthData,
  'more-month-data2': monthData2,
  'more-month-data3': monthData3,
  'more-move': move,
  'more-sleep-cycle-month': sleepCycleMonth,
  'more-sleep-cycle': sleepCycle,
  'more-sleep-score-month': sleepScoreMonth,
  'more-sleep-score-month2': sleepScoreMonth2,
  'more-sleep-score-week': sleepScoreWeek,
  'more-sleep-score-week2': sleepScoreWeek2,
  'more-sleep-score': sleepScore,
  'more-sleep-state': sleepState,
  'more-sleep-state2': sleepState2,
  'more-sleep-state3': sleepState3,
  'more-sleep-time-month': sleepTimeMonth,
  'more-sleep-time': sleepTime,
  'more-snore-month': snoreMonth,
  'more-snore': snore,
  'more-week-data': weekData,
  'more-week-data2': weekData2,
  'more-week-data3': weekData3,
};
// Runs when the module is first evaluated, and the page imports the module just for that. The
// `import type` in the sections would not be enough, because type imports are erased and load
// nothing.
addPictures(DRAWINGS);

/**
 * Derived from the object, so a new entry there is at once a valid name, and a misspelt name in a
 * section does not compile. Annotating `DRAWINGS` as a record with string keys would widen this to
 * `string` and lose the check.
 */
export type Drawing = keyof typeof DRAWINGS;
