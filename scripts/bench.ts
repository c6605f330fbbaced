import { type CDPSession, type Page, chromium } from '@playwright/test';
import { startCloud, type Cloud } from '../cloud/server.ts';
import { unitReports } from '../cloud/state.ts';
import { serveApp } from './serve-app.ts';
import { needBrowser, run } from './tools.ts';

/** The home with 200 devices, and the account it belongs to. */
const LARGE_HOME = 1005;
const PHONE = '13800138000';
const PASSWORD = 'abc123';
const SLOWED = 4;

interface Figure {
  name: string;
  value: number;
  bound: number;
  unit: string;
  remark?: string;
}

const median = (values: number[]) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)];
const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

async function openApp(address: string, cloud: Cloud, engineFlags = '') {
  const mapped = ['localhost:8101', '127.0.0.1:8101'].map((host) => `MAP ${host} 127.0.0.1:${cloud.port}`);
  const browser = await chromium.launch({
    executablePath: await needBrowser(),
    args: [`--host-resolver-rules=${mapped}`, `--js-flags=${engineFlags}`],
  });
  const page = await browser.newPage({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
  });
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Network.enable');
  await devtools.send('Performance.enable');
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWED });
  return { browser, page, devtools, address };
}

const signInButton = (page: Page) => page.getByRole('button', { name: '登录', exact: true });

async function signIn(page: Page): Promise<void> {
  await page.getByPlaceholder('请输入手机号').fill(PHONE);
  await page.getByPlaceholder('请输入密码').fill(PASSWORD);
  // A phone has no mouse that would rest on the page and be looked for at every change.
  await signInButton(page).tap();
  await page.locator('app-device-card').first().waitFor();
}

/** A cold start: nothing cached, until the sign-in button takes a tap. */
async function measureStart(address: string, cloud: Cloud) {
  const { browser, page, devtools } = await openApp(address, cloud);
  let sent = 0;
  devtools.on('Network.loadingFinished', ({ encodedDataLength }) => (sent += encodedDataLength));
  const start = performance.now();
  await page.goto(address, { waitUntil: 'commit' });
  await signInButton(page).click({ trial: true });
  const time = performance.now() - start;
  const kilobytes = sent / 1000;
  await browser.close();
  return { time, kilobytes };
}

async function metric(devtools: CDPSession, name: string): Promise<number> {
  const { metrics } = await devtools.send('Performance.getMetrics');
  return metrics.find((one) => one.name === name)?.value ?? 0;
}

/** What the main thread is busy with from one poll to the next, with and without a change. */
async function measurePolls(page: Page, devtools: CDPSession, cloud: Cloud) {
  const unit = Object.keys(cloud.state.units).find((iuId) => iuId.startsWith('861500041005'))!;
  const polls = () => cloud.sent('POST', `/api/appstatus/homes/${LARGE_HOME}/status`).length;
  const busy = async () => {
    const before = polls();
    const busyBefore = await metric(devtools, 'TaskDuration');
    while (polls() === before) await pause(20);
    await pause(600);
    return 1000 * ((await metric(devtools, 'TaskDuration')) - busyBefore);
  };
  const idle: number[] = [];
  const changing: number[] = [];
  for (let round = 0; round < 9; round++) {
    idle.push(await busy());
    unitReports(cloud.state, unit, { iu31Temp: 20 + (round % 8) });
    changing.push(await busy());
  }
  return { changing: median(changing), idle: median(idle) };
}

/** From the tap until the first frame that shows the page; its transition runs on. */
async function openUnit(page: Page): Promise<number> {
  const time = await page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        const card = document.querySelector<HTMLElement>('app-device-card button')!;
        const start = performance.now();
        const look = () => {
          const opened = document.querySelector('page-control:not(.ion-page-invisible)');
          requestAnimationFrame(() => (opened ? resolve(performance.now() - start) : look()));
        };
        card.click();
        look();
      }),
  );
  await pause(700);
  await page.getByRole('button', { name: '返回' }).last().click();
  await pause(700);
  return time;
}

async function heap(devtools: CDPSession): Promise<number> {
  for (let round = 0; round < 3; round++) await devtools.send('HeapProfiler.collectGarbage');
  return metric(devtools, 'JSHeapUsedSize');
}

/** The engine counts the machine code it makes on its way as heap; only what the app itself keeps matters here. */
const WITHOUT_MACHINE_CODE = '--no-opt --no-maglev --no-sparkplug';

/** The growth from 100 polls and 10 openings to 1,000 and 100, in percent. */
async function measureGrowth(address: string, cloud: Cloud): Promise<number> {
  const { browser, page, devtools } = await openApp(address, cloud, WITHOUT_MACHINE_CODE);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  await page.clock.install();
  await page.goto(address);
  await signIn(page);
  const live = async (polls: number, openings: number) => {
    for (let opening = 0; opening < openings; opening++) {
      for (let poll = 0; poll < polls / openings; poll++) {
        await page.clock.runFor(2000);
        await pause(5);
      }
      await page.locator('app-device-card button').first().click();
      await page.clock.runFor(1500);
      await page.getByRole('button', { name: '返回' }).last().click();
      await page.clock.runFor(1500);
    }
  };
  await live(100, 10);
  const before = await heap(devtools);
  await live(900, 90);
  const after = await heap(devtools);
  await browser.close();
  return 100 * (after / before - 1);
}

const built = await run('ng', ['build']);
if (built.code !== 0) process.exit(built.code);
const cloud = await startCloud({ log: () => undefined });
for (const { user } of cloud.state.accounts) if (user.phoneNo === PHONE) user.defaultHomeId = LARGE_HOME;
const served = await serveApp(0, { isWeighed: true });

const starts = [];
for (let round = 0; round < 5; round++) starts.push(await measureStart(served.address, cloud));

const { browser, page, devtools } = await openApp(served.address, cloud);
await page.goto(served.address);
await signIn(page);
await pause(3000);
const poll = await measurePolls(page, devtools, cloud);
await openUnit(page);
const openings = [];
for (let round = 0; round < 5; round++) openings.push(await openUnit(page));
await browser.close();

const figures: Figure[] = [
  {
    name: 'sent for the sign-in page',
    value: median(starts.map((one) => one.kilobytes)),
    bound: 220,
    unit: 'kB',
  },
  { name: 'sign-in page usable', value: median(starts.map((one) => one.time)) / 1000, bound: 2, unit: 's' },
  {
    name: 'a poll that changes one card among 200',
    value: poll.changing,
    bound: 25,
    unit: 'ms',
    remark: `a poll without a change takes ${poll.idle.toFixed(1)} ms`,
  },
  { name: 'opening a page again', value: median(openings), bound: 250, unit: 'ms' },
  {
    name: 'heap after 1,000 polls and 100 openings',
    value: await measureGrowth(served.address, cloud),
    bound: 5,
    unit: '%',
  },
];

console.log('\nRelease build in Chromium, processor slowed down fourfold, medians:\n');
for (const { name, value, bound, unit, remark } of figures) {
  const verdict = value <= bound ? '' : '  ← too much';
  console.log(
    `${name.padEnd(42)} ${value.toFixed(1).padStart(7)} ${unit.padEnd(2)}  (at most ${bound} ${unit})${verdict}`,
  );
  if (remark) console.log(`  (${remark})`);
}
await served.close();
await cloud.close();
process.exit(figures.every(({ value, bound }) => value <= bound) ? 0 : 1);
