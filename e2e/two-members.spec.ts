import type { Locator, Page } from '@playwright/test';
import { accessoriesBehind, unitsBehind } from '../cloud/devices-of.ts';
import { crossPhoneNetwork } from '../cloud/phone-network.ts';
import type { Cloud, SentRequest } from '../cloud/server.ts';
import { chanceOf } from '../cloud/socket-use.ts';
import { accessoryReports } from '../cloud/state.ts';
import type { ControlRequest } from '../src/core/records/command.ts';
import type { IuCard, PlcCard } from '../src/services/home/device-card.ts';
import { App, expect, test } from './app.ts';
import { pressBack } from './screen.ts';
import { letTimePass } from './time.ts';

const COMMAND = '/api/appcontrol/cmds/multiIuOuCtrl';
const TEN_MINUTES = 600_000;
const HALF_HOUR = 1_800_000;
/** The devices have had their time, and whoever shows one has looked again, be it on a slow line. */
const SETTLED = 30_000;
const LOOKED_AGAIN = 15_000;

const UNITS = ['沙发区空调', '床头空调', '小书桌空调', '影音室空调'];
const SOCKET = '加湿器插座';
const ROOMS = { 客厅: '沙发区空调', 主卧: SOCKET, 影音室: '影音室空调' };
const SCENES = ['安心离家', '回家即享', '睡前娱乐'];
const LAMPS = ['客厅灯', '主卧窗帘'];

/** A home whose members have a phone each, and the one time that goes by for all of them. */
class House {
  /** By device and setting, the values that somebody has asked for since everything had come to rest. */
  private readonly wishes = new Map<string, number[]>();
  private readonly heard = new WeakSet<SentRequest>();
  /** By device, who was the last to want something of it; nobody when two did so at once. */
  private readonly touched = new Map<string, { by?: Member; at: number }>();
  /** By device, who has got a command through, and what has to be seen of it for half a minute. */
  private readonly kept = new Map<string, { by: Member; isOn: boolean; since: number }>();
  private commands = 0;
  private choices = 0;
  passed = 0;
  /** The socket will go off by itself, unless somebody switches it first. */
  isTimed = false;
  readonly unasked: string[] = [];
  readonly story: string[] = [];

  constructor(
    readonly cloud: Cloud,
    private readonly seed: number,
    private readonly pages: readonly Page[],
  ) {}

  pick = <T>(list: readonly T[]): T =>
    list[Math.floor(chanceOf(this.seed, 'choice', this.choices++) * list.length)];
  async pass(ms: number): Promise<void> {
    this.passed += ms;
    await letTimePass(ms, this.cloud, ...this.pages);
    this.listen();
  }

  /** Lets time pass until something is so. */
  async until(isSo: () => Promise<boolean>, what: string, most = 60_000): Promise<void> {
    for (let passed = 0; !(await isSo()); passed += 1000) {
      if (passed >= most) throw new Error(`Not within ${most / 1000} s: ${what}\n${this.story.join('\n')}`);
      await this.pass(1000);
    }
  }

  private get gateways() {
    return this.cloud.state.homes[0].deviceList;
  }
  code(name: string): string {
    const unit = unitsBehind(this.gateways).find(({ iuName }) => iuName === name);
    return unit?.iuId ?? this.accessory(name).plcCode;
  }
  accessory = (name: string) => accessoriesBehind(this.gateways).find(({ plcName }) => plcName === name)!;
  scene = (name: string) => this.cloud.state.homes[0].smartList!.find(({ smartName }) => smartName === name)!;

  wish(by: Member | undefined, device: string, settings: object): void {
    const before = this.touched.get(device);
    const isAlone = !before || before.by === by || this.passed - before.at > SETTLED;
    this.touched.set(device, { by: isAlone ? by : undefined, at: this.passed });
    this.kept.delete(device);
    for (const [name, value] of Object.entries(settings)) {
      if (name === 'onoffPlug') this.isTimed = false;
      const key = `${device} ${name}`;
      // Of several ways only the last wish counts, since every command repeats the others.
      const others = /Lamp|Curtain/.test(name) ? [] : (this.wishes.get(key) ?? []);
      this.wishes.set(key, [...others, Number(value)]);
    }
  }

  /** From now on what the devices do is what everybody wants. */
  rest(): void {
    this.wishes.clear();
    for (const name of LAMPS) {
      const { plcCode } = this.accessory(name);
      const ways = Object.entries(this.cloud.state.accessories[plcCode]).filter(([way]) =>
        /^onoff/.test(way),
      );
      this.wish(undefined, plcCode, Object.fromEntries(ways));
    }
  }

  /** Half an hour in which a phone sleeps and the timer runs out, and somebody switches at the wall. */
  async letTimerRunOut(sleeping: Page): Promise<void> {
    await sleeping.evaluate(() => window.phone!.pause());
    await this.cloud.letTimePass(HALF_HOUR);
    for (const page of this.pages) await page.clock.fastForward(HALF_HOUR);
    this.isTimed = false;
    await this.pass(SETTLED);
    const onoffPlug = this.pick([0, 1]);
    accessoryReports(this.cloud.state, this.accessory(SOCKET).plcCode, { onoffPlug });
    this.story.push(`${SOCKET} ${onoffPlug} at the wall, half an hour later`);
    await sleeping.evaluate(() => window.phone!.resume());
  }

  /** Keeps what the service was told since the last look and nobody had asked for. */
  private listen(): void {
    const commands = this.cloud.sent('POST', COMMAND).filter((request) => !this.heard.has(request));
    for (const request of commands) this.heard.add(request);
    this.commands += commands.length;
    const told = commands.flatMap(({ body }) =>
      (body as ControlRequest).ctrlList.flatMap(({ tiroCode, iuCtrlInfo, plcCtrlInfo }) => [
        ...iuCtrlInfo.map(({ systemNo, iuNo, ctrlJson }) => [tiroCode + systemNo + iuNo, ctrlJson] as const),
        ...plcCtrlInfo.map(({ plcCode, ctrlJson }) => [plcCode, ctrlJson] as const),
      ]),
    );
    for (const [device, ctrlJson] of told) {
      for (const [name, value] of Object.entries(ctrlJson)) {
        const isRepeated = /^(af|ad|rg|fx)Ctrl|^iu37/.test(name);
        if (!isRepeated && !this.wishes.get(`${device} ${name}`)?.includes(Number(value)))
          this.unasked.push(`${device} was told ${name} ${value}`);
      }
    }
  }

  /** Nobody has touched the device since: it must not fall back to what it did before. */
  keep(device: string, by: Member, isOn: boolean): void {
    if (this.touched.get(device)?.by === by) this.kept.set(device, { by, isOn, since: this.passed });
  }
  keptBy = (member: Member) =>
    [...this.kept].filter(([, { by, since }]) => by === member && this.passed - since < 25_000);

  /** Until what was tapped has reached the service, or is known to be lost. Returns whether it gets its answer. */
  async untilSent(page: Page): Promise<boolean> {
    const before = this.commands;
    await this.until(
      async () => this.commands > before || (await page.locator('app-dialog').count()) > 0,
      'a command arrives',
    );
    const crossing = crossPhoneNetwork(this.seed, `POST ${COMMAND}`, this.commands);
    return this.commands > before && !crossing.isRequestLost && !crossing.isAnswerLost;
  }

  /** Nobody knows whether this way was switched, so the next command may repeat either. */
  doubt(device: string, way: string): void {
    this.wishes.set(`${device} ${way}`, [0, 1]);
  }
}

/** One of them, who taps like everybody: without waiting for more than what has to be on the screen. */
class Member {
  constructor(
    private readonly name: string,
    readonly app: App,
    private readonly house: House,
  ) {}

  private get page() {
    return this.app.page;
  }
  private say = (what: string) => this.house.story.push(`${this.name}: ${what}`);

  private async tap(target: Locator, what: string): Promise<void> {
    await this.house.until(
      async () => (await this.tryToTap(target)) === 'tapped',
      `${this.name} taps ${what}`,
    );
  }

  private async tryToTap(target: Locator): Promise<'nothing' | 'covered' | 'busy' | 'tapped'> {
    const found = await target.evaluateAll(([one]) => {
      if (!one) return 'nothing';
      if (!one.closest('ion-modal') && document.querySelector('app-dialog')) return 'covered';
      if (one.closest('[aria-busy=true]')) return 'busy';
      for (const told of document.querySelectorAll('ion-toast, app-dialog')) told.classList.add('before-tap');
      (one as HTMLElement).click();
      return 'tapped';
    });
    // Whoever is in a hurry does not read what lies over the page.
    if (found === 'covered') await this.back(this.page.locator('app-dialog'));
    return found;
  }

  /** What the user was told since the last tap. Notices move in the machine's time, so older ones may still be there. */
  private told = (text: string | RegExp) =>
    this.page.locator(':is(ion-toast, app-dialog):not(.before-tap)').filter({ hasText: text });

  /** One step, which takes the topmost of these away, unless it has gone by itself. */
  private async back(layers: Locator): Promise<void> {
    const [top] = await layers.last().elementHandles();
    if (!top) return;
    await pressBack(this.page);
    // Another may have come over it, or it was going by itself.
    await top.waitForElementState('hidden', { timeout: 2000 }).catch(() => undefined);
  }

  card = (name: string) => this.page.locator(`page-device .shown app-device-card[aria-label="${name}"]`);
  private isOn = (control: Locator) =>
    control.evaluateAll(([one]) => one?.getAttribute('aria-pressed') === 'true');

  /** Closes what lies over the dashboard, one after the other. */
  async home(): Promise<void> {
    const isThere = async () => {
      const over = this.page.locator(
        'ion-modal, page-control, page-control-plc, page-room, page-room-detail, page-executive-order-modal',
      );
      if (!(await over.count())) return true;
      await this.back(over);
      return false;
    };
    await this.house.until(isThere, `${this.name} goes home`);
    for (const [device, { isOn }] of this.house.keptBy(this)) {
      const name = [...UNITS, SOCKET].find((one) => this.house.code(one) === device)!;
      const shown = await this.isOn(this.card(name).locator('.on-off'));
      expect([name, shown], this.house.story.join('\n')).toEqual([name, isOn]);
    }
  }

  /** The answer has come, and it was a yes. */
  private async keepIfTaken(name: string, isOn: boolean): Promise<void> {
    const busy = this.page.locator('.on-off[aria-busy]');
    await this.house.until(async () => !(await busy.count()), `the answer about ${name}`);
    if (await this.told(/控制成功|命令已发送/).count()) this.house.keep(this.house.code(name), this, isOn);
  }

  /** Whatever is refused or lost says so; the next tap is for that. */
  private async switch(control: Locator, name: string, setting: string): Promise<void> {
    const value = Number(!(await this.isOn(control)));
    this.say(`${name} ${setting} ${value}`);
    this.house.wish(this, this.house.code(name), { [setting]: value });
    await this.tap(control, name);
  }

  async useCard(): Promise<void> {
    const name = this.house.pick([...UNITS, SOCKET]);
    const control = this.card(name).locator('.on-off:not([aria-disabled])');
    await this.house.until(async () => (await control.count()) > 0, `the switch of ${name}`);
    const isOn = !(await this.isOn(control));
    await this.switch(control, name, name === SOCKET ? 'onoffPlug' : 'onoff');
    await this.keepIfTaken(name, isOn);
  }

  async useUnit(): Promise<void> {
    const name = this.house.pick(UNITS);
    const wasOn = await this.isOn(this.card(name).locator('.on-off'));
    await this.tap(this.card(name).locator('.open'), name);
    const power = this.page.locator('page-control .switches .large');
    await this.house.until(async () => (await power.count()) > 0, `the page of ${name}`);
    expect([name, await this.isOn(power)], this.house.story.join('\n')).toEqual([name, wasOn]);
    const isSwitched = this.house.pick([true, false]);
    if (isSwitched) await this.switch(power, name, 'onoff');
    const step = this.page.locator('page-control .switches .round:not(.large)');
    for (let taps = this.house.pick([1, 2, 3]), side = this.house.pick([0, 1]); taps; taps--)
      await this.tap(step.nth(side), `the temperature of ${name}`);
    // What is confirmed is what the page shows by then.
    await this.house.pass(1000);
    const temp = parseFloat(
      (await this.page.locator('page-control [role=slider]').getAttribute('aria-valuetext'))!,
    );
    this.say(`${name} temp ${temp}`);
    this.house.wish(this, this.house.code(name), { temp });
    const isOn = await this.isOn(power);
    await this.tap(this.page.locator('app-unit-footer .button'), 'confirm');
    // It rests for two more seconds, and the notice is gone by then.
    await this.house.until(async () => (await this.page.locator('app-dialog').count()) > 0, 'an outcome');
    if (isSwitched) await this.keepIfTaken(name, isOn);
    await this.house.pass(this.house.pick([0, 1000, 4000]));
  }

  async useLamp(): Promise<void> {
    const name = this.house.pick(LAMPS);
    await this.tap(this.card(name).locator('.open'), name);
    const way = this.house.pick([1, 2]);
    const ways = this.page.locator('page-control-plc app-ways section');
    await this.house.until(async () => (await ways.count()) === 2, `the page of ${name}`);
    await this.house.pass(this.house.pick([0, 2000, 6000]));
    const buttons = ways.nth(way - 1).locator('.large');
    const isCurtain = (await buttons.count()) === 2;
    const setting = `onoff${isCurtain ? 'Curtain' : 'Lamp'}${way}`;
    if (!isCurtain) await this.switch(buttons, name, setting);
    else {
      const value = Number(!(await this.isOn(buttons)));
      this.say(`${name} ${setting} ${value}`);
      this.house.wish(this, this.house.code(name), { [setting]: value });
      await this.tap(buttons.nth(value ? 0 : 1), name);
    }
    if (!(await this.house.untilSent(this.page))) this.house.doubt(this.house.code(name), setting);
  }

  /** The heater for half an hour: on, and off by itself. */
  async useTimer(): Promise<void> {
    await this.tap(this.card(SOCKET).locator('.open'), SOCKET);
    const power = this.page.locator('page-control-plc app-ways .large');
    await this.house.until(async () => (await power.count()) > 0, `the page of ${SOCKET}`);
    await this.house.pass(3000);
    if (!(await this.isOn(power))) await this.switch(power, SOCKET, 'onoffPlug');
    await this.house.pass(this.house.pick([1000, 5000]));
    const add = this.page.getByRole('button', { name: '添加定时' });
    const start = this.page.getByRole('button', { name: '执行定时' });
    // Nothing opens beside a notice that is just closing, and the other may have set one meanwhile.
    while (!(await start.count())) {
      if ((await this.tryToTap(add)) === 'nothing') return;
      await this.house.pass(1000);
    }
    await this.tap(start, 'half an hour');
    const { passed } = this.house;
    const outcome = this.told('简易定时添加成功');
    await this.house.until(
      async () => (await outcome.count()) > 0 || this.house.passed - passed > 15_000,
      'the answer about the timer',
    );
    this.house.isTimed = (await outcome.count()) > 0 && (await this.isOn(power));
    this.say(`${SOCKET} off in half an hour: ${this.house.isTimed}`);
  }

  /** On a slow line a room may not come. */
  async useRoom(): Promise<void> {
    const [room, name] = this.house.pick(Object.entries(ROOMS));
    const control = this.page.locator(`page-room-detail app-device-card[aria-label="${name}"] .on-off`);
    const path = [
      this.page.locator('page-device').getByRole('button', { name: '房间管理' }),
      this.page.locator(`page-room article[aria-label="${room}"] .open`),
      control,
    ];
    for (const target of path) {
      const isLost = async () => (await this.page.locator('app-not-loaded, app-dialog').count()) > 0;
      await this.house.until(async () => (await target.count()) > 0 || isLost(), `${name} in ${room}`);
      if (await isLost()) return;
      if (target !== control) await this.tap(target, room);
    }
    const isOn = !(await this.isOn(control));
    await this.switch(control, name, name === SOCKET ? 'onoffPlug' : 'onoff');
    await this.keepIfTaken(name, isOn);
  }

  async useScene(): Promise<void> {
    const name = this.house.pick(SCENES);
    this.say(name);
    await this.tap(this.page.locator('app-scene-strip button', { hasText: name }), name);
    const question = this.page.getByRole('alertdialog').filter({ hasText: '确认要执行场景吗' });
    const yes = question.getByRole('button', { name: '确认' });
    // Without an answer about it and its gateways nobody is asked, and neither while another runs.
    const refusal = this.told(/在线|还在执行|执行失败/);
    const isRefused = async () => (await refusal.count()) > 0;
    await this.house.until(async () => (await yes.count()) > 0 || isRefused(), `the question about ${name}`);
    if (!(await yes.count())) return;
    const { iuList = [], plcList = [] } = this.house.scene(name);
    for (const { iuId, ctrlJson } of iuList) this.house.wish(this, iuId, ctrlJson);
    for (const { plcCode, ctrlJson } of plcList) this.house.wish(this, plcCode, ctrlJson);
    await this.tap(yes, 'yes');
    await this.house.untilSent(this.page);
  }

  /** Where the cards, or the lists that other pages read, differ from what the service holds. */
  async differences(): Promise<string[]> {
    const { units, accessories } = this.house.cloud.state;
    const found: string[] = [];
    const compare = (what: string, shown: unknown, real: unknown) => {
      if (String(shown) !== String(real)) found.push(`${this.name}, ${what}: ${shown}, not ${real}`);
    };
    const [iuList, plcList] = (await Promise.all(
      ['iuList', 'plcList'].map((key) => this.app.stored(key)),
    )) as [IuCard[], PlcCard[]];
    for (const card of iuList) {
      const { iu28Onoff, iu31Temp } = units[card.iuId];
      compare(`${card.iuName} stored`, [card.iu28Onoff, card.iu31Temp], [iu28Onoff, iu31Temp]);
    }
    for (const card of plcList) {
      for (const [way, value] of Object.entries(accessories[card.plcCode]))
        if (/^onoff/.test(way)) compare(`${card.plcName} stored`, card[way as 'onoffPlug'], value);
    }
    for (const name of [...UNITS, SOCKET]) {
      const code = this.house.code(name);
      const real = name === SOCKET ? accessories[code].onoffPlug : units[code.toUpperCase()].iu28Onoff;
      compare(name, await this.isOn(this.card(name).locator('.on-off')), !!real);
    }
    return found;
  }

  /** Whether somebody else has ended it a dashboard asks once a minute. */
  async untilTimerIsTrue(): Promise<void> {
    const isPromised = async () => (await this.card(SOCKET).getByText('小时后').count()) > 0;
    const isThere = () => this.house.accessory(SOCKET).timerSimpleFlg1 === '1';
    await this.house.until(
      async () => isThere() || !(await isPromised()),
      `${this.name} sees no timer that is gone`,
    );
  }
}

const seeds = (process.env['SEEDS'] ?? '1').split(',').map(Number);
for (const seed of seeds) {
  test(`two members use one home for ten minutes, with slow devices and phones (${seed})`, async ({
    app,
    address,
    browser,
    cloud,
  }) => {
    test.setTimeout(600_000);
    const { state } = cloud;
    const [{ user, ...account }] = state.accounts;
    const other = { ...user, userId: 504, phoneNo: '13800138004', realName: '陈屿', userName: '陈屿' };
    state.accounts.push({ ...account, user: other });
    state.offlineGateways = [];
    for (const scene of state.homes[0].smartList!) scene.openFlg = '0';

    const context = await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'zh-CN' });
    const apps = [app, new App(await context.newPage(), address)];
    const house = new House(
      cloud,
      seed,
      apps.map(({ page }) => page),
    );
    const members = apps.map((one, index) => new Member('AB'[index], one, house));
    for (const [index, one] of apps.entries()) {
      await one.page.clock.install();
      await one.signIn(['13800138000', '13800138004'][index], { phone: 'android' });
      await expect(members[index].card(SOCKET)).toBeVisible();
    }
    Object.assign(state, { seed, reactionTime: [3_000, 20_000], hasPhoneNetwork: true });

    for (let round = 0; house.passed < TEN_MINUTES; round++) {
      house.story.length = 0;
      house.rest();
      // What one does with several ways at once the other cannot know before it is reported.
      const [one, two] = round % 2 ? members : members.toReversed();
      for (let turn = 0; turn < 3; turn++) {
        for (const member of [one, two]) {
          const deeds = [
            'useCard',
            'useUnit',
            'useRoom',
            'useTimer',
            ...(member === one ? ['useLamp', 'useScene'] : []),
          ] as const;
          await member[house.pick(deeds) as 'useCard']();
          await house.pass(house.pick([0, 1000, 3000]));
          await member.home();
        }
      }
      if (round % 2) await house.letTimerRunOut(house.pick(apps).page);
      await house.pass(SETTLED);
      const differences = async () =>
        (await Promise.all(members.map((member) => member.differences()))).flat();
      let left: string[] = [];
      await house
        .until(async () => !(left = await differences()).length, 'everybody sees what is so', LOOKED_AGAIN)
        .catch(() => undefined);
      for (const member of members) await member.untilTimerIsTrue();
      if (house.isTimed && house.accessory(SOCKET).timerSimpleFlg1 !== '1') left.push('The timer is gone.');
      expect([...left, ...house.unasked], house.story.join('\n')).toEqual([]);
    }
    await context.close();
  });
}
