/*
 * Carries out the changes a user makes to scene cards and brings the shown list in line with the
 * answer. Each request goes through one private method that logs failures and shows a list that
 * had to be read again; the callers then patch, reload or tell the user. A marker taken from the
 * list before each wait decides afterwards whether a card may still be touched. The outcome's held
 * list takes precedence: where it is present, the callers leave out their own patch.
 */
import { DestroyRef, Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Busy } from '../../../core/busy';
import { Dialogs } from '../../../core/overlays/dialogs';
import type { SmartScene } from '../../../core/records/home';
import { StaticVariable } from '../../../core/static-variable';
import { Timers } from '../../../core/timers';
import { Logger } from '../../../platform/logger';
import { STALE } from '../../requests/sure-writes';
import { isLinkage } from '../linkage/linkage-scenes';
import { StorageService } from '../../storage.service';
import { conflictQuestion, conflictingScene, offlineRefusal } from '../conflicting-scene';
import { asFirstMade } from '../recommended-scenes';
import { isOn } from '../scene-codes';
import { type SceneOutcome, SceneWrites } from '../scene-writes';
import { type SceneEntry, isFavourite, orderItems, switchNotice, switchRefusal } from './scene-entries';
import { SceneList } from './scene-list';

const MOST_FAVOURITES = 4;
/** So long the page stays covered after a switch, unless the list is back sooner. */
const AFTER_SWITCH = 1000;

/** The refusals of a switch that the user is told. */
const TOLD = [STALE, '208'];

/** What the tab changes on the service: switches, favourites, the order, and which scenes there are. */
@Injectable()
export class SceneChanges {
  private readonly list = inject(SceneList);
  private readonly writes = inject(SceneWrites);
  private readonly storageService = inject(StorageService);
  private readonly dialogs = inject(Dialogs);
  private readonly translate = inject(TranslateService);
  private readonly logger = inject(Logger);
  private readonly destroyRef = inject(DestroyRef);
  private readonly timers = new Timers();

  /** The recommended scenes that are being created. None of them could be deleted again. */
  private readonly creating = new Set<string>();
  private readonly busy = new Busy();

  /**
   * Makes a recommended scene the home's own, and gives the outcome with the scene as it is then. Nothing comes back
   * when no reply came, or while an earlier tap is creating it.
   */
  async create(scene: SceneEntry, favoriteFlg?: string) {
    const { homeId } = this.list;
    // A recommended scene is told apart by its type within the home, so two taps on the same card
    // share one key.
    const key = `${homeId} ${scene.type}`;
    if (this.creating.has(key)) return undefined;
    const isHere = this.list.mark();
    this.creating.add(key);
    const body = asFirstMade(scene, favoriteFlg);
    const outcome = await this.write((by) => this.writes.add(homeId, body, by));
    this.creating.delete(key);
    const { isDone, reply, held } = outcome;
    if (!isDone) return reply && { ...outcome, scene };
    // The order of the spreads matters: what the service returned replaces the recommended values,
    // and the cleared flag turns the card into one of the home's own.
    const created = { ...scene, ...outcome.scene, isFirstUse: false };
    // A held list has been put on show by write already, so patching the old card is left out.
    if (!held && isHere()) this.list.change(scene, created);
    return { ...outcome, scene: created };
  }

  async updateToggle(scene: SceneEntry): Promise<void> {
    const lack = switchRefusal(scene);
    if (lack) return this.list.tellKey(lack);
    const openFlg = isOn(scene.openFlg) ? '0' : '1';
    // Only switching a linkage scene on is checked for an offline monitor and conflicts. Switching
    // off goes straight through.
    if (isLinkage(scene) && openFlg === '1' && !(await this.mayStart(scene))) return;
    await this.updateNoTiming(scene, openFlg);
  }

  private async mayStart(scene: SceneEntry): Promise<boolean> {
    const monitor = this.storageService.get('boxList')?.find(({ boxCode }) => boxCode === scene.boxCode);
    const refusal = offlineRefusal(scene, monitor, this.storageService.get('iuList') ?? []);
    this.list.tell(refusal);
    const conflict = conflictingScene(scene, this.list.smartList());
    // A refusal ends the matter before the question, so the user is never asked about a conflict
    // for a scene that cannot start anyway.
    return !refusal && (!conflict || this.confirm(conflictQuestion(conflict)));
  }

  private async updateNoTiming(scene: SceneEntry, openFlg: string): Promise<void> {
    const { list } = this;
    const { homeId, smartId } = scene;
    const isHere = list.mark();
    this.showLoader();
    const { isDone, reply, held } = await this.write((by) =>
      this.writes.switch(scene as SmartScene, openFlg, by, { homeId, smartId }),
    );
    // Just the codes in TOLD reach the user here; other failures are in the log, and the cover
    // comes off at once.
    if (!isDone) {
      if (reply && TOLD.includes(reply.code)) list.tell(reply.message);
      return list.loader.hide();
    }
    if (isLinkage(scene) && reply?.code === '200') list.tell(reply.message);
    else list.tellKey(switchNotice(scene, openFlg));
    if (!isHere()) return;
    // Set before the reload, so the cover goes after one second however long the list takes.
    this.timers.after(AFTER_SWITCH, () => list.loader.hide(), 'loader');
    if (held) return;
    // The new time goes onto the card before the reload, so it is there even if the reload fails.
    list.change(scene, { updateTime: reply?.data?.updateTime ?? scene.updateTime });
    // Where no reload brings the new state, the switch must not go on showing the old one.
    const isReloaded = !StaticVariable.isShowModel && (await list.getSmartList());
    if (!isReloaded && isHere()) list.change(scene, { openFlg });
  }

  async favoriteChange(scene: SceneEntry): Promise<void> {
    const { list } = this;
    const favoriteFlg = isFavourite(scene) ? '0' : '1';
    // Only adding is limited. With four starred scenes a fifth is turned down without a request,
    // while taking a star away still works.
    const isFull = list.smartList().filter(isFavourite).length >= MOST_FAVOURITES;
    if (isFull && favoriteFlg === '1') return list.tell('最多收藏4个场景');
    this.showLoader();
    // A recommended scene does not exist on the service yet, so it is created with the star in the
    // same request instead of being starred afterwards.
    const outcome = await (scene.isFirstUse
      ? this.create(scene, favoriteFlg)
      : this.favoriteRun(scene, favoriteFlg));
    list.loader.hide();
    // The outcome is missing when no reply came, or when an earlier tap is still creating the
    // scene.
    if (!outcome?.isDone) list.tell(outcome?.reply?.message);
  }

  private async favoriteRun(scene: SceneEntry, favoriteFlg: string): Promise<SceneOutcome> {
    const isHere = this.list.mark();
    const outcome = await this.write((by) => this.writes.star(scene as SmartScene, favoriteFlg, by));
    const { isDone, reply, held } = outcome;
    const updateTime = reply?.data?.updateTime ?? scene.updateTime;
    if (isDone && !held && isHere()) this.list.change(scene, { favoriteFlg, updateTime });
    return outcome;
  }

  async smartsSort(): Promise<void> {
    const { homeId, smartList } = this.list;
    // The order is fixed before the wait, so moving cards meanwhile does not alter what is sent.
    const items = orderItems(smartList());
    this.list.isArranged = false;
    const { isDone, reply } = await this.write((by) => this.writes.sort(homeId, items, by));
    if (!isDone) this.list.tell(reply?.message);
  }

  async showDelConfirm(scene: SceneEntry): Promise<void> {
    if (!(await this.confirm(this.translate.instant('SCENE.SURE_DELETE_SCENE')))) return;
    const { isDone, reply, held } = await this.write((by) => this.writes.remove(scene as SmartScene, by));
    // Other refusals of a deletion are only logged by write.
    if (!isDone && reply?.code === STALE) this.list.tell(reply.message);
    if (!isDone || held) return;
    // The card goes at once and does not wait for the reload that follows.
    this.list.remove(scene);
    await this.list.getSmartList();
  }

  /** What had to be read again shows at once. Refusals go to the log. */
  private async write<O extends SceneOutcome>(send: (by: symbol | undefined) => Promise<O>): Promise<O> {
    // Marked before sending, so that a list read again during the request is not shown to somebody
    // who has moved on.
    const isHere = this.list.mark();
    const outcome = await send(this.list.visit);
    const { isDone, reply, held } = outcome;
    if (!isDone)
      this.logger.warn('Scene list: came to nothing with', reply?.code ?? 'no reply', reply?.message);
    if (held && isHere()) this.list.show(held);
    return outcome;
  }

  private showLoader(): void {
    // A switch made less than a second ago may still have its timer running, which would uncover
    // the page in the middle of this request.
    this.timers.stop('loader');
    this.list.loader.show();
  }

  private async confirm(question: string): Promise<boolean> {
    // Anything but a yes, including no answer at all, counts as no.
    return !!(await this.busy.run(() => this.dialogs.confirm(question, {}, this.destroyRef)));
  }
}
