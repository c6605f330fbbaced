import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Overlay } from '../../../core/overlays/overlays';
import type { OfferStage, UpgradeDecision } from '../../../services/device/firmware-upgrade';
import { MarkupComponent } from '../../../core/markup/markup.component';

const WORDING: Record<OfferStage, { title: string; no: string; yes: string }> = {
  '1': { title: 'OTA.OTA_NEW_VERSION_DOWNLOAD', no: 'OTA.NOT_DOWNLOAD_YET', yes: 'OTA.DOWNLOAD_NOW' },
  '2': { title: 'OTA.OTA_VERSION_DES', no: 'OTA.NOT_TO_UPGRADE', yes: 'OTA.UPGRADE_IMMEDIATELY' },
};

/** Asks whether gateways may have new firmware. Whoever opened it sends the decision. */
@Component({
  selector: 'page-upgrade',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MarkupComponent, TranslatePipe],
  template: `
    @let title = wording().title | translate;
    <div class="dialog-box" role="alertdialog" aria-modal="true" [attr.aria-label]="title">
      <h2>{{ title }}</h2>
      @if (desc()) {
        <app-markup [content]="desc()" />
      }
      <div class="buttons">
        <button type="button" class="button second" (click)="notUpgrade()">
          {{ wording().no | translate }}
        </button>
        <button type="button" class="button" (click)="gotoUpgrade()">{{ wording().yes | translate }}</button>
      </div>
    </div>
  `,
  styleUrls: ['../../../core/overlays/dialog/dialog-box.scss', './upgrade.page.scss'],
})
export class UpgradePage {
  /** Markup of the service. It is sanitised. */
  readonly desc = input('');
  readonly progress = input<OfferStage>();

  private readonly overlay = inject<Overlay<UpgradeDecision>>(Overlay);
  /** An offer that does not say what it brings has no stage. */
  private readonly otaProgress = computed(() => (this.desc() ? this.progress() : undefined));
  protected readonly wording = computed(() => WORDING[this.otaProgress() ?? '2']);

  protected notUpgrade(): void {
    void this.overlay.close({ ctrlFlg: '0', otaProgress: this.otaProgress() });
  }

  protected gotoUpgrade(): void {
    void this.overlay.close({ ctrlFlg: '1', otaProgress: this.otaProgress() });
  }
}
