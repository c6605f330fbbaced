/*
 * Drives the real component with pointer events and a fake clock, then reads the hours signal
 * directly. A release is followed by a click, as in a browser, so a hold that also counted its
 * closing click would end at 4 where 3.5 is expected.
 */
import { TestBed } from '@angular/core/testing';
import { HOLD_TIME } from '../long-press/long-press.directive';
import { HoursStepperComponent } from './hours-stepper.component';

/**
 * Fake timers come in before an event is sent, so the timers of a press run on the fake clock.
 */
function stepperAt(hours: number) {
  const fixture = TestBed.createComponent(HoursStepperComponent);
  fixture.componentRef.setInput('hours', hours);
  fixture.detectChanges();
  vi.useFakeTimers();
  const [minus, plus] = fixture.nativeElement.querySelectorAll('button');
  const send = (name: string, button: 'plus' | 'minus') =>
    ({ minus, plus })[button].dispatchEvent(new PointerEvent(name, { isPrimary: true, detail: 1 }));
  return { fixture, send, hours: fixture.componentInstance.hours };
}

describe('the hours stepper', () => {
  afterEach(() => vi.useRealTimers());

  // At 100 ms it is the click that makes the step. The further 5000 ms would reveal ticks that
  // outlived the release.
  it.each([
    [0.5, 'plus', 100, 1],
    [0.5, 'minus', 100, 0.5],
    [24, 'plus', 100, 24],
    [0.5, 'plus', HOLD_TIME + 6 * 500, 3.5],
    [0.5, 'plus', HOLD_TIME + 7 * 500, 4.5],
    [4, 'minus', HOLD_TIME + 7 * 500, 0.5],
    [20, 'plus', 60_000, 24],
  ] as const)('goes from %d with %s down for %i ms to %d, and stays', (from, button, time, to) => {
    const { send, hours } = stepperAt(from);
    send('pointerdown', button);
    vi.advanceTimersByTime(time);
    send('pointerup', button);
    send('click', button);
    vi.advanceTimersByTime(5000);
    expect(hours()).toBe(to);
  });

  // No pointerup is sent here: destroying the component has to end the ticks by itself.
  it('stops stepping with its page', () => {
    const { fixture, send, hours } = stepperAt(1);
    send('pointerdown', 'plus');
    vi.advanceTimersByTime(HOLD_TIME + 500);
    fixture.destroy();
    vi.advanceTimersByTime(5000);
    expect(hours()).toBe(1.5);
  });
});
