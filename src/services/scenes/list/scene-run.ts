import { DestroyRef, Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Busy } from '../../../core/busy';
import { sameId } from '../../../core/ids';
import { Dialogs } from '../../../core/overlays/dialogs';
import { StatusQuery } from '../../../core/records/command';
import type { SmartScene } from '../../../core/records/home';
import { StaticVariable } from '../../../core/static-variable';
import { CommandDialogs, type Failure } from '../../control/command-dialogs';
import { ControlService } from '../../control/control.service';
import { isEnabled } from '../../home/device-look';
import { STALE } from '../../requests/sure-writes';
import { SceneMode, isOn } from '../scene-codes';
import { SmartService } from '../smart.service';
import { SceneChanges } from './scene-changes';
import { type SceneEntry, hasActions, isTimed } from './scene-entries';
import { SceneList } from './scene-list';

const SUN_SHADE = 'D';

/** What the run button of a card does. */
@Injectable()
export class SceneRun {
  private readonly list = inject(SceneList);
  private readonly changes = inject(SceneChanges);
  private readonly smartService = inject(SmartService);
  private readonly controlService = inject(ControlService);
  private readonly commandDialogs = inject(CommandDialogs);
  private readonly dialogs = inject(Dialogs);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly busy = new Busy();

  async runScenes(scene: SceneEntry): Promise<void> {
    if (scene.isFirstUse) return this.firstUse(scene);
    if (await this.busy.run(() => this.mayRun(scene))) await this.execute(scene as SmartScene);
  }

  private async firstUse(scene: SceneEntry): Promise<void> {
    this.list.tellKey('SCENE.RUN_SECEN');
    if (await this.changes.create(scene)) await this.list.getSmartList();
  }

  /** Whoever has gone to another page meanwhile is asked nothing. */
  private async mayRun(scene: SceneEntry): Promise<boolean> {
    const isHere = this.list.mark();
    try {
      const refusal = await this.whyNot(scene);
      if (!isHere()) return false;
      this.list.tell(refusal);
      if (refusal) return false;
    } catch {
      // The user has been told that nothing answers.
      return false;
    }
    return this.dialogs.confirm(this.translate.instant('SCENE.SURE_EXECUTE_SCENE'), {}, this.destroyRef);
  }

  private async whyNot(scene: SceneEntry): Promise<string | undefined> {
    if (!(await this.canBeReached(scene))) return '请保证场景执行对象在线';
    if (isTimed(scene)) return this.translate.instant('SCENE.NO_CLICK');
    if (scene.type === SUN_SHADE && (await this.isHeating(scene))) return '当前场景仅适合夏季场景';
    return hasActions(scene) ? undefined : this.translate.instant('SCENE.RUN_SECEN');
  }

  private async canBeReached({ iuList, plcList }: SceneEntry): Promise<boolean> {
    const involved = [...(iuList ?? []), ...(plcList ?? [])].flatMap((action) =>
      this.list.deviceList.filter(({ tiroCode }) => sameId(tiroCode, action.tiroCode)),
    );
    if (!involved.every(({ plcEnableFlg }) => isEnabled(plcEnableFlg))) return false;
    return !involved.length || this.controlService.getNBControllerOnlineStatus([...new Set(involved)]);
  }

  private async isHeating({ iuList }: SceneEntry): Promise<boolean> {
    if (!iuList?.length) return false;
    const query = new StatusQuery();
    query.iuIdList = [...new Set(iuList.map(({ tiroCode }) => tiroCode))].map((tiroCode) => ({
      tiroCode,
      iuIds: iuList.filter((unit) => unit.tiroCode === tiroCode).map(({ iuId }) => ({ iuId, timestamp: 0 })),
    }));
    const reply = await this.controlService.getAllPlcAndIuDeviceStatus(query);
    const units = reply.code === '200' ? reply.data?.statusList?.flatMap(({ values }) => values ?? []) : [];
    return !!units?.some(
      ({ iu28Onoff, iu29Mode }) => isOn(iu28Onoff) && sameId(iu29Mode, SceneMode.MODE_HOT),
    );
  }

  private async execute(scene: SmartScene): Promise<void> {
    const { list } = this;
    if (!this.commandDialogs.runModal()) return;
    const reply = await list.ask(
      this.smartService.executeScene(scene, list.deviceList, 'list', {
        done: () => this.runSucceed(),
        failed: (reason) => this.runError(reason),
        waiting: (text) => list.tell(text),
      }),
    );
    if (!reply) return this.runError();
    if (StaticVariable.isShowModel) return this.runSucceed();
    if (reply.code === '200') return;
    this.commandDialogs.runModalClose();
    list.tell(reply.message);
    if (reply.code === STALE) await list.getSmartList();
  }

  private runSucceed(): void {
    this.commandDialogs.runModalClose();
    if (!this.destroyRef.destroyed) this.commandDialogs.runSucceed('SCENE.SCENE_SUCCESS');
  }

  private runError(failure?: Failure): void {
    this.commandDialogs.runModalClose();
    if (!this.destroyRef.destroyed) this.commandDialogs.runError(failure);
  }
}
