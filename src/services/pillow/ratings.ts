/** Each rating is that of the first limit that holds. What is no number has none. */
function rated(
  value: number | undefined,
  limits: (value: number) => [boolean, string][],
): string | undefined {
  return Number.isFinite(value) ? limits(value!).find(([holds]) => holds)![1] : undefined;
}

/** From the first value on, and below the second, a rate is normal. */
export const NORMAL_HEART_RATE = { startValue: 30, endValue: 120 };
export const NORMAL_BREATH_RATE = { startValue: 10, endValue: 25 };

export const avgScorePipe = (score?: number) =>
  rated(score, (points) => [
    [points > 85, '极好'],
    [points >= 70, '正常偏多'],
    [true, '欠佳'],
  ]);

export const avgBodyMoveCountPipe = (moves?: number, turnOvers?: number) =>
  rated((moves ?? NaN) + (turnOvers ?? NaN), (count) => [
    [count > 70, '频繁'],
    [count > 40, '正常偏多'],
    [count > 20, '正常'],
    [count > 5, '偶尔'],
    [true, '很少'],
  ]);

export const snoreNumberPipe = (interventions?: number) =>
  rated(interventions, (count) => [
    [count >= 2000, '严重'],
    [count >= 1000, '重度'],
    [count >= 200, '中度'],
    [true, '轻度'],
  ]);

const against = (normal: typeof NORMAL_HEART_RATE) => (average?: number) =>
  rated(average, (rate) => [
    [rate >= normal.endValue, '偏高'],
    [rate >= normal.startValue, '正常'],
    [true, '偏低'],
  ]);

export const heartBeatAvgPipe = against(NORMAL_HEART_RATE);
export const breathAvgPipe = against(NORMAL_BREATH_RATE);
