/*
 * Draws the head of a gateway's card: its name, the last eight characters of its tiroCode and, for
 * an admin of the shown home, a button for editing the name. The record comes from the parent, and
 * a click hands that same record to DeviceChanges, so nothing is stored or changed here.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { GatewayRecord } from '../../../core/records/home';
import { DeviceChanges } from '../../../services/family/detail/device-changes';
import { ShownHome } from '../../../services/family/detail/shown-home';

@Component({
  selector: 'app-gateway-head',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TranslatePipe],
  template: `
    <div class="card-head">
      <h3>
        {{ gateway().tiroName
        }}<small>({{ 'FAMILY_DETAIL.TIRO_NUM' | translate }}{{ gateway().tiroCode.slice(-8) }})</small>
      </h3>
      @if (home.isAdmin()) {
        <button type="button" class="text-button" (click)="changes.updateTIROName(gateway())">
          {{ 'FAMILY_DETAIL.EDIT_NAME' | translate }}
        </button>
      }
    </div>
  `,
  styleUrl: './card-head.scss',
})
export class GatewayHeadComponent {
  readonly gateway = input.required<GatewayRecord>();
  protected readonly home = inject(ShownHome);
  protected readonly changes = inject(DeviceChanges);
}
