import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { Shell } from '../../services/session/shell';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { PlannedNoticeComponent } from '../../ui/planned-notice/planned-notice.component';

/** A new user's last step before the tabs. Creating a home and joining one are still to be built. */
@Component({
  selector: 'page-family-choice',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PlannedNoticeComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'PLANNED.HOMES.TITLE' | translate" [hasBack]="false" />
    <main>
      <app-planned-notice subject="HOMES" />
    </main>
    <div class="footer">
      <button type="button" class="button" (click)="skip()">{{ 'FAMILY_CHOICE.JUMP' | translate }}</button>
    </div>
  `,
})
export class FamilyChoicePage extends BaseComponent {
  private readonly shell = inject(Shell);

  protected skip(): void {
    void this.shell.enterShell();
  }
}
