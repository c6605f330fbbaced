import { chanceOf } from './socket-use.ts';

/** What happens to one request and its answer: how long each is on its way, and whether it arrives. */
export interface Crossing {
  there: number;
  back: number;
  isRequestLost: boolean;
  isAnswerLost: boolean;
}

const [QUICKEST, SLOWEST, STUCK] = [200, 3_000, 10_000];
const OFTEN_STUCK = 0.03;
const OFTEN_LOST = 0.02;

/** A phone at the edge of its Wi-Fi. The same request, counted from the start, always fares alike with the same seed. */
export function crossPhoneNetwork(seed: number, route: string, count: number): Crossing {
  const chance = (of: string) => chanceOf(seed, route, count, of);
  // Most answers are quick, which the square sees to.
  const usual = QUICKEST + (SLOWEST - QUICKEST) * chance('time') ** 2;
  const time = chance('stuck') < OFTEN_STUCK ? STUCK : usual;
  const there = Math.round(time * chance('there'));
  return {
    there,
    back: Math.round(time) - there,
    isRequestLost: chance('request') < OFTEN_LOST,
    isAnswerLost: chance('answer') < OFTEN_LOST,
  };
}
