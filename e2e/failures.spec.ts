/**
 * Opens the pages while whatever they ask for is refused, lost, or answered without data. None may claim what nobody
 * told it, and each is there after a tap on the sign, once the service answers again.
 *
 * `PAGES=RoomPage,PillowPage` opens only these, `SCREENSHOTS=/some/folder` saves a picture of each.
 */
import type { Page, Route } from '@playwright/test';
import { expect, test } from './app.ts';
import { PHONE_NO, type PageSample, samples } from './page-samples.ts';
import { TIME_PER_PAGE, watchRequests } from './screen.ts';

/**
 * The refusal and the reply without data both arrive with HTTP status 200, so the page has to look
 * at code and data in the body. The lost request gets no reply at all.
 */
const FAILURES: Record<string, (route: Route) => Promise<void>> = {
  refused: (route) => route.fulfill({ json: { code: '500', message: '服务器内部错误', data: null } }),
  lost: (route) => route.abort(),
  'answered without data': (route) => route.fulfill({ json: { code: '200', message: '', data: null } }),
};

/** Words that say "there is none" or "all is well", and a figure 0. */
const CLAIMS = /暂无|没有|无房间|无可用|已是最新|低温|干燥|(?<![\d.:/-])0(?![\d.:-])(?! ?个字)/;
/** Pages whose own texts, or the samples that they are opened with, have such words. */
const TOLD_BEFORE: Partial<Record<string, RegExp>> = {
  // It is how the service says so.
  'AboutPage, answered without data': /已是最新版本/,
  'PillowPage, answered without data': /暂无睡眠质量数据|0h0|0%/g,
};

/** These ask for nothing when they open. */
const SILENT = `
  PerfectInformationPage ControlPage ControlFullHeatPage FamilyChoicePage AddressUpdatePage ScanPage BindNbPage
  ScanNBCodePage ManualInputPage LoseCodePage SelectDevicePage CreateRoomModal UpgradePage QpControlDetailTextPage
  AddSecenPage RepeatPage SetModulePage TimePage AddPage IuDetailPage LightControlPage SleepHelpPage VoicePage
  HintPage DeviceMessagePage MessageDetailPage SettingHomePage ChoosePhotoPage ClausePage ReviseNamePage
  ReviseRealnamePage ReviseSexPage RevisePasswordPage ReviseInputPhonePage UpdataTelPage
  ApplicationCancellationPage ImportantNotePage ApplicationFailPage AuthenticationPage EvaluateServePage
  MaintenanceServicePage MoveMachinePage FaultInquiryPage FaultInquirySecondPage PolicySecondPage
  ExtensionInsurancePage ExtensionInsuranceSecondPage UserFeedbackPage MyProductScanPage MyProductAddPage
  MyInstallEvaluatePage KnowMorePage AdjustPage SharePage QrCodeSharePage VirtualPage InstructionPage PdfViewPage
`.split(/\s+/);
/** These have more to show than what they ask for, and ask for it again when it is needed. */
const USABLE = `
  FamilyAddPage MemberAddPage FamilyJoinPage BindingPage LoseCodeTodoPage BindBoxPage BindZuzovPage BindBoxLitePage
  DeviceSetPage ControlPlcPage QpControlSetPage QpCleanReportPage AboutPage
  TranslateListPage RepairPage ChangeAboutPage AppointmentApplicationPage CleaningApplicationPage
  MoveMachineSecondPage ServicePointPage ReservationMaintenancePage CleaningServicePage
`.split(/\s+/);

const PAGES_PER_SIGN_IN = 20;
const { PAGES, SCREENSHOTS } = process.env;
/**
 * A page named in PAGES is opened even if it is listed as silent. Tabs and signed-out pages stay
 * out, since the walk below opens its pages with app.open after a sign-in.
 */
const wanted = (Object.entries(samples) as [string, PageSample][]).filter(
  ([name, { signedOut, tab }]) =>
    !signedOut &&
    tab === undefined &&
    !name.startsWith('Demonstration') &&
    (PAGES ? PAGES.split(',').includes(name) : !SILENT.includes(name)),
);
const walks = Array.from({ length: Math.ceil(wanted.length / PAGES_PER_SIGN_IN) }, (_, index) =>
  wanted.slice(index * PAGES_PER_SIGN_IN, (index + 1) * PAGES_PER_SIGN_IN),
);

for (const walk of walks) {
  test(`no failure reads like good news, from ${walk[0][0]} to ${walk.at(-1)![0]}`, async ({ app, page }) => {
    test.setTimeout((walk.length + 2) * TIME_PER_PAGE);
    // The switch of the route below: with a function in it requests fail that way, without one
    // they pass as usual. This spares setting up and removing a route for each page.
    let fail: ((route: Route) => Promise<void>) | undefined;
    const untilQuiet = watchRequests(page);
    await app.signIn(PHONE_NO, { phone: 'android' });
    await expect(page.getByRole('article').first()).toBeVisible();
    // Set after the sign-in, which has to succeed. fallback hands the request to routes that were
    // registered earlier instead of sending it straight out.
    await page.route(/:8101\//, (route) => (fail ? fail(route) : route.fallback()));

    for (const [name, { params, look }] of walk) {
      for (const [how, answer] of Object.entries(FAILURES)) {
        // Requests left over from the page before must end first, or the failure meant for this
        // page would hit them.
        await untilQuiet();
        fail = answer;
        await app.open(name, params, look);
        await untilQuiet();
        await closeMessages(page);
        if (SCREENSHOTS) await page.screenshot({ path: `${SCREENSHOTS}/${how}/${name}.png` });
        const known = TOLD_BEFORE[`${name}, ${how}`] ?? '';
        // Takes out the words that this page may say in this case, so that another claim beside
        // them is still found.
        const words = (await shownWords(page)).replace(known, '');
        // A 0 that stands alone is a claim, as in 0%, while the zeros of 10:30 and 0.5 are not.
        // Being soft, the check lets the other failures and pages have their turn.
        expect.soft(words.match(CLAIMS)?.[0], `${name}, ${how}: ${words}`).toBeUndefined();
        // From here the service answers again, which the tap on the sign below depends on.
        fail = undefined;

        // The last one belongs to the page on top, as pages beneath it may have a sign of their
        // own.
        const sign = page.locator('app-not-loaded button:visible').last();
        expect
          .soft((await sign.isVisible()) || USABLE.includes(name) || !!known, `${name}, ${how}, has a sign`)
          .toBe(true);
        if (await sign.isVisible()) {
          await sign.click();
          // The sign has to go after one tap, which it does only if the page asks again and
          // accepts the answer.
          await expect.soft(sign, `${name}, ${how}, asked again`).toHaveCount(0);
        }
        await page.evaluate(() => window.phone!.closePages());
      }
    }
  });
}

test('before the home has come, no tab claims anything of it', async ({ app, page }) => {
  let isRefused = true;
  const refuse = FAILURES['refused'];
  // Matches a single home and the list of a user's homes, but with its $ no path below them. The
  // route stays in place, and the flag decides at each request.
  await page.route(/\/apphome\/(homes\/\d+|users\/\d+\/homes)$/, (route) =>
    isRefused ? refuse(route) : route.fallback(),
  );
  await app.signIn(PHONE_NO);
  const tabs = page.locator('page-tabs nav .place');
  await tabs.nth(3).click();
  // The number of devices is unknown and must not be shown as 0.
  await expect(page.locator('page-my .person')).toContainText('设备 --');

  await tabs.nth(1).click();
  const scenes = page.locator('page-intelligent');
  const sign = scenes.getByRole('button', { name: '请求数据出现异常' });
  await expect(sign).toBeVisible();
  // Without scenes there is nothing to edit, so the button may come only with them.
  await expect(scenes.getByRole('button', { name: '编辑' })).toHaveCount(0);
  isRefused = false;
  await sign.click();
  await expect(scenes.locator('app-list-card').first()).toBeVisible();
  await expect(scenes.getByRole('button', { name: '编辑' })).toBeVisible();
});

test('a page of which nothing has come yet shows that it waits', async ({ app, page }) => {
  await app.signIn(PHONE_NO, { phone: 'android' });
  await expect(page.getByRole('article').first()).toBeVisible();
  // The handler neither answers nor passes the request on, so it stays open and the page keeps
  // waiting.
  await page.route(/:8101\//, () => undefined);
  for (const name of ['RoomPage', 'FamilyPage', 'EquipmentInformationPage', 'AddDevicePage'] as const) {
    await app.open(name, samples[name].params);
    const blank = page.locator('main:empty, .awaited:empty').last();
    await expect(blank, name).toBeVisible();
    // The waiting sign is drawn with ::after. If no style applied, the computed content would be
    // "none" instead of an empty pair of quotes.
    expect(await blank.evaluate((one) => getComputedStyle(one, '::after').content), name).toBe('""');
    await page.evaluate(() => window.phone!.closePages());
  }
});

/** What the topmost page says, without the scales of its charts. */
function shownWords(page: Page): Promise<string> {
  return page.evaluate(() => {
    const parts = [...document.querySelectorAll<HTMLElement>('main')];
    // Pages lower in the stack are still in the document. The check includes the visibility
    // property, as an element hidden that way still has a box.
    const top = parts.findLast((part) => part.checkVisibility({ visibilityProperty: true }));
    // An axis begins with 0 even when nothing is known, which would read as a claim. Lines equal
    // to such a label are left out below.
    const scales = [...(top?.querySelectorAll('svg text') ?? [])].map((text) => text.textContent);
    return (top?.innerText ?? '')
      .split('\n')
      .filter((line) => !scales.includes(line))
      .join('\n');
  });
}

/** Alerts about the failures lie over the page, and would take the next tap. */
async function closeMessages(page: Page): Promise<void> {
  // Waits until the messages have gone, not just until they were told to go. Of the modals only
  // dialogs are closed, since a page under test can be a modal itself.
  await page.evaluate(() =>
    Promise.all(
      [...document.querySelectorAll<HTMLIonAlertElement>('ion-alert, ion-toast, ion-modal.dialog')].map(
        (one) => one.dismiss(),
      ),
    ),
  );
}
