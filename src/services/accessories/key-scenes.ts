import { Injectable, inject, signal } from '@angular/core';
import { SceneType } from '../../core/codes/scene-types';
import { EventBus } from '../../core/event-bus';
import { isPresent, sameId } from '../../core/ids';
import type { PlcRecord } from '../../core/records/home';
import { StaticVariable } from '../../core/static-variable';
import { Logger } from '../../platform/logger';
import { CommonService } from '../common.service';
import { ControlService, type PanelScene } from '../control/control.service';
import { STALE, SureWrites } from '../requests/sure-writes';
import { isLinkage } from '../scenes/linkage/linkage-scenes';
import { asFirstMade } from '../scenes/recommended-scenes';
import { SceneWrites } from '../scenes/scene-writes';
import { SmartService } from '../scenes/smart.service';
import { type PanelKey, keysOf } from './ways';

export interface OfferedScene extends PanelScene {
  /** A recommended scene that the home does not have yet. */
  isFirstUse?: boolean;
  isSelect?: boolean;
}

/** The scene is gone, or another key has taken it. */
const OUTDATED_CODES = ['203', '204'];

/** The home's scenes that a key can run and no other key has, then the recommended ones that the home lacks. */
export function scenesForKey(
  key: PanelKey,
  panel: PlcRecord,
  own: readonly PanelScene[],
  recommended: readonly OfferedScene[],
): OfferedScene[] {
  const otherKeys = keysOf(panel).filter(({ index }) => index !== key.index);
  const lacking = recommended.filter(
    ({ type }) => type !== SceneType.TIMED_WAKE_UP && !own.some((scene) => sameId(scene.type, type)),
  );
  return [...own, ...lacking]
    .filter((scene) => !isLinkage(scene) && scene.type !== SceneType.SLEEP_MANAGEMENT)
    .filter((scene) => !otherKeys.some(({ smartId }) => sameId(smartId, scene.smartId)))
    .map((scene) => ({ ...scene, isSelect: sameId(scene.smartId, key.smartId) }));
}

/** Gives one key of a scene panel its scene, or frees it. Its page provides it. */
@Injectable()
export class KeyScenes {
  /** Nothing until the service has sent the home's scenes. */
  readonly smartList = signal<OfferedScene[] | undefined>(undefined);
  readonly isSaving = signal(false);

  private readonly controlService = inject(ControlService);
  private readonly smartService = inject(SmartService);
  private readonly sceneWrites = inject(SceneWrites);
  private readonly events = inject(EventBus);
  private readonly commonService = inject(CommonService);
  private readonly logger = inject(Logger);
  private readonly homeId = StaticVariable.currentHomeId;
  private key!: PanelKey;
  private panel!: PlcRecord;
  private readonly writes = new SureWrites<PlcRecord>({
    read: () => this.readPanel(),
    take: (panel) => (this.panel = panel),
  });

  open(key: PanelKey, panel: PlcRecord): Promise<void> {
    this.key = key;
    this.panel = panel;
    return this.getSmartsList();
  }

  /** A tap on the marked scene leaves none marked. */
  selectSmart({ smartId }: OfferedScene): void {
    if (this.isSaving()) return;
    this.smartList.update((scenes) =>
      scenes?.map((scene) => ({ ...scene, isSelect: scene.smartId === smartId && !scene.isSelect })),
    );
  }

  /** True when the key has what was marked. Without a list nothing can have been, and the key stays as it is. */
  async save(): Promise<boolean> {
    const scenes = this.smartList();
    if (!scenes || this.isSaving()) return false;
    this.isSaving.set(true);
    const marked = scenes.find(({ isSelect }) => isSelect);
    const panelSmartId = marked?.isFirstUse ? await this.onCreateNewScene(marked) : (marked?.smartId ?? null);
    const isSaved = panelSmartId !== undefined && (await this.bind(panelSmartId));
    // The page is on its way out after a success.
    this.isSaving.set(isSaved);
    return isSaved;
  }

  private async bind(panelSmartId: number | null): Promise<boolean> {
    const { plcCode } = this.panel;
    const keyNo = this.key.index + 1;
    const request = { homeId: Number(this.homeId), keyNo, plcCode, panelSmartId };
    const { isDone, reply } = await this.writes.write({
      send: () => this.controlService.settingSmartPanel(request),
      isDone: (panel) => {
        const smartId = panel[`panel${keyNo}SmartId` as 'panel1SmartId'];
        return isPresent(panelSmartId) ? sameId(smartId, panelSmartId) : !isPresent(smartId);
      },
      stale: OUTDATED_CODES,
    });
    this.logger.info('A panel key was to be bound', request, reply?.code ?? 'no reply');
    if (isDone) {
      this.commonService.showToast('设置成功!');
      this.events.publish('changed', { kind: 'accessory', id: plcCode, homeId: this.homeId });
    } else if (!reply) {
      this.commonService.showToast('请求错误');
    } else if ([STALE, ...OUTDATED_CODES].includes(reply.code)) {
      this.commonService.showToast(reply.message);
      await this.getSmartsList();
    }
    return isDone;
  }

  /** The id of the new scene. Its row has it from now on, so that another try does not create it again. */
  private async onCreateNewScene(recommended: OfferedScene): Promise<number | undefined> {
    const body = asFirstMade(recommended);
    const { isDone, scene } = await this.sceneWrites.add(this.homeId, body);
    const smartId = isDone ? scene?.smartId : undefined;
    if (!isPresent(smartId)) return void this.logger.warn('A recommended scene was not created');
    this.smartList.update((scenes) =>
      scenes?.map((one) => (one === recommended ? { ...one, smartId, isFirstUse: undefined } : one)),
    );
    return smartId;
  }

  private async readPanel(): Promise<PlcRecord | undefined> {
    const reply = await this.controlService.getPlcDataByPlcCode(Number(this.homeId), this.panel.plcCode);
    return reply.code === '200' ? (reply.data ?? undefined) : undefined;
  }

  private async getSmartsList(): Promise<void> {
    const reply = await this.controlService.getSmartPanelList(Number(this.homeId)).catch(() => undefined);
    if (reply?.code !== '200' || !reply.data)
      return this.logger.warn('The scenes were not read', reply?.code ?? 'no reply');
    const recommended = [...this.smartService.commonSmartList(), ...this.smartService.plcSmartList()];
    this.smartList.set(scenesForKey(this.key, this.panel, reply.data.smartList ?? [], recommended));
    this.logger.info('Scenes for a panel key', reply.data.smartList?.length, this.smartList());
  }
}
