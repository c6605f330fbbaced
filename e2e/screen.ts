import type { Locator, Page } from '@playwright/test';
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
export async function follow(page: Page, name: string | RegExp): Promise<void> {
  const control = (await button(page, name).elementHandle())!;
  await control.click();
  await control.waitForElementState('hidden');
}
