/*
 * Checks the distance over the globe, and at which reading a series of distances counts as leaving
 * home.
 */
import { distanceBetween, readDistance } from './departure';

describe('distanceBetween', () => {
  it('measures over the surface of the earth', () => {
    const westLake = { latitude: 30.1802, longitude: 120.0931 };
    expect(distanceBetween(westLake, westLake)).toBe(0);
    // 0.009 degrees of latitude at about 111.3195 km each.
    expect(distanceBetween(westLake, { latitude: 30.1892, longitude: 120.0931 })).toBe(1.0019);
    expect(distanceBetween(westLake, { latitude: 31.22, longitude: 121.54 })).toBeCloseTo(180.6, 0);
  });
});

// After 0.8 the readings 1.3 and 1.4 are collected and 1.5, the sixth, decides. A reading of
// exactly 1 is neither nearby nor far, so those after it decide nothing until one from nearby
// comes.
describe('readDistance', () => {
  it.each([
    { way: [1.5], leavesAt: [1] },
    { way: [0.2, 1.2, 1.3, 1.4], leavesAt: [4] },
    { way: [0.2, 1.2, 0.8, 1.3, 1.4, 1.5], leavesAt: [6] },
    { way: [0.2, 1, 1.2, 1.3, 1.4], leavesAt: [] },
    { way: [0.2, 1.2, 1.3, 1.4, 1.5, 1.6, 1.7, 0.3, 1.2, 1.3, 1.4], leavesAt: [4, 11] },
  ])('on the way $way leaves home at the readings $leavesAt', ({ way, leavesAt }) => {
    let readings: number[] = [];
    const left = way.flatMap((distance, index) => {
      const step = readDistance(readings, distance);
      readings = step.readings;
      return step.hasLeft ? [index + 1] : [];
    });
    expect(left).toEqual(leavesAt);
  });
});
