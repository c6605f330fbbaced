import { Injectable, inject } from '@angular/core';
import { isPresent } from '../../../core/ids';
import type { BoxRecord, SmartScene } from '../../../core/records/home';
import { StaticVariable } from '../../../core/static-variable';
import { Logger } from '../../../platform/logger';
import { HttpService } from '../../requests/http.service';
import { type AnyUrlKey, UrlService, fillIn } from '../../requests/url.service';
import { type SceneOutcome, SceneWrites } from '../scene-writes';

/** What the pages of a linkage scene ask about the current home. Nothing comes back from a question that failed. */
@Injectable({ providedIn: 'root' })
export class LinkageRequests {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly writes = inject(SceneWrites);
  private readonly logger = inject(Logger);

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

  /** Stores a placeholder as a new scene that is off, and any other scene over itself. */
  async save(scene: SmartScene): Promise<SceneOutcome> {
    const { smartId, smartName, type, boxCode, iuList, effectFrom, effectTo, boxSceneJson } = scene;
    const newScene = {
      ...{ smartName, type, boxCode, openFlg: '0' },
      ...{ iuList, effectFrom, effectTo, boxSceneJson, plcList: [], favoriteFlg: '0' },
    };
    const homeId = StaticVariable.currentHomeId;
    const outcome = await (isPresent(smartId)
      ? this.writes.update(homeId, scene)
      : this.writes.add(homeId, newScene));
    this.logger.info(
      `Linkage scene: ${JSON.stringify(scene)}, answered with ${JSON.stringify(outcome.reply)}`,
    );
    return outcome;
  }

  private address(key: AnyUrlKey, values?: object): string | undefined {
    return this.urlService.getUrl(key, { homeId: StaticVariable.currentHomeId, ...values });
  }
}
