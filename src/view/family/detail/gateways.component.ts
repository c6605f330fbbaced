/*
 * Lists the gateways of the shown home with their indoor units and synced accessories, and spreads
 * the drawing over several frames. The device list becomes blocks, the blocks give a row count,
 * and a growing row limit decides how much of them is drawn. After a rendering, an effect raises
 * the limit until it covers the count.
 */
import {
  ChangeDetectionStrategy,
  Component,
  afterRenderEffect,
  computed,
  inject,
  signal,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { SYNCED, filterPlc } from '../../../services/family/detail/accessories';
import { DeviceChanges } from '../../../services/family/detail/device-changes';
import { DeviceEntries } from '../../../services/family/detail/device-entries';
import { ShownHome } from '../../../services/family/detail/shown-home';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { AccessoryRowComponent } from './accessory-row.component';
import { GatewayHeadComponent } from './gateway-head.component';

/** More than a screen holds below the members. */
const ROWS_PER_FRAME = 16;

/** The gateways with the indoor units and accessories behind them. */
@Component({
  selector: 'app-gateways',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AccessoryRowComponent, GatewayHeadComponent, NothingComponent, PictureComponent, TranslatePipe],
  templateUrl: './gateways.component.html',
  styleUrls: ['./panel.scss', './device-row.scss'],
})
export class GatewaysComponent {
  protected readonly home = inject(ShownHome);
  protected readonly entries = inject(DeviceEntries);
  protected readonly changes = inject(DeviceChanges);

  /**
   * Pairs each gateway with its rows once per load, so that raising the limit only slices and does
   * not filter again.
   */
  private readonly blocks = computed(() =>
    this.home
      .deviceList()
      .map((gateway) => ({ gateway, units: gateway.iuList ?? [], synced: filterPlc(gateway, SYNCED) })),
  );
  private readonly rowCount = computed(() =>
    this.blocks().reduce((sum, { units, synced }) => sum + units.length + synced.length, 0),
  );
  /** Grows frame by frame, so that a large home shows at once. It never shrinks: a reload keeps the page's place. */
  private readonly rowLimit = signal(ROWS_PER_FRAME);

  protected readonly drawnBlocks = computed(() => {
    let left = this.rowLimit();
    return this.blocks().flatMap(({ gateway, units, synced }) => {
      // Below zero the rows have run out inside an earlier gateway. A negative end would make
      // slice count from the back. At exactly zero the gateway is still drawn, without rows.
      if (left < 0) return [];
      // With 16 left, 10 units and 8 synced give 10 and 6, and left falls to -2. With 20 units the
      // synced part would end at -4, hence the Math.max.
      const drawn = {
        gateway,
        units: units.slice(0, left),
        synced: synced.slice(0, Math.max(0, left - units.length)),
      };
      left -= units.length + synced.length;
      return drawn;
    });
  });

  constructor() {
    afterRenderEffect((onCleanup) => {
      // Reading both signals here makes the effect run again when either changes. With 40 rows the
      // limit goes 16, 32, 48 and then rests.
      if (this.rowLimit() >= this.rowCount()) return;
      const frame = requestAnimationFrame(() => this.rowLimit.update((limit) => limit + ROWS_PER_FRAME));
      onCleanup(() => cancelAnimationFrame(frame));
    });
  }
}
