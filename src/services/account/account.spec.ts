import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../core/event-bus';
import { StaticVariable } from '../../core/static-variable';
import { Photos } from '../../platform/camera/photos';
import { SessionFixture, loginResult, settle } from '../../testing/session-fixture';
import { StorageService } from '../storage.service';
import { AvatarChange } from './avatar-change';
import { Cancellation } from './cancellation';
import { Credentials } from './credentials';
import { FirmwareMark } from './firmware-mark';
import { faultOfNickname, faultOfRealName, isLinked } from './profile';
import { ReminderSwitch } from './reminder-switch';
import { UserRecord } from './user-record';
import { VersionCheck } from './version-check';

const USER = '/api/appuser/users/5';
let app: SessionFixture;
let storage: StorageService;
const own = <T>(service: new () => T) => TestBed.runInInjectionContext(() => new service());
const puts = () => app.sent.filter(({ request }) => request === `PUT ${USER}`).map(({ body }) => body);

function signIn(kind: 'android' | 'ios' = 'android'): void {
  app = new SessionFixture(kind);
  storage = TestBed.inject(StorageService);
  storage.set('token', 'T1');
  storage.set('logininfo', loginResult);
  storage.set('userinfo', loginResult.user);
  storage.set('homeList', loginResult.homeList);
  app.answers[`PUT ${USER}`] = { code: '200', message: 'saved' };
}
afterEach(() => void (StaticVariable.isShowModel = false));

describe('The profile', () => {
  it.each([
    ['一二三四五六七八九十', undefined, undefined],
    ['ＡＢＣ１２３', undefined, undefined],
    ['13800138000', 'USERNAME_MAX', 'USERNAME_MAX'],
    ['', 'USERNAME_MIN', undefined],
    ['Li(2)', 'ERROR_EMOJI', 'ERROR_EMOJI'],
    ['Li ', 'ERROR_EMOJI', 'ERROR_EMOJI'],
  ])('judges "%s" as a nickname and as a real name', (name, ...faults) => {
    expect([faultOfNickname(name), faultOfRealName(name)].map((key) => key?.split('.')[1])).toEqual(faults);
  });

  it('takes the words for nothing as no link', () => {
    expect(['null', 'undefined', '', null, 'o1'].filter(isLinked)).toEqual(['o1']);
  });
});

describe('A change of the user', () => {
  beforeEach(() => signIn());
  const profile = (userInfo: object, avatar = '') => ({ code: '200', data: { userInfo, avatar } });
  const record = () => TestBed.inject(UserRecord);

  it.each<[string, string, object, string | undefined, () => Promise<unknown>, unknown]>([
    ['a nickname', 'PUT', { userName: '乙' }, '', () => record().change({ userName: '乙' }), true],
    ['a picture', 'PUT', {}, 'https://a/b', () => record().change({ avatar: 'data:' }), true],
    ['a link that is gone', 'PUT', { openId: '' }, '', () => record().unlink('WeChat'), true],
    [
      'a phone number',
      'POST',
      { phoneNo: '1' },
      '',
      () => TestBed.inject(Credentials).changePhone('p', 'c', '1'),
      '200',
    ],
  ])('is found again when its answer was lost: %s', async (_, method, user, avatar, change, outcome) => {
    app.answers = { [`GET ${USER}`]: profile({ ...loginResult.user, ...user }, avatar) };
    expect(await change()).toBe(outcome);
    expect(app.sent.filter(({ request }) => request.startsWith(method))).toHaveLength(1);
  });

  it('is told with its page gone, and an older answer does not take it back', async () => {
    const told = vi.fn();
    TestBed.inject(EventBus).subscribe('changed', told);
    let answerLate!: () => void;
    const old = profile({ ...loginResult.user, userName: '甲' });
    app.answers[`GET ${USER}`] = new Promise((resolve) => (answerLate = () => resolve(old)));
    const late = record().read();
    await record().change({ userName: '乙' });
    expect(told).toHaveBeenCalledExactlyOnceWith({ kind: 'user' });
    answerLate();
    expect([(await late)?.userInfo.userName, record().stored?.userName]).toEqual(['乙', '乙']);
  });
});

describe('A new avatar', () => {
  beforeEach(() => signIn());
  const take = (photo: () => string | undefined, source: 'camera' | 'album' = 'album') => {
    TestBed.inject(Photos).take = async () => photo();
    return TestBed.inject(AvatarChange).takeFrom(source);
  };

  it.each([
    [undefined, []],
    [0, ['SELECT_AVATAR.PIC_INPUT']],
    [16_700_001, ['SELECT_AVATAR.PIC_TOO_BIG']],
    [16_700_000, ['saved']],
  ])('of %s characters', async (length, toasts) => {
    await take(() => (length === undefined ? undefined : 'A'.repeat(length)));
    expect(app.toasts).toEqual(toasts);
    expect(puts().length).toBe(toasts[0] === 'saved' ? 1 : 0);
  });

  it('is not sent for whoever has signed in meanwhile', async () => {
    await take(() => {
      storage.set('token', 'T2');
      return 'AAAA';
    });
    expect(app.sent).toEqual([]);
  });

  it('needs a permission for the camera alone', async () => {
    app.phone.camera = false;
    void take(() => 'AAAA', 'camera');
    await settle();
    expect([app.dialogs.length, puts()]).toEqual([1, []]);
    await take(() => 'AAAA');
    expect([app.dialogs.length, puts().length]).toEqual([1, 1]);
  });
});

describe('The version check', () => {
  it.each([
    ['302', [], /：2\.2\n.*：2019-05-8\n.*：notes$/],
    ['200', ['CHECK_VERSION.MSG_201'], /^$/],
    ['500', ['said', 'said'], /^$/],
  ])('on Android, answered %s', async (code, toasts, prompt) => {
    signIn();
    const data = { version: '2.2', updateTime: new Date(2019, 4, 8).getTime(), content: 'notes' };
    app.answers['POST /checkVersion'] = { code, message: 'said', data };
    const check = own(VersionCheck);
    await check.checkVersion();
    expect(check.note()).toBe({ 302: 'HOME.NEW_VERSION', 200: 'HOME.NO_NEW_VERSION' }[code]);
    void check.upGrade();
    await settle();
    expect(app.toasts).toEqual(toasts);
    expect(app.dialogs[0]?.message ?? '').toMatch(prompt);
  });

  it('on iOS takes only a greater version for a newer one', async () => {
    signIn('ios');
    app.phone.storeVersion!.lineVersionInt = app.phone.storeVersion!.currentVersionInt;
    const check = own(VersionCheck);
    await check.checkVersion();
    expect([check.note(), app.sent, app.stored('versionCode')]).toEqual([
      'HOME.NO_NEW_VERSION',
      [],
      '20199_alpha',
    ]);
  });

  it.each([
    ['0', true],
    ['1', false],
    [0, false],
  ])('marks firmware with the flag %j: %s', async (otaFlg, isMarked) => {
    signIn();
    app.answers['GET /api/apphome/users/5/homes'] = {
      code: '200',
      data: { homeList: [{ homeId: '7' }, { homeId: 0 }] },
    };
    app.answers['POST /api/appdevice/getOtas'] = {
      code: '200',
      data: { homeList: [{}, { deviceList: [{ otaFlg }] }] },
    };
    expect(await TestBed.inject(FirmwareMark).isOnOffer()).toBe(isMarked);
    expect(app.sent[1].body).toEqual({ homeIdList: [7, 0] });
  });
});

describe('Credentials and cancellation', () => {
  beforeEach(() => signIn());

  it('leave the user signed in when the alert is closed without its button', async () => {
    app.answers['POST /api/appuser/updatePwd'] = { code: '200' };
    app.secret = 'abc123';
    await TestBed.inject(Credentials).changePassword('abc123', 'new456');
    app.dialogs[0].answer();
    await settle();
    expect(app.sent).toHaveLength(1);
    // The next start must not sign in with it.
    expect(app.secret).toBeUndefined();
  });

  it.each([
    ['is refused', { code: '202' }, 'abc123', 'REGISTER.INPUT_PWD'],
    ['gets no answer', undefined, undefined, 'REVISE_PASSWORD.MAY_BE_CHANGED'],
  ])('forget a remembered password unless its change %s', async (_, reply, remembered, refusal) => {
    storage.set('userLogin', { mobileNum: '13800138000', isReme: true });
    app.secret = 'abc123';
    app.answers['POST /api/appuser/updatePwd'] = reply!;
    const credentials = TestBed.inject(Credentials);
    await credentials.changePassword('wrong1', 'new456');
    await settle();
    expect([app.secret, credentials.refusalOfPassword()]).toEqual([remembered, refusal]);
  });

  it.each([
    ['arrives', { code: '200' }, undefined, undefined],
    ['is refused', { code: '203' }, undefined, 'abc123'],
    ['is lost', undefined, '13800138000', 'abc123'],
    ['is lost together with the look after it', undefined, undefined, 'abc123'],
    ['arrives without an answer', undefined, '13500135000', undefined],
  ])('forget a remembered password once the number has changed: a change that %s', async (...given) => {
    const [, reply, phoneNo, remembered] = given;
    storage.set('userLogin', { mobileNum: '13800138000', isReme: true });
    app.secret = 'abc123';
    app.answers['POST /api/appuser/updateTel'] = reply!;
    if (phoneNo) app.answers[`GET ${USER}`] = { code: '200', data: { userInfo: { phoneNo } } };
    await TestBed.inject(Credentials).changePhone('abc123', '012345', '13500135000');
    await settle();
    expect(app.secret).toBe(remembered);
  });

  it.each([
    [{ flag: '1', data: [{ wb_status_code: '20' }] }, false],
    [{ flag: 1, data: [] }, true],
    [{ flag: 2, data: [{}] }, true],
    [undefined, undefined],
  ])('judge the orders %j', async (orders, isPossible) => {
    app.answers['GET /api/appuser/cancelAccount/checkSafeStatus'] = { code: '200' };
    app.answers['GET /REZIVOR/WxHttpAction.action'] = orders as never;
    expect(await TestBed.inject(Cancellation).isPossible()).toBe(isPossible);
  });
});

describe('The switch of the reminder', () => {
  const rest = () => settle().then(settle).then(settle);
  async function turned(isOn: boolean, reminder = own(ReminderSwitch)) {
    reminder.turn(isOn);
    await rest();
    return reminder;
  }

  it.each([
    ['ios', { location: 'WhenInUse' }, 'LOCATION_MSG'],
    ['ios', { locationServices: false }, 'LOCATION_MSG'],
    ['android', { location: 'Denied' }, 'PERMISSION.NO_GPS_PERMISSION'],
  ] as const)('goes back without a request on %s with %j', async (kind, phone, told) => {
    signIn(kind);
    Object.assign(app.phone, phone);
    const reminder = await turned(true);
    expect([...app.toasts, ...app.dialogs.map(({ message }) => message)]).toEqual([told]);
    expect([reminder.isleaveMode(), app.sent]).toEqual([false, []]);
  });

  it('goes on by itself, once, when the user comes back with the location services on', async () => {
    signIn();
    app.phone.locationServices = false;
    const reminder = await turned(true);
    expect([reminder.isleaveMode(), app.dialogs[0].message]).toEqual([false, 'COMMON.CONFIG_MSG']);
    app.phone.locationServices = true;
    for (let returns = 0; returns < 2; returns++) {
      TestBed.inject(EventBus).publish('reception');
      await rest();
    }
    expect([reminder.isleaveMode(), puts()]).toEqual([true, [{ leaveMode: '1' }, { leaveMode: '1' }]]);
    const user = { ...loginResult.user, leaveMode: '1' };
    expect([app.stored('userinfo'), app.stored('logininfo')]).toEqual([user, { ...loginResult, user }]);
  });

  it('tells the service when the permission is found missing elsewhere', async () => {
    signIn();
    const reminder = await turned(true);
    TestBed.inject(EventBus).publish('leaveModeChange');
    await rest();
    expect([reminder.isleaveMode(), app.stored('leaveMode'), puts().at(-1)]).toEqual([
      false,
      '0',
      { leaveMode: '0' },
    ]);
  });

  it('goes back when its request is lost', async () => {
    signIn();
    app.answers = {};
    expect((await turned(true)).isleaveMode()).toBe(false);
    expect(puts()).toEqual([{ leaveMode: '1' }]);
  });

  it.each([
    ['without a home', () => storage.set('homeList', [])],
    ['in the demonstration', () => (StaticVariable.isShowModel = true)],
  ])('only moves %s', async (_, prepare) => {
    signIn();
    app.answers['PUT assets/data/checkPwd.json'] = { code: '200' };
    prepare();
    expect([(await turned(true)).isleaveMode(), app.stored('leaveMode'), puts()]).toEqual([true, null, []]);
    expect(app.reminder.leaveMode).not.toHaveBeenCalled();
  });
});
