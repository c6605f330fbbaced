/*
 * Runs the reminder through DeviceService with fake time, a simulated phone and a stubbed `fetch`,
 * from the first question about gateways to the command that switches units off. A test chooses
 * the phone's positions and, where needed, other answers, lets time pass and then compares the
 * requests, notifications and toasts. With the period of 300 seconds set here, checks fall at 120,
 * 420, 720 and 1020 seconds after the start. The times in `sent` count from `start`, which a test
 * may move to begin a new count.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService, provideTranslateService } from '@ngx-translate/core';
import texts from '../../../assets/i18n/zh_CN.json';
import { Dialogs } from '../../../core/overlays/dialogs';
import { SessionLife } from '../../../core/session-life';
import { StaticVariable } from '../../../core/static-variable';
import { simulate } from '../../../platform/simulated/simulate';
import { SimulatedPhone } from '../../../platform/simulated/simulated-phone';
import { CommonService } from '../../common.service';
import { DeviceService } from '../device.service';

const home = { homeId: 12, homeName: '云栖小院', positionLat: 30, positionLng: 120 };
const unit = (tiroCode: string, iuNo: string) => ({ iuId: tiroCode + iuNo, tiroCode });
/**
 * T1 has two units, T2 has one and T3 has no list of units at all.
 */
const homeDetail = {
  homeId: 12,
  deviceList: [
    { tiroCode: 'T1', type: '0', iuList: [unit('T1', '01'), unit('T1', '02')] },
    { tiroCode: 'T2', type: '0', iuList: [unit('T2', '01')] },
    { tiroCode: 'T3', type: '0' },
  ],
};
const gateways = ['T1', 'T2', 'T3'].map((tiroCode) => ({ tiroCode, deviceType: '0' }));

/** So many kilometres north of the home. */
const away = (km: number) => ({ latitude: 30 + km / 111.3195, longitude: 120, province: '浙江省' });

describe('The leave-home reminder', () => {
  const showToast = vi.fn();
  let phone: SimulatedPhone;
  let deviceService: DeviceService;
  let start: number;
  let sent: { at: number; request: string; body: object | undefined }[];
  let answers: Record<string, object>;

  // The session ends and begins within a single test, so the stored login has to be in place
  // before `begin` is called.
  const signIn = (userId: number) => {
    localStorage.setItem('logininfo', JSON.stringify({ user: { userId } }));
    TestBed.inject(SessionLife).begin();
  };
  const seconds = () => Math.round((Date.now() - start) / 1000);
  // Advances the fake clock in seconds and lets promises settle on the way, so requests and their
  // answers take no time of their own.
  const wait = (time: number) => vi.advanceTimersByTimeAsync(time * 1000);
  const requests = () => sent.map(({ at, request }) => `${at} ${request}`);

  beforeEach(() => {
    vi.useFakeTimers();
    start = Date.now();
    sent = [];
    // Keyed by the end of the path. The home comes twice in the device list, yet its gateways are
    // expected once each in the requests. T2 is offline, so its running unit must not be counted,
    // and the state `'1'` must count like 1.
    answers = {
      '/homeList/deviceList': { data: { allHomeDeviceList: [homeDetail, homeDetail] } },
      '/onlineStatus': {
        code: '209',
        data: [
          { tiroCode: 'T1', online: 1 },
          { tiroCode: 'T2', online: 0 },
        ],
      },
      '/homeInfo': { data: { homeDetail } },
      '/status': {
        data: {
          statusList: [
            {
              values: [
                { ...unit('T1', '01'), iu28Onoff: 1 },
                { ...unit('T1', '02'), iu28Onoff: '1' },
              ],
            },
            { values: [{ ...unit('T2', '01'), iu28Onoff: 1 }] },
            { tiroCode: 'T3' },
          ],
        },
      },
      '/batchControl': { data: [{ tiroCode: 'T1', vxiotToken: 'token' }] },
      '/ctrlResult': { code: '205' },
    };
    vi.stubGlobal('fetch', async (address: string, init: RequestInit = {}) => {
      const { pathname } = new URL(address);
      // Answered before anything is recorded, so looking up an address never shows among the
      // requests. This refusal leaves the command without a position.
      if (pathname.startsWith('/geocoder'))
        return new Response('showLocation&&showLocation({"status":1,"message":"no quota"})');
      const body = init.body ? JSON.parse(String(init.body)) : undefined;
      sent.push({ at: seconds(), request: `${init.method} ${pathname}`, body });
      // The first matching ending wins. A path without an entry makes this line throw, so a new
      // request needs an answer above.
      const answer = Object.entries(answers).find(([end]) => pathname.endsWith(end))![1];
      return Response.json({ code: '200', message: '', ...answer });
    });
    localStorage.clear();
    // The second home has no coordinates; it can never be left, and its distance stays at -1.
    localStorage.setItem('homeList', JSON.stringify([home, { homeId: 13, homeName: 'No place' }]));
    StaticVariable.leaveModeRefTime = '300';
    showToast.mockClear();
    // On a browser the reminder would open a dialog instead of sending a notification, and
    // `Dialogs` is an empty object here.
    phone = new SimulatedPhone('android');
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService({ lang: 'zh_CN' }),
        { provide: CommonService, useValue: { showToast } },
        { provide: Dialogs, useValue: {} },
        simulate(phone),
      ],
    });
    TestBed.inject(TranslateService).setTranslation('zh_CN', texts);
    deviceService = TestBed.inject(DeviceService);
    signIn(5);
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    // This static flag would otherwise make later tests refuse to switch anything off.
    StaticVariable.isShowModel = false;
  });

  // The positions are read at 120, 420, 720 and 1020 seconds: one from nearby, two from far away
  // and the one that decides. Until second 1019 there are therefore just the three questions about
  // gateways.
  it('counts what still runs when the phone has surely left, and switches it off when asked to', async () => {
    phone.positions = [0.2, 1.2, 1.3, 1.4].map(away);
    void deviceService.leaveMode();
    await wait(1019);
    expect(requests()).toEqual([
      '0 GET /api/apphome/homes/homeList/deviceList',
      '0 POST /api/appcontrol/cmds/onlineStatus',
      '120 POST /api/appcontrol/cmds/onlineStatus',
    ]);
    expect(sent[2].body).toEqual({ noNetTip: true, tiroCodeList: gateways });

    await wait(1);
    expect(requests().slice(3)).toEqual([
      '1020 GET /api/apphome/homes/12/homeInfo',
      '1020 POST /api/appstatus/homes/12/status',
    ]);
    // T3 has no units, so it is missing from the question about states.
    const iuIds = (...ids: string[]) => ids.map((iuId) => ({ iuId, timestamp: 0 }));
    expect(sent[4].body).toEqual({
      iuIdList: [
        { tiroCode: 'T1', iuIds: iuIds('T101', 'T102') },
        { tiroCode: 'T2', iuIds: iuIds('T201') },
      ],
      noNetTip: true,
    });
    // Two units are named: both of T1 run, while the one of T2 is left out because its gateway is
    // offline.
    expect(phone.notifications).toMatchObject([
      {
        title: '离家未关机提醒',
        content: '家庭：云栖小院中有2个空调未关闭，是否为您关闭',
        homeId: 12,
      },
    ]);
    expect(JSON.parse(localStorage.getItem('leaveHomeDistanceList')!)).toEqual([
      { homeId: 12, distance: 1.4 },
      { homeId: 13, distance: -1 },
    ]);

    // Stopping ends the checks, but a notification already sent can still be answered.
    deviceService.stopLeaveMode();
    sent = [];
    start = Date.now();
    phone.notifications[0].close();
    await wait(7);
    expect(showToast).toHaveBeenLastCalledWith('等待响应结果');
    // The questions about the result go out every 2 seconds, so the one at second 8 is the first
    // to get this answer. Its toast is due at second 10, hence the waits of 2.9 and 0.1 seconds.
    answers['/ctrlResult'] = { message: '已全部关闭', data: [{ moduleResult: '2' }] };
    await wait(2.9);
    expect(showToast).toHaveBeenCalledTimes(1);
    await wait(0.1);
    expect(showToast).toHaveBeenLastCalledWith('已全部关闭');
    // A minute more shows that no question follows once the result is there.
    await wait(60);
    expect(requests()).toEqual([
      '0 GET /api/apphome/homes/12/homeInfo',
      '0 POST /api/appcontrol/cmds/batchControl',
      ...[2, 4, 6, 8].map((second) => `${second} POST /api/appcontrol/cmds/ctrlResult`),
    ]);
    // The command names each gateway of the home, including the offline T2 and T3 without units.
    expect(sent[1].body).toEqual({ homeId: 12, ctrlType: 'VX300', controlList: gateways });
  });

  it('carries the position along when it is known, and says once that nothing answered', async () => {
    // The very first reading is 3 km away and decides at once, so the notification is there after
    // 120 seconds.
    phone.positions = [{ ...away(3), city: '杭州市', district: '西湖区' }];
    const answer = {
      status: 0,
      result: { business: '', addressComponent: { adcode: '330106', street: '' } },
    };
    // Keeps the stub from `beforeEach`, which goes on recording and answering whatever is not
    // about an address.
    const { fetch } = globalThis;
    vi.stubGlobal('fetch', async (address: string, init: RequestInit) =>
      address.includes('/geocoder')
        ? new Response(`showLocation(${JSON.stringify(answer)})`)
        : fetch(address, init),
    );
    void deviceService.leaveMode();
    await wait(120);
    phone.notifications[0].close();
    // The result stays at code 205 throughout, so the following ends with a single toast about the
    // failure.
    await wait(30);
    expect(sent.find(({ request }) => request.endsWith('batchControl'))?.body).toMatchObject({
      positionLng: 120,
      positionLat: away(3).latitude,
      position1: '浙江省杭州市西湖区',
      position2: '无',
      positionCity: '杭州市',
      regionCode: '330106',
    });
    expect(showToast.mock.calls).toEqual([['等待响应结果'], ['空调控制失败']]);
  });

  // The second start at second 60 moves the first check from 120 to 180: nothing at 179, one
  // notification at 180. The third start is stopped after 60 seconds, before its check is due.
  it('never checks once it was stopped, and only once when it was started twice', async () => {
    phone.positions = [away(2)];
    void deviceService.leaveMode();
    await wait(60);
    void deviceService.leaveMode();
    await wait(119);
    expect(phone.notifications).toHaveLength(0);
    await wait(1);
    expect(phone.notifications).toHaveLength(1);
    void deviceService.leaveMode();
    await wait(60);
    deviceService.stopLeaveMode();
    await wait(1000);
    expect(phone.notifications).toHaveLength(1);
  });

  it.each(['/homeInfo', '/status'])('says nothing when it is stopped while it waits for %s', async (path) => {
    phone.positions = [away(2)];
    const { fetch } = globalThis;
    vi.stubGlobal('fetch', (address: string, init: RequestInit) => {
      // Stops while the request is on its way, so the answer comes back to a run that is no longer
      // the current one.
      if (address.endsWith(path)) deviceService.stopLeaveMode();
      return fetch(address, init);
    });
    void deviceService.leaveMode();
    await wait(130);
    expect(requests().at(-1)).toContain(path);
    expect(phone.notifications).toEqual([]);
  });

  // The question at second 0 is asked quietly. The one at 120 may report the refusal, and without
  // its answer no regular checks begin, so there is one toast even after 1000 seconds more.
  it('tells of a refused question about the gateways only when it needs the answer', async () => {
    answers['/onlineStatus'] = { code: '500', message: '服务器内部错误' };
    void deviceService.leaveMode();
    await wait(119);
    expect(showToast).not.toHaveBeenCalled();
    await wait(1000);
    expect(showToast.mock.calls).toEqual([['服务器内部错误']]);
  });

  it.each([
    ['nobody', undefined, false],
    ['somebody else', 6, false],
    ['the same user', 5, true],
  ])(
    'switches off what a reminder of an ended session names only for its user: %s',
    async (_, userId, may) => {
      phone.positions = [away(2)];
      void deviceService.leaveMode();
      await wait(120);
      TestBed.inject(SessionLife).end();
      await wait(1000);
      const before = sent.length;
      if (userId) signIn(userId);
      phone.notifications[0].close();
      await wait(1);
      // The reminder itself has ended with its session.
      expect(before).toBe(5);
      expect(requests().some((request) => request.endsWith('batchControl'))).toBe(may);
      expect(showToast.mock.calls).toEqual(may ? [] : [['登录信息失效，请重新登录']]);
    },
  );

  it('does not let the demonstration answer for a real home', async () => {
    phone.positions = [away(2)];
    void deviceService.leaveMode();
    await wait(120);
    StaticVariable.isShowModel = true;
    phone.notifications[0].close();
    await wait(30);
    expect(showToast.mock.calls).toEqual([['空调控制失败']]);
  });

  // An empty list of gateways ends the start before the first check is planned.
  it('does not start for a user without gateways', async () => {
    answers['/homeList/deviceList'] = { data: { allHomeDeviceList: [{ deviceList: [] }] } };
    void deviceService.leaveMode();
    await wait(1000);
    expect(requests()).toEqual(['0 GET /api/apphome/homes/homeList/deviceList']);
  });

  // Home 11 lies ten degrees further north, so its first reading already counts as far away. Once
  // it is gone, home 12 moves to the first place. Readings kept by place would then begin with
  // that far one and never report a departure; kept by id they still begin with 0.2 and decide at
  // second 1020.
  it('knows the readings of a home by its id when another home leaves the list', async () => {
    localStorage.setItem(
      'homeList',
      JSON.stringify([
        { ...home, homeId: 11, positionLat: 40 },
        { ...home, positionLat: 30 },
      ]),
    );
    phone.positions = [0.2, 1.2, 1.3, 1.4].map(away);
    void deviceService.leaveMode();
    await wait(121);
    const before = phone.notifications.length;
    localStorage.setItem('homeList', JSON.stringify([home]));
    await wait(899);
    expect(phone.notifications.slice(before)).toMatchObject([{ homeId: 12 }]);
  });
});
