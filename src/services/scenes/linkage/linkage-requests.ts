import { Injectable, inject } from '@angular/core';
import { isPresent } from '../../../core/ids';
import type { BoxRecord, SmartScene } from '../../../core/records/home';
import { StaticVariable } from '../../../core/static-variable';
import { LogFile } from '../../../platform/log-file';
import { HttpService } from '../../requests/http.service';
import { type AnyUrlKey, UrlService, fillIn } from '../../requests/url.service';

/** What the pages of a linkage scene ask about the current home. Nothing comes back from a question that failed. */
@Injectable({ providedIn: 'root' })
export class LinkageRequests {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly log = inject(LogFile);

  monitor(boxCode: string | undefined) {
    return this.httpService.httpGet<BoxRecord>(this.address('BOX_INFO', { boxCode })).catch(() => undefined);
  }

  /** The ids of the units that this scene may take. */
  allowedUnits({ type, smartId, boxCode }: SmartScene) {
    const start = this.address('SCENE_IU_CAN_ADD');
    const rest = fillIn(':type/:smartId/:boxCode', { type, smartId: smartId || 0, boxCode });
    return this.httpService
      .httpGet<{ iuList?: string[] }>(start && rest && start + rest)
      .catch(() => undefined);
  }

  /** Stores a placeholder as a new scene that is off, and any other scene over itself. Rejects when no reply comes. */
  async save(scene: SmartScene) {
    const { smartId, smartName, type, boxCode, iuList, effectFrom, effectTo, boxSceneJson } = scene;
    const newScene = {
      ...{ homeId: StaticVariable.currentHomeId, smartName, type, boxCode, openFlg: '0' },
      ...{ iuList, effectFrom, effectTo, boxSceneJson, plcList: [], favoriteFlg: '0' },
    };
    const reply = await (isPresent(smartId)
      ? this.httpService.httpPut(this.address('SMART_UPDATE', { smartId }), scene)
      : this.httpService.httpPost(this.address('SCENE_ADD'), newScene));
    this.log.write(`Linkage scene: ${JSON.stringify(scene)}, answered with ${JSON.stringify(reply)}`);
    return reply;
  }

  private address(key: AnyUrlKey, values?: object): string | undefined {
    return this.urlService.getUrl(key, { homeId: StaticVariable.currentHomeId, ...values });
  }
}
