import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { ringTicks } from '../../../ui/ticks';

const LAMPS = ['吊灯', '落地灯', '壁灯'];

/** A room with one, two or three lamps. */
@Component({
  selector: 'app-lamp-room',
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './lamp-room.component.html',
  styleUrl: './drawing.scss',
  host: { role: 'img', '[attr.aria-label]': 'label()' },
})
export class LampRoomComponent {
  /** One character for each lamp, "1" where it is lit. */
  readonly lamps = input.required<string>();

  protected readonly label = computed(() =>
    [...this.lamps()].map((state, lamp) => LAMPS[lamp] + (state === '1' ? '亮' : '灭')).join('，'),
  );
  protected readonly rays = {
    pendant: ringTicks(21, 64, 92, 104, 256).join(''),
    floor: ringTicks(11, 40, 54, -62, 62).join(''),
    wall: ringTicks(9, 26, 40, 120, 240).join(''),
  };
}
