import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * Covers the page while a command runs whose outcome is waited for: show it as a dialog, and close it when the
 * outcome is known.
 */
@Component({
  selector: 'page-executive-order-modal',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonSpinner, TranslatePipe],
  host: { role: 'status' },
  template: `
    <div>
      <ion-spinner aria-hidden="true" />
      <p>{{ 'CONTROL.COMMAND_EXECUTING' | translate }}</p>
    </div>
  `,
  styles: `
    div {
      display: grid;
      justify-items: center;
      gap: var(--space-edge);
      padding: var(--space-regions) var(--space-groups);
      font: var(--type-row);
      text-align: center;
    }
    ion-spinner {
      width: 36px;
      height: 36px;
      color: var(--accent-deep);
    }
  `,
})
export class ExecutiveOrderModalPage {}
