/*
 * Starts the same five kinds of work before, in a first and in a second session, then checks on a
 * fake clock that beginning the second silenced all of the first's except the timer that outlives
 * sessions.
 */
import { TestBed } from '@angular/core/testing';
import { SessionLife } from './session-life';
import { Timers } from './timers';

describe('A session', () => {
  const session = () => TestBed.inject(SessionLife);
  const timers = (options?: { outlivesSession: boolean }) =>
    TestBed.runInInjectionContext(() => new Timers(options));

  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('takes along what began in it, and nothing else', async () => {
    const done: string[] = [];
    const begin = (when: string) => {
      const did = (what: string) => () => void done.push(`${what} ${when}`);
      timers().after(1000, did('timer'));
      // Fires once in the 1000 ms that pass, at 700; the next would come at 1400.
      timers().every(700, did('interval'));
      timers({ outlivesSession: true }).after(1000, did('timer of the app'));
      void session()
        .answer(new Promise((answer) => setTimeout(answer, 1000)))
        .then(did('answer'));
      void session()
        .answer(new Promise((_, fail) => setTimeout(fail, 1000)))
        .catch(did('failure'));
    };
    begin('before');
    session().begin();
    begin('in the first');
    session().begin();
    begin('in the second');
    // The async form also lets promise callbacks run, so answers due at 1000 ms are recorded
    // before the comparison.
    await vi.advanceTimersByTimeAsync(1000);

    const kinds = ['interval', 'timer', 'timer of the app', 'answer', 'failure'];
    // Two times five entries; the first session's one survivor makes 11.
    const expected = ['before', 'in the second'].flatMap((when) => kinds.map((kind) => `${kind} ${when}`));
    expect(done.sort()).toEqual([...expected, 'timer of the app in the first'].sort());
  });
});
