/*
 * Runs the accessory services together against a faked HttpService, with faked timers in place of
 * real waiting. The beforeEach block builds the providers. opened() then sets what the service
 * holds, opens the accessory and lets its first load finish. Tests change `record`, `status` or
 * `answers` between steps to play another user or a failing network, move the clock with pass(),
 * and compare what is shown with `requests` and `told`. Those variables are shared by the whole
 * file and set anew for each test, so a test must put its answers in before the call that asks for
 * them.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import type { ControlRequest, PlcControlJson } from '../../core/records/command';
import { StaticVariable } from '../../core/static-variable';
import { CommonService } from '../common.service';
import { CommandDialogs } from '../control/command-dialogs';
import { HttpService } from '../requests/http.service';
import { AccessoryControl } from './accessory-control';
import { KeyScenes } from './key-scenes';
import { ShownAccessory } from './shown-accessory';
import { SocketTrend } from './socket-trend';
import { WayTimers } from './way-timers';
import { type PlcData, roomPictureOf } from './ways';

/** The service's clock, which is not the phone's. */
const NOW = 1_000_000_000_000;
const LAMP: PlcData = {
  plcCode: 'P',
  tiroCode: 'T',
  plcType: 3,
  plcName: '灯',
  plcName1: '甲',
  plcName2: '乙',
};

/**
 * `left` is in milliseconds from NOW, on the service's clock. `ctrlJson` is what the timer will
 * set its way to: timer(1, 9000, { onoffLamp1: 0 }) turns way 1 off in 9 s.
 */
const timer = (way: number, left: number, ctrlJson: object) => ({
  [`timerSimpleFlg${way}`]: '1',
  [`timerSimpleTime${way}`]: NOW + left,
  [`ctrlJson${way}`]: ctrlJson,
});
/**
 * The async form also lets promises settle between timers, so pass(0) is enough to bring in
 * replies that need no time.
 */
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

/**
 * Both are read anew at each request, so assigning one in the middle of a test means that the
 * service has changed since, and the page learns of it only by asking.
 */
let record: object;
let status: PlcControlJson;
/** Answers in place of the usual ones, by a piece of the request. */
let answers: Record<string, () => Promise<unknown>>;
/**
 * `line` is the method and the address, so a piece such as 'DELETE' or '/status' finds its
 * requests. They are noted before they are answered, so those that fail count too.
 */
let requests: { line: string; body: unknown }[];
let told: string[];
const sent = (piece: string) => requests.filter(({ line }) => line.includes(piece));
/**
 * The delay starts when the request is made, not when the answer is put in, and it passes only by
 * pass().
 */
const late = (ms: number, reply: object) => () => new Promise((resolve) => setTimeout(resolve, ms, reply));
const ways = () => TestBed.inject(ShownAccessory).ways();
const states = () => ways().map(({ onoff }) => onoff);
const timeLeft = (way: number) => TestBed.inject(WayTimers).timerStr(ways()[way - 1]);

beforeEach(() => {
  // Must come before `start` is read, since the service's clock counts on from NOW by the faked
  // time that has passed since then.
  vi.useFakeTimers();
  [answers, requests, told] = [{}, [], []];
  // With isShowModel on, open() would take every accessory for a sample and send nothing.
  Object.assign(StaticVariable, { currentHomeId: 7, isShowModel: false });
  const start = Date.now();
  const send = (method: string) => async (address: string, body: unknown) => {
    const line = `${method} ${address}`;
    requests.push({ line, body });
    // The first entry that fits wins, in the order of insertion. An answer for a narrow piece must
    // therefore stand before one for a wider piece that fits the same request.
    const [, answer] = Object.entries(answers).find(([piece]) => line.includes(piece)) ?? [];
    const systemTime = NOW + Date.now() - start;
    // One reply serves both questions of a load: the record reads the fields at the top, the
    // status reads plcStatusList.
    const data = { ...record, systemTime, plcStatusList: [{ plcCode: 'P', ...status }] };
    return answer ? answer() : { code: '200', data };
  };
  // Toasts and command dialogs go into one list, so a test also sees their order. 'sent' and
  // 'lost' stand for dialogs that bring no text of their own.
  const tell = (text: string) => told.push(text);
  TestBed.configureTestingModule({
    providers: [
      ...[AccessoryControl, KeyScenes, ShownAccessory, SocketTrend, WayTimers],
      {
        provide: HttpService,
        useValue: {
          httpGet: send('GET'),
          httpPost: send('POST'),
          httpPut: send('PUT'),
          httpDelete: send('DELETE'),
        },
      },
      { provide: CommonService, useValue: { showToast: tell } },
      {
        provide: CommandDialogs,
        useValue: { runSucceed: () => tell('sent'), runRefused: tell, runError: () => tell('lost') },
      },
      { provide: TranslateService, useValue: { instant: (key: string) => key } },
    ],
  });
});
afterEach(() => vi.useRealTimers());

/**
 * Leaves the accessory as after its first load, if the answers come at once. A sample never asks
 * for its status, so its state has to be in the record already.
 */
async function opened(given: object, state: object, isVirtual = false): Promise<AccessoryControl> {
  [record, status] = [{ ...LAMP, ...given }, state];
  const control = TestBed.inject(AccessoryControl);
  control.open({ ...(record as PlcData), ...(isVirtual && state) }, {}, isVirtual);
  // Not awaited: a late answer needs the clock to move, which happens only after this line, so
  // waiting here would never end.
  void control.lookAgain();
  await pass(0);
  return control;
}

describe('switching a way', () => {
  const commands = () =>
    sent('multiIuOuCtrl').map(({ body }) => (body as ControlRequest).ctrlList[0].plcCtrlInfo[0].ctrlJson);

  it.each([
    ['3', '10', 2],
    [3, '01', 3],
    [4, '000', 4],
    [4, '101', 9],
    [4, '011', 10],
    [5, '1111', 0],
  ])('a switch of type %j with the lamps %s shows picture %i', async (plcType, lamps, picture) => {
    // Each character is one lamp, so '101' gives onoffLamp1 '1', onoffLamp2 '0' and onoffLamp3
    // '1'. They stay texts, like the type in the first row, and the picture must be the same as
    // for numbers.
    await opened({ plcType }, Object.fromEntries([...lamps].map((on, way) => [`onoffLamp${way + 1}`, on])));
    expect(roomPictureOf(ways())).toBe(picture);
  });

  it('takes no tap until 2 s after the reply, looks first when that was long ago, and 30 s later', async () => {
    const control = await opened({}, { onoffLamp1: 1, onoffLamp2: 0, onoffLamp3: 0 });
    answers['multiIuOuCtrl'] = late(1000, { code: '200' });
    void control.switchWay(ways()[1], 1);
    // The reply comes at 1000 ms and the pause ends at 3000 ms. The taps fall at 500, 2999 and
    // 3000 ms, so only the last one counts.
    for (const wait of [500, 2499, 1]) {
      await pass(wait);
      void control.switchWay(ways()[0], 0);
    }
    // One look is from opening, the other from the last tap: what was read 3 s ago is too old to
    // fill in the other way of a command.
    expect(sent('/status')).toHaveLength(2);
    await pass(0);
    expect(commands()).toEqual([
      { onoffLamp1: 1, onoffLamp2: 1 },
      { onoffLamp1: 0, onoffLamp2: 1 },
    ]);
    // The second command is answered at 4 s, so its look is due at 34 s and this stops at 33.999
    // s. The first command's look would have been due at 31 s; the later command has replaced it.
    await pass(30_999);
    expect(sent('/status')).toHaveLength(2);
    await pass(60_000);
    expect(sent('/status')).toHaveLength(3);
  });

  it.each([
    ['200', [1, 1]],
    ['220', [1, 0]],
  ])('asks for what the other ways do before it sets them, and after a %s shows %j', async (code, shown) => {
    // Put in before opening, so nothing is known of either way when the tap comes. The command has
    // to wait 500 ms for the tap's own look, or it could not say what way 1 does.
    answers['/status'] = late(500, {
      code: '200',
      data: { plcStatusList: [{ plcCode: 'P', onoffLamp1: 1, onoffLamp2: 0 }] },
    });
    answers['multiIuOuCtrl'] = late(1000, { code });
    const control = await opened({}, {});
    void control.switchWay(ways()[1], 1);
    await pass(500);
    expect(states()).toEqual([1, 1]);
    await pass(1000);
    // Way 1 goes out as 1 although the user never touched it. After a refusal way 2 falls back to
    // the 0 that was reported.
    expect([commands(), states()]).toEqual([[{ onoffLamp1: 1, onoffLamp2: 1 }], shown]);
  });

  it('sets no way while nobody knows what the others do', async () => {
    const control = await opened({}, { onoffLamp1: 1, onoffLamp2: 0 });
    // Makes the state from opening too old to rely on, so the tap must ask again, and that
    // question fails.
    await pass(10_000);
    answers['/status'] = () => Promise.reject(new Error());
    await control.switchWay(ways()[1], 1);
    expect([commands(), states(), told]).toEqual([[], [1, 0], ['lost']]);
  });

  it('catches up after a command whose answer was lost', async () => {
    // Type 2 has a single way, so there are no others to ask about and the command goes out at
    // once.
    const control = await opened({ plcType: 2 }, { onoffLamp1: 0 });
    answers['multiIuOuCtrl'] = () => Promise.reject(new Error());
    await control.switchWay(ways()[0], 1);
    // The command was carried out and only its answer was lost. The page goes back to the old
    // state first and finds the truth with the look 30 s later.
    status = { onoffLamp1: 1 };
    expect([states(), told]).toEqual([[0], ['lost']]);
    await pass(30_000);
    expect(states()).toEqual([1]);
  });

  it('of a sample sends nothing, and neither do its timers, names and chart', async () => {
    const control = await opened({ plcType: 8 }, { onoffPlug: 1 }, true);
    await pass(5000);
    await TestBed.inject(WayTimers).setSimpleTimer({
      way: 1,
      controlName: 'onoffPlug',
      onoff: 0,
      timerSimpleMinute: 30,
    });
    expect(timeLeft(1)).toBe('00:30:00');
    await control.switchWay(ways()[0], 0);
    // A sample's command is answered after 200 ms. Switching off is what the timer was going to
    // do, so the timer goes too, and its toast stands between the other two.
    await pass(200);
    await control.rename(ways()[0], '丙');
    expect(told).toEqual(['sent', '删除成功!', '名称修改成功!']);
    expect(TestBed.inject(SocketTrend).chart()?.seriesDate).toHaveLength(24);
    expect(requests).toEqual([]);
  });
});

describe('a simple timer', () => {
  it('is deleted at the load where its way is as it would set it, but not for a target that is a text', async () => {
    const timers = {
      ...timer(1, 9000, { onoffLamp1: '1' }),
      ...timer(2, 9000, { onoffLamp2: 0 }),
      ...timer(4, 8000, { onoffLamp4: 1 }),
    };
    await opened({ plcType: 5, ...timers }, { onoffLamp1: 1, onoffLamp2: 1, onoffLamp3: 0, onoffLamp4: 1 });
    // Way 4 is on and its timer would turn it on, so that one goes. Way 2 is on but its timer
    // turns it off, and the target of way 1 is the text '1', which does not count as the same. The
    // end time is part of the address, hence 8000 here.
    expect(sent('DELETE').map(({ line }) => line.split('/').at(-1))).toEqual([`${NOW + 8000}?timerNo=4`]);
    expect(told).toEqual([]);
  });

  it('counts on through a command and its re-read', async () => {
    const control = await opened(timer(2, 86_400_000, { onoffLamp2: 1 }), { onoffLamp1: 0, onoffLamp2: 0 });
    expect(timeLeft(2)).toBe('24:00:00');
    await control.switchWay(ways()[0], 1);
    await pass(31_000);
    // 86,400 s less 31 s. The look at 30 s has set the clock and the countdown anew without losing
    // or adding a second.
    expect(timeLeft(2)).toBe('23:59:29');
  });

  it('that somebody else has ended is gone with the look that follows a command', async () => {
    const control = await opened(timer(2, 86_400_000, { onoffLamp2: 1 }), { onoffLamp1: 0, onoffLamp2: 0 });
    record = LAMP;
    await control.switchWay(ways()[0], 1);
    // The command's reply says nothing of timers, so the old one stays in view until the look.
    expect(ways()[1].timerSimpleTime).toBeTruthy();
    await pass(30_000);
    expect(ways()[1].timerSimpleTime).toBeUndefined();
  });

  it('that the service keeps past zero is deleted once for each look at the page, and looked after', async () => {
    const control = await opened(timer(1, 2000, { onoffLamp1: 1 }), { onoffLamp1: 0, onoffLamp2: 0 });
    answers['DELETE'] = late(300, { code: '500' });
    const counts = () => [sent('DELETE').length, sent('GET').length];
    // The timer reaches zero at 2000 ms and the refusal is due at 2300 ms, so this stops just
    // before it.
    await pass(2299);
    expect(counts()).toEqual([1, 1]);
    await pass(60_000);
    // Two more looks but no second deletion, or a service that keeps refusing would be asked again
    // and again. The next lookAgain() allows one more: one look at once and two after it make six.
    expect([timeLeft(1), counts()]).toEqual(['00:00:00', [1, 3]]);
    void control.lookAgain();
    await pass(60_000);
    expect(counts()).toEqual([2, 6]);
  });

  it('that has run out shows what its way does as soon as that can be known', async () => {
    await opened({ plcType: 8, ...timer(1, 2000, { onoffPlug: 0 }) }, { onoffPlug: 1 });
    record = { ...LAMP, plcType: 8 };
    await pass(20_000);
    status = { onoffPlug: 0 };
    expect(states()).toEqual([1]);
    // This reaches 32 s, which is 30 s after the timer ran out at 2 s.
    await pass(12_000);
    expect(states()).toEqual([0]);
  });

  it('that was set with a command is not ended by an older state', async () => {
    // It ends 30 minutes after NOW and was set for 30 minutes, so it was set at NOW. A state
    // stamped 10 s later does not end it, one stamped 30 s later does, though both show the socket
    // off.
    const set = { ...timer(1, 1_800_000, { onoffPlug: 0 }), timerSimpleMinute1: 30 };
    await opened({ plcType: 8, ...set }, { onoffPlug: 0, timestamp: NOW + 10_000 });
    expect(sent('DELETE')).toEqual([]);
    status = { onoffPlug: 0, timestamp: NOW + 30_000 } as PlcControlJson;
    void TestBed.inject(AccessoryControl).lookAgain();
    await pass(0);
    expect(sent('DELETE')).toHaveLength(1);
  });

  const lost = () => Promise.reject(new Error('lost'));
  const SET = timer(1, 1_800_000, { onoffPlug: 0 });
  const onSocket = { plcType: 8, timerSimpleMinute1: 30 };
  const isTimed = () => !!ways()[0].timerSimpleTime;
  const setTimer = () =>
    TestBed.inject(WayTimers).setSimpleTimer({
      way: 1,
      controlName: 'onoffPlug',
      onoff: 0,
      timerSimpleMinute: 30,
    });
  const deleteTimer = () => TestBed.inject(WayTimers).deletetSimpleTimer(ways()[0]);

  it.each([
    ['set', setTimer, {}, SET, true, ['简易定时添加成功']],
    ['not set', setTimer, {}, {}, false, []],
    ['deleted', deleteTimer, SET, {}, false, ['删除成功!']],
    ['not deleted', deleteTimer, SET, SET, true, []],
  ])('that was %s without an answer is looked at', async (_, act, before, after, isLeft, toasts) => {
    await opened({ ...onSocket, ...before }, { onoffPlug: 1 });
    answers['simpleTimer'] = lost;
    record = { ...LAMP, ...onSocket, ...after };
    await act();
    await pass(0);
    expect([isTimed(), told]).toEqual([isLeft, toasts]);
  });

  it('that was set is looked for until an answer comes, and shown', async () => {
    await opened(onSocket, { onoffPlug: 1 });
    // Both the command and the look that should clear it up fail, so only a repeated look can find
    // the timer.
    answers = { simpleTimer: lost, 'plcs/P': lost };
    record = { ...LAMP, ...onSocket, ...SET };
    await setTimer();
    await pass(1000);
    expect(isTimed()).toBe(false);
    answers = {};
    await pass(3000);
    expect(isTimed()).toBe(true);
  });

  it('is changed once at a time, while those of other ways can be changed', async () => {
    await opened(LAMP, { onoffLamp1: 1, onoffLamp2: 1 });
    const timers = TestBed.inject(WayTimers);
    const set = (way: 1 | 2, minutes: number, delay: number) => {
      const data = { timerSimpleTime: NOW + minutes * 60_000, systemTime: NOW };
      // A request takes the answer that stands here when it is sent, so way 1 keeps its 5 s. The
      // second call for way 1 sends nothing.
      answers['simpleTimer'] = late(delay, { code: '200', data });
      const controlName = `onoffLamp${way}` as const;
      void timers.setSimpleTimer({ way, controlName, onoff: 0, timerSimpleMinute: minutes });
    };
    set(1, 30, 5000);
    set(1, 90, 1000);
    set(2, 60, 1000);
    await pass(100);
    expect([timers.changing[1].isOn(), sent('simpleTimer').length]).toEqual([true, 2]);
    await pass(5000);
    // Both replies name NOW as the service's time, the last one at 5 s, so at 5.1 s both ways
    // still show their full time.
    expect([timers.changing[1].isOn(), timeLeft(1), timeLeft(2)]).toEqual([false, '00:30:00', '01:00:00']);
  });

  it('that is gone was deleted by somebody, and that is what the user wanted', async () => {
    await opened({ ...onSocket, ...SET }, { onoffPlug: 1 });
    answers['DELETE'] = async () => ({ code: '201', message: '定时不存在' });
    record = { ...LAMP, ...onSocket };
    await deleteTimer();
    expect([isTimed(), told]).toEqual([false, ['删除成功!']]);
  });

  it('that a card has promised shows before the first answer, and that may be long', async () => {
    answers['GET'] = lost;
    await opened({ ...onSocket, ...SET }, { onoffPlug: 1 });
    // The card brings the end of the timer but not the service's time, and without that the time
    // left cannot be told.
    expect([isTimed(), timeLeft(1)]).toEqual([true, '--:--:--']);
    answers = {};
    await pass(3000);
    expect(timeLeft(1)).toBe('00:29:57');
  });

  it('that was just set is not taken away by an older answer', async () => {
    // This load is still under way when the timer is set, and its answer knows of no timer. Taking
    // it would remove the new one, so a load that a change has outdated must be dropped and asked
    // again.
    answers['GET'] = late(2000, { code: '200', data: { ...LAMP, ...onSocket } });
    await opened(onSocket, { onoffPlug: 1 });
    answers = {
      POST: async () => ({ code: '200', data: { timerSimpleTime: NOW + 1_800_000, systemTime: NOW } }),
    };
    await setTimer();
    record = { ...LAMP, ...onSocket, ...SET };
    await pass(2000);
    expect(isTimed()).toBe(true);
  });

  it('counts on when the page cannot be loaded again, and when its deletion is refused', async () => {
    const control = await opened(timer(1, 60_000, { onoffLamp1: 1 }), { onoffLamp1: 0, onoffLamp2: 0 });
    answers = { GET: () => Promise.reject(new Error()), DELETE: async () => ({ code: '500' }) };
    // lookAgain() stops the countdown before it asks, and has to start it again although the load
    // failed.
    await control.lookAgain();
    await TestBed.inject(WayTimers).deletetSimpleTimer(ways()[0]);
    await pass(5000);
    expect([timeLeft(1), told]).toEqual(['00:00:55', ['删除失败!']]);
  });
});

it('a way has its new name though the answer was lost', async () => {
  const control = await opened({}, {});
  answers['PUT'] = () => Promise.reject(new Error('lost'));
  record = { ...LAMP, plcName1: '丙' };
  await control.rename(ways()[0], '丙');
  expect([told, ways()[0].plcName]).toEqual([['名称修改成功!'], '丙']);
});

it.each([
  ['一二三四五 六七八九十', 'COMMON.ERROR_EMOJI'],
  ['甲', '名称未修改'],
  ['一二三四五六七八九十零', '最多可输入10个字符。'],
  ['丁', '名称重复，请重新修改'],
  ['', '名称修改成功!'],
])('naming a way "%s" says %s', async (name, toast) => {
  // Way 1 is '甲'. The first name has 11 characters with its blank, but the check for signs comes
  // before that for length. '甲' would also count as a repeated name, so the check for no change
  // comes earlier. An empty name is allowed though way 3 has one too, because empty names are not
  // compared.
  const control = await opened({ plcType: 5, plcName3: '', plcName4: '丁' }, {});
  await control.rename(ways()[0], name);
  expect([told, sent('PUT').map(({ body }) => body)]).toEqual([[toast], name ? [] : [{ plcName1: '' }]]);
});

it('a socket shows the answer for the tab that was tapped last, and no chart under the other tab', async () => {
  vi.setSystemTime(new Date(2024, 1, 10));
  answers['/day/20240210'] = late(500, { code: '200', data: { elecList: [{ hour: '00', value: 1 }] } });
  await opened({ plcType: 9 }, { onoffPlug: 1 });
  const trend = TestBed.inject(SocketTrend);
  await trend.getMonthTrend();
  // The day's answer, asked for at opening, arrives now and must not replace the month's chart.
  // February 2024 has 29 days, and a reply without a list gives zeros.
  await pass(500);
  expect(trend.chart()?.seriesDate).toEqual(Array(29).fill(0));
  answers['/day/20240210'] = async () => ({ code: '500' });
  await trend.getTodayTrend();
  // The day could not be read, so the tab stays with the chart that is really shown.
  expect([trend.dateType(), trend.chart()?.xData.length]).toEqual(['month', 29]);
});

describe('the scene of a panel key', () => {
  // One scene for each character, with ids counting up from `first`.
  const scenes = (types: string, first: number, more = {}) =>
    [...types].map((type, index) => ({ type, smartId: first + index, smartName: type, ...more }));
  const offered = () =>
    TestBed.inject(KeyScenes)
      .smartList()
      ?.map(({ type, isSelect }) => type + (isSelect ? '✓' : ''));
  const bound = () => sent('PUT').map(({ body }) => (body as { panelSmartId: unknown }).panelSmartId);

  async function picker(code = '200'): Promise<KeyScenes> {
    localStorage.setItem('commonSmartList', JSON.stringify(scenes('12', 100, { isFirstUse: true })));
    localStorage.setItem('plcSmartList', JSON.stringify(scenes('BCD', 200, { isFirstUse: true })));
    answers['smartPanel'] = async () => ({ code, data: { smartList: scenes('15BFGHJK', 1) } });
    // In the home's list '5' has id 2 and 'B' has id 3. The fourth key holds 'B' as a text, and
    // must still count as having it.
    const panel = { ...LAMP, plcType: 13, panel1SmartId: 2, panel4SmartId: '3' as unknown as number };
    await TestBed.inject(KeyScenes).open({ index: 0, smartId: 2 }, panel);
    return TestBed.inject(KeyScenes);
  }
  // The recommended lists lie in localStorage, which outlives a test.
  afterEach(() => localStorage.clear());

  it('is one that no other key has, or a recommended one that the home lacks, or none', async () => {
    const key = await picker();
    expect(offered()).toEqual(['1', '5✓', '2', 'D']);
    // Choosing the scene that is already ticked takes the tick away, and saving then sends null to
    // unbind the key.
    key.selectSmart(key.smartList()![1]);
    expect([await key.save(), bound()]).toEqual([true, [null]]);
  });

  it('stays while the list has not come', async () => {
    expect([await (await picker('500')).save(), bound()]).toEqual([false, []]);
  });

  it('is not set when a recommended scene cannot be created', async () => {
    const key = await picker();
    answers['POST'] = async () => ({ code: '214', message: '场景已存在' });
    // Row 2 is the recommended '2', which the home lacks. It has to be created before the key can
    // be bound, so a refused creation must send no PUT.
    key.selectSmart(key.smartList()![2]);
    expect([await key.save(), bound(), told]).toEqual([false, [], []]);
  });

  it('can be saved again after replies that lack their data', async () => {
    const key = await picker();
    answers['POST'] = answers['plcs/P'] = async () => ({ code: '200', data: null });
    // PUT is put in front so that it wins over 'plcs/P' where a request fits both.
    answers = { PUT: async () => ({ code: '204', message: '已关联' }), ...answers };
    // Row 2 fails at the creation and never reaches the key; row 0 fails at the binding, which is
    // why only id 1 was sent. Either way isSaving must go off again, or the user could not try
    // once more.
    for (const row of [2, 0]) {
      key.selectSmart(key.smartList()![row]);
      expect([await key.save(), key.isSaving()]).toEqual([false, false]);
    }
    expect(bound()).toEqual([1]);
  });

  it('is set when the answer was lost but the key has it', async () => {
    const key = await picker();
    record = { ...LAMP, plcType: 13, panel1SmartId: 1 };
    answers['PUT'] = async () => Promise.reject(new Error('lost'));
    key.selectSmart(key.smartList()![0]);
    expect([await key.save(), told]).toEqual([true, ['设置成功!']]);
  });

  it('is offered anew when another key has taken it meanwhile', async () => {
    const key = await picker();
    record = { ...LAMP, plcType: 13, panel2SmartId: 1 };
    answers['PUT'] = async () => ({ code: '204', message: '已关联' });
    key.selectSmart(key.smartList()![0]);
    // '1' is gone because key 2 has it now, and 'B' is back because the new record has no fourth
    // key holding it.
    expect([await key.save(), told, offered()]).toEqual([false, ['已关联'], ['5✓', 'B', '2', 'D']]);
  });
});
