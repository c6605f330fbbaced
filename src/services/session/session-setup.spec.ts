/*
 * Runs SessionSetup by its different roads and checks what a sign-in leaves in storage, in the
 * static variables and on the fixture's phone. Storage is filled with an earlier user's data
 * first, so that kept, replaced and removed values can be told apart. What run writes itself can
 * be read at once; the push client and the remembered password need settle() first. The leave-home
 * reminder may also wait until the shell has opened.
 */
import { TestBed } from '@angular/core/testing';
import type { LoginResult } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { SessionFixture, loginResult, settle } from '../../testing/session-fixture';
import { SessionSetup, type SignInRoad } from './session-setup';
import { Shell } from './shell';

describe('SessionSetup', () => {
  let fixture: SessionFixture;
  beforeEach(() => void (fixture = new SessionFixture()));

  const form = { mobileNum: '13900139000', pwd: 'abc123', isReme: true };
  // The form of an earlier user. Roads that keep nothing of the page's form must leave it as it
  // is.
  const before = { mobileNum: '13700137000', pwd: '', isReme: true, autoLogin: true };
  const remembered = { mobileNum: '13900139000', pwd: '', isReme: true, autoLogin: true };
  // Binding and the code step keep only the number, so the marks for remembering and automatic
  // sign-in vanish from the stored form.
  const phoneOnly = { mobileNum: '13900139000', pwd: '' };
  const newUser = { mobileNum: '13900139000', pwd: '', isReme: false, autoLogin: false };

  // Null as the sign-in type means that the road stores none. The roads at start drop only iuList,
  // so plcList outlives them, while those after a binding, a registration or the code step drop
  // neither.
  it.each<[SignInRoad, object, string | undefined, number | null, string[]]>([
    // road, the form it leaves, the remembered password, how the next start signs in, caches that stay
    ['password', remembered, 'abc123', 0, []],
    ['weChat', remembered, undefined, 1, []],
    ['apple', remembered, undefined, 2, []],
    ['passwordAtStart', before, 'before1', 0, ['plcList']],
    ['weChatAtStart', before, 'before1', 1, ['plcList']],
    ['weChatAfterBinding', phoneOnly, undefined, 1, ['iuList', 'plcList']],
    ['appleAfterBinding', phoneOnly, undefined, 2, ['iuList', 'plcList']],
    ['passwordAfterRegistration', newUser, undefined, null, ['iuList', 'plcList']],
    ['weChatAtRegistration', before, 'before1', 1, ['plcList']],
    ['passwordAfterCodeStep', phoneOnly, undefined, null, ['iuList', 'plcList']],
  ])('%s', async (road, userLogin, secret, loginType, caches) => {
    fixture.secret = 'before1';
    localStorage.setItem('userLogin', JSON.stringify(before));
    for (const cache of ['iuList', 'plcList']) localStorage.setItem(cache, '[1]');
    // Starts as true so that the reset at the beginning of a session shows.
    StaticVariable.POP_TO_LOGIN = true;
    TestBed.inject(SessionSetup).run(road, loginResult, form);

    await settle();
    expect(fixture.stored('userLogin')).toEqual(userLogin);
    expect(fixture.secret).toBe(secret);
    expect(fixture.stored('loginType')).toBe(loginType);
    expect(['iuList', 'plcList'].filter((cache) => fixture.stored(cache))).toEqual(caches);
    expect(StaticVariable.POP_TO_LOGIN).toBe(false);
    // The password may be remembered as the fixture's secret, but no entry of localStorage may
    // hold it.
    expect(JSON.stringify({ ...localStorage })).not.toContain('abc123');
  });

  // With neither a page form nor a stored one, the form is built from the phone number in the
  // reply. Its presence marks the user, though nothing is to be remembered.
  it('marks a user who came by WeChat on a new phone as signed in', async () => {
    TestBed.inject(SessionSetup).run('weChatAtRegistration', loginResult);
    const form = { mobileNum: '13800138000', pwd: '', isReme: false, autoLogin: false };
    expect(fixture.stored('userLogin')).toEqual(form);
  });

  // The reply belongs to user 5. A stored id of 4 therefore clears what the last user left, while
  // 5 keeps it. The login info is there in both rows because run writes it again after the
  // clearing.
  it.each([
    ['of somebody else', 4, ['logininfo', 'userLogin']],
    ['of the same user', 5, ['userinfo', 'userAvatar', 'boxList', 'logininfo', 'userLogin']],
  ])('finds what an ended session has left %s', (_, userId, keysLeft) => {
    const left = { userId, userinfo: {}, userAvatar: 'x', boxList: [1], logininfo: {}, userLogin: before };
    for (const [key, value] of Object.entries(left)) localStorage.setItem(key, JSON.stringify(value));
    TestBed.inject(SessionSetup).run('passwordAtStart', loginResult);
    // The user id is left out because run stores it whoever was there before.
    expect(Object.keys(left).filter((key) => key !== 'userId' && fixture.stored(key))).toEqual(keysLeft);
  });

  // The first home has the id 0, which a plain truth check would take for no home at all.
  const two = [
    { homeId: 0, homeName: '乙' },
    { homeId: 12, homeName: '甲' },
  ];
  // An empty default and 0 both become 0 as numbers and fall back to the first home in the list. A
  // default of 12 with an empty list does not count on this road, so no home is chosen.
  it.each([
    ['the default home', 12, two, 12],
    ['the first home without a default', '' as const, two, 0],
    ['the first home when 0 means no default', 0, [two[1]], 12],
    ['none for a user without homes', 12, [], ''],
  ])('opens with %s', async (_, defaultHomeId, homeList, expected) => {
    // A home left over from earlier must be replaced, or removed when the new user has none.
    localStorage.setItem('currentHomeId', '99');
    const user = { ...loginResult.user, defaultHomeId };
    TestBed.inject(SessionSetup).run('password', { user, homeList }, form);
    expect(StaticVariable.currentHomeId).toBe(expected);
    expect(fixture.stored('currentHomeId')).toBe(expected === '' ? null : expected);
    await settle();
    expect(fixture.phone.tags).toEqual(homeList.map(({ homeId }) => String(homeId)));
  });

  // Both replies name 12 as the default home but list no homes. Only the code step trusts that
  // default, so the password road ends without a home.
  it.each<[SignInRoad, number | '']>([
    ['password', ''],
    ['passwordAfterCodeStep', 12],
  ])('does without homes and phone number in the reply: %s', async (road, homeId) => {
    const user = { ...loginResult.user, defaultHomeId: 12, phoneNo: null };
    // An alias is already set, so the empty one at the end proves that a missing number replaces
    // it.
    fixture.phone.alias = '13700137000';
    TestBed.inject(SessionSetup).run(road, { user, homeList: null } as never, form);
    await settle();
    expect([StaticVariable.currentHomeId, fixture.stored('homeList'), fixture.phone.alias]).toEqual([
      homeId,
      [],
      '',
    ]);
  });

  // The wish can stand with the user or with a home, and the road decides which of the two counts.
  describe('reminds of running units after leaving home', () => {
    const user = { ...loginResult.user, leaveMode: '1' };
    const byUser = { ...loginResult, user };
    const byHome = { ...loginResult, homeList: [{ homeId: 12, homeName: '甲', leaveMode: '1' }] };

    // The password road looks only at the user, so a home with the mode set starts nothing. After
    // a registration the homes count and the phone is not asked, which is why a denied position
    // still lets the reminder start.
    it.each<[string, SignInRoad, LoginResult, object, boolean]>([
      ['the user who wants it', 'password', byUser, {}, true],
      ['nobody who did not ask', 'password', byHome, {}, false],
      ['nobody whose phone hides the position', 'password', byUser, { location: 'Denied' }, false],
      ['nobody whose location services are off', 'password', byUser, { locationServices: false }, false],
      ['a bound user with such a home', 'weChatAfterBinding', byHome, {}, true],
      [
        'a new user with such a home, unasked',
        'passwordAfterRegistration',
        byHome,
        { location: 'Denied' },
        true,
      ],
    ])('%s', async (_, road, result, phone, starts) => {
      Object.assign(fixture.phone, phone);
      localStorage.setItem('token', '"T1"');
      TestBed.inject(SessionSetup).run(road, result, form);
      // On the roads that ask the phone, run only leaves the reminder with the shell, which starts
      // it on opening.
      await TestBed.inject(Shell).enterShell();
      await settle();
      expect(fixture.reminder.leaveMode).toHaveBeenCalledTimes(starts ? 1 : 0);
    });
  });
});
