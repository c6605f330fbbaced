/*
 * Drives the binding of a gateway, the naming and flashing of its units and the search for a lost
 * code against scripted answers. Each test fills `fixture.answers`, keyed by method and path, sets
 * a service going, moves time on with `pass` and then compares states, toasts and the requests in
 * `fixture.sent`. The services wait on timers, so the lengths given to `pass` follow their delays
 * and limits and have to change with them. The fixture and the static position are set afresh
 * before each test, as the tests write to shared state.
 */
import { TestBed } from '@angular/core/testing';
import { StaticVariable } from '../../../core/static-variable';
import { bindingFixture, late, ok, pass } from '../../../testing/binding-fixture';
import type { SessionFixture } from '../../../testing/session-fixture';
import { DeviceService } from '../../device/device.service';
import { GatewayBinding } from './gateway-binding';
import { LostCodeSearch } from './lost-code-search';
import { UnitNames } from './unit-names';
import { UnitSignals } from './unit-signals';

let fixture: SessionFixture;
/**
 * Filters at the moment of the call, so a count covers only what has been sent up to then.
 */
const sent = (request: string) => fixture.sent.filter((one) => one.request === request);

beforeEach(() => {
  fixture = bindingFixture(GatewayBinding, LostCodeSearch, UnitSignals);
  // With null here `phonePosition()` gives nothing, and the exact body of the first command can be
  // compared without position fields.
  StaticVariable.ctrlLocationObj = null;
});

describe('binding a gateway', () => {
  const NOTIFY = 'POST /api/appcontrol/cmds/bindControl';
  const REPORT = 'GET /api/appdevice/homes/0/equips/T/times/1';
  const BIND = 'POST /api/appdevice/homes/0/equips';
  const HOME = 'GET /api/apphome/homes/0/homeInfo';
  const SEARCH = 'POST /api/appcontrol/cmds/searchControl';
  const RESULT = 'GET /api/appdevice/homes/0/equips/T/searchIus/2';

  // Answers that carry a binding to "found", save those that a test replaces: its own are spread
  // last and win. The code has been taken on return, so the 1500 ms before the first command are
  // already running.
  function start(answers: SessionFixture['answers']): GatewayBinding {
    fixture.answers = {
      [NOTIFY]: ok({ bindTime: 1, deviceType: '7' }),
      [REPORT]: ok({ tiroCode: 'T' }),
      [BIND]: ok({ updateTime: 9 }),
      [SEARCH]: ok({ searchTime: 2 }),
      [RESULT]: ok({ iuList: [{ iuId: 'a' }] }),
      ...answers,
    };
    const binding = TestBed.inject(GatewayBinding);
    binding.takeCode('T');
    return binding;
  }

  // `undefined!` is a reply that never came, which shows the general HTTP error. A "200" without
  // data fails too, but with no toast, since its message would speak of success.
  it.each([
    [REPORT, { code: '400', message: '不行' }, 'bindingFailed', ['不行']],
    [REPORT, ok(null), 'bindingFailed', []],
    [BIND, { code: '205', message: '不行' }, 'bindingFailed', ['BINDING.NB_IS_BOUND']],
    [SEARCH, undefined!, 'searchFailed', ['COMMON.HTTP_ERROR']],
    [RESULT, { code: '500', message: '不行' }, 'searchFailed', ['不行']],
    [RESULT, ok({ iuList: [] }), 'searchFailed', []],
  ])('fails when %s answers %j', async (request, reply, state, toasts) => {
    const binding = start({ [request]: reply });
    // 1500 ms before the start and 1000 ms before a result is shown: the empty unit list fails
    // only at the end of both.
    await pass(2500);
    expect([binding.state(), fixture.toasts]).toEqual([state, toasts]);
  });

  // The last column is the flag of the search that follows. Only a gateway that was not refused
  // and has no units in the home counts as new and gets "1".
  it.each([
    ['lost', undefined!, {}, '1'],
    ['lost, and it had the gateway before', undefined!, { iuList: [{ iuId: 'a' }] }, '0'],
    ['"bound already"', { code: '203' }, {}, '0'],
  ])(
    'goes on if the home has the gateway though the answer is %s, and lets only a new one forget its units',
    async (_, reply, units, cleanFlg) => {
      // The stamp 8 differs from the 9 in the usual answer to the binding, so the test sees that
      // it was taken from the home.
      const home = { deviceList: [{ tiroCode: 'T', updateTime: 8, ...units }] };
      const binding = start({ [BIND]: reply, [HOME]: ok({ homeDetail: home }) });
      await pass(3500);
      expect([binding.state(), binding.nbUpdateTime, fixture.toasts]).toEqual(['found', 8, []]);
      expect(sent(SEARCH)).toMatchObject([{ body: { cleanFlg } }]);
    },
  );

  it('fails with a gateway that another home has', async () => {
    // The home lists only "U", so nothing outweighs the refusal of "T".
    const home = { deviceList: [{ tiroCode: 'U' }] };
    const binding = start({ [BIND]: { code: '203' }, [HOME]: ok({ homeDetail: home }) });
    await pass(3500);
    expect([binding.state(), fixture.toasts]).toEqual(['bindingFailed', ['BINDING.NB_IS_BOUND']]);
  });

  it.each([
    [REPORT, 60_000, 'bindingFailed'],
    [RESULT, 600_000, 'searchFailed'],
  ])('asks %s every two seconds until its limit, and no longer', async (request, limit, state) => {
    const binding = start({ [request]: ok({}) });
    // One millisecond before the limit, which counts from the first command at 1500 ms; the search
    // starts at that same moment because the binding is answered at once.
    await pass(1500 + limit - 1);
    expect(binding.isWorking()).toBe(true);
    await pass(10_000);
    // Questions go out 0, 2, 4 … 58 seconds after the start, 30 for a limit of 60 seconds and 300
    // for one of 600. The limit itself forestalls the next one.
    expect([binding.state(), sent(request).length, fixture.toasts]).toEqual([state, limit / 2000, []]);
  });

  it('takes one code at a time, sends no position that it lacks, and forgets only at the first search', async () => {
    const binding = start({});
    // Ignored, because the state is "binding" from the first code on, even before anything is
    // sent.
    binding.takeCode('U');
    await pass(2500);
    // The state is "found" by now, so a second search is allowed; it must keep what the gateway
    // knows and hence sends "0".
    binding.retrySearchIu();
    expect(sent(NOTIFY).map(({ body }) => body)).toEqual([{ homeId: 0, ctrlType: 'VX100', tiroCode: 'T' }]);
    expect(sent(SEARCH)).toMatchObject(
      ['1', '0'].map((cleanFlg) => ({ body: { cleanFlg, deviceType: '7' } })),
    );
  });

  it.each([
    ['goes on while its failure shows', false, 'found'],
    ['is dropped once the user scans again', true, 'scanning'],
  ])('a binding that succeeds after its limit %s', async (_, scansAgain, state) => {
    // The limit strikes at 61,500 ms, 60 seconds after the start, so the state at 62,000 ms is a
    // failure with the binding request still open.
    const binding = start({ [BIND]: late(65_000, ok({ updateTime: 9 })) });
    await pass(62_000);
    expect(binding.state()).toBe('bindingFailed');
    if (scansAgain) binding.awaitCode();
    await pass(5000);
    expect(binding.state()).toBe(state);
  });

  it('sends nothing when the page is left before the start', async () => {
    // Leaving during the first 1500 ms drops the pending start. The wait outlasts the binding
    // limit as well, so a leftover timer would show.
    start({}).stop();
    await pass(70_000);
    expect(fixture.sent).toEqual([]);
  });
});

describe('naming the units', () => {
  // The rows fix the order of the checks: a space counts as a sign and is reported before the
  // repeated "A", and of two repeated names the last one is told. Eleven characters are one too
  // many, while an empty name passes.
  it.each([
    [['A', 'B', 'A', 'B'], 'BCOMMON.NAME_REPEAT'],
    [['A', 'A', 'Guest room'], 'COMMON.ERROR_EMOJI'],
    [['ABCDEFGHIJK'], '最多可输入10个字符。'],
    [['', 'A'], undefined],
  ])('%j: %s', (names, fault) => expect(TestBed.inject(UnitNames).faultOf(names)).toBe(fault));

  it('forgets the automatic fan speed of a saved unit in both letter cases', async () => {
    // The unit's id is "t0a", so one key has it as given and the other in capitals; the list of
    // units goes with them.
    for (const key of ['t0aAutoWindControl', 'T0AAutoWindControl', 'iuList']) localStorage.setItem(key, '1');
    fixture.answers['PUT /api/appdevice/homes/3/equips/T/ius'] = ok();
    await TestBed.inject(UnitNames).save(3, 9, { tiroCode: 'T', iuList: [{ iuId: 't0a', iuNo: '0a' }] }, [
      'A',
    ]);
    expect(localStorage.length).toBe(0);
  });

  it("are saved once the home has them, and with the gateway's present stamp until then", async () => {
    const save = () =>
      TestBed.inject(UnitNames).save(3, 9, { tiroCode: 'T', iuList: [{ iuId: 'a', iuNo: '' }] }, ['A']);
    const homeHas = (updateTime: number, iuName: string) => {
      const deviceList = [{ tiroCode: 'T', updateTime, iuList: [{ iuId: 'A', iuName }] }];
      fixture.answers['GET /api/apphome/homes/3/homeInfo'] = ok({ homeDetail: { deviceList } });
    };
    // The home has the unit under "a" while "A" was asked for, so the save is not done, yet the
    // stamp 10 is handed back for the next attempt. The ids "a" and "A" still count as the same
    // unit.
    homeHas(10, 'a');
    expect(await save()).toMatchObject({ isDone: false, updateTime: 10 });
    homeHas(11, 'A');
    expect(await save()).toMatchObject({ isDone: true, updateTime: 11 });
  });

  it('flashes a unit five times for a change, and none for its first state, however late that comes', async () => {
    const STATUS = 'POST /api/appstatus/homes/3/status';
    const reports = (...ids: string[]) =>
      ok({ statusList: [{ values: ids.map((iuId) => ({ iuId, roundTime: 5 })) }] });
    const signals = TestBed.inject(UnitSignals);
    // Slower than the polling period, so a second question for the whole state leaves before the
    // first is answered. Neither answer may make a unit blink.
    fixture.answers[STATUS] = late(4500, reports('a', 'b'));
    signals.openIuStatusListener(
      3,
      'T',
      ['a', 'b'].map((iuId) => ({ iuId, iuNo: '' })),
    );
    await pass(5900);
    expect(signals.blinks().map(({ running }) => running)).toEqual([0, 0]);

    // Set just before the poll at 6000 ms, the first one to ask for changes. The capital letter
    // checks that ids match in either case.
    fixture.answers[STATUS] = reports('B');
    await pass(100);
    // Later polls report no change, so what is seen comes from one blink alone.
    fixture.answers[STATUS] = reports();
    let seen = '';
    for (let step = 0; step < 12; step++) {
      await pass(500);
      seen += signals.blinks().findIndex(({ isLit }) => isLit) === 1 ? '*' : '.';
    }
    // One sign for each half second: lit at 1, 2, 3, 4 and 5 seconds after the change, dark
    // between and after. A star also needs the second unit to be the first lit one, so a flash of
    // unit "a" would spoil the row.
    expect(seen).toBe('.*.*.*.*.*..');
    expect(fixture.sent.at(-1)?.body).toMatchObject({
      iuIdList: [{ iuIds: [{ timestamp: 5 }, { timestamp: 5 }] }],
    });
  });
});

describe('the search for a lost code', () => {
  const FIND = 'POST /api/appstatus/homes/3/statusCheck';
  const COMPARE = 'POST /api/appstatus/homes/3/locationCheck';
  const here = { lat: 30, lng: 120 };

  // Each tap ticks the box again, since moving on clears it. The controller is off, which puts a
  // step for switching it on before the five temperatures; four taps therefore reach the first
  // question to the service.
  async function search(answers: SessionFixture['answers'], positions: (object | undefined)[], taps = 4) {
    StaticVariable.currentHomeId = 3;
    StaticVariable.deviceDiscoverLoadingTime = '';
    fixture.answers = {
      [FIND]: ok({ imei: 'I' }),
      'POST /api/appcontrol/cmds/locationCtrl': ok({ tiroCode: 'T', locationTime: 4 }),
      ...answers,
    };
    // Every request for a position uses up one entry, and an exhausted list gives undefined, as a
    // phone without a position does.
    Object.assign(TestBed.inject(DeviceService), { theLocation: async () => positions.shift() });
    const ends: (string | undefined)[] = [];
    const lost = TestBed.inject(LostCodeSearch);
    lost.start({ onoff: '关机', mode: '制热', temp: 24 }, (code) => ends.push(code));
    await lost.locate();
    for (let tap = 0; tap < taps; tap++) {
      lost.isSureTodo.set(true);
      void lost.nextClick();
      await pass(12_200);
    }
    return { lost, ends };
  }

  it('asks after each of the last three temperatures, and again at the last', async () => {
    // From 24 degrees the targets are 23 down to 19, in steps 2 to 6. Taps 4, 5 and 6 ask with
    // three, four and five of them, and tap 7 repeats the last question because the step cannot go
    // beyond 6.
    const { lost } = await search({ [FIND]: { code: '202' } }, [here], 7);
    const temps = ['23,22,21', '23,22,21,20', '23,22,21,20,19', '23,22,21,20,19'];
    expect(sent(FIND)).toMatchObject(temps.map((temp) => ({ body: { temp, mode: 4 } })));
    expect([lost.step(), lost.isSureTodo(), lost.isWaiting()]).toEqual([6, false, false]);
  });

  // The list of ends must hold exactly one entry, so these rows also check that the caller is told
  // once.
  it.each([
    ['a refusal ends it at once', { code: '203', message: '太远' }, [here], undefined, ['太远']],
    ['a position that comes late is used', ok(), [undefined, here], 'T', ['定位未获取,请重试']],
    ['without a position it fails', ok(), [], undefined, ['定位未获取,请重试', '搜索失败']],
  ])('%s', async (_, reply, positions, code, toasts) => {
    const { ends } = await search({ [COMPARE]: reply }, positions);
    expect([ends, fixture.toasts]).toEqual([[code], toasts]);
  });

  it('gives an undecided comparison three minutes', async () => {
    const { ends } = await search({ [COMPARE]: { code: '202' } }, [here]);
    await pass(300_000);
    // 180 seconds at one question every two seconds make 90. The 300 seconds that pass show that
    // nothing is asked, and nobody called back, after the limit.
    expect([ends, sent(COMPARE).length]).toEqual([[undefined], 90]);
  });
});
