import { DestroyRef, Injectable, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { hear } from '../../../core/event-bus';
import { isPresent, sameId } from '../../../core/ids';
import { Loader } from '../../../core/overlays/loader';
import type { GatewayRecord, HomeDetail, SmartScene } from '../../../core/records/home';
import { Questions } from '../../../core/questions';
import type { Change } from '../../../core/records/change';
import type { ResponseEnvelope } from '../../../core/records/session';
import { StaticVariable } from '../../../core/static-variable';
import { Logger } from '../../../platform/logger';
import { CommonService } from '../../common.service';
import { CurrentHome } from '../../home/current-home';
import { HttpService, type RequestOptions } from '../../requests/http.service';
import { UrlService } from '../../requests/url.service';
import { FreshHome } from '../../scene-editing/fresh-home';
import { addBoxFalseSmartList } from '../linkage/linkage-scenes';
import type { RecommendedScene } from '../recommended-scenes';
import { SmartService } from '../smart.service';
import { type SceneEntry, inOrderOf, keyOf, mergeScenes } from './scene-entries';

/** The scenes that the tab shows, built anew at every visit. The tab provides it. */
@Injectable()
export class SceneList {
  private readonly currentHome = inject(CurrentHome);
  private readonly freshHome = inject(FreshHome);
  private readonly smartService = inject(SmartService);
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly logger = inject(Logger);
  private readonly destroyRef = inject(DestroyRef);
  readonly loader = new Loader();

  /** Never changed in place: the pages that were handed it keep what they got. */
  readonly smartList = signal<SceneEntry[]>([]);
  /** The key of the text that says why this home can have no scenes. */
  readonly sceneText = signal<string | undefined>(undefined);
  /** The last list asked for did not come. */
  readonly hasFailed = signal(false);

  homeId = StaticVariable.currentHomeId;
  private deviceList: GatewayRecord[] = [];
  private localSmartList: RecommendedScene[] = [];
  /** The sign of what this visit of the tab changes, and shows by itself. */
  visit?: symbol;
  private readonly questions = new Questions();
  private underWay = 0;
  /** The user has moved cards. A list that comes before the new order is sent leaves them where they are. */
  isArranged = false;

  constructor() {
    hear('changed', (change) => {
      if (this.visit && this.visit !== change.by && this.isConcernedBy(change)) void this.getSmartList();
    });
  }

  enter(): void {
    this.visit = Symbol();
    this.isArranged = false;
    this.homeId = StaticVariable.currentHomeId;
    void this.showScenes();
  }

  leave(): void {
    this.visit = undefined;
    this.loader.hide();
  }

  /** Call before asking; what comes back tells later whether the user is still on this visit of the tab. */
  mark(): () => boolean {
    const { visit } = this;
    return () => !!visit && visit === this.visit && !this.destroyRef.destroyed;
  }

  /** Starts over from what the home holds. */
  async showScenes(): Promise<void> {
    this.smartList.set([]);
    this.sceneText.set(isPresent(this.homeId) ? undefined : 'SCENE.SCENE_NO_FAMILY');
    if (this.sceneText()) return;
    const isHere = this.mark();
    const home = this.currentHome.loaded() ?? (await this.readHome());
    if (!isHere()) return;
    this.loader.hide();
    this.hasFailed.set(!home);
    if (!home) return;
    this.deviceList = home.deviceList ?? [];
    this.sceneText.set(this.whyNoScenes());
    if (this.sceneText()) return;
    this.localSmartList = this.recommend(home);
    await this.getSmartList();
  }

  /** The tab was opened before the dashboard had its home. */
  private async readHome(): Promise<HomeDetail | undefined> {
    this.loader.showReading();
    const home = await this.freshHome.read();
    const loaded = this.currentHome.loaded();
    if (loaded) return loaded;
    const isCurrent = sameId(home?.homeId, StaticVariable.currentHomeId);
    if (isCurrent) this.currentHome.write(home);
    return isCurrent ? home : undefined;
  }

  /** Whether the list is now as the service holds it. */
  async getSmartList(options?: RequestOptions): Promise<boolean> {
    const isHere = this.mark();
    if (!isHere()) return false;
    const isNewest = this.questions.ask();
    this.hasFailed.set(false);
    this.loader.showReading();
    this.underWay++;
    const address = this.urlService.getUrl('SMART_LIST', { homeId: this.homeId });
    const reply = await this.ask(this.httpService.httpGet<{ smartList?: SmartScene[] }>(address, options));
    this.underWay--;
    if (!isHere()) return false;
    this.loader.hide();
    if (reply && !isNewest()) return false;
    this.hasFailed.set(reply?.code !== '200');
    if (reply?.code === '400' || reply?.code === '500') this.tell(reply.message);
    if (reply?.code !== '200') return false;
    this.show(reply.data?.smartList ?? []);
    return true;
  }

  /** Shows the home's scenes as the service holds them. */
  show(stored: readonly SmartScene[]): void {
    const placeholders = addBoxFalseSmartList(stored, this.currentHome.read());
    const scenes = [...mergeScenes(this.localSmartList, stored), ...placeholders];
    this.smartList.update((shown) => (this.isArranged ? inOrderOf(shown, scenes) : scenes));
  }

  private isConcernedBy({ kind, homeId = this.homeId }: Change): boolean {
    return ['scene', 'sleepCurve'].includes(kind) && sameId(homeId, this.homeId);
  }

  /** Changes the card of a scene, wherever it stands by now. */
  change(scene: SceneEntry, changes: Partial<SceneEntry>): void {
    const isThis = (entry: SceneEntry) => keyOf(entry) === keyOf(scene);
    this.smartList.update((list) => list.map((entry) => (isThis(entry) ? { ...entry, ...changes } : entry)));
    // A list that is on its way may know nothing of the change.
    if (!this.underWay) return;
    this.questions.outdate();
    void this.getSmartList();
  }

  remove(scene: SceneEntry): void {
    this.smartList.update((list) => list.filter((entry) => keyOf(entry) !== keyOf(scene)));
  }

  /** Lets a card change places with its neighbour, where it has one. */
  move(index: number, step: -1 | 1): void {
    this.isArranged = true;
    this.smartList.update((list) =>
      list[index + step] ? list.with(index, list[index + step]).with(index + step, list[index]) : list,
    );
  }

  /** Nothing comes back from a request that failed: the user has been told by then. Refusals go to the log. */
  private async ask<T>(request: Promise<ResponseEnvelope<T>>): Promise<ResponseEnvelope<T> | undefined> {
    const reply = await request.catch(() => undefined);
    if (reply && reply.code !== '200')
      this.logger.warn('Scene list: refused with', reply.code, reply.message);
    return reply;
  }

  /** What became of a tap is told on any page, but not to whoever signs in next. */
  tell(text: string | undefined): void {
    if (!this.destroyRef.destroyed) this.commonService.showToast(text);
  }

  tellKey(key: string): void {
    this.tell(this.translate.instant(key));
  }

  private whyNoScenes(): string | undefined {
    if (!this.deviceList.length) return 'SCENE.NO_DEVICE_PLS_ADD_DEVICE';
    const hasDevices = this.deviceList.some(({ iuList, plcList }) => iuList?.length || plcList?.length);
    return hasDevices ? undefined : 'SCENE.NO_DEVICE_PLS_ADD_IU';
  }

  /** Sleep management is not among them: its card is always the service's own. */
  private recommend({ sbrList }: HomeDetail): RecommendedScene[] {
    const { smartService } = this;
    smartService.createCommonSmart();
    if (sbrList?.length) smartService.createSleepSecen();
    if (!this.deviceList.some(({ plcList }) => plcList?.length)) return smartService.commonSmartList();
    smartService.createPlcSmart();
    return [...smartService.commonSmartList(), ...smartService.plcSmartList()];
  }
}
