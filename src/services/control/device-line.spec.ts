import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../core/event-bus';
import { SessionLife } from '../../core/session-life';
import { StaticVariable } from '../../core/static-variable';
import { HttpService } from '../requests/http.service';
import { DeviceLine } from './device-line';

const UNIT = { tiroCode: 'T', systemNo: '00', iuNo: '0a', iuId: 'T000a' };

describe('the line to the devices', () => {
  let line: DeviceLine;
  /** What the service holds of the unit. */
  let state: { roundTime: number; iu31Temp: number; iu39Ti?: number };
  /** Lets an answer through, by the address of its question. */
  let answers: Record<string, (reply?: object) => void>;
  /** What the pages hear: temperatures, and the devices to look at again. */
  let heard: unknown[];

  const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
  const statesNow = () => ({
    code: '200',
    data: { statusList: [{ tiroCode: 'T', values: [{ ...UNIT, ...state }] }] },
  });
  const ask = () => line.states(7, {}).then(({ data }) => data!.statusList![0].values[0].iu31Temp);
  const read = () => {
    const temperature = ask();
    answers['status'](statesNow());
    return temperature;
  };
  const report = (iu31Temp: number) => void (state = { roundTime: state.roundTime + 1, iu31Temp });

  /** Each command is known by the temperature that it asks for. */
  const events: Record<string, (temperature: string) => unknown> = {
    reports: (temp) => report(Number(temp)),
    // Something else has changed.
    repeats: (temp) => report(Number(temp)),
    sends: (temp) => {
      const ctrlList = [
        { tiroCode: 'T', iuCtrlInfo: [{ ...UNIT, ctrlJson: { temp: Number(temp) } }], plcCtrlInfo: [] },
      ];
      void line.command(`/${temp}`, { ctrlList }).catch(() => undefined);
    },
    accepts: (temp) => answers[temp]({ code: '200', data: [{ tiroCode: 'T', vxiotToken: temp }] }),
    refuses: (temp) => answers[temp]({ code: '204' }),
    loses: (temp) => answers[temp](),
    fails: (temp) => line.hasFailed({ tiroCode: 'T', vxiotToken: temp }),
    waits: (seconds) => pass(Number(seconds)),
  };

  beforeEach(() => {
    vi.useFakeTimers();
    localStorage.clear();
    StaticVariable.isShowModel = false;
    [state, answers, heard] = [{ roundTime: 1, iu31Temp: 26 }, {}, []];
    const httpPost = (address: string) =>
      new Promise((resolve, reject) => {
        const [name] = address.split('/').slice(-1);
        answers[name] = (reply) => (reply ? resolve(reply) : reject(new Error('lost')));
      });
    TestBed.configureTestingModule({ providers: [{ provide: HttpService, useValue: { httpPost } }] });
    line = TestBed.inject(DeviceLine);
    const bus = TestBed.inject(EventBus);
    bus.subscribe('devicesChanged', ([change]) => heard.push(change.state.iu31Temp));
    bus.subscribe('devicesSettled', (devices) => heard.push(...devices));
  });
  afterEach(() => vi.useRealTimers());

  it.each([
    ['what was accepted', 'sends 22 →26, accepts 22 →22, repeats 26 →22, reports 22 →22, reports 25 →25'],
    ['the unit again after half a minute', 'sends 22 →26, accepts 22 →22, waits 29 →22, waits 1 →26'],
    ['what somebody else has set since', 'sends 22 →26, accepts 22 →22, reports 24 →24, reports 26 →26'],
    [
      'the last of two commands while the unit is busy with the first',
      'sends 22 →26, accepts 22 →22, sends 26 →22, accepts 26 →26, repeats 26 →26, reports 22 →26, reports 26 →26, reports 22 →22',
    ],
    ['the command sent last', 'sends 22 →26, sends 24 →26, accepts 24 →24, accepts 22 →24, reports 22 →24'],
    [
      'the unit, which was faster than the answer',
      'sends 22 →26, reports 22 →22, reports 26 →26, accepts 22 →26',
    ],
    ['the unit after a refusal', 'sends 22 →26, refuses 22 →26'],
    ['the unit after a lost answer', 'sends 22 →26, loses 22 →26, reports 22 →22'],
    ['the unit when its gateway has failed', 'sends 22 →26, accepts 22 →22, fails 22 →26'],
    [
      'the later command when the gateway has failed with the first',
      'sends 22 →26, accepts 22 →22, sends 24 →22, accepts 24 →24, fails 22 →24',
    ],
  ])('shows %s', async (_what, story) => {
    await read();
    const steps = story.split(', ').map((step) => step.split(/ →?/));
    const shown: string[] = [];
    for (const [event, value] of steps) {
      await events[event](value);
      await pass(0);
      shown.push(`${event} ${value} →${await read()}`);
    }
    expect(shown.join(', ')).toBe(story);
  });

  it('hands nobody a state that was overtaken, but believes a service that has gone back', async () => {
    const slow = ask();
    const old = statesNow();
    const answerSlowly = answers['status'];
    report(22);
    expect(await read()).toBe(22);
    answerSlowly(old);
    expect(await slow).toBe(22);
    state = { roundTime: 0, iu31Temp: 18 };
    expect(await read()).toBe(18);
  });

  it('believes all ways of a switch once one of them shows that it has carried the command out', async () => {
    const shown = async (timestamp: number, onoffLamp1: number, onoffLamp2: number) => {
      const reply = line.states(7, {});
      const plcStatusList = [{ plcCode: 'P', timestamp, onoffLamp1, onoffLamp2 }];
      answers['status']({ code: '200', data: { plcStatusList } });
      const [lamps] = (await reply).data!.plcStatusList!;
      return [lamps.onoffLamp1, lamps.onoffLamp2];
    };
    const order = async (onoffLamp1: number, onoffLamp2: number) => {
      const plcCtrlInfo = [{ plcCode: 'P', ctrlJson: { onoffLamp1, onoffLamp2 } }];
      void line.command('/lamps', { ctrlList: [{ tiroCode: 'T', plcCtrlInfo }] });
      answers['lamps']({ code: '200' });
      await pass(0);
    };
    expect(await shown(1, 1, 0)).toEqual([1, 0]);
    await order(0, 0);
    await order(0, 1);
    expect(await shown(1, 1, 0)).toEqual([0, 1]);
    // The first lamp was lit again at the wall.
    expect(await shown(2, 1, 1)).toEqual([1, 1]);
  });

  it.each([
    ['an accepted command', 'accepts', [22, 'T000A']],
    ['one without an answer', 'loses', ['T000A']],
    ['a refused one', 'refuses', []],
  ])('tells those who show the unit about %s', async (_what, answer, expected) => {
    events['sends']('22');
    events[answer]('22');
    await pass(60);
    expect(heard).toEqual(expected);
  });

  it('tells all that a command sets on one unit at once', async () => {
    const changes: unknown[] = [];
    TestBed.inject(EventBus).subscribe('devicesChanged', (told) => changes.push(...told));
    const iuCtrlInfo = [{ onoff: 1 }, { mode: 4 }].map((ctrlJson) => ({ ...UNIT, ctrlJson }));
    void line.command('/spoken', { ctrlList: [{ tiroCode: 'T', iuCtrlInfo }] });
    answers['spoken']({ code: '200' });
    await pass(0);
    expect(changes).toEqual([{ device: 'T000A', state: { iu28Onoff: 1, iu29Mode: 4 } }]);
  });

  it('has them look once after several commands, and not at all in the next session', async () => {
    TestBed.inject(SessionLife).begin();
    for (const temp of ['22', '23', '24']) {
      events['sends'](temp);
      events['accepts'](temp);
      await pass(20);
    }
    await pass(9);
    expect(heard).toEqual([22, 23, 24]);
    await pass(1);
    expect(heard).toEqual([22, 23, 24, 'T000A']);

    events['sends']('25');
    events['accepts']('25');
    await pass(1);
    TestBed.inject(SessionLife).begin();
    expect(await read()).toBe(26);
    await pass(30);
    expect(heard.slice(4)).toEqual([25]);
  });
});
