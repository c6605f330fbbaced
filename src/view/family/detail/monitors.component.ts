/*
 * Shows the air monitors of the shown home as tiles, with two actions below them for the selected
 * one. A tile's click sets or clears the selection, and the pressed state and both actions read it
 * from there. When homeDetail changes, the list is derived anew and the selection is dropped.
 * Without monitors a placeholder takes the place of tiles and actions, but the button for adding
 * one stays.
 */
import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MonitorModel } from '../../../core/codes/device-codes';
import { sameId } from '../../../core/ids';
import type { BoxRecord } from '../../../core/records/home';
import { DeviceChanges } from '../../../services/family/detail/device-changes';
import { DeviceEntries } from '../../../services/family/detail/device-entries';
import { ShownHome } from '../../../services/family/detail/shown-home';
import { NothingComponent } from '../../../ui/nothing/nothing.component';
import { PictureComponent } from '../../../core/picture/picture.component';

/** The air monitors. One at most is selected, and the actions are about that one. */
@Component({
  selector: 'app-monitors',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NothingComponent, PictureComponent, TranslatePipe],
  template: `
    <section class="group">
      <h2>空气盒子列表</h2>
      <div class="card rows">
        @if (boxList().length) {
          <div class="tiles">
            @for (monitor of boxList(); track monitor.boxCode) {
              <button
                type="button"
                class="tile"
                [attr.aria-pressed]="monitor === selected()"
                (click)="select(monitor)"
              >
                <app-picture [name]="isLite(monitor) ? 'family_monitor_lite' : 'family_monitor'" />
                <span>{{ monitor.boxName }}</span>
              </button>
            }
          </div>
          <div class="actions">
            <button
              type="button"
              class="text-button"
              [disabled]="!isLite(selected())"
              (click)="entries.changeRouter()"
            >
              更换路由器
            </button>
            <button type="button" class="text-button" (click)="changes.delBox(selected()?.boxCode ?? '')">
              {{ 'FAMILY_DETAIL.UNBIND' | translate }}
            </button>
          </div>
        } @else {
          <app-nothing picture="monitor" text="还没有空气盒子~" />
        }
      </div>
      <button type="button" class="button second" (click)="entries.addDev()">添加空气盒子</button>
    </section>
  `,
  styleUrls: ['./panel.scss', './monitors.component.scss'],
})
export class MonitorsComponent {
  private readonly home = inject(ShownHome);
  protected readonly entries = inject(DeviceEntries);
  protected readonly changes = inject(DeviceChanges);

  /**
   * Before the home's detail is there, the list is empty just as for a home without monitors.
   */
  protected readonly boxList = computed(() => this.home.homeDetail()?.boxList ?? []);
  /** Every load ends the selection. */
  protected readonly selected = linkedSignal({
    source: this.home.homeDetail,
    // The source is needed only for its change; its value is not used. Tiles are compared with the
    // selection by identity, so a record kept from an earlier load could match no tile while the
    // actions still used it.
    computation: (): BoxRecord | undefined => undefined,
  });

  protected select(monitor: BoxRecord): void {
    // A second click on the selected tile clears the selection; a click on another tile moves it
    // there, so two are never selected together.
    this.selected.update((selected) => (selected === monitor ? undefined : monitor));
  }

  /**
   * Serves the tiles, for their picture, and the router button, which is enabled only for a
   * selected monitor of the LITE type. The parameter may be undefined because the button also asks
   * while nothing is selected.
   */
  protected isLite(monitor: BoxRecord | undefined): boolean {
    return sameId(monitor?.subType, MonitorModel.LITE);
  }
}
