import { ChangeDetectionStrategy, Component, computed, input, model, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DeviceTileComponent } from '../device-tile/device-tile.component';
import { SegmentsComponent } from '../segments/segments.component';
import { TickBoxComponent } from '../tick-box/tick-box.component';

export interface PickerTile {
  name: string;
  room?: string;
  /** A name of `device-pictures.ts`. */
  picture?: string;
  selected: boolean;
}

/**
 * Everything below the header of a page on which devices are chosen: the rooms, the tiles and the count. It shows
 * what it is given and reports taps. A note between its tags stands above the tiles.
 */
@Component({
  selector: 'app-device-picker',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DeviceTileComponent, SegmentsComponent, TickBoxComponent, TranslatePipe],
  template: `
    <app-segments
      [entries]="['FAMILY_DETAIL.ALL' | translate].concat(rooms())"
      [selected]="room() + 1"
      (selectedChange)="room.set($event - 1); list.scrollTop = 0"
    />
    <main #list>
      <ng-content />
      <div class="two-up">
        @for (tile of tiles(); track $index) {
          <app-device-tile
            [picture]="tile.picture"
            [name]="tile.name"
            [room]="tile.room"
            [selected]="tile.selected"
            (selectedChange)="pick.emit($index)"
          />
        }
      </div>
    </main>
    @if (hasTally()) {
      <footer>
        <app-tick-box [checked]="allSelected()" (checkedChange)="pickAll.emit()">全选</app-tick-box>
        <p aria-live="polite">
          已选择<span class="figure">{{ count() }}</span
          >个设备
        </p>
      </footer>
    }
  `,
  styleUrl: './device-picker.component.scss',
})
export class DevicePickerComponent {
  readonly rooms = input.required<string[]>();
  /** The position of the room that shows, or -1 for all devices. */
  readonly room = model(-1);
  readonly tiles = input.required<readonly PickerTile[]>();
  /** Without a count, as long as nothing can be chosen, there is no bar at the bottom. */
  readonly count = input<number>();
  readonly allSelected = input(false);
  /** With the position of the tile. */
  readonly pick = output<number>();
  readonly pickAll = output<void>();

  protected readonly hasTally = computed(() => this.count() !== undefined);
}
