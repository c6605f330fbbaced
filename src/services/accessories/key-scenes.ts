import { Injectable, inject, signal } from '@angular/core';
import { isPresent, sameId } from '../../core/ids';
import type { PlcRecord } from '../../core/records/home';
import { StaticVariable } from '../../core/static-variable';
import { CommonService } from '../common.service';
import { ControlService, type PanelScene } from '../control/control.service';
import { Logger } from '../logger';
import { isLinkage } from '../rooms/room.service';
import { SmartService } from '../scenes/smart.service';
import { type PanelKey, keysOf } from './ways';

export interface OfferedScene extends PanelScene {
  /** A recommended scene that the home does not have yet. */
  isFirstUse?: boolean;
  isSelect?: boolean;
}

const TIMED_WAKE_UP = 'C';
const SLEEP_MANAGEMENT = 'F';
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
    ({ type }) => type !== TIMED_WAKE_UP && !own.some((scene) => sameId(scene.type, type)),
  );
  return [...own, ...lacking]
    .filter((scene) => !isLinkage(scene) && scene.type !== SLEEP_MANAGEMENT)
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
  private readonly commonService = inject(CommonService);
  private readonly logger = inject(Logger);
  private readonly homeId = StaticVariable.currentHomeId;
  private key!: PanelKey;
  private panel!: PlcRecord;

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
    const request = { homeId: Number(this.homeId), keyNo: this.key.index + 1, plcCode, panelSmartId };
    const reply = await this.controlService.settingSmartPanel(request).catch(() => undefined);
    this.logger.info('A panel key was to be bound', request, reply?.code ?? 'no reply');
    if (!reply) this.commonService.showToast('请求错误');
    else if (reply.code === '200') this.commonService.showToast('设置成功!');
    else if (OUTDATED_CODES.includes(reply.code)) {
      this.commonService.showToast(reply.message);
      await this.initListData();
    }
    return reply?.code === '200';
  }

  /** The id of the new scene. Its row has it from now on, so that another try does not create it again. */
  private async onCreateNewScene(recommended: OfferedScene): Promise<number | undefined> {
    const reply = await this.smartService.createRecommended(recommended, this.homeId).catch(() => undefined);
    const smartId = reply?.code === '200' ? reply.data?.smartId : undefined;
    if (!isPresent(smartId)) {
      return void this.logger.warn('A recommended scene was not created', reply?.code ?? 'no reply');
    }
    this.smartList.update((scenes) =>
      scenes?.map((scene) => (scene === recommended ? { ...scene, smartId, isFirstUse: undefined } : scene)),
    );
    return smartId;
  }

  private async initListData(): Promise<void> {
    const reply = await this.controlService
      .getPlcDataByPlcCode(Number(this.homeId), this.panel.plcCode)
      .catch(() => undefined);
    if (reply?.code !== '200' || !reply.data)
      return this.logger.warn('A panel was not read', reply?.code ?? 'no reply');
    this.panel = reply.data;
    await this.getSmartsList();
  }

  private async getSmartsList(): Promise<void> {
    const reply = await this.controlService.getSmartPanelList(Number(this.homeId)).catch(() => undefined);
    if (reply?.code !== '200') return this.logger.warn('The scenes were not read', reply?.code ?? 'no reply');
    const recommended = [...this.smartService.commonSmartList(), ...this.smartService.plcSmartList()];
    this.smartList.set(scenesForKey(this.key, this.panel, reply.data?.smartList ?? [], recommended));
    this.logger.info('Scenes for a panel key', reply.data?.smartList?.length, this.smartList());
  }
}
