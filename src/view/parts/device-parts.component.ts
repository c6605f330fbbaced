/*
 * Shows the device pictures, two tiles that can be selected, and a button that tells a tap from a
 * long press. The template does everything with a fixed list and three signals, so no device is
 * needed or touched.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { DeviceTileComponent } from '../../ui/device-tile/device-tile.component';
import { LongPressDirective } from '../../ui/long-press/long-press.directive';
import { DevicePictureComponent } from '../../ui/picture/device-picture.component';
import type { DevicePicture } from '../../ui/picture/device-pictures';

@Component({
  selector: 'app-device-parts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DevicePictureComponent, DeviceTileComponent, LongPressDirective],
  template: `
    <section class="group">
      <h2>Device pictures, in reach and offline</h2>
      <div class="card pictures">
        @for (name of pictures; track name) {
          <app-device-picture [name]="name" />
          <app-device-picture [name]="name" [offline]="true" />
        }
      </div>
    </section>
    <section class="group">
      <h2>Tiles</h2>
      <div class="two-up">
        <app-device-tile picture="indoor_unit" room="客厅" name="沙发区空调" [(selected)]="hasUnit" />
        <app-device-tile picture="curtain_double" name="飘窗旁边的电动窗帘" [(selected)]="hasCurtain" />
      </div>
    </section>
    <section class="group">
      <h2>Long press</h2>
      <button
        type="button"
        class="button second"
        (click)="press.set('tapped')"
        (appLongPress)="press.set('held')"
        (pressEnd)="press.set($event)"
      >
        Hold me: {{ press() }}
      </button>
    </section>
  `,
  styles: `
    .pictures {
      --disc: 44px;

      display: flex;
      flex-wrap: wrap;
      gap: var(--space-lines);
      padding: var(--space-edge);
    }
  `,
})
export class DevicePartsComponent {
  /**
   * Each name is drawn twice, in reach and offline, so 13 names make 26 pictures. The name is also
   * the key in `track`, so it may stand here only once.
   */
  protected readonly pictures: DevicePicture[] = [
    'gateway',
    'indoor_unit',
    'lamp',
    'lamp_double',
    'lamp_triple',
    'curtain',
    'curtain_double',
    'socket_five',
    'socket_three',
    'scene_panel',
    'pillow',
    'monitor',
    'monitor_lite',
  ];
  /**
   * Each tile has a signal of its own, so selecting one does not deselect the other.
   */
  protected readonly hasUnit = signal(true);
  protected readonly hasCurtain = signal(false);
  /**
   * Holds the latest event only: 'tapped' after a click, 'held' once the long press sets in, and
   * then whatever `pressEnd` sends. Each overwrites the one before, so the text on the button
   * shows how a press ended and not its whole course.
   */
  protected readonly press = signal('not yet');
}
