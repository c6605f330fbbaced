/*
 * Lists the smart pillows of the shown home. A row opens the settings of its pillow through
 * DeviceEntries, and an admin also gets a button that hands the pillow to DeviceChanges for
 * deletion. The records are read straight from homeDetail, and nothing is kept here between loads.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { sameId } from '../../../core/ids';
import { DeviceChanges } from '../../../services/family/detail/device-changes';
import { DeviceEntries } from '../../../services/family/detail/device-entries';
import { ShownHome } from '../../../services/family/detail/shown-home';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { PictureComponent } from '../../../core/picture/picture.component';

/**
 * While homeDetail or its sbrList is undefined, the loop treats it as empty and shows the
 * placeholder. The settings get the pillow together with its index in sbrList, so the loop has to
 * run over that list unsorted and unfiltered for the two to agree. A deviceType other than 1
 * leaves the row with its name only.
 */
@Component({
  selector: 'app-pillows',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NothingComponent, PictureComponent, TranslatePipe],
  template: `
    <section class="group">
      <h2>智能枕列表</h2>
      <div class="card rows">
        @for (pillow of home.homeDetail()?.sbrList; track pillow.deviceMac) {
          <div class="device">
            <button type="button" class="row" (click)="entries.toPillowSet(pillow, $index)">
              @if (sameId(pillow.deviceType, 1)) {
                <app-picture name="family_pillow" />
              }
              <span class="name">{{ pillow.deviceName }}</span>
            </button>
            @if (home.isAdmin()) {
              <button
                type="button"
                class="icon-button"
                [attr.aria-label]="'NAMES.DELETE_NAMED' | translate: { name: pillow.deviceName || '' }"
                (click)="changes.deleteSbr(pillow)"
              >
                <app-picture name="icon_delete" />
              </button>
            }
          </div>
        } @empty {
          <app-nothing picture="pillow" text="还没有智能枕~" />
        }
      </div>
      <button type="button" class="button second" (click)="entries.addDev()">添加智能枕</button>
    </section>
  `,
  styleUrls: ['./panel.scss', './device-row.scss'],
  styles: `
    .row > app-picture {
      width: 60px;
      height: 54px;
      margin-left: -6px;

      ::ng-deep g {
        stroke-width: 4;
      }
    }
  `,
})
export class PillowsComponent {
  protected readonly home = inject(ShownHome);
  protected readonly entries = inject(DeviceEntries);
  protected readonly changes = inject(DeviceChanges);
  /**
   * Held as a field because the template cannot call an import directly.
   */
  protected readonly sameId = sameId;
}
