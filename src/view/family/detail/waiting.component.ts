/*
 * Shows, gateway by gateway, the accessories that are still waiting, and remembers which of their
 * rows are unfolded. The blocks come from the device list of the shown home, and the unfolded rows
 * are held as records, not as ids. A change of homeDetail therefore starts again with all rows
 * closed.
 */
import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { PlcRecord } from '../../../core/records/home';
import { waitingAt } from '../../../services/family/detail/accessories';
import { DeviceChanges } from '../../../services/family/detail/device-changes';
import { DeviceEntries } from '../../../services/family/detail/device-entries';
import { ShownHome } from '../../../services/family/detail/shown-home';
import { PictureComponent } from '../../../core/picture/picture.component';
import { AccessoryRowComponent } from './accessory-row.component';
import { GatewayHeadComponent } from './gateway-head.component';

/** The accessories that their gateway has not taken over yet. */
@Component({
  selector: 'app-waiting',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AccessoryRowComponent, GatewayHeadComponent, PictureComponent, TranslatePipe],
  templateUrl: './waiting.component.html',
  styleUrls: ['./panel.scss', './device-row.scss'],
  styles: `
    .row-buttons {
      display: flex;
      gap: var(--space-parts);
      padding: 0 var(--space-edge) var(--space-parts) 52px;

      .button {
        height: var(--touch);
        font-size: inherit;
      }
    }
  `,
})
export class WaitingComponent {
  protected readonly home = inject(ShownHome);
  protected readonly entries = inject(DeviceEntries);
  protected readonly changes = inject(DeviceChanges);

  /**
   * A gateway with nothing waiting has a length of 0, which the filter takes as false, so it gets
   * no block and no head.
   */
  protected readonly blocks = computed(() =>
    this.home
      .deviceList()
      .map((gateway) => ({ gateway, waiting: waitingAt(gateway) }))
      .filter(({ waiting }) => waiting.length),
  );
  /** The rows that show their buttons. Every load closes them. */
  protected readonly open = linkedSignal({
    source: this.home.homeDetail,
    computation: (): PlcRecord[] => [],
  });

  protected showArrow(accessory: PlcRecord): void {
    // Toggles one row and leaves the others: with [a] open, b gives [a, b], and then a gives [b].
    // A new array is made each time, since a signal would not notice a change inside the old one.
    this.open.update((open) =>
      open.includes(accessory) ? open.filter((one) => one !== accessory) : [...open, accessory],
    );
  }
}
