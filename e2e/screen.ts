import type { Locator, Page, Request } from '@playwright/test';
import { expect } from './app.ts';

export const button = (within: Page | Locator, name: string | RegExp) =>
  within.getByRole('button', { name, exact: true });
export const field = (page: Page, name: string) => page.getByRole('textbox', { name });
export const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });
export const heading = (page: Page, name: string) =>
  page.getByRole('heading', { name, exact: true, level: 1 });
export const deviceCard = (page: Page, name: string) => page.getByRole('article', { name, exact: true });

/** The newest toast that holds the text. */
export const toast = (page: Page, text: string) => page.locator('ion-toast', { hasText: text }).last();

/** The newest toast that says this and nothing more. */
export const exactToast = (page: Page, text: string) =>
  page.locator('ion-toast').getByText(text, { exact: true }).last();
export const told = (page: Page, text: string) => expect(exactToast(page, text)).toBeVisible();

export const pressBack = (page: Page) => page.evaluate(() => window.phone!.pressBack());

/** Taps something that opens or closes a page, and waits until the page under the finger is out of sight. */
export async function follow(page: Page, ...names: (string | RegExp)[]): Promise<void> {
  for (const name of names) {
    const control = (await button(page, name).elementHandle())!;
    await control.click();
    await control.waitForElementState('hidden');
  }
}

/** Taps one button after the other, each when what the one before has opened or closed is at rest. */
export async function tap(page: Page, ...names: (string | RegExp)[]) {
  for (const name of names) {
    await button(page, name).last().click();
    await expect(page.locator('.ion-page-invisible')).toHaveCount(0);
    await page.waitForFunction(
      () =>
        !document
          .getAnimations()
          .some((one) => one.playState === 'running' && one.effect?.getTiming().iterations === 1),
    );
  }
}

/** Lets the app's time pass until something shows. */
export async function waitFor(page: Page, shown: Locator): Promise<void> {
  await expect(async () => {
    if (!(await shown.isVisible())) await page.clock.fastForward(500);
    await expect(shown).toBeVisible({ timeout: 100 });
  }).toPass({ intervals: [0] });
}

/** With the mouse: a real touch at this edge would be taken by the browser's own way back. */
export async function swipeBack(page: Page): Promise<void> {
  await page.mouse.move(5, 600);
  await page.mouse.down();
  await page.mouse.move(370, 600, { steps: 12 });
  await page.mouse.up();
}

export async function acceptTerms(page: Page) {
  await button(page, '《软件使用条款》').click();
  await expect(page.getByText('欢迎使用本应用')).toBeVisible();
  await button(page, '关闭').click();
  await page.getByRole('checkbox').click();
}

export async function signInAgain(page: Page, phoneNo: string, password: string) {
  await expect(page.locator('page-tabs')).toHaveCount(0);
  await page.getByPlaceholder('请输入手机号').fill(phoneNo);
  await page.getByPlaceholder('请输入密码').fill(password);
  await button(page, '登录').click();
}

/** How long a page may take where many are opened one after the other. */
export const TIME_PER_PAGE = 20_000;

/** Gives a way to wait until the page has all that it asked for, and has drawn it. */
export function watchRequests(page: Page): () => Promise<void> {
  const open = new Set<Request>();
  let asked = 0;
  page.on('request', (request) => (asked++, open.add(request)));
  page.on('requestfinished', (request) => open.delete(request));
  page.on('requestfailed', (request) => open.delete(request));
  const isQuiet = async () => {
    const before = open.size ? -1 : asked;
    const isLoading = await page.evaluate(async () => {
      for (let frame = 0; frame < 4; frame++) await new Promise(requestAnimationFrame);
      return !!document.querySelector('ion-loading, app-reading-mark, .ion-page-invisible');
    });
    return !isLoading && asked === before;
  };
  return () => expect.poll(isQuiet, { timeout: TIME_PER_PAGE, intervals: [30] }).toBe(true);
}
