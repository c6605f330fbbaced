import { openPage } from '../../../testing/open-page';
import { SessionFixture } from '../../../testing/session-fixture';
import { WeixinValidatePhonePage } from './weixin-validate-phone.page';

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
    const inputs = { appleUser: 'A', identityToken: 'T', authorizationCode: 'Z' };
    const page = await openPage(WeixinValidatePhonePage, { ...inputs, isAppleLogin: '1', type: 'setting' });
    await page.type('REGISTER.MOBINUM', '13800138000');
    await page.press('FORGET_PWD.VALIDATECODE');
    fixture.dialogs[0].answer('right');
    await page.type('REGISTER_VALIDATECODE.INPUT_CODE', '012345');
    localStorage.setItem('agreement', '"1"');
    page.element.querySelector<HTMLInputElement>('input[type=checkbox]')!.click();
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
});
