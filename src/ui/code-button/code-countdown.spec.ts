/*
 * Checks the countdown under fake timers, which replace Date as well, so that a minute passes at
 * once and the clock can be moved apart from the intervals.
 */
import { TestBed } from '@angular/core/testing';
import { CodeCountdown } from './code-countdown';

describe('CodeCountdown', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('counts from 59 to 0 and is free again after a minute', () => {
    const countdown = TestBed.runInInjectionContext(() => new CodeCountdown());
    countdown.start();
    expect(countdown.secondsLeft()).toBe(59);
    vi.advanceTimersByTime(59_000);
    expect(countdown.secondsLeft()).toBe(0);
    vi.advanceTimersByTime(1000);
    expect(countdown.isRunning()).toBe(false);
  });

  it('goes on by the clock while the phone stands still', () => {
    const countdown = TestBed.runInInjectionContext(() => new CodeCountdown());
    countdown.start();
    // Moves the clock without firing an interval. The next tick then finds 31 s gone: 59 - 31 =
    // 28.
    vi.setSystemTime(Date.now() + 30_000);
    vi.advanceTimersByTime(1000);
    expect(countdown.secondsLeft()).toBe(28);
  });
});
