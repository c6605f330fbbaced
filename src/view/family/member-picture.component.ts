import { ChangeDetectionStrategy, Component, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PictureComponent } from '../../core/picture/picture.component';
import './pictures';

/** A person's picture in a disc, or the default head where there is none that can be shown. `--disc` sets its width. */
@Component({
  selector: 'app-member-picture',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent, TranslatePipe],
  template: `
    @if (shown(); as address) {
      <img alt="" referrerpolicy="no-referrer" [src]="address" (error)="shown.set('')" />
    } @else {
      <app-picture name="family_member" />
    }
    @if (isAdmin()) {
      <span class="crown" role="img" [attr.aria-label]="'NAMES.ADMINISTRATOR' | translate">
        <app-picture name="family_admin" />
      </span>
    }
  `,
  styleUrl: './member-picture.component.scss',
})
export class MemberPictureComponent {
  readonly avatar = input<string | null>();
  readonly isAdmin = input(false);
  protected readonly shown = linkedSignal(() => this.avatar());
}
