import { TestBed } from '@angular/core/testing';
import { PageStack } from '../../../core/navigation/page-stack';
import { SignInRequests } from '../../../services/session/sign-in-requests';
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

  it.each([
    ['refused', { code: '500', message: 'later' }, false, ['LoginPage']],
    ['lost', undefined, false, ['LoginPage']],
    ['lost after another way in was taken', undefined, true, ['LoginPage', 'RegisterValidateCodePage']],
  ])('leads to the sign-in page when the sign-in is %s', async (_, reply, isOvertaken, openPages) => {
    const fixture = new SessionFixture();
    fixture.pages.push({ name: 'RegisterValidateCodePage' });
    let answer!: (reply?: unknown) => void;
    fixture.answers = {
      'POST /register': { code: '200' },
      'GET /login': new Promise<never>((resolve) => (answer = resolve as never)),
    };
    const page = await openPage(RegisterValidateCodePage, { user });
    await page.type('REGISTER_VALIDATECODE.INPUT_CODE', '012345');
    await page.press('REGISTER_VALIDATECODE.SUBMIT');
    if (isOvertaken) TestBed.inject(SignInRequests).begin();
    answer(reply);
    await settle();
    expect(fixture.openPages).toEqual(openPages);
  });

  it.each([
    ['their own account', { code: '200', data: loginResult }, [], 'TiroHomePage'],
    ["somebody else's", { code: '202' }, ['there already'], 'RegisterValidateCodePage'],
  ])('tells a user who got no answer by the password whether this is %s', async (_, login, toasts, top) => {
    const fixture = new SessionFixture();
    fixture.pages.push({ name: 'RegisterValidateCodePage' });
    const page = await openPage(RegisterValidateCodePage, { user });
    await page.type('REGISTER_VALIDATECODE.INPUT_CODE', '012345');
    await page.press('REGISTER_VALIDATECODE.SUBMIT');
    fixture.answers = { 'POST /register': { code: '202', message: 'there already' }, 'GET /login': login };
    await page.press('REGISTER_VALIDATECODE.SUBMIT');
    await settle();
    expect(fixture.toasts).toEqual(toasts);
    expect(fixture.openPages.at(-1)).toBe(top);
  });

  it("tries no other password on somebody else's account", async () => {
    const fixture = new SessionFixture();
    fixture.answers = { 'GET /login': { code: '202' } };
    for (const pwd of ['abc&123', 'abc&123', 'def&456']) {
      const page = await openPage(RegisterValidateCodePage, { user: { ...user, pwd } });
      await page.type('REGISTER_VALIDATECODE.INPUT_CODE', '012345');
      await page.press('REGISTER_VALIDATECODE.SUBMIT');
      await settle();
    }
    const sent = fixture.sent.map(({ request }) => request.split('?')[0]);
    expect(sent).toEqual(['POST /register', 'GET /login', 'POST /register', 'POST /register']);
  });

  it('does not look for the account of a user who has left, and may have signed in to it', async () => {
    const fixture = new SessionFixture();
    let answer!: () => void;
    fixture.answers = { 'POST /register': new Promise<never>((resolve) => (answer = resolve as never)) };
    const page = await openPage(RegisterValidateCodePage, { user });
    await page.type('REGISTER_VALIDATECODE.INPUT_CODE', '012345');
    await page.press('REGISTER_VALIDATECODE.SUBMIT');
    vi.spyOn(TestBed.inject(PageStack), 'isOnTop').mockReturnValue(false);
    answer();
    await settle();
    expect(fixture.sent.map(({ request }) => request)).toEqual(['POST /register']);
  });
});
