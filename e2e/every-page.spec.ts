/**
 * Opens every page in both languages and looks for what no page may do.
 * `SCREENSHOTS=/some/folder` saves a picture of each; `PAGES=LoginPage,AboutPage` opens only these.
 */
import { AxeBuilder } from '@axe-core/playwright';
import type { Page } from '@playwright/test';
import texts from '../src/assets/i18n/zh_CN.json' with { type: 'json' };
import { expect, test } from './app.ts';
import { PHONE_NO, type PageSample, message, samples } from './page-samples.ts';
import { TIME_PER_PAGE, watchRequests } from './screen.ts';

/**
 * The language goes into the account and the stored settings, the rest into the browser context.
 * English is tried on the smaller screen, where its longer words are the first to be cut.
 */
const PHONES = [
  { language: 'zh_CN', locale: 'zh-CN', viewport: { width: 390, height: 844 } },
  { language: 'en_US', locale: 'en-US', viewport: { width: 320, height: 568 } },
];
/**
 * Splits the pages over several tests, each with its own sign-in: 32 signed-in pages make walks of
 * 15, 15 and 2.
 */
const PAGES_PER_SIGN_IN = 15;
const PATIENT = { timeout: TIME_PER_PAGE };

/**
 * Built from the top-level names of the text file: with a group named "home", the words
 * "home.title" on the screen are a key that was never translated. The g flag makes match return
 * all of them.
 */
const RAW_KEY = new RegExp(`\\b(${Object.keys(texts).join('|')})\\.\\w+`, 'g');
/** "Must not be null" is how some English texts ask for an entry. */
const NO_VALUE = /undefined|NaN|(?<! be )\bnull\b|\[object |Invalid Date|\{\{/g;
const WAY_BACK = /^(返回|取消|关闭|Back|Cancel|Close)$/i;
/** A long page with nothing to tap on it: fingers and screen readers scroll it without a stop for the Tab key. */
const ONLY_TO_READ = /^scrollable-region-focusable: <(main|div class="inner-scroll)/;

const { SCREENSHOTS, PAGES } = process.env;
const wanted = (Object.entries(samples) as [string, PageSample][]).filter(
  ([name]) => !PAGES || PAGES.split(',').includes(name),
);
const signedIn = wanted.filter(([, { signedOut }]) => !signedOut);
/**
 * Signed-out pages have a walk to themselves, so its first entry tells how to start. Empty walks
 * are dropped, since the title of the test reads that first entry.
 */
const walks = [
  wanted.filter(([, { signedOut }]) => signedOut),
  ...Array.from({ length: Math.ceil(signedIn.length / PAGES_PER_SIGN_IN) }, (_, index) =>
    signedIn.slice(index * PAGES_PER_SIGN_IN, (index + 1) * PAGES_PER_SIGN_IN),
  ),
].filter((walk) => walk.length);

for (const { language, ...phone } of PHONES) {
  test.describe(`${language} at ${phone.viewport.width} px`, () => {
    test.use({ ...phone, actionTimeout: TIME_PER_PAGE, contextOptions: { reducedMotion: 'reduce' } });

    for (const walk of walks) {
      test(`every page opens, from ${walk[0][0]} to ${walk.at(-1)![0]}`, async ({ app, page, cloud }) => {
        // Two shares beyond the number of pages are for signing in and starting: 15 pages get 17
        // times the allowance.
        test.setTimeout((walk.length + 2) * TIME_PER_PAGE);
        // Both watchers are set before the app starts, or they would miss its first errors and
        // requests.
        const errors = watchErrors(page);
        const untilQuiet = watchRequests(page);
        const tabs = page.locator('page-tabs nav .place');

        cloud.state.accounts[0].user.language = language;
        cloud.state.offlineGateways = [];
        const start = { phone: 'android' as const, stored: { translate: language, message: [message] } };
        await (walk[0][1].signedOut ? app.start(start) : app.signIn(PHONE_NO, start));
        await expect(page.locator('page-login, page-device').last()).toBeVisible(PATIENT);
        await untilQuiet();

        for (const [name, sample] of walk) {
          // Compared with undefined because the first tab is number 0. The login page needs no
          // opening, as the app starts with it.
          if (sample.tab !== undefined) await tabs.nth(sample.tab).click();
          else if (name !== 'LoginPage') await app.open(name, sample.params, sample.look);
          if (sample.waitsFor) await page.locator(sample.waitsFor).waitFor();
          await untilQuiet();
          await expect(page.locator('html')).toHaveAttribute('lang', new RegExp(`^${language.slice(0, 2)}`));
          if (SCREENSHOTS) await page.screenshot({ path: `${SCREENSHOTS}/${language}/${name}.png` });

          const findings = await inspect(page, name, sample);
          // Here 0 may count as false: whoever is on the first tab need not go back to it.
          if (sample.tab) {
            await tabs.first().click();
            await expect(page.locator('page-device')).toBeVisible();
          }
          await page.evaluate(() => window.phone!.closePages());
          await expect(page.locator('ion-modal')).toHaveCount(0, PATIENT);
          // A soft check lets the walk go on to the next page. The splice empties the shared list
          // as it reads it, so an error is reported once, under the page where it came up.
          expect.soft([...findings, ...errors.splice(0)], name).toEqual([]);
        }
      });
    }
  });
}

/** Uncaught errors and those on the console, as they come. */
function watchErrors(page: Page): string[] {
  // The list is returned while still empty, and the listeners go on filling it. The caller must
  // keep this same array and not a copy.
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(`uncaught: ${error.message}`));
  page.on('console', (line) => {
    if (line.type() === 'error') errors.push(`console: ${line.text()} ${line.location().url}`);
  });
  return errors;
}

async function inspect(page: Page, name: string, { shows, noWayBack }: PageSample): Promise<string[]> {
  // The function is sent to the browser as text, so it cannot use constants of this module. The
  // patterns are therefore applied here, to what it brings back.
  const { shown, words, buttons, tooWide, cutTitles } = await page.evaluate(readScreen);
  const { violations } = await new AxeBuilder({ page })
    .setLegacyMode()
    .options({ resultTypes: ['violations'] })
    .analyze();
  // Each part adds nothing when it is in order, so an empty list means that the page passed.
  return [
    ...(shown === (shows ?? name) ? [] : [`shows ${shown}`]),
    ...(words.match(RAW_KEY) ?? []).map((key) => `raw key: ${key}`),
    ...(words.match(NO_VALUE) ?? []).map((word) => `on screen: ${word}`),
    ...tooWide.map((part) => `scrolls sideways: ${part}`),
    ...cutTitles.map((title) => `title cut: ${title}`),
    ...(noWayBack || buttons.some((button) => WAY_BACK.test(button)) ? [] : ['no way back']),
    ...violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .flatMap(({ id, nodes }) => nodes.map(({ html, any }) => `${id}: ${html} ${any[0]?.message ?? ''}`))
      .filter((finding) => !ONLY_TO_READ.test(finding)),
  ];
}

/** Runs in the browser: what the topmost overlay, or else the app, shows and says. */
function readScreen() {
  // The last match in document order: an open modal comes after the app itself. Sizes and buttons
  // are read from there, since the page beneath cannot be reached.
  const top = [...document.querySelectorAll<HTMLElement>('ion-app, ion-modal')].at(-1)!;
  const all = (selector: string) =>
    [...top.querySelectorAll<HTMLElement>(selector)].filter((part) => part.checkVisibility());
  // These texts and the typed values below are not part of innerText, but a raw key can hide in
  // them just as well.
  const labels = ['aria-label', 'placeholder', 'alt'].flatMap((label) =>
    all(`[${label}]`).map((part) => part.getAttribute(label)),
  );
  const typed = all('input, textarea').map((field) => (field as HTMLInputElement).value);
  // One pixel is allowed for rounding: 321 in a width of 320 passes, 322 does not.
  const isTooWide = (part: Element) => part.scrollWidth > part.clientWidth + 1;
  return {
    shown: window.phone!.shownPage(),
    words: [document.body.innerText, ...labels, ...typed].join('\n'),
    buttons: all('button').map((button) => button.ariaLabel ?? button.innerText.trim()),
    tooWide: [document.documentElement, ...all('.header, main, .footer, .dialog-box')]
      .filter(isTooWide)
      .map((part) => part.localName),
    cutTitles: all('.header h1')
      .filter((title) => isTooWide(title) || title.scrollHeight > title.clientHeight + 4)
      .map((title) => title.innerText),
  };
}
