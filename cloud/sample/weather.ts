/*
 * Supplies one fixed weather reading; just its creation time follows `now`, written in the
 * process's local time zone.
 */
import { format } from 'date-fns';
import type { WeatherRecord } from '../../src/core/records/home.ts';
import { currentTime } from '../clock.ts';

export const sampleWeather = (now = currentTime()): WeatherRecord => ({
  cid: '101210101',
  l: { createTimeStr: format(now, 'yyyy-MM-dd HH:mm:ss'), l1: '31', l2: '62', l5: '01' },
  p: { p1: '18', p2: '36' },
});
