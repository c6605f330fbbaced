import { DestroyRef, Injectable, computed, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Busy } from '../../core/busy';
import { hear } from '../../core/event-bus';
import { isPresent, sameId } from '../../core/ids';
import { PageStack } from '../../core/navigation/page-stack';
import { TABS, Tabs } from '../../core/navigation/tabs';
import { Dialogs } from '../../core/overlays/dialogs';
import type { GatewayRecord, SmartScene } from '../../core/records/home';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { CommonService } from '../common.service';
import { CommandDialogs, type Failure } from '../control/command-dialogs';
import { ControlService } from '../control/control.service';
import type { BoxCard } from '../home/device-card';
import { isEnabled } from '../home/device-look';
import { STALE } from '../requests/sure-writes';
import { isLinkage } from '../scenes/linkage/linkage-scenes';
import { conflictQuestion, conflictingScene, offlineRefusal, uses } from '../scenes/conflicting-scene';
import { hasActions, switchNotice } from '../scenes/list/scene-entries';
import { canBeRun } from '../scenes/scene-request';
import { type SceneOutcome, SceneWrites, sceneIn } from '../scenes/scene-writes';
import { SmartService } from '../scenes/smart.service';
import { AddEntries } from './add-entries';
import { HomeLoader } from './home-loader';
import { HomeStore } from './home-store';
import type { StripScene } from './scene-strip';

const TIMED = ['6', 'C'];
const SUN_SHADE = 'D';
const HEATING = 4;

/** How long a demonstration pretends to wait. */
const PRETENDED_WAIT = 500;

/** The second tap of a double tap comes within this time. */
const DOUBLE_TAP = 500;
const justSwitched = ({ smartId }: SmartScene) => `switched ${smartId}`;

/** Whether these gateways can be reached. */
interface GatewayAnswer {
  codes: string;
  areOnline: boolean | Promise<boolean>;
}
const codesOf = (gateways: readonly GatewayRecord[]) => gateways.map(({ tiroCode }) => tiroCode).join();

const isOpen = ({ openFlg }: Pick<StripScene, 'openFlg'>) => sameId(openFlg, 1);

/** What a tap on a scene does, on the strip above the cards and on the cards of air monitors. */
@Injectable()
export class SceneActions {
  private readonly store = inject(HomeStore);
  private readonly loader = inject(HomeLoader);
  private readonly addEntries = inject(AddEntries);
  private readonly pages = inject(PageStack);
  private readonly tabs = inject(Tabs);
  private readonly dialogs = inject(Dialogs);
  private readonly commandDialogs = inject(CommandDialogs);
  private readonly smartService = inject(SmartService);
  private readonly writes = inject(SceneWrites);
  private readonly controlService = inject(ControlService);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly timers = new Timers();

  /** The last tap on the strip, until it has been dealt with. */
  private readonly tap = signal<{ scene: StripScene; homeId: number | string } | undefined>(undefined);
  /** Its scene, while that home shows: the scenes of another have nothing to wait for. */
  private readonly tapped = computed(() => {
    const tap = this.tap();
    return sameId(tap?.homeId, this.store.homeDetail()?.homeId) ? tap?.scene : undefined;
  });
  /** The id of the scene that the app works on, from the tap to the outcome. The others rest. */
  readonly working = computed(() => (this.tapped() ?? this.commandDialogs.running())?.smartId);
  private readonly switching = new Busy();
  /** The recommended scenes that were made since the home was loaded. */
  private readonly made = new WeakSet<StripScene>();
  /** Of the changes that the dashboard asks for, and shows by itself. */
  private readonly sign = Symbol();

  constructor() {
    hear('changed', ({ kind, homeId, by }) => {
      const isOurs = !isPresent(homeId) || sameId(homeId, StaticVariable.currentHomeId);
      if (kind === 'scene' && isOurs && by !== this.sign && this.store.isShown()) void this.loader.getData();
    });
  }

  async showRunConfirm(scene: StripScene): Promise<void> {
    if (this.addEntries.isScan && !scene.isFirstUse) return;
    if (!this.commandDialogs.mayRun() || this.tapped()) return;
    const tap = { scene, homeId: StaticVariable.currentHomeId };
    this.tap.set(tap);
    try {
      if (scene.isFirstUse) await this.makeRecommended(scene);
      else await this.runStored(scene as SmartScene);
    } finally {
      if (this.tap() === tap) this.tap.set(undefined);
    }
  }

  toSceneList(): void {
    this.tabs.select(TABS.scenes);
  }

  private async makeRecommended(scene: StripScene): Promise<void> {
    const homeId = StaticVariable.currentHomeId;
    const { smartName, type } = scene;
    if (!this.made.has(scene)) {
      const { isDone } = await this.writes.add(homeId, { smartName, type }, this.sign);
      if (!isDone) return this.tell('执行场景失败');
      this.made.add(scene);
    }
    if (this.hasMovedOn(homeId)) return;
    const words = { title: smartName, right: '去编辑' };
    if (await this.dialogs.confirm(this.text('SCENE.RECOMMEND_TIP'), words)) this.toSceneList();
  }

  /**
   * It may have been edited since the home was loaded, here or by another member: it counts as the service holds it.
   * Its gateways are asked at the same time, since they are seldom others by now.
   */
  private async runStored(shown: SmartScene): Promise<void> {
    const homeId = StaticVariable.currentHomeId;
    const asked = this.askGateways(this.getEnablePlcFlg(shown));
    try {
      const scene = StaticVariable.isShowModel ? shown : await this.smartService.readScene(shown);
      if (this.hasMovedOn(homeId)) return;
      // The strip has it under another name, or should have it no more.
      if (scene?.smartName !== shown.smartName) void this.loader.getData();
      if (!scene) this.refuse(this.text('DEVICE.SMART_NO_DEVICE'));
      else if (await this.isReady(scene, asked)) await this.confirm(scene);
    } catch {
      if (!this.hasMovedOn(homeId)) this.fail(shown);
    }
  }

  /** Whether the scene can do its work now. If not, the user knows why. */
  private async isReady(scene: SmartScene, asked: GatewayAnswer): Promise<boolean> {
    if (!hasActions(scene)) return this.refuse(this.text('DEVICE.SMART_NO_DEVICE'));
    if (scene.type === SUN_SHADE && this.isHeating(scene)) return this.refuse('当前场景仅适合夏季场景');
    const gateways = this.getEnablePlcFlg(scene);
    if (!gateways) return this.refuse('请先设置场景设备的室外机在线。');
    const homeId = StaticVariable.currentHomeId;
    const { areOnline } = codesOf(gateways) === asked.codes ? asked : this.askGateways(gateways);
    const mayRun = await areOnline;
    if (this.hasMovedOn(homeId)) return false;
    return mayRun || this.refuse('请保证场景执行对象在线');
  }

  /** Whoever has gone to another page or home meanwhile is asked nothing about a scene of this one. */
  private hasMovedOn(homeId: number | string): boolean {
    return this.isOver(homeId) || !this.store.isShown();
  }

  private isOver(homeId: number | string): boolean {
    return this.destroyRef.destroyed || !sameId(homeId, StaticVariable.currentHomeId);
  }

  /** What became of a tap is told on any page, but not to whoever signs in next. */
  private tell(text: string): void {
    if (!this.destroyRef.destroyed) this.commonService.showToast(text);
  }

  private refuse(reason: string): false {
    this.commonService.showToast(reason);
    return false;
  }

  private isHeating(scene: StripScene): boolean {
    return this.store
      .iuList()
      .filter(({ iuId }) => uses(scene, iuId))
      .some(({ iu28Onoff, iu29Mode }) => sameId(iu28Onoff, 1) && sameId(iu29Mode, HEATING));
  }

  private askGateways(gateways: GatewayRecord[] = []): GatewayAnswer {
    const answer = gateways.length ? this.controlService.getNBControllerOnlineStatus(gateways) : true;
    return { codes: codesOf(gateways), areOnline: answer };
  }

  /** The gateways of a scene; nothing when one of them does not let accessories work. */
  private getEnablePlcFlg({ iuList, plcList }: SmartScene): GatewayRecord[] | undefined {
    const actions = [...(iuList ?? []), ...(plcList ?? [])];
    const gateways = this.store
      .deviceList()
      .filter(({ tiroCode }) => actions.some((action) => sameId(action.tiroCode, tiroCode)));
    return gateways.every(({ plcEnableFlg }) => isEnabled(plcEnableFlg)) ? gateways : undefined;
  }

  private async confirm(scene: SmartScene): Promise<void> {
    const isTimed = TIMED.includes(scene.type);
    if (!isTimed && !canBeRun(scene.type)) return;
    const homeId = StaticVariable.currentHomeId;
    const question = isTimed ? timerQuestion(scene) : this.text('SCENE.SURE_EXECUTE_SCENE');
    if (!(await this.dialogs.confirm(question, { title: scene.smartName }))) return;
    if (this.isOver(homeId)) return;
    if (!this.commandDialogs.runModal(scene)) return;
    if (StaticVariable.isShowModel) this.pretend(scene, isTimed ? timerNotice(scene) : 'SCENE.SCENE_SUCCESS');
    else if (isTimed) await this.controlTimerSmart(scene);
    else await this.controlClickSmart(scene);
  }

  private pretend(scene: SmartScene, notice: string): void {
    this.timers.after(PRETENDED_WAIT, () => this.runSucceedScene(scene, notice));
  }

  private runSucceedScene({ smartName }: SmartScene, notice: string): void {
    this.commandDialogs.runModalClose();
    if (!this.destroyRef.destroyed) this.commandDialogs.runSucceed(notice, smartName);
  }

  private fail({ smartName }: SmartScene, failure?: Failure): void {
    this.commandDialogs.runModalClose();
    if (!this.destroyRef.destroyed) this.commandDialogs.runError(failure, smartName);
  }

  private async controlClickSmart(scene: SmartScene): Promise<void> {
    try {
      const reply = await this.smartService.executeScene(scene, this.store.deviceList(), 'dashboard', {
        done: () => this.runSucceedScene(scene, 'SCENE.SCENE_SUCCESS'),
        failed: (failure) => this.fail(scene, failure),
        waiting: (text) => this.tell(text),
      });
      if (reply.code === '200') return;
      this.commandDialogs.runModalClose();
      this.tell(reply.message);
    } catch {
      this.fail(scene);
    }
  }

  private async controlTimerSmart(scene: SmartScene): Promise<void> {
    const outcome = await this.switch(scene);
    if (outcome.isDone) return this.runSucceedScene(scene, timerNotice(scene));
    if (outcome.reply?.code !== STALE) return this.fail(scene, outcome.reply);
    this.commandDialogs.runModalClose();
    this.tell(outcome.reply.message);
  }

  /** What had to be read again shows at once, so that the next tap asks the right question. */
  private async switch(scene: SmartScene, rest?: object): Promise<SceneOutcome> {
    const openFlg = isOpen(scene) ? '0' : '1';
    const outcome = await this.writes.switch(scene, openFlg, this.sign, rest);
    const { isDone, reply, held } = outcome;
    const updateTime = reply?.data?.updateTime ?? scene.updateTime;
    const present = held ?? (isDone ? [{ ...scene, openFlg, updateTime }] : []);
    const renewed = <S extends StripScene>(scenes: readonly S[]): S[] =>
      scenes.map((one) => ({ ...one, ...(!one.isFirstUse && sceneIn(present, one)) }));
    this.store.sceneStrip.update(renewed);
    this.store.boxList.renew((monitor) => ({ ...monitor, smartList: renewed(monitor.smartList) }));
    const isGone = held && !sceneIn(held, scene);
    if (isGone) void this.loader.getData();
    return outcome;
  }

  /** Switches a linkage scene of an air monitor; one that is still to be made opens its page. */
  async updateBoxSmart(scene: SmartScene, monitor: BoxCard): Promise<void> {
    if (!this.timers.isRunning(justSwitched(scene)))
      await this.switching.run(() => this.switchLinkage(scene, monitor));
  }

  private async switchLinkage(scene: SmartScene, monitor: BoxCard): Promise<void> {
    if (!isOpen(scene)) {
      const refusal = offlineRefusal(scene, monitor, this.store.iuList());
      if (refusal) return this.commonService.showToast(refusal);
      const conflict = isLinkage(scene) && conflictingScene(scene, monitor.smartList);
      if (conflict && !(await this.dialogs.confirm(conflictQuestion(conflict)))) return;
    }
    await this.openBoxSmart(scene);
  }

  private async openBoxSmart(scene: SmartScene): Promise<void> {
    if (scene.falseFlg || !scene.iuList?.length) {
      return this.pages.push('AutoSceneDetailPage', { smartScene: scene });
    }
    const { homeId, smartId } = scene;
    const { isDone, reply } = await this.switch(scene, { homeId, smartId });
    if (isDone && reply?.code !== '200') this.tell(this.text(switchNotice(scene, isOpen(scene) ? '0' : '1')));
    else this.tell(reply?.message ?? '处理失败');
    if (!isDone) return;
    void this.loader.getData();
    this.timers.after(DOUBLE_TAP, () => undefined, justSwitched(scene));
  }

  private text(key: string): string {
    return this.translate.instant(key);
  }
}

function timerQuestion({ openFlg }: SmartScene): string {
  if (sameId(openFlg, 1)) return '该定时场景正处于开启状态，确认要关闭吗？';
  return sameId(openFlg, 0) ? '该定时场景正处于关闭状态，确认要开启吗？' : '';
}

const timerNotice = (scene: SmartScene) =>
  isOpen(scene) ? 'SCENE.SCENE_SUCCESS_TIME_CLOSE' : 'SCENE.SCENE_SUCCESS_TIME_OPEN';
