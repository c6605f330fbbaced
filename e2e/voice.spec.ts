/*
 * Drives the voice page in a browser against a simulated cloud and phone. A test loads the home
 * and opens the page through `open`, then `say` gives the simulated phone its next sentence and
 * presses the talk button. What follows is read from two sides: the sentence and the line under it
 * on the page, and the requests that the cloud has recorded. Tests also change the cloud's state
 * while it runs, to make a result come late, a gateway go offline or a command fail. The browser's
 * clock is installed before sign-in, so waiting between two polls can be run ahead.
 */
import { AxeBuilder } from '@axe-core/playwright';
import type { Page } from '@playwright/test';
import type { Cloud } from '../cloud/server.ts';
import type { ControlRequest } from '../src/core/records/command.ts';
import type { SpeechResult, VoiceDeviceEntry } from '../src/platform/speech/engine.ts';
import { type App, expect, test } from './app.ts';
import { button } from './screen.ts';

const COMMAND = '/api/appcontrol/cmds/multiIuOuCtrl';
const RESULT = '/api/appcontrol/cmds/ctrlResult';
const GATEWAY = '861500041001001';
/** The gateway of 阁楼空调. */
const ATTIC = '861500041001002';

const talk = (page: Page) => page.locator('#btn-speech');
const ring = (page: Page) => page.locator('app-listening-ring');
const heard = (page: Page) => page.locator('#voice-list h1');
const outcome = (page: Page) => page.locator('#voice-list p');
/**
 * Reads the recorded requests anew at each call, so an empty list means that no command has
 * reached the cloud up to that moment.
 */
const commands = (cloud: Cloud) => cloud.sent('POST', COMMAND).map(({ body }) => body as ControlRequest);
/**
 * Leaves out the other calls to the phone, so that a test can compare the speech calls and the
 * device report in their exact order.
 */
const speechCalls = (page: Page) =>
  page.evaluate(() => window.phone!.calls.filter(({ operation }) => /Speech|reportDevices/.test(operation)));

/** Opens the voice page once the home has been loaded. */
async function open(app: App, phone?: 'android' | 'ios'): Promise<void> {
  const { page } = app;
  // The clock has to be in place before the app sets its timers, or `runFor` could not move them.
  await page.clock.install();
  await app.signIn(undefined, { phone });
  await expect(page.locator('app-device-card').first()).toBeVisible();
  await button(page, '语音控制').click();
  await expect(heard(page)).toHaveText('你可以尝试这样控制空调');
}

/**
 * Both values are written each time. Leaving out `speechAnswer` therefore clears the one from the
 * sentence before, and the phone goes by the sentence again.
 */
async function say(page: Page, sentence: string, speechAnswer?: SpeechResult): Promise<void> {
  await page.evaluate((said) => void Object.assign(window.phone!, said), { sentence, speechAnswer });
  await talk(page).click();
}

/** Lets time pass until the line under the sentence reads so. */
async function expectOutcome(page: Page, text: string): Promise<void> {
  // Each try runs the browser one second ahead and then gives the text 700 ms of real time.
  // `toPass` has no limit of its own by default, so a text that never comes ends with the timeout
  // of the test.
  await expect(async () => {
    await page.clock.runFor(1000);
    await expect(outcome(page)).toHaveText(text, { timeout: 700 });
  }).toPass();
}

// The second value is the argument that `endSpeech` is expected to get on that phone.
for (const [phone, endText] of [
  ['android', 'null'],
  ['ios', ''],
] as const) {
  test(`a sentence switches a unit on, on ${phone}`, async ({ app, cloud, page }) => {
    // The first question about the result finds it unfinished, so the app has to ask again. The
    // count of result requests further down checks that.
    cloud.state.unfinishedAnswers = 1;
    await open(app, phone);
    // `say` would press and release in one go. Here the sentence is set by itself, because the
    // test looks at the page while the button is held. The full stop at its end is expected to be
    // gone from the heading.
    await page.evaluate(() => void (window.phone!.sentence = '打开小书桌空调。'));
    await talk(page).hover();
    await page.mouse.down();
    await expect(ring(page)).toBeVisible();
    // The thumb may slip off the button.
    await page.mouse.move(10, 10);
    // The button is still held, so nothing may have been sent: only the release ends the sentence.
    expect(commands(cloud)).toEqual([]);
    await page.mouse.up();
    await expect(heard(page)).toHaveText('打开小书桌空调');
    await expect(ring(page)).toHaveCount(0);
    await expectOutcome(page, '控制成功');

    // The id joins gateway, system and unit with bars. `|00|02` comes back in the command below as
    // `systemNo` 00 and `iuNo` 02.
    const entry = { wifiID: '', deviceID: `${GATEWAY}|00|02`, deviceType: '013', nickName: '小书桌空调' };
    expect(await speechCalls(page)).toEqual([
      { operation: 'reportDevices', args: [expect.arrayContaining([entry]), 'simulated-phone', '1002'] },
      { operation: 'startSpeech', args: ['1001', 'simulated-phone'] },
      { operation: 'endSpeech', args: [endText] },
    ]);
    const { iuSn, iuType } = cloud.state.homes[0].deviceList![0].iuList![2];
    const iuCtrlInfo = [{ systemNo: '00', iuNo: '02', iuSn, iuType, ctrlJson: { onoff: 1 } }];
    // `toMatchObject` lets objects have further fields but holds arrays to their length, so this
    // is exactly one command, for one gateway and one unit.
    expect(commands(cloud)).toMatchObject([
      { homeId: 1001, ctrlType: 'VX440', ctrlList: [{ tiroCode: GATEWAY, iuCtrlInfo }] },
    ]);
    expect(cloud.sent('POST', RESULT).length).toBeGreaterThan(1);

    await page.locator('page-voice').getByRole('button', { name: '关闭' }).click();
    // Nobody reloads the list here. The switch on the card has to follow the cloud as time passes.
    await expect(async () => {
      await page.clock.runFor(2000);
      await expect(page.getByLabel('小书桌空调的开关')).toHaveAttribute('aria-pressed', 'true', {
        timeout: 700,
      });
    }).toPass();
  });
}

test('one way of a lamp obeys at once, and a unit takes two changes in either order', async ({
  app,
  cloud,
  page,
}) => {
  await open(app, 'android');
  await say(page, '打开客厅灯灯带');
  await expect(outcome(page)).toHaveText('智能硬件控制成功');
  const { plcGatewayMac, plcList, iuList } = cloud.state.homes[0].deviceList![0];
  const { plcCode } = plcList![0];
  // The device report is the first of the speech calls, and the list of devices is its first
  // argument.
  const report = (await speechCalls(page))[0].args[0] as VoiceDeviceEntry[];
  // One lamp gives three entries with the same id: the whole lamp and its two ways. The way is
  // told by the end of the type, so `key2` leads to `onoffLamp2` in the command.
  expect(report.filter(({ deviceID }) => deviceID === `${GATEWAY}|${plcCode}`)).toMatchObject([
    { nickName: '客厅灯', deviceType: '010008' },
    { nickName: '客厅灯主灯', deviceType: '010009key1' },
    { nickName: '客厅灯灯带', deviceType: '010009key2' },
  ]);
  expect(commands(cloud)[0].ctrlList).toMatchObject([
    { plcGatewayMac, iuCtrlInfo: [], plcCtrlInfo: [{ plcCode, plcType: 3, ctrlJson: { onoffLamp2: 1 } }] },
  ]);
  // Success was shown without asking for a result, and four seconds later there is still no such
  // request.
  await page.clock.runFor(4000);
  expect(cloud.sent('POST', RESULT)).toEqual([]);

  // So few degrees are allowed only while it heats.
  const { iuId, heatMin } = Object.assign(iuList![0], { heatMin: 17, coldMin: 19 });
  const status = () => cloud.state.units[iuId.toUpperCase()];
  await say(page, '', answerWith(`2,12,${heatMin},10,16`));
  await expect.poll(status).toMatchObject({ iu29Mode: 4, iu31Temp: heatMin });
  await say(page, '请将沙发区空调的模式设置为制冷，温度调到27度');
  await expect.poll(status).toMatchObject({ iu29Mode: 1, iu31Temp: 27 });
});

test('all units are off only when every gateway says so', async ({ app, cloud, page }) => {
  // Has to be set before `open` signs in, since the home is loaded there. This home has eight
  // gateways to command.
  cloud.state.accounts[0].user.defaultHomeId = 1005;
  await open(app, 'android');
  await say(page, '关闭所有空调');
  await expectOutcome(page, '控制成功');
  expect(commands(cloud).map(({ ctrlList }) => ctrlList.length)).toEqual([8]);
  // Each request is known by the first token it asks about. Eight different tokens show that the
  // result of each gateway was asked for, while repeated polls do not count twice.
  const asked = cloud.sent('POST', RESULT).map(({ body }) => body.tokenList[0].vxiotToken);
  expect(new Set(asked).size).toBe(8);

  // Changes the stored result just before the request goes on to the cloud. A gateway whose code
  // ends in 8 then reports a failure, and that alone must turn the outcome for the whole sentence.
  await page.route(`**${RESULT}`, (route) => {
    const { tiroCode, vxiotToken } = route.request().postDataJSON().tokenList[0];
    if (tiroCode.endsWith('8')) cloud.state.commands[vxiotToken].result.moduleResult = '1';
    return route.continue();
  });
  await say(page, '关闭所有空调');
  await expectOutcome(page, '空调控制失败');
});

/**
 * Builds an answer in which the phone has already understood the sentence, for unit 00 of the
 * first gateway: `1,9` ends up as `'command':'1,9'`. The text is quoted with single quotes, so it
 * is not valid JSON and the app has to cope with that.
 */
function answerWith(command: string): SpeechResult {
  const data = `[{'deviceType':'013','deviceID':'${GATEWAY}|00|00','command':'${command}'}]`;
  return { success: true, speechResult: '空调', semanticResult: `{'sort':'SMART_HOME','data':${data}}` };
}

test('what cannot be done is said, and the next sentence is heard', async ({ app, cloud, page }) => {
  await open(app, 'ios');
  await say(page, '打开车库空调');
  await expect(heard(page)).toHaveText('打开车库空调');
  await expect(outcome(page)).toContainText('没有找到这个设备');
  await say(page, '关闭所有空调，只留床头空调');
  await expect(outcome(page)).toContainText('没有听懂');
  await say(page, '', answerWith('1,9'));
  await expect(outcome(page)).toHaveText('控制指令下发失败');
  // The phone gives `success` as the text `'false'`, which is truthy in JavaScript and must still
  // count as a failure.
  await say(page, '', { success: 'false', speechResult: '录音失败。' });
  await expect(page.getByText('录音失败', { exact: true })).toBeVisible();
  // None of the four sentences so far may have led to a command.
  expect(commands(cloud)).toEqual([]);

  cloud.state.offlineGateways = [ATTIC];
  await say(page, '关闭所有空调');
  await expect(outcome(page)).toHaveText('阁楼空调机组已离线');

  await page.context().setOffline(true);
  await say(page, '打开小书桌空调');
  await expect(page.getByRole('alertdialog')).toContainText('网络');
  await expect(outcome(page)).toHaveText('控制指令下发失败');
  await expect(heard(page)).toHaveText('打开小书桌空调');
  await expect(ring(page)).toHaveCount(0);
});

test('a late outcome stays away from the sentence that was said since', async ({ app, cloud, page }) => {
  cloud.state.unfinishedAnswers = 1;
  await open(app, 'android');
  await say(page, '打开沙发区空调');
  // The first command must have reached the cloud before the next sentence, or there would be no
  // late outcome to keep away.
  await expect.poll(() => commands(cloud)).toHaveLength(1);
  cloud.state.offlineGateways = [ATTIC];
  await say(page, '打开阁楼空调');
  await expect(outcome(page)).toHaveText('阁楼空调机组已离线');

  const results = () => cloud.sent('POST', RESULT);
  await expect(async () => {
    await page.clock.runFor(1000);
    // Two requests belong to the first sentence: one finds it unfinished, the next gets its
    // result. The second sentence adds none, since its gateway is offline.
    expect(results()).toHaveLength(2);
  }).toPass();
  // Nothing more is asked after the result has come.
  await page.clock.runFor(5000);
  expect(results()).toHaveLength(2);
  await expect(heard(page)).toHaveText('打开阁楼空调');
  await expect(outcome(page)).toHaveText('阁楼空调机组已离线');
});

test('a plain browser listens by itself, to the mouse and to the space bar', async ({ app, cloud, page }) => {
  await page.addInitScript(() => {
    // Each new recogniser takes the next turn: the first is refused, the second hears nothing, the
    // third hears a sentence. This counts on the app making a new one for each press.
    const turns = [{ error: 'not-allowed' }, {}, { said: '打开小书桌空调' }];
    class Recognition {
      [name: string]: unknown;
      declare onresult: (event: object) => void;
      declare onerror: (event: object) => void;
      declare onend: () => void;
      turn = turns.shift()!;
      start() {
        if (this.turn.error) this.onerror(this.turn);
      }
      stop() {
        // The words are handed over only if the app has set the language to `zh-CN`, so a missing
        // language shows up as nothing heard.
        const transcript = this['lang'] === 'zh-CN' && this.turn.said;
        if (transcript) this.onresult({ results: [[{ transcript }]] });
        this.onend();
      }
    }
    Object.assign(window, { SpeechRecognition: undefined, webkitSpeechRecognition: Recognition });
  });
  await page.setViewportSize({ width: 320, height: 568 });
  await open(app);
  await talk(page).click();
  await expect(page.getByText('请允许浏览器使用麦克风')).toBeVisible();
  await page.keyboard.down('Space');
  await expect(ring(page)).toBeVisible();
  await page.keyboard.up('Space');
  await expect(page.getByText('没有听到声音')).toBeVisible();
  await talk(page).click();
  await expectOutcome(page, '控制成功');
  expect(commands(cloud)).toHaveLength(1);

  // The page is not loaded again, so the app has to look for the recogniser at each press.
  await page.evaluate(() => Object.assign(window, { webkitSpeechRecognition: undefined }));
  await talk(page).click();
  await expect(page.getByText('此浏览器不支持语音识别')).toBeVisible();

  const help = page.locator('page-hint');
  // The help closes in two ways, by a click beside it and by its own button. Both rounds wait for
  // the fifth line before the accessibility check, so that the check sees the filled list.
  for (const close of [() => page.mouse.click(5, 5), () => help.getByRole('button').click()]) {
    await button(page, '帮助').click();
    await expect(help.getByRole('listitem').nth(4)).toHaveText('5、“关闭所有空调”');
    const axe = new AxeBuilder({ page }).include('page-voice').include('page-hint');
    expect((await axe.withTags(['wcag2a']).analyze()).violations).toEqual([]);
    await close();
    await expect(help).toHaveCount(0);
  }
  await expect(talk(page)).toBeVisible();
});
