/*
 * Sends the requests for single scenes and sleep curves and logs those that fail. Each request
 * method builds an address, starts the request and passes its promise through answer, so that
 * failures are handled in one place. A scene is saved in two steps, bodyOf and then update, which
 * leaves the caller holding the body that was sent. A curve's body is built inside saveCurve.
 */
import { Injectable, inject } from '@angular/core';
import type { SmartScene } from '../../core/records/home';
import type { SceneDetail, SleepCurve } from '../../core/records/scene';
import type { ResponseEnvelope } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { Logger } from '../../platform/logger';
import { CurrentHome } from '../home/current-home';
import { HttpService, type RequestOptions } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { isOn } from '../scenes/scene-codes';
import type { SceneStamp } from '../scenes/scene-writes';
import { type EditedCurve, type EditedScene, curveBody, sceneBody } from './scene-bodies';

type HomeId = number | string;
/** What the service answers when it has made or changed a curve. */
type CurveStamp = Partial<Pick<SleepCurve, 'curveId' | 'updateTime'>>;

/** Reads, saves and deletes one scene or sleep curve. Without a reply nothing comes back: the user has been told. */
@Injectable({ providedIn: 'root' })
export class SceneRequests {
  private readonly http = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly currentHome = inject(CurrentHome);
  private readonly logger = inject(Logger);

  read(homeId: HomeId, smartId: SmartScene['smartId'], options?: RequestOptions) {
    // In the show model each scene has an address key of its own: smartId 3 reads SMART_DETAIL_3.
    const key = StaticVariable.isShowModel ? (`SMART_DETAIL_${Number(smartId)}` as const) : 'SMART_DETAIL';
    const address = this.urlService.getUrl(key, { homeId, smartId });
    return this.answer('Reading a scene', this.http.httpGet<SceneDetail>(address, options));
  }

  /** What `update` sends. */
  bodyOf(scene: EditedScene) {
    // The current home supplies louvres and gateway types; if none can be read, sceneBody relies
    // on the entries.
    return sceneBody(scene, this.currentHome.read());
  }

  update(smartId: SmartScene['smartId'], body: ReturnType<typeof sceneBody>) {
    this.logger.debug(`Saving scene ${smartId}: ${JSON.stringify(body)}`);
    const address = this.urlService.getUrl('SMART_UPDATE', { homeId: body.homeId, smartId });
    return this.answer('Saving a scene', this.http.httpPut<SceneStamp | null>(address, body));
  }

  saveCurve(curve: EditedCurve) {
    // Only an undefined curveId means a new curve. curveBody draws the same line when it picks
    // updateTime, so the two tests have to stay in step.
    const request =
      curve.curveId === undefined
        ? this.http.httpPost<CurveStamp | null>(
            this.urlService.getUrl('SMART_CURVE_ADD', curve),
            curveBody(curve),
          )
        : this.http.httpPut<CurveStamp | null>(
            this.urlService.getUrl('SMART_CURVE_UPDATE', curve),
            curveBody(curve),
          );
    return this.answer('Saving a sleep curve', request);
  }

  deleteCurve(homeId: HomeId, { curveId, updateTime }: SleepCurve) {
    const address = this.urlService.getUrl('SMART_CURVE_DELETE', { homeId, curveId, updateTime });
    return this.answer('Deleting a sleep curve', this.http.httpDelete<CurveStamp | null>(address));
  }

  switchCurve(homeId: HomeId, { curveId, openFlg, updateTime }: SleepCurve) {
    const address = this.urlService.getUrl('SMART_CURVE_ONOFF', { homeId, curveId });
    // The new state is derived from the curve that was passed in, which is not changed here; with
    // a stale openFlg the request would ask for the state the curve already has.
    const body = { openFlg: isOn(openFlg) ? '0' : '1', updateTime };
    return this.answer('Switching a sleep curve', this.http.httpPut<CurveStamp | null>(address, body));
  }

  /** Some refusals show nothing, so all of them go to the log. */
  private async answer<T>(what: string, request: Promise<ResponseEnvelope<T>>) {
    // A rejected request becomes undefined, so callers need no catch but must allow for a missing
    // reply.
    const reply = await request.catch(() => undefined);
    // The code is compared as text. A reply with another code is logged and still returned, so
    // callers have to check the code before they use the data.
    if (reply?.code !== '200') this.logger.warn(`${what} failed: ${reply?.code ?? 'no answer'}`);
    return reply;
  }
}
