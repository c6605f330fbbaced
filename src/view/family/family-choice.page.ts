import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { Shell } from '../../services/session/shell';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';

/** A new user's last step before the tabs. Creating a home and joining one are still to be built. */
@Component({
  selector: 'page-family-choice',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, TranslatePipe],
  template: `
    <app-page-header [hasBack]="false" />
    <p>{{ 'PLANNED' | translate }}</p>
    <div class="footer">
      <button type="button" class="button" (click)="skip()">{{ 'FAMILY_CHOICE.JUMP' | translate }}</button>
    </div>
  `,
  styles: `
    p {
      margin: auto;
      padding: var(--space-edge);
      color: var(--text-quiet);
    }
  `,
})
export class FamilyChoicePage extends BaseComponent {
  private readonly shell = inject(Shell);

  protected skip(): void {
    void this.shell.enterShell();
  }
}
