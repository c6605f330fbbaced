import { DestroyRef, Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Busy } from '../../../core/busy';
import { Dialogs } from '../../../core/overlays/dialogs';
import type { ResponseEnvelope } from '../../../core/records/session';
import { StaticVariable } from '../../../core/static-variable';
import { Timers } from '../../../core/timers';
import { HttpService } from '../../requests/http.service';
import { UrlService } from '../../requests/url.service';
import { isLinkage } from '../../rooms/room.service';
import { StorageService } from '../../storage.service';
import { conflictQuestion, conflictingScene, offlineRefusal } from '../conflicting-scene';
import { isOn } from '../scene-codes';
import { type SceneStamp, SmartService } from '../smart.service';
import { type SceneEntry, isFavourite, orderItems, switchNotice, switchRefusal } from './scene-entries';
import { SceneList } from './scene-list';

/** Somebody else has changed the scene since it was read. */
export const STALE = '211';
const MOST_FAVOURITES = 4;
/** So long the page stays covered after a switch, unless the list is back sooner. */
const AFTER_SWITCH = 1000;

type Stamped = Pick<SceneStamp, 'updateTime'> | null;

/** What the tab changes on the service: switches, favourites, the order, and which scenes there are. */
@Injectable()
export class SceneChanges {
  private readonly list = inject(SceneList);
  private readonly smartService = inject(SmartService);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly storageService = inject(StorageService);
  private readonly dialogs = inject(Dialogs);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly timers = new Timers();

  /** The recommended scenes that are being created. None of them could be deleted again. */
  private readonly creating = new Set<string>();
  private readonly busy = new Busy();

  /**
   * Makes a recommended scene the home's own, and gives the reply with the scene as it is then. Nothing comes back when
   * no reply came, or while an earlier tap is creating it.
   */
  async create(scene: SceneEntry, favoriteFlg?: string) {
    const { homeId } = this.list;
    const key = `${homeId} ${scene.type}`;
    if (this.creating.has(key)) return undefined;
    const isHere = this.list.mark();
    this.creating.add(key);
    const reply = await this.list.ask(this.smartService.createRecommended(scene, homeId, favoriteFlg));
    this.creating.delete(key);
    if (reply?.code !== '200') return reply && { ...reply, scene };
    const created = { ...scene, ...reply.data, homeId: homeId as number, isFirstUse: false };
    if (favoriteFlg) created.favoriteFlg = favoriteFlg;
    if (isHere()) this.list.change(scene, created);
    return { ...reply, scene: created };
  }

  async updateToggle(scene: SceneEntry): Promise<void> {
    const lack = switchRefusal(scene);
    if (lack) return this.list.tellKey(lack);
    const openFlg = isOn(scene.openFlg) ? '0' : '1';
    if (isLinkage(scene) && openFlg === '1' && !(await this.mayStart(scene))) return;
    await this.updateNoTiming(scene, openFlg);
  }

  private async mayStart(scene: SceneEntry): Promise<boolean> {
    const monitor = this.storageService.get('boxList')?.find(({ boxCode }) => boxCode === scene.boxCode);
    const refusal = offlineRefusal(scene, monitor, this.storageService.get('iuList') ?? []);
    this.list.tell(refusal);
    const conflict = conflictingScene(scene, this.list.smartList());
    return !refusal && (!conflict || this.confirm(conflictQuestion(conflict)));
  }

  private async updateNoTiming(scene: SceneEntry, openFlg: string): Promise<void> {
    const { list } = this;
    const { homeId, smartId, updateTime } = scene;
    const isHere = list.mark();
    const address = this.urlService.getUrl('SMART_OPEN', scene);
    this.showLoader();
    const reply = await list.ask(
      this.httpService.httpPut<Stamped>(address, { homeId, smartId, openFlg, updateTime }),
    );
    if (reply?.code !== '200') {
      if (reply?.code === '208') list.tell(reply.message);
      if (!(await this.reloadIfStale(reply))) list.loader.hide();
      return;
    }
    if (isLinkage(scene)) list.tell(reply.message);
    else list.tellKey(switchNotice(scene, openFlg));
    if (!isHere()) return;
    this.timers.after(AFTER_SWITCH, () => list.loader.hide(), 'loader');
    list.change(scene, { updateTime: reply.data?.updateTime ?? updateTime });
    // Where no reload brings the new state, the switch must not go on showing the old one.
    const isReloaded = !StaticVariable.isShowModel && (await list.getSmartList());
    if (!isReloaded && isHere()) list.change(scene, { openFlg });
  }

  async favoriteChange(scene: SceneEntry): Promise<void> {
    const { list } = this;
    const favoriteFlg = isFavourite(scene) ? '0' : '1';
    const isFull = list.smartList().filter(isFavourite).length >= MOST_FAVOURITES;
    if (isFull && favoriteFlg === '1') return list.tell('最多收藏4个场景');
    this.showLoader();
    const reply = await (scene.isFirstUse
      ? this.create(scene, favoriteFlg)
      : this.favoriteRun(scene, favoriteFlg));
    list.loader.hide();
    if (!reply || reply.code === '200') return;
    list.tell(reply.message);
    if (!scene.isFirstUse && [STALE, '213'].includes(reply.code)) await list.showScenes();
  }

  private async favoriteRun(scene: SceneEntry, favoriteFlg: string) {
    const address = this.urlService.getUrl('SMART_FAVORITE', scene);
    const body = { favoriteFlg, updateTime: scene.updateTime ?? 0 };
    const isHere = this.list.mark();
    const reply = await this.list.ask(this.httpService.httpPut<Stamped>(address, body));
    const updateTime = reply?.data?.updateTime ?? scene.updateTime;
    if (reply?.code === '200' && isHere()) this.list.change(scene, { favoriteFlg, updateTime });
    return reply;
  }

  async smartsSort(): Promise<void> {
    const address = this.urlService.getUrl('SMARTS_SORT', { homeId: this.list.homeId });
    const smartList = orderItems(this.list.smartList());
    const reply = await this.list.ask(this.httpService.httpPut(address, { smartList }));
    if (reply?.code !== '200' && !(await this.reloadIfStale(reply))) this.list.tell(reply?.message);
  }

  async showDelConfirm(scene: SceneEntry): Promise<void> {
    if (!(await this.confirm(this.translate.instant('SCENE.SURE_DELETE_SCENE')))) return;
    const reply = await this.list.ask(
      this.httpService.httpDelete(this.urlService.getUrl('SMART_DELETE', scene)),
    );
    if (reply?.code === '200') {
      this.list.remove(scene);
      await this.list.getSmartList();
    } else {
      await this.reloadIfStale(reply);
    }
  }

  /** Whether the reply said that the list is out of date. */
  private async reloadIfStale(reply: ResponseEnvelope | undefined): Promise<boolean> {
    if (reply?.code !== STALE) return false;
    this.list.tell(reply.message);
    await this.list.getSmartList();
    return true;
  }

  private showLoader(): void {
    this.timers.stop('loader');
    this.list.loader.show();
  }

  private async confirm(question: string): Promise<boolean> {
    return !!(await this.busy.run(() => this.dialogs.confirm(question, {}, this.destroyRef)));
  }
}
