import { DestroyRef, Injectable, computed, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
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
import { type SceneEntry, hasActions, isTimed, keyOf } from './scene-entries';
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
  /** The scene whose button was tapped, until its question is answered. */
  private readonly tapped = signal<SceneEntry | undefined>(undefined);
  /** The key of the scene that the app works on, from the tap to the outcome. The others rest. */
  readonly working = computed(() => {
    const scene = this.tapped() ?? this.commandDialogs.running();
    return scene && keyOf(scene);
  });

  async runScenes(scene: SceneEntry): Promise<void> {
    if (scene.isFirstUse) return this.firstUse(scene);
    if (!this.commandDialogs.mayRun() || this.tapped()) return;
    this.tapped.set(scene);
    const mayRun = await this.mayRun(scene).finally(() => this.tapped.set(undefined));
    if (mayRun) await this.execute(scene as SmartScene);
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
    const question = this.translate.instant('SCENE.SURE_EXECUTE_SCENE');
    return this.dialogs.confirm(question, { title: scene.smartName }, this.destroyRef);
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
    if (!this.commandDialogs.runModal(scene)) return;
    const reply = await list.ask(
      this.smartService.executeScene(scene, list.deviceList, 'list', {
        done: () => this.runSucceed(scene),
        failed: (reason) => this.runError(scene, reason),
        waiting: (text) => list.tell(text),
      }),
    );
    if (!reply) return this.runError(scene);
    if (StaticVariable.isShowModel) return this.runSucceed(scene);
    if (reply.code === '200') return;
    this.commandDialogs.runModalClose();
    list.tell(reply.message);
    if (reply.code === STALE) await list.getSmartList();
  }

  private runSucceed({ smartName }: SmartScene): void {
    this.commandDialogs.runModalClose();
    if (!this.destroyRef.destroyed) this.commandDialogs.runSucceed('SCENE.SCENE_SUCCESS', smartName);
  }

  private runError({ smartName }: SmartScene, failure?: Failure): void {
    this.commandDialogs.runModalClose();
    if (!this.destroyRef.destroyed) this.commandDialogs.runError(failure, smartName);
  }
}
