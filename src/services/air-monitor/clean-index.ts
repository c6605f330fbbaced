import { clamp } from '../../core/numbers';

export type Rating = '优' | '良' | '差';

/** From the best to the worst, each with its lowest clean index. */
export const RATINGS: Record<Rating, { from: number; color: string }> = {
  优: { from: 85, color: '#37d0a3' },
  良: { from: 75, color: '#f09630' },
  差: { from: 0, color: '#e8543a' },
};

export function ratingOf(cleanIndex: number): Rating {
  return (['优', '良'] as const).find((rating) => cleanIndex >= RATINGS[rating].from) ?? '差';
}

const upTo = (most: number, term: number) => clamp(term, 0, most) || 0;

/** The clean index of readings that the service has not seen yet. */
export function computeCleanIndex(pm25: number, co2: number, pm10 = 0): number {
  return upTo(35, 45 - pm25 / 3) + upTo(30, 0.3 * (125 - co2 / 16)) + upTo(35, 45 - (0.35 * pm10) / 3);
}

/** The most frequent rating; of two as frequent, the one that got there first. Empty where no day has one. */
export function getCountMax(days: readonly (Rating | null)[]): Rating | '' {
  const counts = { 优: 0, 良: 0, 差: 0, '': 0 };
  let most: Rating | '' = '';
  for (const rating of days) if (rating && ++counts[rating] > counts[most]) most = rating;
  return most;
}
