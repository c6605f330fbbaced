/*
 * Draws two rows, one that opens 'TranslateListPage' and one with a switch. The template does all
 * the work, with `pages` from the base class and a single signal; no service is called, and
 * nothing outside the page learns of the switch.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { ToggleComponent } from '../../../ui/toggle/toggle.component';

/** A short list of settings that no page opens yet. Its switch is kept nowhere. */
@Component({
  selector: 'page-setting-home',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PictureComponent, ToggleComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'MY.SET' | translate" />
    <main>
      <section class="group">
        <button type="button" class="card row" (click)="pages.push('TranslateListPage')">
          <span class="name">{{ 'HOME.LANGUAGE' | translate }}</span>
          <app-picture name="icon_next" />
        </button>
      </section>
      <section class="group">
        <h2>{{ 'MY_ACCOUNT.MSG_SET' | translate }}</h2>
        <label class="card row">
          <span class="name">{{ 'MY_ACCOUNT.MSG_NODISTURB' | translate }}</span>
          <app-toggle [(checked)]="noDisturb" />
        </label>
      </section>
    </main>
  `,
  styles: `
    main {
      padding-top: var(--space-lines);
    }
    label {
      padding-block: 0;
    }
  `,
})
export class SettingHomePage extends BaseComponent {
  /**
   * Bound both ways: the toggle shows this value and writes the user's choice back to it. A new
   * page starts at false again, even if the switch was on when the last one closed.
   */
  protected readonly noDisturb = signal(false);
}
