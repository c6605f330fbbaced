import { type Browser, type CDPSession, type Page, chromium } from '@playwright/test';
import { samplePassword } from '../../cloud/sample/accounts.ts';
import type { Cloud } from '../../cloud/server.ts';
import { needBrowser } from '../tools.ts';

/** The home with 200 devices, and the account it belongs to. */
export const LARGE_HOME = 1005;
const PHONE = '13800138000';
const SLOWED = 4;

export interface Figure {
  name: string;
  value: number;
  /** For a time, this holds on a machine of the usual speed and stretches on a slower one. */
  bound: number;
  unit: 'ms' | 's' | 'kB' | '%';
  /** For a bound that follows the machine already. */
  isFixed?: boolean;
  remark?: string;
}

/** What a file `*.bench.ts` exports as `measure`. It finds the cloud service as at its start. */
export type Measurement = (bench: Bench) => Promise<Figure[]>;

export interface Screen {
  page: Page;
  devtools: CDPSession;
}

export const median = (values: number[]) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)];
export const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/** The median of several runs, one after the other. */
export async function medianOf(rounds: number, run: (round: number) => Promise<number>): Promise<number> {
  const values = [];
  for (let round = 0; round < rounds; round++) values.push(await run(round));
  return median(values);
}

export async function metric({ devtools }: Screen, name: string): Promise<number> {
  const { metrics } = await devtools.send('Performance.getMetrics');
  return metrics.find((one) => one.name === name)?.value ?? 0;
}

/** The milliseconds for which the main thread works while something happens. */
export async function busyWhile(screen: Screen, happening: () => Promise<unknown>): Promise<number> {
  const before = await metric(screen, 'TaskDuration');
  await happening();
  return 1000 * ((await metric(screen, 'TaskDuration')) - before);
}

/** From a tap on one element until the first frame that shows another; both are named by a CSS selector. */
export function fromTapUntil({ page }: Screen, tapped: string, awaited: string): Promise<number> {
  return page.evaluate(
    (selectors) =>
      new Promise<number>((resolve) => {
        const start = performance.now();
        const look = () => {
          const isThere = document.querySelector(selectors.awaited);
          requestAnimationFrame(() => (isThere ? resolve(performance.now() - start) : look()));
        };
        document.querySelector<HTMLElement>(selectors.tapped)!.click();
        look();
      }),
    { tapped, awaited },
  );
}

export const signInButton = (page: Page) => page.getByRole('button', { name: '登录', exact: true });

/** The release build and a cloud service, and browsers for them whose processor is slowed down. */
export class Bench {
  readonly address: string;
  readonly cloud: Cloud;
  /** What a page without the app takes for one poll, in milliseconds. */
  barePoll = 0;
  private browsers: Browser[] = [];

  constructor(address: string, cloud: Cloud) {
    this.address = address;
    this.cloud = cloud;
  }

  /** A new browser with nothing cached and an empty page. It is closed when the measurement ends. */
  async open({ engineFlags = '', slowed = SLOWED } = {}): Promise<Screen> {
    const { port } = this.cloud;
    const mapped = ['localhost:8101', '127.0.0.1:8101'].map((host) => `MAP ${host} 127.0.0.1:${port}`);
    const browser = await chromium.launch({
      executablePath: await needBrowser(),
      args: [`--host-resolver-rules=${mapped}`, `--js-flags=${engineFlags}`],
    });
    this.browsers.push(browser);
    const page = await browser.newPage({
      viewport: { width: 390, height: 844 },
      hasTouch: true,
      isMobile: true,
    });
    const devtools = await page.context().newCDPSession(page);
    await devtools.send('Network.enable');
    await devtools.send('Performance.enable');
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowed });
    return { page, devtools };
  }

  /** Starts the app and signs in, until the cards of a home show. On a `phone`, any page can be opened directly. */
  async signIn(
    { page }: Screen,
    { homeId = LARGE_HOME, phone = '', isRemembered = false } = {},
  ): Promise<void> {
    const { state } = this.cloud;
    state.offlineGateways = [];
    state.accounts.find(({ user }) => user.phoneNo === PHONE)!.user.defaultHomeId = homeId;
    await page.goto(this.address + (phone && `?phone=${phone}`));
    await page.getByPlaceholder('请输入手机号').fill(PHONE);
    await page.getByPlaceholder('请输入密码').fill(samplePassword);
    if (isRemembered) await page.locator('page-login app-tick-box').first().tap();
    // A phone has no mouse that would rest on the page and be looked for at every change.
    await signInButton(page).tap();
    await page.locator('app-device-card').first().waitFor();
  }

  async closeBrowsers(): Promise<void> {
    await Promise.all(this.browsers.splice(0).map((browser) => browser.close()));
  }
}
