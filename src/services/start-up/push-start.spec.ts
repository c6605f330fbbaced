/*
 * Runs PushStart on a fake clock with a phone whose answers are listed in advance, then reads the
 * stored id and the static flag. initJpush resolves once the interval is set, without waiting for
 * an id, so the first question falls 2.5 s after start() and the eleventh at 27.5 s.
 */
import { TestBed } from '@angular/core/testing';
import { StaticVariable } from '../../core/static-variable';
import { simulate } from '../../platform/simulated/simulate';
import { SimulatedPhone } from '../../platform/simulated/simulated-phone';
import { LinkProbe } from './link-probe';
import { PushStart } from './push-start';

describe('PushStart', () => {
  const stored = () => JSON.parse(localStorage.getItem('registrationID') ?? 'null');

  async function start(phone: Partial<SimulatedPhone>, linkAnswers = true): Promise<void> {
    TestBed.configureTestingModule({
      providers: [
        simulate(new SimulatedPhone('android', phone)),
        { provide: LinkProbe, useValue: { ask: async () => linkAnswers } },
      ],
    });
    await TestBed.inject(PushStart).initJpush();
  }

  beforeEach(() => {
    vi.useFakeTimers();
    localStorage.clear();
    // The static flag outlives the TestBed; left at '1' by an earlier test, it would make
    // initJpush return before it asks.
    StaticVariable.isJPushInit = '0';
  });
  afterEach(() => vi.useRealTimers());

  it('asks until the phone has an id', async () => {
    await start({ registrationIds: ['', '', 'R1'] });
    // Two questions have had empty answers by now; the third, at 7.5 s, gets R1.
    await vi.advanceTimersByTimeAsync(5000);
    expect([stored(), StaticVariable.isJPushInit]).toEqual([null, '0']);
    await vi.advanceTimersByTimeAsync(2500);
    expect([stored(), StaticVariable.isJPushInit]).toEqual(['R1', '1']);
  });

  it('makes an id up after eleven questions and asks no more', async () => {
    await start({ registrationIds: [...Array(11).fill(''), 'too late'] });
    // That makes ten questions. The eleventh stores a made-up id and stops the timer, so 'too
    // late' is not fetched. An empty answer is no failure, which leaves the flag at '0'.
    await vi.advanceTimersByTimeAsync(25000);
    expect(stored()).toBeNull();
    await vi.advanceTimersByTimeAsync(60000);
    expect(stored()).toMatch(/^[0-9a-z]{1,20}$/);
    expect(StaticVariable.isJPushInit).toBe('0');
  });

  it('keeps the id of an earlier run where the phone has none', async () => {
    localStorage.setItem('registrationID', '"R1"');
    await start({ registrationIds: [''] });
    await vi.advanceTimersByTimeAsync(60000);
    expect(stored()).toBe('R1');
  });

  it('does not start without a network', async () => {
    await start({}, false);
    await vi.advanceTimersByTimeAsync(60000);
    expect(stored()).toBeNull();
  });
});
