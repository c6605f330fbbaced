/*
 * Drives registration through the real pages and judges it from two sides: what the screen shows,
 * and what the cloud object was sent or now holds. Each test starts the app at the sign-in page,
 * from which the register button, WeChat or Apple leads to a form with a phone number and a code.
 * Tests change the cloud's state or queue an answer before the tap that needs it, because a tap
 * sends its request at once. The request log it keeps is what proves that a refused form sent
 * nothing and that a password went nowhere else.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app.ts';
import { acceptTerms, button, told } from './screen.ts';
import { letTimePass } from './time.ts';

/**
 * These look through the whole page, not one form, so the same helpers serve registration, WeChat
 * binding and the Apple form. A strict locator fails on two matches, which is why the tests wait
 * for the page they come from to be hidden before filling anything in.
 */
const phoneField = (page: Page) => page.getByRole('textbox', { name: '请输入手机号码' });
const codeField = (page: Page) => page.getByRole('textbox', { name: '请输入验证码' });
const passwordField = (page: Page) => page.getByRole('textbox', { name: '请输入密码' });
const repetition = (page: Page) => page.getByRole('textbox', { name: '确认密码' });

/**
 * Expects the sign-in page to be open and leaves a complete form that is not yet sent. It asks for
 * no code by message, so the cloud refuses verifyCode unless the test puts the same code into
 * smsCodes before tapping register.
 */
async function fillForm(page: Page, verifyCode: string) {
  await button(page, '用户注册').click();
  await expect(page.locator('page-login')).toBeHidden();
  await phoneField(page).fill('13500135000');
  await codeField(page).fill(verifyCode);
  await passwordField(page).fill('abc123');
  await repetition(page).fill('abc123');
  await acceptTerms(page);
}

test('a new user registers, is signed in and gives a first profile', async ({ app, cloud, page }) => {
  // A version of its own, so that the 4 in the request below can only come from the terms the
  // cloud delivered.
  cloud.state.policies[1].version = 4;
  // The image cannot load, so its handler would set wasRun if the terms were put into the page as
  // they come. The end of the registration checks that the key is absent.
  cloud.state.policies[1].content += '<img src="x" onerror="window.wasRun = true">';
  // An earlier run was ended while it had the terms open.
  await app.start({ phone: 'android', stored: { agreement: '1' } });
  await button(page, '用户注册').click();
  await expect(page.locator('page-login')).toBeHidden();
  await phoneField(page).fill('13500135000');
  await button(page, '发送验证码').click();
  // The click returns before the request has arrived. Writing the known code too early would let
  // the cloud replace it with one of its own.
  await expect.poll(() => cloud.state.smsCodes['13500135000']).toBeTruthy();
  cloud.state.smsCodes['13500135000'] = '012345';

  // The first thing that is missing is said, one after the other.
  const register = button(page, '注册');
  // One digit short. The codes here begin with a zero, which would be lost if the app ever turned
  // them into numbers.
  await codeField(page).fill('01234');
  await register.click();
  await expect(page.getByText('验证码格式不正确')).toBeVisible();
  await codeField(page).fill('012345');
  await passwordField(page).fill('abcdef');
  await register.click();
  await expect(page.getByText('请输入6-16位含字母和数字组合的密码')).toBeVisible();
  await passwordField(page).fill('abc&12');
  await passwordField(page).fill('abc123');
  // Differs from the password in case alone, so the comparison has to respect case.
  await repetition(page).fill('ABC123');
  await register.click();
  await expect(page.getByText('两次输入密码不一致，请重试')).toBeVisible();
  await repetition(page).fill('abc123');
  await register.click();
  await expect(page.getByText('请您阅读并同意条款')).toBeVisible();
  // Ticking the box without having read the terms leaves it empty, and the agreement stored by the
  // earlier run does not count either.
  await page.getByRole('checkbox').click();
  await expect(page.getByText('请先阅读软件使用条款')).toBeVisible();
  await expect(page.getByRole('checkbox')).not.toBeChecked();
  await acceptTerms(page);
  // Checked after all the refusals at once: wrong code, weak password, different repetition and
  // missing consent were each caught before anything was sent.
  expect(cloud.sent('POST', '/register')).toHaveLength(0);

  await register.click();
  await expect(page.getByRole('heading', { name: '售后服务信息' })).toBeVisible();
  const account = { password: 'abc123', phoneNo: '13500135000', verifyCode: '012345', policyVersion: 4 };
  // Comparing the whole list also shows that the form went out once, and without the repeated
  // password.
  expect(cloud.bodies('POST', '/register')).toEqual([account]);
  expect(cloud.sent('GET', '/login')).toHaveLength(1);
  // The number is remembered for the next sign-in, but the password is stored empty. The check
  // after it looks through the entire local storage and the phone's log, in case the password
  // slipped in under some other key.
  const form = { mobileNum: '13500135000', pwd: '', isReme: false, autoLogin: false };
  expect(await app.stored('userLogin')).toEqual(form);
  expect(await page.evaluate(() => JSON.stringify([localStorage, window.phone!.log]))).not.toContain(
    'abc123',
  );
  expect(await page.evaluate(() => 'wasRun' in window)).toBe(false);

  const confirm = button(page, '确认');
  const wrongName = page.getByText('请输入正确的姓名');
  await confirm.click();
  await expect(wrongName).toBeVisible();
  await page.getByRole('textbox', { name: '请输入姓名' }).fill('林知夏');
  // The message goes away through typing alone; confirm has not been tapped again.
  await expect(wrongName).toBeHidden();
  // The space in the middle is what gets this nickname refused.
  await page.getByRole('textbox', { name: '请输入昵称' }).fill('知 夏');
  await page.getByRole('radio', { name: '女士' }).click();
  await confirm.click();
  await expect(page.getByText('不支持输入特殊符号')).toBeVisible();
  await page.getByRole('textbox', { name: '请输入昵称' }).fill('知夏');
  await confirm.click();
  await expect(page.locator('page-perfect-information')).toBeHidden();
  // Filtering the whole log by PUT shows that the two refused attempts sent no profile.
  const saved = cloud.requests.filter(({ method }) => method === 'PUT').map(({ body }) => body);
  expect(saved).toEqual([{ realName: '林知夏', sex: '2', userName: '知夏' }]);
  expect(await app.stored('logininfo')).toMatchObject({ user: { sex: '2' } });

  await button(page, '跳过此步骤').click();
  await expect(button(page, '首页')).toBeVisible();
  await expect(page.locator('page-register, page-perfect-information')).toHaveCount(0);
});

test('a registration that is refused or lost can be sent again', async ({ app, cloud, page }) => {
  await app.start();
  // This code was never put into smsCodes, so the first attempt is refused by the cloud and not by
  // the form.
  await fillForm(page, '111111');
  await button(page, '注册').click();
  await expect(page.getByText('验证码错误')).toBeVisible();

  // Without a limit on the times, a repeated request of the app could get through and hide the
  // failure.
  cloud.answer('POST /register', { drop: true, times: Infinity });
  await button(page, '注册').click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await expect(codeField(page)).toHaveValue('111111');

  // The account is there, but signing in fails: the sign-in page takes over.
  cloud.answer('POST /register', { code: '200', message: '注册成功', times: Infinity });
  // Registration succeeds from here on, so this failure can only concern the sign-in that follows
  // it.
  cloud.answer('GET /login', { code: '500', message: '请稍后登录' });
  await button(page, '注册').click();
  await expect(page.getByText('请稍后登录')).toBeVisible();
  await expect(button(page, '登录')).toBeVisible();

  // Whoever comes back has to open the terms again.
  await button(page, '用户注册').click();
  await page.getByRole('checkbox', { name: '软件使用条款' }).click();
  await expect(page.getByText('请先阅读软件使用条款')).toBeVisible();
});

test('whoever gets no answer to a registration is brought in by the next tap', async ({
  app,
  cloud,
  page,
}) => {
  await app.start({ phone: 'android' });
  await fillForm(page, '012345');
  // Has to be in place before the tap, since the form was filled in without asking for a code.
  cloud.state.smsCodes['13500135000'] = '012345';
  // The request arrives and the account is made, but the app does not learn of it. With the
  // sign-in dropped as well, it cannot find out by itself either.
  cloud.answer('POST /register', { dropAnswer: true });
  cloud.answer('GET /login', { drop: true });
  await button(page, '注册').click();
  await button(page, '确定').click();

  // Somebody else has this number. No password is tried on their account.
  await phoneField(page).fill('13900139000');
  await button(page, '注册').click();
  await told(page, '手机号已注册');
  // The one sign-in is the dropped one for the first number. Being told that the second number is
  // taken led to no further attempt.
  expect(cloud.sent('GET', '/login').map(({ query }) => query['phoneNo'])).toEqual(['13500135000']);

  await phoneField(page).fill('13500135000');
  await button(page, '注册').click();
  await expect(page.getByRole('heading', { name: '售后服务信息' })).toBeVisible();
  expect(await page.evaluate(() => JSON.stringify(window.phone!.log))).not.toContain('abc123');
});

test('a new user is signed in on a slow line, too', async ({ app, cloud, page }) => {
  // The clock must be replaced before the app starts, or timers set during the start would run on
  // real time.
  await page.clock.install();
  await app.start();
  await fillForm(page, '012345');
  cloud.state.smsCodes['13500135000'] = '012345';
  cloud.answer('GET /login', { answerDelay: 20_000 });
  await button(page, '注册').click();
  // Time may move only once the request is at the cloud. Moved earlier, the 20 seconds would be
  // over before the delayed answer began to wait.
  await expect.poll(() => cloud.sent('GET', '/login')).toHaveLength(1);
  await letTimePass(20_000, cloud, page);
  await expect(page.getByRole('heading', { name: '售后服务信息' })).toBeVisible();
});

test('an unknown WeChat identity is bound to the account of a phone number', async ({ app, cloud, page }) => {
  await page.clock.install();
  const stored = { registrationID: 'R1' };
  await app.start({ phone: 'android', phoneIs: { weChatCodes: ['C'], registrationIds: ['R1'] }, stored });
  await button(page, '微信登录').click();
  await expect(page.getByRole('heading', { name: '绑定手机号' })).toBeVisible();
  await expect(page.locator('page-login')).toBeHidden();

  await phoneField(page).fill('13900139000');
  await button(page, '发送验证码').click();
  // The question below contains the same words, so without the exact match two elements would fit
  // and the locator would fail.
  await expect(page.getByText('手机号已注册', { exact: true })).toBeVisible();
  await expect(page.getByText('您的手机号已注册,')).toContainText('确认发送验证码,继续绑定微信?');
  await button(page, '取消').click();
  expect(cloud.sent('POST', '/weixin/getBindCode')).toHaveLength(0);
  await button(page, '发送验证码').click();
  await button(page, '确认').click();
  await expect(button(page, '绑定微信')).toBeVisible();
  await expect(page.getByRole('button', { name: /^\d+秒$/ })).toBeDisabled();
  // The number already has an account with a password, so binding asks for none.
  await expect(passwordField(page)).toBeHidden();

  await codeField(page).fill('000000');
  await acceptTerms(page);
  await button(page, '绑定微信').click();
  await expect(page.getByText('验证码错误')).toBeVisible();
  const verifyCode = cloud.state.smsCodes['13900139000'];
  await codeField(page).fill(verifyCode);
  await button(page, '绑定微信').click();
  await expect(page.getByText('微信绑定成功')).toBeVisible();
  await expect(page.getByRole('heading', { name: '售后服务信息' })).toBeVisible();

  const [openId, unionId] = ['wechat-C', 'union-wechat-C'];
  // The attempt with the wrong code was sent too, hence the last request.
  expect(cloud.sent('POST', '/weixinBind').at(-1)!.body).toEqual({
    openId,
    phoneNo: '13900139000',
    verifyCode,
    unionId,
  });
  // Two sign-ins with the same code: the first finds no account, the second follows the binding
  // and adds the openId.
  expect(cloud.sent('GET', '/weixinLogin').map(({ query }) => query)).toEqual([
    { code: 'C', version: '0', jgRegId: 'R1' },
    { code: 'C', openId, version: '0', jgRegId: 'R1' },
  ]);
  expect(await app.stored('loginType')).toBe(1);
});

test('an unknown Apple identity gets an account of its own, never without a password', async ({
  app,
  cloud,
  page,
}) => {
  const identity = { user: 'A', identityToken: 'T', authorizationCode: 'Z' };
  await app.start({ phone: 'ios', phoneIs: { appleIdentity: identity } });
  await button(page, '苹果登录').click();
  await expect(page.locator('page-login')).toBeHidden();
  await phoneField(page).fill('13500135000');
  await codeField(page).fill('111111');
  await acceptTerms(page);
  // Everything but the password is filled in, so the message that follows can only be about that.
  await button(page, '确定').click();
  await expect(page.getByText('请输入6-16位含字母和数字组合的密码')).toBeVisible();
  expect(cloud.sent('POST', '/register')).toHaveLength(0);

  await button(page, '发送验证码').click();
  // The running countdown tells that the code was sent, so it can be read from the cloud's state
  // next.
  await expect(page.getByRole('button', { name: /^\d+秒$/ })).toBeDisabled();
  const verifyCode = cloud.state.smsCodes['13500135000'];
  await codeField(page).fill(verifyCode);
  await passwordField(page).fill('abc123');
  await repetition(page).fill('abc123');
  await button(page, '确定').click();
  await expect(page.getByRole('button', { name: '首页' })).toBeVisible();
  // The identity travels with the registration itself. The one entry also shows that the attempt
  // without a password left no trace.
  expect(cloud.bodies('POST', '/register')).toEqual([
    {
      password: 'abc123',
      phoneNo: '13500135000',
      verifyCode,
      appleId: 'A',
      identityToken: 'T',
      authorizationCode: 'Z',
      policyVersion: 0,
    },
  ]);
});
