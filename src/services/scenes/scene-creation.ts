import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Dialogs } from '../../core/overlays/dialogs';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { CommonService } from '../common.service';
import { type NewScene, SceneWrites } from './scene-writes';

/** The refusals that have a text of their own. */
const WORDED = ['201', '202', '203', '204', '205', '206', '400', '500'];
/** The notice comes when the pages of the new scene have gone. */
const NOTICE_AFTER = 1000;

/** Sends a new manual or timed scene and tells what became of it. */
@Injectable({ providedIn: 'root' })
export class SceneCreation {
  private readonly writes = inject(SceneWrites);
  private readonly commonService = inject(CommonService);
  private readonly dialogs = inject(Dialogs);
  private readonly translate = inject(TranslateService);
  private readonly logger = inject(Logger);
  private readonly timers = new Timers();

  /** Whether the current home has the scene now. */
  async create(scene: NewScene): Promise<boolean> {
    const { isDone, reply } = await this.writes.add(StaticVariable.currentHomeId, scene);
    this.logger.info(`New scene of type ${scene.type}:`, reply?.code ?? 'no reply', reply?.message);
    if (isDone) {
      const text = this.translate.instant('SERVE.ADD_SUCCESS_200');
      this.timers.after(NOTICE_AFTER, () => this.dialogs.notice(text));
    } else if (reply && WORDED.includes(reply.code)) {
      this.commonService.showToast(this.translate.instant(`SERVE.ADD_SUCCESS_${reply.code}`));
    }
    return isDone;
  }
}
