import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Dialogs } from '../../core/overlays/dialogs';
import type { SmartScene } from '../../core/records/home';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { CommonService } from '../common.service';
import { Logger } from '../logger';
import { HttpService } from '../requests/http.service';
import { UrlService } from '../requests/url.service';
import { Session } from '../session/session';

/** The refusals that have a text of their own. */
const WORDED = ['201', '202', '203', '204', '205', '206', '400', '500'];
/** The notice comes when the pages of the new scene have gone. */
const NOTICE_AFTER = 1000;

/** Sends a new manual or timed scene and tells what became of it. */
@Injectable({ providedIn: 'root' })
export class SceneCreation {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly commonService = inject(CommonService);
  private readonly dialogs = inject(Dialogs);
  private readonly translate = inject(TranslateService);
  private readonly session = inject(Session);
  private readonly logger = inject(Logger);
  private readonly timers = new Timers();

  /** Whether the current home has the scene now. */
  async create(scene: Partial<SmartScene>): Promise<boolean> {
    const homeId = StaticVariable.currentHomeId;
    const isSameSession = this.session.mark();
    const reply = await this.httpService
      .httpPost(this.urlService.getUrl('SCENE_ADD', { homeId }), { homeId, ...scene })
      .catch(() => undefined);
    if (!reply || !isSameSession()) return false;
    this.logger.info(`New scene of type ${scene.type}:`, reply.code, reply.message);
    const text = this.translate.instant(`SERVE.ADD_SUCCESS_${reply.code}`);
    if (WORDED.includes(reply.code)) this.commonService.showToast(text);
    if (reply.code !== '200') return false;
    this.timers.after(NOTICE_AFTER, () => isSameSession() && this.dialogs.notice(text));
    return true;
  }
}
