/*
 * Draws an accessory as a button with its picture and name that opens its settings. The gateway is
 * not shown; it is only passed on with the accessory, as the settings are opened for the pair.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { PlcType } from '../../../core/codes/device-codes';
import type { GatewayRecord, PlcRecord } from '../../../core/records/home';
import { DeviceEntries } from '../../../services/family/detail/device-entries';
import { accessoryKindPicture } from '../../../ui/picture/device-pictures';
import { PictureComponent } from '../../../core/picture/picture.component';

/** An accessory, and the way to its settings. What stands between its tags comes at its end. */
@Component({
  selector: 'app-accessory-row',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: `
    <button type="button" class="row" (click)="entries.toAccessorySet(gateway(), accessory())">
      @if (picture(); as name) {
        <app-picture [name]="name" />
      }
      <span class="name">{{ accessory().plcName }}</span>
    </button>
    <ng-content />
  `,
  host: { class: 'device' },
})
export class AccessoryRowComponent {
  readonly gateway = input.required<GatewayRecord>();
  readonly accessory = input.required<PlcRecord>();
  protected readonly entries = inject(DeviceEntries);

  /** One for each kind; here every scene panel has one. */
  protected readonly picture = computed(() => {
    const { plcType } = this.accessory();
    // Both ends are included. The test relies on the codes of the scene panels lying next to each
    // other: a code of another kind placed between them would get the panel's picture too.
    const isPanel = plcType >= PlcType.ONE_KEY_SCENE_PANEL && plcType <= PlcType.EIGHT_KEY_SCENE_PANEL;
    return isPanel ? 'scene_panel' : accessoryKindPicture(plcType);
  });
}
