import { TestBed } from '@angular/core/testing';
import { SignInRequests } from '../../../services/session/sign-in-requests';
import { openPage } from '../../../testing/open-page';
import { SessionFixture, settle } from '../../../testing/session-fixture';
import { WeixinValidatePhonePage } from './weixin-validate-phone.page';

const identity = { appleUser: 'A', identityToken: 'T', authorizationCode: 'Z' };

function acceptTerms(page: HTMLElement): void {
  localStorage.setItem('agreement', '"1"');
  page.querySelector<HTMLInputElement>('input[type=checkbox]')!.click();
}

describe('WeixinValidatePhonePage', () => {
  it('goes back to the account that asked for the link, without signing in', async () => {
    const fixture = new SessionFixture();
    fixture.pages.push({ name: 'TiroHomePage' }, { name: 'WeixinValidatePhonePage' });
    fixture.answers = {
      'GET /policies/1/0': { code: '201' },
      'POST /register/getRegCode': { code: '201', message: 'known' },
      'POST /apple/getBindCode': { code: '200' },
      'POST /appleBind': { code: '200' },
    };
    const page = await openPage(WeixinValidatePhonePage, { ...identity, isAppleLogin: '1', type: 'setting' });
    await page.type('REGISTER.MOBINUM', '13800138000');
    await page.press('FORGET_PWD.VALIDATECODE');
    fixture.dialogs[0].answer('right');
    await page.type('REGISTER_VALIDATECODE.INPUT_CODE', '012345');
    acceptTerms(page.element);
    await page.press('REGISTER.BIND_APPLE');

    expect(fixture.toasts).toEqual(['known', 'LOGIN.APPLE_LINE_SUC']);
    expect(fixture.sent.at(-1)).toEqual({
      request: 'POST /appleBind',
      body: {
        phoneNo: '13800138000',
        verifyCode: '012345',
        appleId: 'A',
        identityToken: 'T',
        authorizationCode: 'Z',
      },
    });
    expect(fixture.openPages).toEqual(['LoginPage', 'TiroHomePage']);
  });

  it.each([
    ['lost', undefined, false, 'LoginPage'],
    ['refused', { code: '500' }, false, 'LoginPage'],
    ['answered with an identity that nobody has', { code: '220' }, false, 'WeixinValidatePhonePage'],
    ['lost after another way in was taken', undefined, true, 'WeixinValidatePhonePage'],
  ])('shows a new user the right page when the sign-in is %s', async (_, reply, isOvertaken, top) => {
    const fixture = new SessionFixture();
    fixture.pages.push({ name: 'WeixinValidatePhonePage' });
    let answer!: (reply?: unknown) => void;
    fixture.answers = {
      'POST /register': { code: '200' },
      'GET /appleLogin': new Promise<never>((resolve) => (answer = resolve as never)),
    };
    const page = await openPage(WeixinValidatePhonePage, { ...identity, isAppleLogin: '1' });
    await page.type('REGISTER.MOBINUM', '13500135000');
    await page.type('REGISTER_VALIDATECODE.INPUT_CODE', '012345');
    await page.press('COMMON.CONFIRM');
    await page.type('LOGIN.INPUT_PWD', 'abc123');
    await page.type('MODIFY_LOGIN_PASSWORD.AGAIN_PWD', 'abc123');
    acceptTerms(page.element);
    await page.press('COMMON.CONFIRM');
    if (isOvertaken) TestBed.inject(SignInRequests).begin();
    answer(reply);
    await settle();
    expect(fixture.openPages.at(-1)).toBe(top);
  });
});
