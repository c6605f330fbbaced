import { inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Dialogs } from '../../../core/overlays/dialogs';
import type { GatewayRecord, SmartScene } from '../../../core/records/home';
import { StaticVariable } from '../../../core/static-variable';
import { Timers } from '../../../core/timers';
import { CommonService } from '../../common.service';
import { CommandDialogs, type Failure } from '../../control/command-dialogs';
import { ControlService } from '../../control/control.service';
import { CurrentHome } from '../../home/current-home';
import { STALE } from '../../requests/sure-writes';
import type { RunPlace } from '../scene-request';
import { SmartService } from '../smart.service';
import { type Found, gatewaysOf, isForSummer, noticeOf, questionOf, refusalOf } from './run-rules';

/** How long a demonstration pretends to wait. */
const PRETENDED_WAIT = 500;

type Id = SmartScene['smartId'];
const codesOf = (gateways: GatewayRecord[]) => gateways.map(({ tiroCode }) => tiroCode).join();

/** Runs the scenes of a page, one at a time, from the tap to the outcome, which is told on any page. */
export abstract class SceneRunner {
  protected readonly commonService = inject(CommonService);
  protected readonly controlService = inject(ControlService);
  protected readonly dialogs = inject(Dialogs);
  private readonly commandDialogs = inject(CommandDialogs);
  private readonly smartService = inject(SmartService);
  protected readonly currentHome = inject(CurrentHome);
  private readonly translate = inject(TranslateService);
  protected readonly timers = new Timers();
  /** The last tap, until it has been dealt with. */
  private readonly tap = signal<{ smartId?: Id; isCurrent?: () => boolean }>({});

  protected abstract readonly place: RunPlace;
  /** The sign of this visit to the page, for as long as it shows. */
  protected abstract readonly visit: () => symbol | undefined;
  protected abstract readonly reload: () => void;
  /** What the units of a scene do now. */
  protected abstract readonly unitsOf: (scene: SmartScene) => Found['units'] | Promise<Found['units']>;

  /** The id of the scene that the app works on. The others of its home rest. */
  working(): Id | undefined {
    const { smartId, isCurrent } = this.tap();
    return isCurrent?.() ? smartId : this.commandDialogs.running()?.smartId;
  }

  protected async workOn({ smartId }: { smartId: Id }, work: () => Promise<void>): Promise<void> {
    if (!this.commandDialogs.mayRun() || this.working()) return;
    const tap = { smartId, isCurrent: this.mark() };
    this.tap.set(tap);
    await work().finally(() => this.tap.update((last) => (last === tap ? {} : last)));
  }

  /** Call at a tap; what comes back tells later whether its user has stayed on the page and in the home since. */
  protected mark(): () => boolean {
    const [isCurrent, visit] = [this.currentHome.mark(), this.visit()];
    return () => isCurrent() && visit === this.visit();
  }

  protected async run(shown: SmartScene): Promise<void> {
    const [isCurrent, isHere] = [this.currentHome.mark(), this.mark()];
    const found = await this.find(shown).catch(() => undefined);
    // Whoever has left is asked nothing, even when back by then: they may have edited the scene.
    if (!isHere()) return;
    if (!found) return this.fail(shown);
    const { scene } = found;
    if (scene.updateTime !== shown.updateTime) this.reload();
    const refusal = refusalOf(this.place, found);
    if (refusal !== undefined) return this.commonService.showToast(this.text(refusal));
    const isWanted = await this.dialogs.confirm(this.text(questionOf(scene)), { title: scene.smartName });
    if (!isWanted || !isCurrent() || !this.commandDialogs.runModal(scene)) return;
    if (StaticVariable.isShowModel) this.timers.after(PRETENDED_WAIT, () => this.succeed(scene));
    else await this.start(scene);
  }

  /**
   * It may have been edited since it was loaded, here or by another member: it counts as the service holds it.
   * Its gateways are asked at the same time, since they are seldom others by now.
   */
  private async find(shown: SmartScene): Promise<Found> {
    const ask = (gateways: GatewayRecord[]) => this.controlService.getNBControllerOnlineStatus(gateways);
    const asked = gatewaysOf(shown, this.gateways);
    const [wereOnline, held] = await Promise.all([
      ask(asked),
      StaticVariable.isShowModel ? shown : this.smartService.readScene(shown),
    ]);
    const scene = held ?? { ...shown, iuList: [], plcList: [], updateTime: undefined };
    const gateways = gatewaysOf(scene, this.gateways);
    const areOnline = codesOf(gateways) === codesOf(asked) ? wereOnline : await ask(gateways);
    const units = isForSummer(scene) ? await this.unitsOf(scene) : [];
    return { scene, gateways, areOnline, units };
  }

  private get gateways(): GatewayRecord[] {
    return this.currentHome.loaded()?.deviceList ?? [];
  }

  protected async start(scene: SmartScene): Promise<void> {
    const handlers = {
      done: () => this.succeed(scene),
      failed: (failure: Failure) => this.fail(scene, failure),
      waiting: (text: string) => this.commonService.showToast(text),
    };
    const reply = await this.smartService
      .executeScene(scene, this.gateways, this.place, handlers)
      .catch(() => undefined);
    if (!reply) this.fail(scene);
    else if (reply.code !== '200') this.refuse(reply.message);
    if (reply?.code === STALE && this.place === 'list') this.reload();
  }

  protected succeed(scene: SmartScene): void {
    this.commandDialogs.runModalClose();
    this.commandDialogs.runSucceed(noticeOf(scene), scene.smartName);
  }

  protected refuse(message: string): void {
    this.commandDialogs.runModalClose();
    this.commonService.showToast(message);
  }

  protected fail({ smartName }: SmartScene, failure?: Failure): void {
    this.commandDialogs.runModalClose();
    this.commandDialogs.runError(failure, smartName);
  }

  protected text(key: string): string {
    return this.translate.instant(key);
  }
}
