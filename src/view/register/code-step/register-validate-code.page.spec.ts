import { openPage } from '../../../testing/open-page';
import { SessionFixture, loginResult, settle } from '../../../testing/session-fixture';
import { RegisterValidateCodePage } from './register-validate-code.page';

describe('RegisterValidateCodePage', () => {
  const user = { mobileNum: '13500135000', pwd: 'abc&123', againPwd: 'abc&123' };

  it('asks for a code, registers and signs in', async () => {
    const fixture = new SessionFixture();
    localStorage.setItem('registrationID', '"R1"');
    fixture.answers = {
      'POST /register/getRegCode': { code: '200' },
      'POST /register': { code: '200', message: 'registered' },
      'GET /login': { code: '200', data: loginResult },
    };
    const page = await openPage(RegisterValidateCodePage, { user });
    await page.press('REGISTER_VALIDATECODE.SEND');
    expect(page.element.textContent).toContain('+86 13500135000');

    await page.type('REGISTER_VALIDATECODE.INPUT_CODE', '01234');
    await page.press('REGISTER_VALIDATECODE.SUBMIT');
    await page.type('REGISTER_VALIDATECODE.INPUT_CODE', '012345');
    await page.press('REGISTER_VALIDATECODE.SUBMIT');
    await settle();

    expect(fixture.toasts).toEqual(['COMMON.CODE_FORMAT_ERROR', 'registered']);
    expect(fixture.sent).toEqual([
      { request: 'POST /register/getRegCode', body: { phoneNo: '13500135000' } },
      {
        request: 'POST /register',
        body: { password: 'abc&123', phoneNo: '13500135000', verifyCode: '012345' },
      },
      { request: 'GET /login?phoneNo=13500135000&password=abc%26123&jgRegId=R1&version=0', body: undefined },
    ]);
    expect(fixture.openPages.at(-1)).toBe('TiroHomePage');
    expect(fixture.stored('userLogin')).toEqual({ mobileNum: '13500135000', pwd: '' });
  });
});
