import { type Page, test as base, expect } from '@playwright/test';
import { samplePassword } from '../cloud/sample/accounts.ts';
import { type Cloud, startCloud } from '../cloud/server.ts';
import { serveApp } from '../scripts/serve-app.ts';
import { findBrowser } from '../scripts/tools.ts';
import type { SimulatedPhone } from '../src/platform/simulated/simulated-phone.ts';

export { expect };

declare global {
  interface Window {
    /** There when the app was started on a phone: `page.evaluate(() => window.phone!.pressBack())`. */
    phone?: SimulatedPhone;
  }
}

interface Start {
  /** Makes the app believe in such a phone. */
  phone?: 'android' | 'ios';
  /** What is different about that phone from the start. */
  phoneIs?: Partial<SimulatedPhone>;
  /** What an earlier run left behind. */
  stored?: Record<string, unknown>;
}

/** What the app asks for by these addresses is answered by the stand-in of the test's own worker. */
const CLOUD_HOSTS = ['localhost:8101', '127.0.0.1:8101'];

/** The app in a browser, as a person sees it. Build it first: `npx ng build`. */
export class App {
  readonly page: Page;
  private readonly address: string;

  constructor(page: Page, address: string) {
    this.page = page;
    this.address = address;
  }

  async start({ phone, phoneIs, stored = {} }: Start = {}) {
    if (phoneIs) await this.page.addInitScript((is) => void (window.phone = is as SimulatedPhone), phoneIs);
    await this.page.addInitScript((values) => {
      if (sessionStorage.getItem('seeded')) return;
      sessionStorage.setItem('seeded', '1');
      for (const [key, value] of Object.entries(values)) localStorage.setItem(key, JSON.stringify(value));
    }, stored);
    await this.page.goto(this.address + (phone ? `?phone=${phone}` : ''));
  }

  /** Starts the app and signs a sample account in by hand, whatever the language. */
  async signIn(phoneNo = '13800138000', start: Start = {}) {
    await this.start(start);
    const fields = this.page.locator('page-login input:not([type=checkbox])');
    await fields.nth(0).fill(phoneNo);
    await fields.nth(1).fill(samplePassword);
    await this.page.locator('page-login .button').first().click();
    await expect(this.page.locator('page-tabs nav')).toBeVisible();
  }

  /** Opens a page that no control leads to, on the stack that shows. Only on a simulated phone. */
  async open(name: string, params?: object, look?: 'dialog' | 'sheet' | 'page') {
    await this.page.evaluate(
      (given) => {
        // No tap has opened it, so none is the first of a double tap.
        window.dispatchEvent(new PointerEvent('pointercancel'));
        return window.phone!.open(...given);
      },
      [name, params, look] as const,
    );
  }

  /** What is stored on the phone under a key. */
  stored(key: string): Promise<unknown> {
    return this.page.evaluate((name) => JSON.parse(localStorage.getItem(name) || 'null'), key);
  }
}

/** Every worker has a cloud service and a served app of its own, so journeys run side by side. */
export const test = base.extend<{ app: App; freshCloud: void }, { cloud: Cloud; address: string }>({
  cloud: [
    async ({}, use) => {
      const cloud = await startCloud({ port: 0 });
      await use(cloud);
      await cloud.close();
    },
    { scope: 'worker' },
  ],
  address: [
    async ({}, use) => {
      const served = await serveApp();
      await use(served.address);
      await served.close();
    },
    { scope: 'worker' },
  ],
  browser: [
    async ({ playwright, cloud }, use) => {
      const rules = CLOUD_HOSTS.map((host) => `MAP ${host} 127.0.0.1:${cloud.port}`).join(',');
      const browser = await playwright.chromium.launch({
        executablePath: findBrowser(),
        args: [`--host-resolver-rules=${rules}`],
      });
      await use(browser);
      await browser.close();
    },
    { scope: 'worker' },
  ],
  freshCloud: [
    async ({ cloud }, use) => {
      cloud.reset();
      await use();
    },
    { auto: true },
  ],
  app: async ({ page, address, cloud }, use) => {
    // A last request of the journey before may have arrived after the reset.
    cloud.requests.length = 0;
    await use(new App(page, address));
  },
});
