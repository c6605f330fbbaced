import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { HttpService } from '../requests/http.service';
import { CommandResult } from './command-result';

describe('CommandResult', () => {
  const accepted = { code: '200', message: '', data: [{ tiroCode: 'T1', vxiotToken: 'token' }] };
  const result = (moduleResult: string, message = '') => ({ code: '200', message, data: [{ moduleResult }] });
  const under = { code: '205', message: '', data: null };

  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  /** What becomes due meanwhile happens at the end, and only once. */
  const sleep = (ms: number) =>
    (setTimeout as unknown as { clock: { jump(ms: number): void } }).clock.jump(ms);

  /** Follows a command for half a minute; `answers` says what the service replies from which second on. */
  async function follow(
    answers: Record<number, object | undefined>,
    command: object = accepted,
    [asleep, awake] = [0, 0],
  ) {
    const start = Date.now();
    const seconds = () => (Date.now() - start) / 1000;
    const told: [number, string, unknown][] = [];
    const httpPost = vi.fn(async () => {
      const since = Object.keys(answers).findLast((second) => Number(second) <= seconds());
      if (!answers[Number(since)]) throw new Error('nothing came back');
      return answers[Number(since)];
    });
    TestBed.configureTestingModule({
      providers: [provideTranslateService(), { provide: HttpService, useValue: { httpPost } }],
    });
    const tell = (way: string) => (value: unknown) => void told.push([seconds(), way, value]);
    TestBed.inject(CommandResult).follow(command as never, tell('ok'), tell('fail'), tell('wait'));
    await vi.advanceTimersByTimeAsync(asleep * 1000);
    sleep((awake - asleep) * 1000);
    await vi.advanceTimersByTimeAsync(30_000);
    return { told, asked: httpPost.mock.calls.length };
  }

  const wait = [7, 'wait', 'CONTROL.CONTROL_WAIT'];

  it.each([
    ['done quickly', { 0: result('2', 'Done') }, [[2, 'ok', 'Done']], 1],
    ['done at 8 s', { 0: under, 8: result('2', 'Done') }, [wait, [10, 'ok', 'Done']], 4],
    ['failed at 4 s', { 0: result('0'), 4: result('1') }, [[4, 'fail', 'CONTROL_FAIL']], 2],
    [
      'refused at 6 s',
      { 0: undefined, 6: { code: '220', message: 'No' } },
      [[6, 'fail', { code: '220', message: 'No' }]],
      3,
    ],
    ['never answered', { 0: undefined }, [wait, [20, 'fail', 'CONTROL_FAIL']], 9],
  ])('%s', async (_, answers, expected, questions) => {
    const { told, asked } = await follow(answers);
    expect(told).toEqual(expected);
    expect(asked).toBe(questions);
  });

  it.each([
    ['soon after the command', 3, 30, { 0: under, 30: undefined, 36: result('2', 'Done') }, 'ok'],
    ['just before its time is up', 19, 40, { 0: under, 40: result('2', 'Done') }, 'ok'],
    ['until shortly before that', 3, 18, { 0: under, 18: undefined, 22: result('2', 'Done') }, 'ok'],
    ['without any use', 3, 30, { 0: under }, 'fail'],
  ])('looks again when the phone has slept: %s', async (_, asleep, awake, answers, outcome) => {
    const { told } = await follow(answers, accepted, [asleep, awake]);
    expect(told.at(-1)?.[1]).toBe(outcome);
    expect(told.filter(([, way]) => way !== 'wait')).toHaveLength(1);
  });

  it('fails at once when the command was answered without a token', async () => {
    const { told, asked } = await follow({ 0: under }, { code: '200', message: '', data: [] });
    expect(told).toEqual([[0, 'fail', 'CONTROL_FAIL']]);
    expect(asked).toBe(0);
  });
});
