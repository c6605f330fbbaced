import { Injectable, inject, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Dialogs } from '../../core/overlays/dialogs';
import { type Overlay, Overlays } from '../../core/overlays/overlays';
import type { SmartScene } from '../../core/records/home';
import type { ResponseEnvelope } from '../../core/records/session';
import { CommonService } from '../common.service';

/** Why a command came to nothing: a reply of the service, a text, or nothing when no reply came. */
export type Failure = string | Pick<ResponseEnvelope, 'code' | 'message'> | undefined;

/** The one refusal whose reason the service words for the user. */
const REFUSED_BY_GATEWAY = '220';

/** What a page with commands tells its user about them. Such a page provides it. */
@Injectable()
export class CommandDialogs {
  private readonly overlays = inject(Overlays);
  private readonly dialogs = inject(Dialogs);
  private readonly translate = inject(TranslateService);
  private readonly commonService = inject(CommonService);
  private executing?: Promise<Overlay>;
  /** From `runModal` to `runModalClose`, whether the dialog still shows or not. */
  private isRunning = false;
  /** The scene whose commands these are. */
  readonly running = signal<SmartScene | undefined>(undefined);

  /**
   * The back key takes the dialog of a command away, but not the command: until that has ended, no other may run.
   * Whoever wants one is shown what runs.
   */
  mayRun(): boolean {
    if (!this.isRunning) return true;
    this.executing ??= this.showExecuting();
    const name = this.running()?.smartName;
    if (name) this.commonService.showToast(this.translate.instant('SCENE.STILL_RUNS', { name }));
    return false;
  }

  /** Covers the page while a command runs whose outcome is waited for. Returns whether it may. */
  runModal(scene?: SmartScene): boolean {
    if (!this.mayRun()) return false;
    this.isRunning = true;
    this.running.set(scene);
    this.executing ??= this.showExecuting();
    return true;
  }

  private showExecuting(): Promise<Overlay> {
    const executing = import('./executive-order-modal.page').then(({ ExecutiveOrderModalPage }) =>
      this.overlays.show(ExecutiveOrderModalPage, { look: 'dialog' }),
    );
    void executing.then(async ({ answer }) => {
      await answer;
      if (this.executing === executing) this.executing = undefined;
    });
    return executing;
  }

  runModalClose(): void {
    void this.executing?.then((overlay) => overlay.close());
    this.executing = undefined;
    this.isRunning = false;
    this.running.set(undefined);
  }

  /** An outcome that comes late says what it is about. */
  runSucceed(text = 'CONTROL.COMMAND_SUCCESS', about?: string): void {
    this.dialogs.notice(this.translate.instant(text), undefined, about);
  }

  /** A refusal in the service's own words. */
  runRefused(message: string): void {
    this.commonService.showToast(message);
  }

  runError(failure?: Failure, about?: string): void {
    const isWorded = typeof failure === 'object' && failure.code === REFUSED_BY_GATEWAY;
    const failed: string = this.translate.instant('CONTROL.COMMAND_FAIL');
    const reason: string = isWorded ? failure.message : this.translate.instant('COMMON.CHECK_NET');
    void this.dialogs.customConfirm(
      about ? { title: about, message: `${failed}\n${reason}` } : { title: failed, message: reason },
    );
  }
}
