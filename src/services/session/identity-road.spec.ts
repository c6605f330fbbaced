/*
 * Runs the WeChat and Apple sign-ins against a faked phone and service, and checks the requests
 * sent, the notices shown and the page that ends on top. The big table crosses the places with the
 * service's answers; the later tests cover users who leave, refuse, tap twice or have just bound
 * an identity.
 */
import { TestBed } from '@angular/core/testing';
import { IdentityRoad, type IdentityPlace } from './identity-road';
import { SessionFixture, loginResult } from '../../testing/session-fixture';

const WECHAT = 'GET /weixinLogin';
const APPLE = 'GET /appleLogin';
const unknown = { code: '220', data: { openid: 'O', unionid: 'U' } };
const known = { code: '200', data: loginResult };

describe('IdentityRoad', () => {
  let fixture: SessionFixture;
  let road: IdentityRoad;
  beforeEach(() => {
    fixture = new SessionFixture();
    // A queue: each authorisation takes the next code.
    fixture.phone.weChatCodes = ['C'];
    // Stored as JSON, hence the inner quotes; the request carries the bare R1.
    localStorage.setItem('registrationID', '"R1"');
    road = TestBed.inject(IdentityRoad);
  });

  // What the binding page gets for an unknown WeChat identity. At the place "binding" the code is
  // left out because it has been used up, and at "account" the type becomes "setting" and no
  // notice is shown.
  const binding = { isAppleLogin: '0', openId: 'O', unionId: 'U', loginCode: 'C', type: undefined };

  // A known identity at "account" changes nothing, as that place has no set-up of its own. A 404
  // matches none of the handled codes, so this road says nothing about it.
  it.each<[IdentityPlace, string, { code: string }, string[], string, object | undefined]>([
    // where, what WeChat's identity is to the service, the notices, the page on top with its parameters
    ['signIn', 'known', known, ['LOGIN.WEIXIN_SUCCESS'], 'TiroHomePage', undefined],
    ['start', 'known', known, ['LOGIN.WEIXIN_SUCCESS'], 'TiroHomePage', undefined],
    ['binding', 'known', known, ['LOGIN.WEIXIN_SUCCESS'], 'PerfectInformationPage', undefined],
    ['registration', 'known', known, ['LOGIN.WEIXIN_SUCCESS'], 'TiroHomePage', undefined],
    ['account', 'known', known, [], 'LoginPage', undefined],
    ['signIn', 'unknown', unknown, ['LOGIN.WEIXIN_NO_REGISTER'], 'WeixinValidatePhonePage', binding],
    [
      'binding',
      'unknown',
      unknown,
      ['LOGIN.WEIXIN_NO_REGISTER'],
      'WeixinValidatePhonePage',
      { ...binding, loginCode: undefined },
    ],
    ['account', 'unknown', unknown, [], 'WeixinValidatePhonePage', { ...binding, type: 'setting' }],
    ['signIn', 'refused', { code: '400' }, ['COMMON.ERROR_PARAM'], 'LoginPage', undefined],
    ['start', 'refused', { code: '400' }, ['LOGIN.MSG_400'], 'LoginPage', undefined],
    ['signIn', 'not found', { code: '404' }, [], 'LoginPage', undefined],
  ])('%s: %s', async (place, _, reply, toasts, page, params) => {
    fixture.answers = { [WECHAT]: reply };
    await road.useWeChat(place);
    expect(fixture.sent).toEqual([{ request: `${WECHAT}?code=C&version=0&jgRegId=R1` }]);
    expect(fixture.toasts).toEqual(toasts);
    // `toEqual` ignores undefined properties, so pages opened without parameters match too.
    expect(fixture.pages.at(-1)).toEqual({ name: page, params });
  });

  it('opens no binding page for a user who has left the profile meanwhile', async () => {
    fixture.answers = { [WECHAT]: unknown };
    // True until the request has gone out, false when its reply is dealt with, as if the user had
    // left in between.
    await road.useWeChat('account', { isAwaited: () => fixture.sent.length === 0 });
    expect([fixture.sent.length, fixture.openPages]).toEqual([1, ['LoginPage']]);
  });

  it.each([
    ['WeChat is not installed', { weChatInstalled: false }, ['LOGIN.TOAST_01']],
    ['the user refuses', { weChatCodes: [''] }, ['LOGIN.WEIXIN_FAULT']],
  ])('asks the service nothing when %s', async (_, phone, toasts) => {
    Object.assign(fixture.phone, phone);
    await road.useWeChat('signIn');
    expect([fixture.toasts, fixture.sent]).toEqual([toasts, []]);
    // Second half: the same obstacles at the quiet place, where nobody is told. The notices are
    // emptied first so that only new ones count.
    fixture.toasts.length = 0;
    fixture.phone.weChatInstalled = true;
    // The first half may or may not have used up its code, so the queue is filled again with a
    // refusal for both rows.
    fixture.phone.weChatCodes = [''];
    await road.useWeChat('start');
    expect([fixture.toasts, fixture.sent]).toEqual([[], []]);
  });

  it.each(['C1', ''])('goes by the second of two taps, whatever the first brings: "%s"', async (first) => {
    fixture.phone.weChatCodes = [first, 'C2'];
    fixture.answers = { [WECHAT]: known };
    // Both calls begin before either waits, so the first is already outdated when its code or
    // refusal comes. Its code C1 is not sent, and its refusal shows no notice.
    await Promise.all([road.useWeChat('signIn'), road.useWeChat('signIn')]);
    expect(fixture.sent).toHaveLength(1);
    expect(fixture.toasts).toEqual(['LOGIN.WEIXIN_SUCCESS']);
    expect(fixture.openPages).toEqual(['LoginPage', 'TiroHomePage']);
  });

  it('signs in by Apple, or says nothing when the user refuses', async () => {
    fixture.answers = { [APPLE]: known };
    fixture.phone.appleIdentity = { user: 'A', identityToken: 'I', authorizationCode: 'B' };
    // The form asks to remember a typed password, but an Apple sign-in has not proved it, so the
    // secret must stay unset.
    await road.useApple('signIn', { form: { mobileNum: '', pwd: 'abc123', isReme: true } });
    const query = 'appleId=A&version=0&jgRegId=R1&identityToken=I&authorizationCode=B';
    expect(fixture.sent).toEqual([{ request: `${APPLE}?${query}` }]);
    expect(fixture.secret).toBeUndefined();

    fixture.toasts.length = 0;
    fixture.phone.appleIdentity = undefined;
    await road.useApple('signIn');
    // Still the one request from the first half: without an identity the road ends before the
    // service is asked.
    expect([fixture.toasts, fixture.sent.length]).toEqual([[], 1]);
  });

  it('does not send a new user back to the page that has just bound an Apple identity', async () => {
    fixture.answers = { [APPLE]: unknown };
    await road.useApple('binding');
    // The notice is shown, but for Apple at this place `bind` returns before it pushes a page.
    expect([fixture.toasts, fixture.openPages]).toEqual([['LOGIN.APPLE_NO_REGISTER'], ['LoginPage']]);
  });
});
