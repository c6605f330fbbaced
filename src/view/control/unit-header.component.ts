/*
 * Puts a settings button into the common page header and reports taps on it. Where the tap leads
 * is up to the page that listens.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { PictureComponent } from '../../core/picture/picture.component';

/** A unit's name, and the way to its settings. */
@Component({
  selector: 'app-unit-header',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PictureComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="name()">
      <button
        type="button"
        class="icon-button"
        [attr.aria-label]="'NAMES.SETTINGS' | translate"
        (click)="settings.emit()"
      >
        <app-picture name="icon_control_set" />
      </button>
    </app-page-header>
  `,
})
export class UnitHeaderComponent {
  /**
   * Shown as the heading exactly as given; without a name the heading is empty.
   */
  readonly name = input('');
  /**
   * An output, so the header needs to know neither the unit nor the router.
   */
  readonly settings = output<void>();
}
