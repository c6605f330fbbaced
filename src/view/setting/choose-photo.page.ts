import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import type { PhotoSource } from '../../platform/camera/photos';
import { AvatarChange } from '../../services/account/avatar-change';

/** A sheet that asks where the new picture of the user is to come from. */
@Component({
  selector: 'page-choose-photo',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TranslatePipe],
  template: `
    <h2 class="unseen">{{ 'MY_ACCOUNT.HEAD_IMG' | translate }}</h2>
    <div class="choices">
      <button type="button" class="button second" (click)="takeFrom('camera')">
        {{ 'SELECT_AVATAR.SELECT_PHOTOGRAPH' | translate }}
      </button>
      <button type="button" class="button second" (click)="takeFrom('album')">
        {{ 'SELECT_AVATAR.SELECT_ALBUM' | translate }}
      </button>
      <button type="button" class="button cancel" (click)="closePage()">{{ 'CANCEL' | translate }}</button>
    </div>
  `,
  styles: `
    .choices {
      display: grid;
      gap: var(--space-parts);
      padding: var(--space-groups) var(--space-edge)
        calc(var(--space-parts) + var(--ion-safe-area-bottom, 0px));
    }
    .cancel {
      background: none;
      color: var(--text-quiet);
    }
  `,
})
export class ChoosePhotoPage extends BaseComponent {
  private readonly avatarChange = inject(AvatarChange);
  /** The sheet still takes taps while it slides away. */
  private hasChosen = false;

  protected takeFrom(source: PhotoSource): void {
    if (this.hasChosen) return;
    this.hasChosen = true;
    void this.closePage();
    void this.avatarChange.takeFrom(source);
  }
}
