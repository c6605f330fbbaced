import { Injectable, inject } from '@angular/core';
import { Busy } from '../../core/busy';
import { hear } from '../../core/event-bus';
import { isPresent, sameId } from '../../core/ids';
import { PageStack } from '../../core/navigation/page-stack';
import { TABS, Tabs } from '../../core/navigation/tabs';
import type { SmartScene } from '../../core/records/home';
import { StaticVariable } from '../../core/static-variable';
import type { BoxCard } from '../home/device-card';
import { STALE } from '../requests/sure-writes';
import { conflictQuestion, conflictingScene, offlineRefusal } from '../scenes/conflicting-scene';
import { isLinkage } from '../scenes/linkage/linkage-scenes';
import { isTimed, switchNotice } from '../scenes/list/scene-entries';
import { SceneRunner } from '../scenes/run/scene-runner';
import { isOn } from '../scenes/scene-codes';
import { type SceneOutcome, SceneWrites, sceneIn } from '../scenes/scene-writes';
import { AddEntries } from './add-entries';
import { HomeLoader } from './home-loader';
import { HomeStore } from './home-store';
import type { StripScene } from './scene-strip';

/** The second tap of a double tap comes within this time. */
const DOUBLE_TAP = 500;
const justSwitched = ({ smartId }: SmartScene) => `switched ${smartId}`;

/** What a tap on a scene does, on the strip above the cards and on the cards of air monitors. */
@Injectable()
export class SceneActions extends SceneRunner {
  private readonly store = inject(HomeStore);
  private readonly loader = inject(HomeLoader);
  private readonly addEntries = inject(AddEntries);
  private readonly pages = inject(PageStack);
  private readonly tabs = inject(Tabs);
  private readonly writes = inject(SceneWrites);

  protected readonly place = 'dashboard';
  protected readonly visit = this.store.visit;
  protected readonly unitsOf = this.store.iuList;
  /** A home that is still on its way has the scenes as they were. */
  protected readonly reload = () => {
    this.loader.outdate();
    void this.loader.getData();
  };

  private readonly switching = new Busy();
  /** The recommended scenes that were made since the home was loaded. */
  private readonly made = new WeakSet<StripScene>();
  /** Of the changes that the dashboard asks for, and shows by itself. */
  private readonly sign = Symbol();

  constructor() {
    super();
    hear('changed', ({ kind, homeId, by }) => {
      const isOurs = !isPresent(homeId) || sameId(homeId, StaticVariable.currentHomeId);
      if (kind === 'scene' && isOurs && by !== this.sign && this.store.isShown()) this.reload();
    });
  }

  async showRunConfirm(scene: StripScene): Promise<void> {
    if (scene.isFirstUse) await this.workOn(scene, () => this.makeRecommended(scene));
    else if (!this.addEntries.isScan) await this.workOn(scene, () => this.run(scene as SmartScene));
  }

  toSceneList(): void {
    this.tabs.select(TABS.scenes);
  }

  private async makeRecommended(scene: StripScene): Promise<void> {
    const homeId = StaticVariable.currentHomeId;
    const isHere = this.mark();
    const { smartName, type } = scene;
    if (!this.made.has(scene)) {
      const { isDone } = await this.writes.add(homeId, { smartName, type }, this.sign);
      if (!isDone) return this.commonService.showToast('执行场景失败');
      this.made.add(scene);
    }
    if (!isHere()) return;
    const words = { title: smartName, right: '去编辑' };
    if (await this.dialogs.confirm(this.text('SCENE.RECOMMEND_TIP'), words)) this.toSceneList();
  }

  /** A timed scene is switched. */
  protected override async start(scene: SmartScene): Promise<void> {
    if (!isTimed(scene)) return super.start(scene);
    const { isDone, reply } = await this.switch(scene);
    if (isDone) this.succeed(scene);
    else if (reply?.code === STALE) this.refuse(reply.message);
    else this.fail(scene, reply);
  }

  /** What had to be read again shows at once, so that the next tap asks the right question. */
  private async switch(scene: SmartScene, rest?: object): Promise<SceneOutcome> {
    const openFlg = isOn(scene.openFlg) ? '0' : '1';
    const outcome = await this.writes.switch(scene, openFlg, this.sign, rest);
    const { isDone, reply, held } = outcome;
    const updateTime = reply?.data?.updateTime ?? scene.updateTime;
    const present = held ?? (isDone ? [{ ...scene, openFlg, updateTime }] : []);
    const renewed = <S extends StripScene>(scenes: readonly S[]): S[] =>
      scenes.map((one) => ({ ...one, ...(!one.isFirstUse && sceneIn(present, one)) }));
    this.store.sceneStrip.update(renewed);
    this.store.boxList.renew((monitor) => ({ ...monitor, smartList: renewed(monitor.smartList) }));
    const isGone = held && !sceneIn(held, scene);
    if (isGone) this.reload();
    return outcome;
  }

  /** Switches a linkage scene of an air monitor; one that is still to be made opens its page. */
  async updateBoxSmart(scene: SmartScene, monitor: BoxCard): Promise<void> {
    if (!this.timers.isRunning(justSwitched(scene)))
      await this.switching.run(() => this.switchLinkage(scene, monitor));
  }

  private async switchLinkage(scene: SmartScene, monitor: BoxCard): Promise<void> {
    if (!isOn(scene.openFlg)) {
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
    if (isDone && reply?.code !== '200')
      this.commonService.showToast(this.text(switchNotice(scene, isOn(scene.openFlg) ? '0' : '1')));
    else this.commonService.showToast(reply?.message ?? '处理失败');
    if (!isDone) return;
    this.reload();
    this.timers.after(DOUBLE_TAP, () => undefined, justSwitched(scene));
  }
}
