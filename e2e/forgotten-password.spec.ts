/*
 * Walks through resetting a forgotten password, from the phone number and the code to the new
 * password, and checks what is sent at each step. Every test begins on the first of these pages,
 * with the browser's clock installed before the app starts so that the countdown for a new code
 * can be moved on. The code itself is read from or planted in the cloud's state, as no message is
 * ever received.
 */
import { expect, test } from './app.ts';

test.beforeEach(async ({ app, page }) => {
  await page.clock.install();
  await app.start();
  await page.getByRole('button', { name: '忘记密码' }).click();
  await expect(page.locator('page-login')).toBeHidden();
});

test('a new password takes the place of a forgotten one', async ({ cloud, page }) => {
  // Compared with the state at the end: the reset may leave neither code nor password in the
  // browser.
  const stored = await page.evaluate(() => JSON.stringify(localStorage));
  await page.getByRole('textbox', { name: '请输入手机号' }).fill('13800138000');
  await page.getByRole('button', { name: '发送验证码' }).click();
  // Accepts 50 to 59 seconds, as the countdown goes on while the test looks.
  await expect(page.getByRole('button', { name: /^5\d秒$/ })).toBeDisabled();
  // The cloud must have made its own code first, or that one would overwrite the code planted
  // below.
  await expect.poll(() => cloud.state.smsCodes['13800138000']).toBeTruthy();
  // A code is a text: it may begin with 0.
  cloud.state.smsCodes['13800138000'] = '012345';

  await page.getByRole('textbox', { name: '请输入验证码' }).fill('01234');
  await page.getByRole('button', { name: '下一步' }).click();
  await expect(page.getByText('验证码格式不正确')).toBeVisible();
  // Seven digits typed, six sent: the field cuts off the last one. The single body below also
  // shows that the five digits before were never sent.
  await page.getByRole('textbox', { name: '请输入验证码' }).fill('0123456');
  await page.getByRole('button', { name: '下一步' }).click();
  await expect(page.getByRole('heading', { name: '重设密码' })).toBeVisible();
  const proof = { phoneNo: '13800138000', verifyCode: '012345' };
  expect(cloud.bodies('POST', '/resetPwd/checkCode')).toEqual([proof]);

  const password = page.getByRole('textbox', { name: '请输入新密码' });
  const again = page.getByRole('textbox', { name: '请再次输入新密码' });
  const finish = page.getByRole('button', { name: '提 交' });
  const badPassword = page.getByText('请输入6-16位含字母和数字组合的密码');
  await password.fill('abcdef');
  await finish.click();
  await expect(badPassword).toBeVisible();
  await password.fill('new123');
  // Differs in case alone, which must count as a different password.
  await again.fill('NEW123');
  await finish.click();
  await expect(page.getByText('两次输入密码不一致，请重试')).toBeVisible();
  await expect(badPassword).toBeHidden();
  expect(cloud.sent('POST', '/resetPwd')).toHaveLength(0);

  await again.fill('new123');
  await finish.click();
  await expect(page.getByText('密码修改成功')).toBeVisible();
  await expect(page.getByRole('button', { name: '登录', exact: true })).toBeVisible();
  await expect(page.locator('page-reset-pwd, page-forget-pwd-code')).toHaveCount(0);
  // The code is sent again with the password, as the cloud has to check both requests by
  // themselves.
  expect(cloud.bodies('POST', '/resetPwd')).toEqual([{ ...proof, password: 'new123' }]);
  expect(await page.evaluate(() => JSON.stringify(localStorage))).toBe(stored);
});

test('a late reply to the new password closes no other page', async ({ cloud, page }) => {
  cloud.state.smsCodes['13800138000'] = '012345';
  let letThrough!: () => void;
  const held = new Promise<void>((resolve) => (letThrough = resolve));
  // The pattern ends with resetPwd, so the check of the code, whose path goes on after it, is not
  // held.
  await page.route('**/resetPwd', (route) => held.then(() => route.continue()));
  await page.getByRole('textbox', { name: '请输入手机号' }).fill('13800138000');
  await page.getByRole('textbox', { name: '请输入验证码' }).fill('012345');
  await page.getByRole('button', { name: '下一步' }).click();
  await page.getByRole('textbox', { name: '请输入新密码' }).fill('new123');
  await page.getByRole('textbox', { name: '请再次输入新密码' }).fill('new123');
  await page.getByRole('button', { name: '提 交' }).click();
  for (const left of ['page-reset-pwd', 'page-forget-pwd-code']) {
    // As the back key does, which the loading indicator does not keep off.
    await page.locator(left).getByLabel('返回').dispatchEvent('click');
    await expect(page.locator(left)).toHaveCount(0);
  }
  // Another part of the app is now open, which the late reply could close if it still went back a
  // page.
  await page.getByRole('button', { name: '功能体验' }).click();
  await expect(page.locator('page-login')).toBeHidden();

  letThrough();
  await expect(page.getByText('密码修改成功')).toBeVisible();
  // Waits until the message has gone too, so that whatever follows it has had its chance to do
  // harm.
  await expect(page.getByText('密码修改成功')).toBeHidden();
  await expect(page.getByRole('button', { name: '首页' })).toBeVisible();
});

test('whoever gets no code may ask again at once', async ({ cloud, page }) => {
  const phone = page.getByRole('textbox', { name: '请输入手机号' });
  const resend = page.getByRole('button', { name: '重新发送' });
  // Eleven digits, but no mobile number: the page refuses it without asking the cloud.
  await phone.fill('12345678901');
  await page.getByRole('button', { name: '发送验证码' }).click();
  await expect(page.getByText('请输入正确的手机号码')).toBeVisible();
  expect(cloud.sent('POST', '/resetPwd/getVerifyCode')).toHaveLength(0);

  // Nobody has this number.
  await phone.fill('13400134000');
  await page.getByRole('button', { name: '发送验证码' }).click();
  await expect.poll(() => cloud.sent('POST', '/resetPwd/getVerifyCode')).toHaveLength(1);
  // Runs the timers of little more than a second. The button is free again long before a full
  // countdown would have ended.
  await page.clock.runFor(1100);
  await expect(resend).toBeEnabled();
  await expect(page.getByText('用户不存在')).toBeVisible();

  cloud.answer('POST /resetPwd/getVerifyCode', { status: 500 });
  await resend.click();
  await expect.poll(() => cloud.sent('POST', '/resetPwd/getVerifyCode')).toHaveLength(2);
  await expect(resend).toBeEnabled();

  // The button loses this name at the tap, which shows that it works again after the server error.
  await resend.click();
  await expect(resend).toBeHidden();
});

test('a refused or lost check leaves everything as typed', async ({ cloud, page }) => {
  await page.getByRole('textbox', { name: '请输入手机号' }).fill('13800138000');
  // Six digits pass the page's own check, so it is the cloud that refuses them.
  await page.getByRole('textbox', { name: '请输入验证码' }).fill('111111');
  const next = page.getByRole('button', { name: '下一步' });
  await next.click();
  await expect(page.getByText('验证码错误')).toBeVisible();
  // Lasts for the rest of the test, so that a repeated request would be lost as well.
  cloud.answer('POST /resetPwd/checkCode', { drop: true, times: Infinity });
  await next.click();
  await expect(page.getByText('网络连接异常')).toBeVisible();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await expect(page.getByRole('textbox', { name: '请输入验证码' })).toHaveValue('111111');
});
