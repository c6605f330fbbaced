import { Injectable, inject } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import { isPresent, sameId } from '../../core/ids';
import type { SmartScene } from '../../core/records/home';
import type { Flag, ResponseEnvelope } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { type HomeId, type HomeOutcome, HomeWrites } from '../home/home-writes';
import { HttpService } from '../requests/http.service';
import type { Write } from '../requests/sure-writes';
import { UrlService } from '../requests/url.service';
import { isOneOfAKind } from './list/scene-entries';
import { isOn } from './scene-codes';
import { isStoredAs } from './stored-as';

/** What the service answers when it has made or changed a scene. */
export type SceneStamp = Pick<SmartScene, 'updateTime'> & { smartId?: number };
type Stamped = SceneStamp | null;

/** With the home's scenes as they are now, where they had to be read again. */
export type SceneOutcome = HomeOutcome<Stamped, readonly SmartScene[]>;

export type NewScene = Pick<SmartScene, 'smartName' | 'type'> & Partial<SmartScene>;

/** "No such scene", when one is deleted. */
const GONE = ['201'];
/** "The home has it", of a recommended scene, and "the monitor has it", of a linkage scene. */
const EXISTS = ['214', '207'];
/** "Not as the app believes", of a favourite. */
const OTHERWISE = ['213'];

export const sceneIn = (
  scenes: readonly SmartScene[] | undefined,
  { smartId }: Pick<SmartScene, 'smartId'>,
) => scenes?.find((scene) => sameId(scene.smartId, smartId));

/** Nothing can be said of a scene that is gone. */
const hasFlag = (stored: Flag | undefined, wanted: Flag) =>
  isPresent(stored) && isOn(stored) === isOn(wanted);

/** Whether this is the scene that was to be made. Of most recommended types a home has one, whatever it sets. */
function isTheNew(scene: NewScene, stored: SmartScene): boolean {
  if (stored.type !== scene.type) return false;
  if (!isOneOfAKind(scene)) return isStoredAs(scene, stored);
  return !isPresent(scene.favoriteFlg) || hasFlag(stored.favoriteFlg, scene.favoriteFlg);
}

/**
 * Changes the scenes of a home, and tells the rest of the app. Whoever shows a change by itself gives its sign (`by`).
 */
@Injectable({ providedIn: 'root' })
export class SceneWrites {
  private readonly http = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly events = inject(EventBus);
  private readonly homes = new HomeWrites((homeId) => this.read(homeId));

  /** The scene that was made or found comes back with the outcome. */
  async add(homeId: HomeId, scene: NewScene, by?: symbol): Promise<SceneOutcome & { scene?: SmartScene }> {
    const address = this.urlService.getUrl('SCENE_ADD', { homeId });
    const outcome = await this.write(homeId, undefined, by, {
      send: () => this.http.httpPost<Stamped>(address, { homeId, ...scene }),
      isDone: (scenes) => scenes.some((stored) => isTheNew(scene, stored)),
      stale: EXISTS,
    });
    const { isDone, reply, held } = outcome;
    const found = held?.find((stored) => isTheNew(scene, stored));
    return {
      ...outcome,
      scene: isDone ? (found ?? ({ ...scene, homeId, ...reply?.data } as SmartScene)) : found,
    };
  }

  /** Stores a scene over itself, unless somebody has changed it since it was read. */
  update(homeId: HomeId, scene: SmartScene): Promise<SceneOutcome> {
    const address = this.urlService.getUrl('SMART_UPDATE', { homeId, smartId: scene.smartId });
    return this.write(homeId, scene, undefined, {
      send: () => this.http.httpPut<Stamped>(address, scene),
      isDone: (scenes) =>
        !!scenes.find((stored) => sameId(stored.smartId, scene.smartId) && isStoredAs(scene, stored)),
    });
  }

  /** The body has the flag, what comes with it, and the stamp. */
  switch(
    scene: SmartScene,
    openFlg: string,
    by: symbol | undefined,
    rest: object = {},
  ): Promise<SceneOutcome> {
    const address = this.urlService.getUrl('SMART_OPEN', scene);
    return this.write(scene.homeId, scene, by, {
      send: (updateTime) => this.http.httpPut<Stamped>(address, { ...rest, openFlg, updateTime }),
      isDone: (scenes) => hasFlag(sceneIn(scenes, scene)?.openFlg, openFlg),
    });
  }

  star(scene: SmartScene, favoriteFlg: string, by?: symbol): Promise<SceneOutcome> {
    const address = this.urlService.getUrl('SMART_FAVORITE', scene);
    return this.write(scene.homeId, scene, by, {
      send: (updateTime = 0) => this.http.httpPut<Stamped>(address, { favoriteFlg, updateTime }),
      isDone: (scenes) => hasFlag(sceneIn(scenes, scene)?.favoriteFlg, favoriteFlg),
      stale: OTHERWISE,
    });
  }

  /** Deletes a scene, unless somebody has changed it since it was read. */
  remove(scene: SmartScene, by?: symbol): Promise<SceneOutcome> {
    const address = this.urlService.getUrl('SMART_DELETE', scene);
    return this.write(scene.homeId, scene, by, {
      send: () => this.http.httpDelete<Stamped>(address),
      isDone: (scenes) => !sceneIn(scenes, scene),
      stale: GONE,
    });
  }

  sort(homeId: HomeId, smartList: readonly { smartId?: SmartScene['smartId'] }[], by?: symbol) {
    const address = this.urlService.getUrl('SMARTS_SORT', { homeId });
    const wanted = smartList.flatMap(({ smartId }) => (isPresent(smartId) ? String(smartId) : []));
    return this.write(homeId, undefined, by, {
      send: () => this.http.httpPut<Stamped>(address, { smartList }),
      isDone: (scenes) => {
        const order = scenes
          .map(({ smartId }) => String(smartId))
          .filter((smartId) => wanted.includes(smartId));
        return order.join() === wanted.join();
      },
    });
  }

  private async write(
    homeId: HomeId = StaticVariable.currentHomeId,
    scene: SmartScene | undefined,
    by: symbol | undefined,
    write: Omit<Write<Stamped, readonly SmartScene[]>, 'send'> & {
      send: (updateTime?: number) => Promise<ResponseEnvelope<Stamped>>;
    },
  ): Promise<SceneOutcome> {
    const stampIn = (held?: readonly SmartScene[]) => scene && (sceneIn(held, scene) ?? scene).updateTime;
    const outcome = await this.homes.write(homeId, { ...write, send: (held) => write.send(stampIn(held)) });
    const { smartId: id = scene?.smartId, updateTime } = outcome.reply?.data ?? {};
    if (outcome.isDone) this.events.publish('changed', { kind: 'scene', id, homeId, updateTime, by });
    return outcome;
  }

  /** Whoever lost an answer has been told of the network already. */
  private async read(homeId: HomeId): Promise<readonly SmartScene[] | undefined> {
    const address = this.urlService.getUrl('SMART_LIST', { homeId });
    const reply = await this.http.httpGet<{ smartList?: SmartScene[] }>(address, { noNetTip: true });
    return reply.code === '200' ? (reply.data?.smartList ?? []) : undefined;
  }
}
