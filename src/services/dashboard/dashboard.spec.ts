/*
 * Runs the dashboard with the services that dashboardServices provides, against a stubbed fetch
 * and a fake clock, and checks the store, localStorage, the messages and the requests that went
 * out. Replies come from the table answers, which is keyed by the end of a path and read anew at
 * each request, so a test changes the service simply by assigning to it. Each test starts after
 * beforeEach has entered the dashboard and let home 1 load. Time moves only through wait, so the
 * usual order is to set the answers, act, wait and then look. Messages and dialogs are mocks
 * shared by all tests and cleared before each.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { EventBus } from '../../core/event-bus';
import { PageStack } from '../../core/navigation/page-stack';
import { Dialogs } from '../../core/overlays/dialogs';
import { Overlays } from '../../core/overlays/overlays';
import type { StatusQuery } from '../../core/records/command';
import { StaticVariable } from '../../core/static-variable';
import { CommonService } from '../common.service';
import { CommandDialogs } from '../control/command-dialogs';
import { ControlService } from '../control/control.service';
import { FirmwareUpgrade } from '../device/firmware-upgrade';
import { HomeExit } from '../family/detail/home-exit';
import { NewHomes } from '../family/new-homes';
import { CurrentHome } from '../home/current-home';
import type { IuCard, PlcCard } from '../home/device-card';
import { Dashboard } from './dashboard';
import { BY_KIND, BY_ROOM, HomeStore, type Weather } from './home-store';
import { dashboardServices } from './providers';
import { QuickControl } from './quick-control';
import { SceneActions } from './scene-actions';

/**
 * The id is made of the other codes: unit('T1', '0a') gets 'T1000a'. The cards carry the same id
 * in upper case, 'T1000A', so look up cards and queries with the one form and stored home details
 * with the other.
 */
const unit = (tiroCode: string, iuNo: string) => ({
  tiroCode,
  systemNo: '00',
  iuNo,
  iuId: `${tiroCode}00${iuNo}`,
  iuName: `空调${iuNo}`,
  iuSn: `SN${iuNo}`,
  iuType: '01',
  modbus21: '00000000',
});
/**
 * Units are numbered from the letters of 'abc', so three is the most a gateway can have here. What
 * is given in rest comes last and may replace iuList or plcList altogether.
 */
const gateway = (tiroCode: string, units: number, rest = {}) => ({
  tiroCode,
  type: '1',
  plcEnableFlg: 1,
  iuList: Array.from({ length: units }, (_, index) => unit(tiroCode, `0${'abc'[index]}`)),
  plcList: [],
  ...rest,
});
/**
 * Its timer would switch it off, as ctrlJson1 says, so a socket that is already off leaves the
 * timer nothing to do. The value of timerSimpleTime1 comes back as the last part of the path that
 * deletes the timer.
 */
const socket = {
  plcCode: 'S1',
  plcType: 8,
  plcName: '插座',
  tiroCode: 'T1',
  syncFlg: '1',
  timerSimpleFlg1: '1',
  timerSimpleTime1: 9_000_000,
  ctrlJson1: { onoffPlug: 0 },
};
/**
 * With syncFlg '0' it stays in the stored home detail, but has no card and is not asked for in a
 * poll.
 */
const waiting = { ...socket, plcCode: 'S2', syncFlg: '0' };

/**
 * Home 1 has three units: two at T1 and one at T2. Only T1000a is in a room, which decides the
 * order of the cards: T1000B, T2000A, T1000A. Many expectations below list their values in this
 * order.
 */
const homes = {
  '1': {
    homeId: 1,
    homeName: '老家',
    sysTime: 0,
    position1: '浙江省 杭州市 西湖区',
    regionCode: '330106',
    deviceList: [gateway('T1', 2, { plcList: [socket, waiting] }), gateway('T2', 1)],
    groupList: [{ groupId: 11, groupName: '客厅', iuList: [{ iuId: 'T1000a' }], plcList: [] }],
    smartList: [{ smartId: 7, type: 'F', smartName: '睡眠管理' }],
  },
  '2': { homeId: 2, homeName: '新家', position1: '浙江省 杭州市', deviceList: [gateway('T3', 1)] },
};
/**
 * The counts add up to 3 + 1 + 1 + 1 = 6, which is the airNum expected in localStorage.
 */
const homeList = [
  { homeId: 1, homeName: '老家', iuCount: 3, syncedPlcCount: 1 },
  { homeId: 2, homeName: '新家', iuCount: 1, boxCount: 1 },
];

const invitation = { token: 't', homeName: '新家', brand: '1' };

/**
 * A state from round 100 by default. A test that wants the state to count as news raises
 * roundTime, mostly to 200, because the same round told again changes nothing.
 */
const state = (tiroCode: string, iuNo: string, changes = {}) => ({
  ...{ tiroCode, systemNo: '00', iuNo, iuId: `${tiroCode}00${iuNo}`, roundTime: 100 },
  ...{ iu28Onoff: 1, iu29Mode: 1, iu30Wind: 2, iu31Temp: 25, iu35Alarm: '00' },
  ...changes,
});
/**
 * The socket is on and its state has the time 100. For accessories it is timestamp, not roundTime,
 * that tells new from old.
 */
const socketState = (changes = {}) => ({
  ...{ plcCode: 'S1', plcType: 8, tiroCode: 'T1', onlineFlg: 1, onoffPlug: 1, timestamp: 100 },
  ...changes,
});

/**
 * One request as the stubbed fetch saw it. The path is without its query, and the body is parsed
 * already, or undefined when none was sent.
 */
interface Sent {
  method: string;
  path: string;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- bodies of every kind
  body: any;
}

describe('The dashboard', () => {
  const showToast = vi.fn();
  const ask = vi.fn();
  const confirm = vi.fn(async () => true);
  // The real dialogs of a command are replaced, with none running and each run allowed, so that a
  // scene goes straight on to its question and its result.
  const commandDialogs = {
    running: () => undefined,
    mayRun: () => true,
    runModal: vi.fn(() => true),
    runModalClose: vi.fn(),
    runSucceed: vi.fn(),
    runError: vi.fn(),
  };
  let sent: Sent[];
  // The first entry whose key ends the path wins, in the order in which the keys were first
  // assigned. A path without an entry is answered with code '404'.
  let answers: Record<string, (request: Sent) => unknown>;
  let dashboard: Dashboard;
  let store: HomeStore;

  // Also lets the promises go on that are settled on the way. wait(0) therefore finishes a chain
  // of immediate replies without moving the clock.
  const wait = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
  // Compares the end of the path only: '/homes/1' finds the loads of the home but not its polls at
  // '/homes/1/status'. Requests of all methods count, and so do those that still wait for a reply.
  const requests = (end: string) => sent.filter(({ path }) => path.endsWith(end));
  const lastQuery = () => requests('/status').at(-1)?.body as StatusQuery;
  // What the latest poll said it knew of a unit: 0 asks for the whole state, 100 for what came
  // after round 100. It is undefined when the poll did not ask for the unit at all.
  const timeOf = (iuId: string) =>
    lastQuery()
      .iuIdList.flatMap(({ iuIds }) => iuIds)
      .find((one) => one.iuId === iuId)?.timestamp;
  // Stays in force for each later poll until the next call. report({}) stands for a service that
  // has nothing new to tell.
  const report = (data: object) => (answers['/status'] = () => ({ data }));
  const card = (iuId: string) => store.iuList().find((one) => one.iuId === iuId)!;
  /** Keeps the replies to a path back until the test gives one. */
  const holdBack = (path: string) => {
    // The executor of a promise runs at once, so give is set before it is returned. Requests to
    // the path share this one reply until the entry is replaced, and those already waiting go on
    // waiting for it even then. That is how a test makes an old answer arrive after a newer one.
    let give!: (reply: object) => void;
    const reply = new Promise((resolve) => (give = resolve));
    answers[path] = () => reply;
    return give;
  };
  /** As if nothing had been loaded yet. */
  const start = () => {
    // Empties only the store. The chosen home in StaticVariable and all of localStorage stay, so
    // the dashboard still knows which home to load.
    store.flag.set(undefined);
    store.homeDetail.set(undefined);
    store.homeList.set([]);
  };
  // A key that is not there gives null, just as a stored null does.
  const stored = (key: string) => JSON.parse(localStorage.getItem(key) || 'null');

  beforeEach(async () => {
    // Must come before the dashboard is created, or its timers would run on the real clock and
    // wait could not move them.
    vi.useFakeTimers();
    localStorage.clear();
    // The user id 5 is the one in the path '/users/5/homes'.
    localStorage.setItem('logininfo', JSON.stringify({ user: { userId: 5 } }));
    // These are static fields which outlive the injector, so whatever the last test left in them
    // has to be put back by hand. A statRefTime of '2' makes one poll every two seconds, which is
    // why wait(2) stands for one poll throughout.
    Object.assign(StaticVariable, {
      ...{ currentHomeId: 1, POP_TO_LOGIN: false, isShowModel: false, statRefTime: '2' },
      ...{ ctrlLocationObj: null, NB_OFFLINE_NUM: 0 },
    });
    // Forgets the calls but keeps what the mocks do, so confirm goes on saying yes.
    vi.clearAllMocks();
    sent = [];
    answers = {
      '/users/5/homes': () => ({ data: { homeList } }),
      '/homes/1': () => ({ data: { homeDetail: homes[1] } }),
      '/homes/2': () => ({ data: { homeDetail: homes[2] } }),
      '/onlineStatus': () => ({ code: '200' }),
    };
    // The same states are told at every poll. After the first one they hold nothing new, which
    // gives the tests a quiet start.
    report({
      statusList: [
        { tiroCode: 'T1', values: [state('T1', '0a'), state('T1', '0b')] },
        { tiroCode: 'T2', values: [state('T2', '0a')] },
      ],
      plcStatusList: [socketState()],
    });
    // Stands in for the network. An answer that throws or rejects makes fetch itself reject, as a
    // lost connection does, while a refusal is an ordinary reply with another code.
    vi.stubGlobal('fetch', async (address: string, init: RequestInit = {}) => {
      const { pathname: path } = new URL(address);
      const request = { method: init.method!, path, body: init.body && JSON.parse(String(init.body)) };
      // Recorded before the answer is awaited, so a request that is held back is counted as sent.
      sent.push(request);
      // Looked up at the moment of the request. A later change to answers has no effect on a
      // request that is under way.
      const answer = Object.entries(answers).find(([end]) => path.endsWith(end))?.[1];
      return Response.json({
        code: answer ? '200' : '404',
        message: '',
        data: null,
        ...((await answer?.(request)) as object),
      });
    });
    // alert, show and ask are one and the same mock, so a single expectation on ask covers all
    // three. Only confirm is apart, because scenes depend on what it returns.
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        dashboardServices,
        { provide: PageStack, useValue: {} },
        { provide: CommonService, useValue: { showToast } },
        { provide: Overlays, useValue: {} },
        { provide: Dialogs, useValue: { ask, alert: ask, show: ask, confirm } },
        { provide: CommandDialogs, useValue: commandDialogs },
      ],
    });
    store = TestBed.inject(HomeStore);
    dashboard = TestBed.inject(Dashboard);
    dashboard.enter();
    // Lets the list, the home and the first poll come in. All of them are in sent when a test
    // begins, so tests that count requests take the number before they act.
    await wait(0);
  });

  afterEach(() => {
    // The injector goes first, while the clock and fetch are still replaced, so that services
    // being destroyed clear fake timers and can send nothing to a real network.
    TestBed.resetTestingModule();
    vi.unstubAllGlobals();
    vi.useRealTimers();
  });

  it('asks for every whole state first, then for what changed since', async () => {
    // The ids go out in upper case though the home holds 'T1000a', and S2 is missing because it is
    // not synchronized.
    expect(lastQuery()).toEqual({
      noNetTip: true,
      iuIdList: [
        {
          tiroCode: 'T1',
          iuIds: [
            { iuId: 'T1000A', timestamp: 0 },
            { iuId: 'T1000B', timestamp: 0 },
          ],
        },
        { tiroCode: 'T2', iuIds: [{ iuId: 'T2000A', timestamp: 0 }] },
      ],
      plcList: [{ plcCode: 'S1', tiroCode: 'T1', timestamp: 0 }],
      boxList: [],
    });
    await wait(2);
    // The first poll brought roundTime 100 for the unit and timestamp 100 for the socket, and the
    // second sends both back as the point from which news is wanted.
    expect(timeOf('T1000B')).toBe(100);
    expect(lastQuery().plcList[0].timestamp).toBe(100);
  });

  it('stores what other pages read', () => {
    const { homeDetail, familyNum, airNum, iuList } = Object.fromEntries(
      ['homeDetail', 'familyNum', 'airNum', 'iuList'].map((key) => [key, stored(key)]),
    );
    // The names of the homes are stored under their bare ids, '1' and '2'.
    expect([familyNum, airNum, stored('1'), stored('2')]).toEqual([2, 6, '老家', '新家']);
    expect(stored('homeList')).toMatchObject(homeList);
    // The one scene of home 1 has type 'F' and is left out. Accessories are not filtered like
    // that: both stay in the detail, the unsynchronized one included.
    expect(homeDetail.smartList).toEqual([]);
    expect(homeDetail.positionCity).toBe('杭州市');
    expect(homeDetail.deviceList[0].plcList).toHaveLength(2);
    expect(homeDetail.deviceList[0].iuList[0].iuId).toBe('T1000a');
    expect(stored('iuAllListToSmart:')).toHaveLength(3);
    // Those in no room come first.
    expect(iuList.map(({ iuId }: IuCard) => iuId)).toEqual(['T1000B', 'T2000A', 'T1000A']);
  });

  it('changes and stores only what a poll has changed', async () => {
    // The order is T1000B, T2000A, T1000A, so the report about T2 further down concerns the second
    // card.
    const [first, changed, third] = store.iuList();
    const accessories = store.plcList();
    // Spied on at the prototype, since that is where localStorage gets setItem from.
    const write = vi.spyOn(Storage.prototype, 'setItem');
    await wait(2);
    // The poll told round 100 once more. As no value differs, nothing may be written.
    expect(write).not.toHaveBeenCalled();

    report({
      statusList: [{ tiroCode: 'T2', values: [state('T2', '0a', { roundTime: 200, iu31Temp: 20 })] }],
    });
    await wait(2);
    expect(store.iuList()).toEqual([first, { ...changed, roundTime: 200, iu31Temp: 20, temp: '20' }, third]);
    expect([store.iuList()[0], store.iuList()[2]]).toEqual([first, third]);
    // toBe and not toEqual: the untouched cards have to remain the same objects, for whoever shows
    // them would otherwise be drawn again. The list of accessories even stays the same array,
    // since none of its entries was set.
    expect(store.iuList()[0]).toBe(first);
    expect(store.iuList()[2]).toBe(third);
    expect(store.plcList()).toBe(accessories);
    expect(write.mock.calls.map(([key]) => key)).toEqual(['iuList']);
  });

  it('keeps an answer about the home that was left from taking the place of the new one', async () => {
    // The question about home 1 has to be on its way before home 2 is chosen, so that its answer
    // is the late one.
    const answerLate = holdBack('/homes/1');
    dashboard.change(homeList[0]);
    await wait(0);
    dashboard.change(homeList[1]);
    await wait(0);
    answerLate({ data: { homeDetail: homes[1] } });
    await wait(0);
    expect([store.homeName(), stored('homeDetail').homeId, stored('currentHomeId')]).toEqual(['新家', 2, 2]);
    expect(store.iuList().map(({ iuId }) => iuId)).toEqual(['T3000A']);
    // Exactly one more poll in one interval shows that the late answer did not start a second
    // round of polling beside the first.
    const polls = requests('/homes/2/status').length;
    await wait(2);
    expect(requests('/homes/2/status')).toHaveLength(polls + 1);
  });

  it('shows nothing of a home that another page has left', async () => {
    dashboard.leave();
    store.weather.set({ temperature: '31' } as Weather);
    TestBed.inject(CurrentHome).choose(2);
    dashboard.enter();
    // Looked at before any reply can come. The name is known from the list loaded earlier, but
    // cards and weather of home 1 must be gone already. Flag 5 stands while a home is awaited, 1
    // once it has come and 0 when there is none.
    expect([store.flag(), store.homeName(), store.iuList()]).toEqual([5, '新家', []]);
    expect(store.weather()).toBeUndefined();
    await wait(0);
    expect([store.flag(), store.homeName()]).toEqual([1, '新家']);
  });

  it("shows nothing of a home that is not the user's any more, whatever becomes of the next one", async () => {
    answers['/users/5/homes'] = () => ({ data: { homeList: homeList.slice(1) } });
    // Home 2 fails to load, so its name can only come from the list, and the cards of home 1 have
    // no successor that would push them out.
    answers['/homes/2'] = () => Promise.reject(new Error());
    dashboard.enter();
    await wait(0);
    expect(StaticVariable.currentHomeId).toBe(2);
    expect([store.homeName(), store.iuList()]).toEqual(['新家', []]);
  });

  it.each([
    ['the only home is offered a new one', homeList.slice(0, 1), 0, ''],
    ['one of two homes finds the other', homeList, 1, '新家'],
  ])('whoever has left %s, though the list is refused', async (_, list, flag, name) => {
    // The list kept from before decides, because the service refuses a new one. Without home 1,
    // which was left, the first list holds nothing and gives flag 0. The second still holds home
    // 2, which is loaded.
    store.homeList.set(list);
    answers['/users/5/homes'] = () => ({ code: '500' });
    dashboard.leave();
    TestBed.inject(CurrentHome).choose(undefined);
    dashboard.enter();
    await wait(0);
    expect([store.flag(), store.homeName()]).toEqual([flag, name]);
  });

  it.each([
    ['was removed from it', () => TestBed.inject(CurrentHome).forget(2), { code: '500' }],
    ['finds it gone from the list', () => dashboard.enter(), { data: { homeList: homeList.slice(0, 1) } }],
  ])('goes back to the home before the one that never came, when its user %s', async (_, lose, list) => {
    // Neither home can be loaded, so the return to home 1 must work with what is already known of
    // it.
    answers['/homes/1'] = answers['/homes/2'] = () => Promise.reject(new TypeError('network'));
    dashboard.change(homeList[1]);
    await wait(0);
    answers['/users/5/homes'] = () => list;
    lose();
    await wait(0);
    expect([StaticVariable.currentHomeId, store.homeName()]).toEqual([1, '老家']);
    // In the first case the service refuses the list, so home 2 can have gone from it only through
    // forget itself.
    expect(store.homeList()).toEqual(homeList.slice(0, 1));
  });

  it('takes the notice of a battery away with the home that it is about', () => {
    store.batteryStatus.set(true);
    TestBed.inject(CurrentHome).choose(undefined);
    expect(store.batteryStatus()).toBe(false);
  });

  it('looks for the next home each time that its user was removed without a message', async () => {
    const removeAndAdmit = async () => {
      answers['/users/5/homes'] = () => ({ data: { homeList: homeList.slice(1) } });
      // Only the polls of home 1 are refused. Those of home 2 must succeed, or the user would seem
      // to lose that home as well.
      answers['/status'] = ({ path }) => ({ code: path.includes('/homes/1/') ? '201' : '200' });
      await wait(2);
      const next = StaticVariable.currentHomeId;
      answers['/users/5/homes'] = () => ({ data: { homeList } });
      report({});
      dashboard.change(homeList[0]);
      await wait(2);
      return next;
    };
    // The elements are evaluated one after the other, so the second removal begins when the first
    // is over. It would fail if a note that the list was already asked for outlived the return to
    // the home.
    expect([await removeAndAdmit(), await removeAndAdmit()]).toEqual([2, 2]);
  });

  it('looks once while the list still has the home, though its states are refused every other time', async () => {
    let polls = 0;
    const before = requests('/users/5/homes').length;
    // The count begins at 0, so the first poll is refused, the second answered, and so on. A good
    // answer in between must not lead to another look at the list: about ten polls in 20 seconds,
    // five of them refused, allow one request.
    answers['/status'] = () => ({ code: polls++ % 2 ? '200' : '201' });
    await wait(20);
    expect(requests('/users/5/homes')).toHaveLength(before + 1);
  });

  it('names a home that was just created as soon as it is listed', async () => {
    store.homeList.set(homeList.slice(0, 1));
    dashboard.leave();
    TestBed.inject(CurrentHome).choose(2);
    // The detail of home 2 never comes here, and the list held so far lacks it. The name can
    // therefore only be from the list that enter asks for.
    holdBack('/homes/2');
    dashboard.enter();
    await wait(0);
    expect([store.flag(), store.homeName()]).toEqual([5, '新家']);
  });

  describe('shows', () => {
    // Returns a function, because the table is built before the injector of the test exists.
    const choose = (homeId?: number) => () => TestBed.inject(CurrentHome).choose(homeId);
    it.each([
      ['all of a home that was chosen on another page', choose(2), BY_ROOM, 0],
      ['all of the next home when one was left', choose(), BY_ROOM, 0],
      ['the same home as it was left', choose(1), BY_KIND, 1],
      ['the first home as its user has turned it before it came', start, BY_KIND, 1],
    ])('%s', async (_, act, view, slide) => {
      // Both are moved away from what a new home starts with, BY_ROOM and slide 0. The last two
      // cases expect them to stay: the home is the same one, or it is the first and its user
      // turned the page while waiting.
      store.checkTitle.set(BY_KIND);
      store.showSlide(1);
      dashboard.leave();
      act();
      dashboard.enter();
      await wait(0);
      expect([store.flag(), store.checkTitle(), store.slideIndex()]).toEqual([1, view, slide]);
    });
  });

  it.each([
    ['joined', homeList.slice(0, 1), homeList, () => TestBed.inject(NewHomes).join(2, invitation)],
    ['left', homeList, homeList.slice(0, 1), () => TestBed.inject(HomeExit).familyOut(2, 5)],
  ])('stores no list from before a home was %s', async (_, before, now, change) => {
    // The list from before the change is asked for here and answered only after the change is
    // done. Requests made after the entry is replaced get the new list at once, so the old one
    // arrives last and must not be stored.
    const answerLate = holdBack('/users/5/homes');
    dashboard.enter();
    dashboard.leave();
    answers['/users/5/homes'] = () => ({ data: { homeList: now } });
    answers['/homes/join/2'] = answers['/homes/2/users/5'] = () => ({});
    await change();
    answerLate({ data: { homeList: before } });
    await wait(0);
    expect(stored('homeList')).toMatchObject(now);
  });

  describe('whose user has lost the last home', () => {
    const HOMES = '/users/5/homes';
    // Runs after the outer beforeEach, so home 1 had been shown and stored before the list came
    // back empty.
    beforeEach(async () => {
      answers[HOMES] = () => ({ data: { homeList: [] } });
      dashboard.enter();
      await wait(0);
    });

    it('leaves nothing of it for other pages to act on', () => {
      expect([store.flag(), StaticVariable.currentHomeId, stored('homeDetail')]).toEqual([0, '', null]);
    });

    it('waits for the next one, and does not offer to create it again', async () => {
      // This question belongs to the time without a home, and its empty answer comes when home 2
      // is already chosen. It must not turn flag 5 into 0, which would offer to create a home.
      const answerLate = holdBack(HOMES);
      dashboard.enter();
      dashboard.leave();
      TestBed.inject(CurrentHome).choose(2);
      answers[HOMES] = () => ({ data: { homeList: homeList.slice(1) } });
      answers['/homes/2'] = () => Promise.reject(new TypeError('network'));
      dashboard.enter();
      expect(store.flag()).toBe(5);
      await wait(0);
      answerLate({ data: { homeList: [] } });
      answers['/homes/2'] = () => ({ data: { homeDetail: homes[2] } });
      await wait(2);
      expect([store.flag(), store.homeName()]).toEqual([1, '新家']);
    });
  });

  it('asks again for a home that gives no answer, one question at a time', async () => {
    answers['/homes/2'] = () => Promise.reject(new TypeError('network'));
    store.weather.set({ temperature: '31' } as Weather);
    dashboard.change(homeList[1]);
    await wait(3);
    expect([store.flag(), store.weather()]).toEqual([5, undefined]);
    // Two in three seconds: the first question and one repetition.
    expect(requests('/homes/2')).toHaveLength(2);

    // A promise that never settles. The third question stays open, and for 20 seconds no fourth
    // may be put beside it.
    answers['/homes/2'] = () => new Promise(() => undefined);
    await wait(20);
    expect(requests('/homes/2')).toHaveLength(3);
    dashboard.leave();
  });

  it('asks again for homes that gave no answer', async () => {
    const list = answers['/users/5/homes'];
    answers['/users/5/homes'] = () => Promise.reject(new TypeError('network'));
    // Without this the list of the outer beforeEach would still be there, and the last expectation
    // would hold even if nothing was asked again.
    start();
    dashboard.enter();
    await wait(3);
    answers['/users/5/homes'] = list;
    await wait(2);
    expect([store.flag(), store.homeList()]).toEqual([1, homeList]);
  });

  it('lets a late poll of the home that was left do nothing', async () => {
    const answerLate = holdBack('/status');
    await wait(2);
    holdBack('/homes/2');
    dashboard.change(homeList[1]);
    // An otaFlg of 1 would bring up the message about an upgrade if this poll still counted, so
    // the missing toast shows that the whole answer was dropped.
    answerLate({ data: { statusList: [{ tiroCode: 'T1', otaFlg: 1 }], plcStatusList: [socketState()] } });
    await wait(0);
    expect([stored('iuList'), stored('plcList').length]).toEqual([null, 1]);
    expect(showToast).not.toHaveBeenCalled();
  });

  it('shows the weather of a place whose air nobody measures', async () => {
    // The '0' of l1 must be shown as the temperature and not be taken for a missing value. With p
    // null, air becomes empty and pm25 a pair of dashes, and the seconds are cut off the time.
    const l = { createTimeStr: '2026-07-18 14:30:09', l1: '0', l2: '40', l5: '01' };
    answers['/weather/330106'] = () => ({ data: { l, p: null } });
    dashboard.enter();
    await wait(0);
    expect(store.weather()).toMatchObject({
      temperature: '0',
      time: '2026-07-18 14:30',
      air: '',
      pm25: '- -',
    });
  });

  it('asks a unit for everything when its gateway is back, since it has nothing new to tell', async () => {
    const online = (T2: number) => () => ({
      code: T2 ? '200' : '209',
      data: [
        { tiroCode: 'T1', online: 1 },
        { tiroCode: 'T2', online: T2 },
      ],
    });
    // Units must be silent here, since a newer state would itself bring a gateway back online.
    report({});
    answers['/onlineStatus'] = online(0);
    await wait(900);
    expect(store.iuList().map(({ offline }) => offline)).toEqual([false, true, false]);
    expect(stored('iuList').map(({ offline }: IuCard) => offline)).toEqual([false, true, false]);
    await wait(2);
    // While the gateway is offline its unit goes on being asked from round 100.
    expect(timeOf('T2000A')).toBe(100);

    answers['/onlineStatus'] = online(1);
    await wait(900);
    // Once T2 is back, its unit is asked from 0. The state it then gives is still of round 100,
    // which a query from 100 need not bring, and yet it has to put the card online again.
    expect([timeOf('T1000A'), timeOf('T2000A')]).toEqual([100, 0]);
    report({ statusList: [{ tiroCode: 'T2', values: [state('T2', '0a')] }] });
    await wait(2);
    expect(card('T2000A').offline).toBe(false);
  });

  it('takes a gateway for online whose unit has reported since, long before the next question', async () => {
    answers['/onlineStatus'] = () => ({
      code: '209',
      data: [
        { tiroCode: 'T1', online: 1 },
        { tiroCode: 'T2', online: 0 },
      ],
    });
    await wait(900);
    expect(card('T2000A').offline).toBe(true);
    await wait(2);
    // The default answer repeats round 100, which is no sign of life. Only round 200, newer than
    // what was known, outweighs the offline mark.
    expect(card('T2000A').offline).toBe(true);
    report({ statusList: [{ tiroCode: 'T2', values: [state('T2', '0a', { roundTime: 200 })] }] });
    await wait(2);
    expect(card('T2000A').offline).toBe(false);
  });

  it('leaves a gateway offline when only another of those that a scene found offline is back', async () => {
    answers['/onlineStatus'] = () => ({
      code: '209',
      data: ['T1', 'T2'].map((tiroCode) => ({ tiroCode, online: 0 })),
    });
    // Called directly, as it is the question that marks both gateways offline at once. Afterwards
    // T1 reports round 200 and T2 only the known round 100, so each mark has to be lifted by
    // itself.
    await TestBed.inject(ControlService).getNBControllerOnlineStatus(homes[1].deviceList);
    expect(store.iuList().map(({ offline }) => offline)).toEqual([true, true, true]);
    report({
      statusList: [
        { tiroCode: 'T1', values: [state('T1', '0a', { roundTime: 200 })] },
        { tiroCode: 'T2', values: [state('T2', '0a')] },
      ],
    });
    await wait(4);
    expect([card('T1000A').offline, card('T2000A').offline]).toEqual([false, true]);
  });

  it('marks the units of a gateway that upgrades, and says so once', async () => {
    report({ statusList: [{ tiroCode: 'T1', otaFlg: 1, values: [] }] });
    await wait(4);
    // The first and third cards are units of T1. T1 sends the mark with two polls, but the message
    // appears once.
    expect(store.iuList().map(({ otaFlg }) => otaFlg)).toEqual([1, undefined, 1]);
    expect(showToast.mock.calls).toEqual([['COMMON.UPDATE_TIPS']]);

    report({});
    await wait(2);
    // When the mark is gone from the answers, the units of T1 are asked for their whole state
    // again, while T2 goes on from 100.
    expect([timeOf('T1000A'), timeOf('T2000A')]).toEqual([0, 100]);
  });

  it('loads a home that was changed, whatever an answer from before says, and no other', async () => {
    const renamed = {
      ...homes[1],
      deviceList: [{ ...gateway('T1', 1), iuList: [{ ...unit('T1', '0a'), iuName: '新名' }] }],
    };
    const answerLate = holdBack('/homes/1');
    const events = TestBed.inject(EventBus);
    events.publish('adminChanged', true);
    await wait(0);
    answers['/homes/1'] = () => ({ data: { homeDetail: renamed } });
    const before = requests('/homes/1').length;
    // A change in home 2 does not concern the home shown, so no load may follow.
    events.publish('changed', { kind: 'unit', id: 'T1000a', homeId: 2, name: '新名' });
    expect(requests('/homes/1')).toHaveLength(before);
    events.publish('changed', { kind: 'unit', id: 'T1000a', homeId: 1, name: '新名' });
    // The load begun by adminChanged answers with the old names after the newer load was sent. The
    // new name must win, with one additional request and no third.
    answerLate({ data: { homeDetail: homes[1] } });
    await wait(0);
    expect([requests('/homes/1').length, card('T1000A').iuName]).toEqual([before + 1, '新名']);
  });

  it('rests while it is not seen, and for good once it is gone', async () => {
    dashboard.clearTimerTouch();
    dashboard.leave();
    // The end of a touch normally starts the timers again. After leave it must not, or the hidden
    // page would go on polling.
    dashboard.touchEnd();
    const before = sent.length;
    await wait(1000);
    expect(sent).toHaveLength(before);
    dashboard.enter();
    await wait(0);
    // Fetched before the reset, since afterwards the injector would give a new bus that nobody had
    // ever listened to.
    const events = TestBed.inject(EventBus);
    TestBed.resetTestingModule();
    const atTheEnd = sent.length;
    events.publish('adminChanged', true);
    events.publish('UpdateDevicePage');
    await wait(1000);
    expect(sent).toHaveLength(atTheEnd);
  });

  it('goes on to the next home when the service says that the present one is lost', async () => {
    const refusal = () => ({ code: '201' });
    Object.assign(answers, {
      '/status': refusal,
      '/homes/1': refusal,
      '/users/5/homes': () => ({ data: { homeList: [homeList[1]] } }),
    });
    const before = requests('/users/5/homes').length;
    await wait(2);
    expect([StaticVariable.currentHomeId, store.homeName(), store.flag()]).toEqual([2, '新家', 1]);
    await wait(20);
    // Key '/status' matches the polls of both homes, so home 2 is refused as well although the
    // list has it. That makes two questions for the list in all, and the polls of the next 20
    // seconds add none.
    expect(requests('/users/5/homes')).toHaveLength(before + 2);
  });

  // A refusal is told with its message, or with a text for its code when it has none, as '201'
  // shows. A lost answer is told to nobody.
  describe.each([
    ['400', () => ({ code: '400', message: 'COMMON.ERROR_PARAM' }), ['COMMON.ERROR_PARAM']],
    ['500', () => ({ code: '500', message: 'COMMON.ERROR_SERVER' }), ['COMMON.ERROR_SERVER']],
    ['201', () => ({ code: '201' }), ['DEVICE.MSG_201']],
    ['no answer', () => Promise.reject(new TypeError('network')), []],
  ])('that gets %s', (code, fail, texts) => {
    const shown = () => [store.flag(), store.homeName(), store.iuList().length, store.weather()];

    it('for its home keeps what it shows, says so once, and asks until the home has come', async () => {
      store.weather.set({ temperature: '31' } as Weather);
      const before = shown();
      const lists = requests('/users/5/homes').length;
      answers['/homes/1'] = fail;
      TestBed.inject(EventBus).publish('adminChanged', true);
      await wait(6);
      expect(shown()).toEqual(before);
      expect(showToast.mock.calls.flat()).toEqual(texts);
      // Only '201' may mean that the user is no longer in the home, so only then is the list asked
      // for.
      expect(requests('/users/5/homes').length > lists).toBe(code === '201');

      // The name differs from the one shown, otherwise the arrival of the home could not be told
      // from the old one still standing there.
      answers['/homes/1'] = () => ({ data: { homeDetail: { ...homes[1], homeName: '新名' } } });
      await wait(4);
      expect(store.homeName()).toBe('新名');
      // Once the home is there the repetition has to end. Six more seconds without a load prove
      // it.
      const loads = requests('/homes/1').length;
      await wait(6);
      expect(requests('/homes/1')).toHaveLength(loads);
    });

    it('for the first home names it meanwhile, and does not offer to create one', async () => {
      start();
      answers['/homes/1'] = fail;
      dashboard.enter();
      await wait(3);
      // Nothing but the list has come, so it gives the name, and flag 5 keeps the page waiting.
      expect([store.flag(), store.homeName()]).toEqual([5, '老家']);
    });

    it('for the list of homes shows the home all the same, and asks for the list alone', async () => {
      const list = answers['/users/5/homes'];
      start();
      answers['/users/5/homes'] = fail;
      dashboard.enter();
      await wait(3);
      expect([store.flag(), store.homeName(), store.homeList()]).toEqual([1, '老家', []]);
      // From here on only the list may be repeated. The home has already come, and loading it
      // again would be wasted.
      const loads = requests('/homes/1').length;
      answers['/users/5/homes'] = list;
      await wait(4);
      expect([store.homeList(), requests('/homes/1').length]).toEqual([homeList, loads]);
    });

    it('for the states of its devices says so once, until they have been told', async () => {
      const tell = answers['/status'];
      // Each phase lasts three polls. The good answers in the middle end the first failure, so the
      // second one is told anew and the texts are expected twice.
      for (const answer of [fail, tell, fail]) {
        answers['/status'] = answer;
        await wait(6);
      }
      expect(showToast.mock.calls.flat()).toEqual([...texts, ...texts]);
    });
  });

  it.each([
    ['a refused home', '/homes/2', () => dashboard.change(homeList[1]), ['COMMON.ERROR_SERVER']],
    ['refused homes', '/users/5/homes', () => dashboard.enter(), ['no']],
  ])(
    'asks for %s more and more seldom, and says so once each time the user asks',
    async (_, path, ask, told) => {
      answers[path] = () => ({ code: '500', message: 'no' });
      for (const times of [1, 2]) {
        const before = requests(path).length;
        ask();
        await wait(60);
        // With a pause of two seconds each time there would be about thirty requests in a minute.
        // Fewer than seven means that the pauses grow.
        expect(requests(path).length - before).toBeLessThan(7);
        // The calls are not cleared between the rounds, so after the second one the text must be
        // there twice: a new request by the user may be told again, its repetitions may not.
        expect(showToast.mock.calls.flat()).toEqual(Array(times).fill(told).flat());
      }
    },
  );

  it('says that a home is refused though its first answer was lost', async () => {
    answers['/homes/2'] = () => Promise.reject(new TypeError('network'));
    dashboard.change(homeList[1]);
    // The lost answer is silent and must not use up the one message that the refusal is due.
    await wait(0);
    answers['/homes/2'] = () => ({ code: '500' });
    await wait(10);
    expect(showToast.mock.calls).toEqual([['COMMON.ERROR_SERVER']]);
  });

  it.each<[string, () => unknown, boolean]>([
    ['whoever opens it', () => dashboard.enter(), true],
    ['whoever chooses a home', () => dashboard.change(homeList[0]), true],
    ['nobody when the phone wakes', () => TestBed.inject(EventBus).publish('reception'), false],
    ['nobody once an hour', () => (dashboard.touchEnd(), wait(3600)), false],
  ])('tells %s what comes with the home', async (_, load, isTold) => {
    // Keeps the real offer from opening and counts it instead.
    const offer = vi.spyOn(TestBed.inject(FirmwareUpgrade), 'showUpgradePop').mockResolvedValue(undefined);
    const otaList = [{ otaId: 1, popupFlg: '1' }];
    Object.assign(answers, {
      '/weather/330106': () => ({ code: '500' }),
      '/batteryStatus': () => ({ data: { result: [{ batteryStatus: '1' }] } }),
      '/getOtas': () => ({
        data: { homeList: [{ homeId: 1, deviceList: [{ deviceCode: 'T1', otaList }] }] },
      }),
    });
    // The last case waits an hour inside load itself, so what follows looks at the reload that the
    // timer made.
    await load();
    await wait(0);
    // One toast for the refused weather and one offer for the upgrade with popupFlg '1', or
    // neither of them when the user asked for nothing.
    expect([showToast.mock.calls.length, offer.mock.calls.length]).toEqual(isTold ? [1, 1] : [0, 0]);
    expect(store.batteryStatus()).toBe(isTold);

    // Lost answers, unlike refused ones, must not open a dialog in any of the four cases.
    for (const path of ['/weather/330106', '/batteryStatus', '/getOtas', '/users/5/homes'])
      answers[path] = () => Promise.reject(new TypeError('network'));
    await load();
    await wait(0);
    expect(ask).not.toHaveBeenCalled();

    showToast.mockClear();
    answers['/homes/1'] = () => ({ code: '500' });
    await load();
    await wait(0);
    expect(showToast).toHaveBeenCalledTimes(isTold ? 1 : 0);
  });

  describe('switching from a card', () => {
    const CMD = '/multiIuOuCtrl';
    let quickControl: QuickControl;
    beforeEach(() => {
      quickControl = TestBed.inject(QuickControl);
      answers[CMD] = () => ({});
    });

    it('shows what it sent, even when a poll was faster, and looks at the whole state later', async () => {
      // Taken before the command, as the card on the screen would be. The poll that replaces it in
      // the store must not make the command or its result go wrong.
      const shown = card('T1000A');
      // The poll tells the new state while the command is still without an answer. Applying the
      // sent values afterwards must leave the unit off and not turn it back on.
      answers[CMD] = async () => {
        report({
          statusList: [{ tiroCode: 'T1', values: [state('T1', '0a', { roundTime: 200, iu28Onoff: 0 })] }],
        });
        await wait(2);
        return {};
      };
      await quickControl.preControlAir(shown);
      report({});
      expect(requests(CMD)[0].body.ctrlList).toEqual([
        {
          ...{ tiroCode: 'T1', deviceType: '1', plcGatewayMac: '0', plcCtrlInfo: [] },
          iuCtrlInfo: [{ iuNo: '0a', systemNo: '00', iuSn: 'SN0a', iuType: '01', ctrlJson: { onoff: 0 } }],
        },
      ]);
      expect(card('T1000A')).toMatchObject({ iu28Onoff: 0, modeIcon: 'backgroundOutline_code' });
      expect(showToast).toHaveBeenCalledWith('控制成功');
      await wait(28);
      // For 28 seconds the unit is still asked from round 200. The poll at 30 seconds asks from 0,
      // which corrects the card if the unit did something other than what was sent.
      expect(timeOf('T1000A')).toBe(200);
      await wait(2);
      expect(timeOf('T1000A')).toBe(0);
    });

    it('takes the timer of a socket away with it', async () => {
      answers['/simpleTimer/9000000'] = () => ({});
      await quickControl.preControlAir(store.plcList()[0]);
      await wait(0);
      expect(requests(CMD)[0].body.ctrlList[0]).toMatchObject({
        iuCtrlInfo: [],
        plcCtrlInfo: [{ plcCode: 'S1', plcType: 8, ctrlJson: { onoffPlug: 0 } }],
      });
      expect(requests('/plcs/S1/simpleTimer/9000000')).toHaveLength(1);
      expect(store.plcList()[0]).toMatchObject({ onoffPlug: 0, timerSimpleFlg1: '0', timerStr1: null });
    });

    it('sends one command at a time, none to what is offline, and changes nothing when refused', async () => {
      const before = store.iuList();
      answers[CMD] = () => ({ code: '211', message: '数据已过期' });
      const first = quickControl.preControlAir(card('T1000A'));
      // Set at once, before anything is awaited. That is what lets the second call see that a
      // command is running and send nothing.
      expect(quickControl.switching()).toBe('T1000A');
      await quickControl.preControlAir(card('T2000A'));
      await first;
      expect([requests(CMD).length, quickControl.switching()]).toEqual([1, undefined]);
      expect(showToast.mock.calls).toEqual([['数据已过期']]);
      await quickControl.preControlAir({ ...card('T1000A'), offline: true });
      expect(showToast).toHaveBeenLastCalledWith('DEVICE.IU_OFF');
      await quickControl.preControlAir(card('T2000A'));
      // The third call was for a unit marked offline and sent nothing, so only the first and the
      // last command are counted.
      expect(requests(CMD)).toHaveLength(2);
      expect(store.iuList()).toBe(before);
    });
  });

  describe('scenes', () => {
    const OPEN = '/openFlg';
    // The type serves as the name too, so a dialog with the title '6' is about the scene of type
    // '6'.
    const scene = (smartId: number, type: string, rest = {}) => ({
      ...{ smartId, type, homeId: 1, smartName: type, favoriteFlg: '1', openFlg: '0', updateTime: 1 },
      ...{ iuList: [{ ...unit('T1', '0a'), ctrlJson: { onoff: 0 } }], plcList: [] },
      ...rest,
    });
    // Three favourites for the strip, with ids 1 to 3, and scene 4, which belongs to box B1 and is
    // shown there.
    const smartList = [
      ...[scene(1, '1'), scene(2, '6'), scene(3, 'D')],
      scene(4, 'G', { favoriteFlg: '0', boxCode: 'B1' }),
    ];
    const home = { ...homes[1], smartList, commonSmartFlg: '1', boxList: [{ boxCode: 'B1' }] };
    let actions: SceneActions;
    const tap = (type: string) =>
      actions.showRunConfirm(store.sceneStrip().find((one) => one.type === type)!);
    const tapChip = () => actions.updateBoxSmart(store.boxList()[0].smartList[0], store.boxList()[0]);
    // Pairs of the wished state and the updateTime that the client knew. The second number shows
    // whether a tap worked with the latest version of the scene.
    const switched = () => requests(OPEN).map(({ body }) => [body.openFlg, body.updateTime]);

    beforeEach(async () => {
      actions = TestBed.inject(SceneActions);
      answers['/homes/1'] = () => ({ data: { homeDetail: home } });
      answers[OPEN] = () => ({ data: { updateTime: 2 } });
      answers['/smarts'] = () => ({ data: { smartList } });
      // The home is already loaded without these scenes, so it has to be entered again after the
      // answers are set.
      dashboard.enter();
      await wait(0);
    });

    it('makes a recommended one once, however often it is tapped', async () => {
      answers['/smarts'] = () => ({});
      // The user declines both times, so nothing is run. Of the two simultaneous taps one is
      // dropped. The third is asked about again, but finds the scene made and sends no second
      // request.
      confirm.mockResolvedValueOnce(false).mockResolvedValueOnce(false);
      await Promise.all([tap('2'), tap('2')]);
      await tap('2');
      expect(requests('/smarts').map(({ body }) => body)).toEqual([
        { homeId: 1, smartName: '回家即享', type: '2' },
      ]);
      expect(confirm).toHaveBeenCalledTimes(2);
    });

    it('keeps the sun out only where nothing heats', async () => {
      // One unit in mode 4 is enough to stop the scene before its question, though the others run
      // in mode 1.
      report({ statusList: [{ tiroCode: 'T1', values: [state('T1', '0a', { iu29Mode: 4 })] }] });
      await wait(2);
      await tap('D');
      expect(showToast.mock.calls).toEqual([['当前场景仅适合夏季场景']]);
      expect(confirm).not.toHaveBeenCalled();
    });

    const toTabAndBack = () => {
      dashboard.leave();
      dashboard.enter();
    };
    it.each([
      ['1', 'another tab', () => dashboard.leave()],
      ['1', 'another tab and back', toTabAndBack],
      ['2', 'another tab and back', toTabAndBack],
      ['1', 'another home', () => dashboard.change(homeList[1])],
    ])('drops the tap on scene %s when its user goes on to %s', async (type, _, goOn) => {
      const answerLate = holdBack('/smarts');
      const run = tap(type);
      goOn();
      // Freed at the moment of leaving, not when the answer comes, so that the next tap need not
      // wait for a request that concerns nobody.
      expect(actions.working()).toBeUndefined();
      await wait(0);
      answerLate({ data: { smartList } });
      await run;
      expect(confirm).not.toHaveBeenCalled();
      expect(showToast).not.toHaveBeenCalled();
    });

    it('runs one as the service holds it, and none that has nothing left to do', async () => {
      // The copy in the home has no units at all. The command to T2 can thus only come from the
      // scene that '/smarts' returned.
      const emptied = { ...home, smartList: [scene(1, '1', { iuList: [] })] };
      answers['/homes/1'] = () => ({ data: { homeDetail: emptied } });
      dashboard.enter();
      await wait(0);
      const edited = scene(1, '1', { iuList: [{ ...unit('T2', '0a'), ctrlJson: { onoff: 1 } }] });
      // The first list runs. A scene without devices and a scene that is gone both end in the same
      // message, hence two of them and a single command.
      for (const list of [[edited], [{ ...edited, iuList: [] }], []]) {
        answers['/smarts'] = () => ({ data: { smartList: list } });
        await tap('1');
      }
      const commands = requests('/multiIuOuCtrl').flatMap(({ body }) => body.ctrlList);
      expect(commands).toMatchObject([{ tiroCode: 'T2', iuCtrlInfo: [{ ctrlJson: { onoff: 1 } }] }]);
      expect(showToast.mock.calls.filter(([text]) => text === 'DEVICE.SMART_NO_DEVICE')).toHaveLength(2);
    });

    it('works on one at a time, says which, and asks about no other', async () => {
      const answerLate = holdBack('/smarts');
      const before = requests('/onlineStatus').length;
      const run = tap('1');
      await tap('6');
      // The second tap returns without a check of the gateways: there is one question for their
      // state, not two.
      expect([actions.working(), requests('/onlineStatus').length]).toEqual([1, before + 1]);
      answerLate({ data: { smartList: [{ ...smartList[0], smartName: '出门' }] } });
      await run;
      // The title is the name from the answer and not the one on the strip.
      expect(confirm.mock.calls).toEqual([['SCENE.SURE_EXECUTE_SCENE', { title: '出门' }]]);
      expect(actions.working()).toBeUndefined();
    });

    it('works on for its own home only', async () => {
      answers['/homes/2'] = () => ({ data: { homeDetail: { ...home, homeId: 2 } } });
      const giveFirst = holdBack('/smarts');
      const first = tap('1');
      dashboard.change(homeList[1]);
      await wait(0);
      expect(actions.working()).toBeUndefined();
      const giveSecond = holdBack('/smarts');
      const second = tap('6');
      giveFirst({ data: { smartList } });
      await first;
      // The end of the run from home 1 must clear only its own mark. If it cleared whatever is
      // there, scene 2 would seem idle while its request is still open.
      expect(actions.working()).toBe(2);
      giveSecond({ data: { smartList } });
      await second;
      expect(confirm.mock.calls).toHaveLength(1);
    });

    it('says so when it cannot be read, and asks nothing', async () => {
      answers['/smarts'] = () => Promise.reject(new Error('lost'));
      await tap('1');
      expect(commandDialogs.runError.mock.calls).toEqual([[undefined, '1']]);
      expect(confirm).not.toHaveBeenCalled();
      expect(actions.working()).toBeUndefined();
    });

    it('tells nothing of a run once the user has signed out', async () => {
      // A reply with a token makes the run wait for its result. The reset comes during that wait,
      // and 30 seconds later nothing may have been told.
      answers['/multiIuOuCtrl'] = () => ({ data: [{ tiroCode: 'T1', vxiotToken: 'V' }] });
      await tap('1');
      TestBed.resetTestingModule();
      await wait(30);
      expect(commandDialogs.runError).not.toHaveBeenCalled();
      expect(showToast).not.toHaveBeenCalled();
    });

    it('remembers that a timed one was switched, even when the home was loaded meanwhile', async () => {
      answers[OPEN] = ({ body: { openFlg } }) => {
        answers['/smarts'] = () => ({ data: { smartList: [{ ...smartList[1], openFlg, updateTime: 2 }] } });
        return { data: { updateTime: 2 } };
      };
      // The home is loaded again while the question is open, and its answer still says openFlg '0'
      // and updateTime 1. The second tap has to send '0' with 2, so the old home must not undo
      // what the switching has told.
      confirm.mockImplementationOnce(async () => {
        dashboard.enter();
        await wait(0);
        return true;
      });
      await tap('6');
      await tap('6');
      expect(switched()).toEqual([
        ['1', 1],
        ['0', 2],
      ]);
      expect(commandDialogs.runSucceed.mock.calls).toEqual([
        ['SCENE.SCENE_SUCCESS_TIME_OPEN', '6'],
        ['SCENE.SCENE_SUCCESS_TIME_CLOSE', '6'],
      ]);
    });

    it('asks the right question again once somebody else has switched a timed one', async () => {
      // The refusal means that the scene has changed in the meantime. It is met quietly by reading
      // the scene again, and the next tap asks about closing and sends the updateTime 5 that was
      // just read.
      answers[OPEN] = () => ({ code: '211', message: '请刷新' });
      confirm.mockImplementationOnce(async () => {
        const switchedNow = { ...smartList[1], timeRule: 'x', openFlg: '1', updateTime: 5 };
        answers['/smarts'] = () => ({ data: { smartList: [switchedNow] } });
        return true;
      });
      await tap('6');
      expect([showToast.mock.calls, commandDialogs.runError.mock.calls]).toEqual([[], []]);
      answers[OPEN] = () => ({ data: { updateTime: 6 } });
      await tap('6');
      expect(confirm).toHaveBeenLastCalledWith(expect.stringContaining('确认要关闭吗'), { title: '6' });
      expect(switched()).toEqual([
        ['1', 1],
        ['0', 5],
      ]);
    });

    it.each([
      ['已过期', () => ({ code: '211', message: '已过期' })],
      ['处理失败', () => Promise.reject(new Error('lost'))],
    ])('says "%s" of a linkage scene that was not switched, and leaves it as it is', async (text, answer) => {
      answers[OPEN] = answer as (typeof answers)[string];
      await tapChip();
      expect([showToast.mock.calls, store.boxList()[0].smartList[0].openFlg]).toEqual([[[text]], '0']);
    });

    it('loads the home again for a change that was asked for elsewhere, but not for its own', async () => {
      const loads = () => requests('/homes/1').length;
      const before = loads();
      await tap('6');
      // The scene brings its own change into the store, so its own event must not cause a load.
      // One from elsewhere does so at once, but not after leave.
      expect(loads()).toBe(before);
      const events = TestBed.inject(EventBus);
      events.publish('changed', { kind: 'scene', id: 1, homeId: 1 });
      expect(loads()).toBe(before + 1);
      dashboard.leave();
      events.publish('changed', { kind: 'scene', id: 1, homeId: 1 });
      expect(loads()).toBe(before + 1);
    });

    it('shows a linkage scene as switched without waiting for the home', async () => {
      // With the home held back, the new state on the chip can only come from the answer to the
      // switching.
      holdBack('/homes/1');
      void tapChip();
      void tapChip();
      await wait(0);
      expect(store.boxList()[0].smartList[0].openFlg).toBe('1');
      // Still in the same moment as the first switching, so this tap sends nothing either. A
      // second later the next one counts and sends '0' with updateTime 2.
      await tapChip();
      await wait(1);
      void tapChip();
      await wait(0);
      expect(switched()).toEqual([
        ['1', 1],
        ['0', 2],
      ]);
    });
  });

  it('removes a simple timer in the name of its own home, whichever is chosen next', async () => {
    report({ plcStatusList: [socketState({ timestamp: 200, onoffPlug: 0 })] });
    await wait(2);
    holdBack('/homes/2');
    dashboard.change(homeList[1]);
    await wait(1);
    // The deletion comes a second after the report, when home 2 is chosen already. Its path must
    // have kept the home of the socket.
    expect(requests('/homes/1/plcs/S1/simpleTimer/9000000')).toHaveLength(1);
  });

  describe('shows a timer only as long as the service has it', () => {
    const record = (timer = {}) => ({ data: { ...socket, timerSimpleFlg1: '0', ...timer } });
    const isPromised = () => store.plcList()[0].timerSimpleFlg1 === '1';
    // Throws inside the stubbed fetch, which is async, so the caller sees a rejected request.
    const lose = () => {
      throw new Error('lost');
    };
    const switchByHand = async () => {
      answers['/multiIuOuCtrl'] = () => ({});
      await TestBed.inject(QuickControl).preControlAir(store.plcList()[0]);
      await wait(0);
    };

    // A '201' counts as deleted. With '500' the timer stays although the record says it is off, so
    // a clear refusal is believed without asking. Only when the answer was lost does the record
    // decide.
    it.each([
      ['deleted', () => ({}), record(), false],
      ['not there', () => ({ code: '201' }), record(), false],
      ['kept', () => ({ code: '500' }), record(), true],
      ['deleted without an answer', lose, record(), false],
      ['not deleted, for nothing arrived', lose, record({ timerSimpleFlg1: '1' }), true],
    ])('%s', async (_, deletion, held, isLeft) => {
      answers['/simpleTimer/9000000'] = deletion;
      answers['/plcs/S1'] = () => held;
      await switchByHand();
      expect(isPromised()).toBe(isLeft);
    });

    it('asks until it knows', async () => {
      answers['/simpleTimer/9000000'] = answers['/plcs/S1'] = lose;
      await switchByHand();
      // Neither the deletion nor the question was answered, so the timer is still shown. The
      // question is repeated and settles it within three seconds.
      expect(isPromised()).toBe(true);
      answers['/plcs/S1'] = () => record();
      await wait(3);
      expect(isPromised()).toBe(false);
    });

    it('takes no older answer about the home for a new promise', async () => {
      answers['/simpleTimer/9000000'] = () => ({});
      // This load was asked for before the deletion, and its home still has the timer with flag
      // '1'. It must not bring the timer back.
      const give = holdBack('/homes/1');
      dashboard.enter();
      await switchByHand();
      give({ data: { homeDetail: homes[1] } });
      await wait(0);
      expect(isPromised()).toBe(false);
    });

    it.each([
      ['at once', 0, 4],
      ['later', 10, 40],
    ])(
      'asks when somebody has switched off right after it was set, and ended it %s',
      async (_, ended, seen) => {
        // 150 minutes are 9,000,000 ms, the very value of timerSimpleTime1, so the timer counts as
        // set at 0. The report at 20,000 is only 20 seconds later, too close to be proof of its
        // end, which is why the service is asked.
        const plcList = [{ ...socket, timerSimpleMinute1: 150 }];
        const home = { ...homes[1], deviceList: [gateway('T1', 1, { plcList })] };
        answers['/homes/1'] = () => ({ data: { homeDetail: home } });
        dashboard.enter();
        const start = Date.now();
        const hasEnded = () => Date.now() - start >= ended * 1000;
        answers['/plcs/S1'] = () => record(hasEnded() ? {} : { timerSimpleFlg1: '1' });
        report({ plcStatusList: [socketState({ timestamp: 20_000, onoffPlug: 0 })] });
        await wait(4);
        // From now on no state comes that could prompt a question. In the second case the timer
        // ends after 10 seconds, so the question has to be repeated without a prompt.
        report({});
        await wait(seen - 4);
        expect(isPromised()).toBe(false);
      },
    );
  });

  describe('asks for the timers of accessories that report', () => {
    const codes = Array.from({ length: 40 }, (_, index) => `S${index}`);
    // Only reads count. Deletions of timers have '/plcs/' in their path as well.
    const asked = () => sent.filter(({ method, path }) => method === 'GET' && path.includes('/plcs/'));
    const reportAll = (timestamp: number) =>
      report({ plcStatusList: codes.map((plcCode) => socketState({ plcCode, timestamp })) });

    beforeEach(async () => {
      const plcList = codes.map((plcCode) => ({ ...socket, plcCode }));
      // The home is from 1000 and the reports below from 900, so it already knows whatever they
      // could tell, and nobody is asked about.
      const home = { ...homes[1], sysTime: 1000, deviceList: [gateway('T1', 1, { plcList })] };
      answers['/homes/1'] = () => ({ data: { homeDetail: home } });
      for (const plcCode of codes) answers[`/plcs/${plcCode}`] = () => ({ data: { ...socket, plcCode } });
      reportAll(900);
      dashboard.enter();
      await wait(10);
    });

    it('not where the home is newer than what they say', () => expect(asked()).toEqual([]));

    it('once a minute, one after the other, however often they do', async () => {
      let [open, most] = [0, 0];
      for (const plcCode of codes)
        answers[`/plcs/${plcCode}`] = async () => {
          // open counts the requests that run at the same time and most keeps the highest number.
          // It stays at 1 only if each question waits for the answer to the one before.
          most = Math.max(most, ++open);
          await new Promise((resolve) => setTimeout(resolve, 50));
          open--;
          return { data: { ...socket, plcCode } };
        };
      // 59 reports, two seconds apart, each newer than the last. In 118 seconds each of the 40
      // accessories may be asked twice, which makes 80 questions instead of 59 for each.
      for (let second = 0; second < 118; second += 2) {
        reportAll(2000 + second);
        await wait(2);
      }
      expect([asked().length, most]).toEqual([2 * codes.length, 1]);
    });

    it('so that one which somebody has ended goes, though the state that tells it was lost', async () => {
      reportAll(2000);
      await wait(10);
      answers['/plcs/S7'] = () => ({ data: { ...socket, timerSimpleFlg1: '0' } });
      // The reports still say that every socket is on, so they give no hint that S7 has lost its
      // timer. Only its record does, and it is read again once the minute since the last question
      // is over.
      reportAll(3000);
      await wait(60);
      const promising = store.plcList().filter((card) => card.timerSimpleFlg1 === '1');
      // toSpliced gives a copy without S7 and leaves codes, which the other tests share, as it
      // was.
      expect(promising.map(({ plcCode }) => plcCode)).toEqual(codes.toSpliced(7, 1));
    });
  });

  it('takes no older state for the end of a timer that was set with a command', async () => {
    const plcList = [{ ...socket, timerSimpleMinute1: 150 }];
    const home = { ...homes[1], deviceList: [gateway('T1', 1, { plcList })] };
    answers['/homes/1'] = () => ({ data: { homeDetail: home } });
    dashboard.enter();
    const deletions = () => sent.filter(({ method }) => method === 'DELETE').length;
    // The timer was set at 0, as above. A state from 20,000 may still be from before the command
    // took effect and must not delete the timer. One from 30,000 is late enough to show that the
    // socket was switched off afterwards.
    report({ plcStatusList: [socketState({ timestamp: 20_000, onoffPlug: 0 })] });
    await wait(4);
    expect(deletions()).toBe(0);
    report({ plcStatusList: [socketState({ timestamp: 30_000, onoffPlug: 0 })] });
    await wait(4);
    expect(deletions()).toBeGreaterThan(0);
  });

  it('removes a simple timer that has nothing left to do', async () => {
    report({ plcStatusList: [socketState({ timestamp: 200, onoffPlug: 0 })] });
    await wait(2);
    // The report alone deletes nothing yet. The request follows within the next second, so its
    // answer can still be set here.
    expect(sent.some(({ method }) => method === 'DELETE')).toBe(false);
    answers['/simpleTimer/9000000'] = () => ({});
    await wait(1);
    expect(store.plcList()[0]).toMatchObject({ timerSimpleFlg1: '0' } as Partial<PlcCard>);
  });
});
