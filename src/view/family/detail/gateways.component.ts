import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { SYNCED, filterPlc } from '../../../services/family/detail/accessories';
import { DeviceChanges } from '../../../services/family/detail/device-changes';
import { DeviceEntries } from '../../../services/family/detail/device-entries';
import { ShownHome } from '../../../services/family/detail/shown-home';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { PictureComponent } from '../../../ui/picture/picture.component';
import { AccessoryRowComponent } from './accessory-row.component';
import { GatewayHeadComponent } from './gateway-head.component';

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

  protected readonly blocks = computed(() =>
    this.home
      .deviceList()
      .map((gateway) => ({ gateway, units: gateway.iuList ?? [], synced: filterPlc(gateway, SYNCED) })),
  );
}
