/*
 * Shows the switches and timers of an accessory's ways and tells which of them are busy while a
 * command is under way. Names and timers are left to the parent through outputs, whereas the state
 * of switching is read from AccessoryControl. Inside the accessory page the injected services are
 * the page's own instances, so both see the same command.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import arrowCollapseHorizontal from '@mdi/svg/svg/arrow-collapse-horizontal.svg' with { loader: 'text' };
import arrowExpandHorizontal from '@mdi/svg/svg/arrow-expand-horizontal.svg' with { loader: 'text' };
import plusCircleOutline from '@mdi/svg/svg/plus-circle-outline.svg' with { loader: 'text' };
import { TranslatePipe } from '@ngx-translate/core';
import { sameId } from '../../../core/ids';
import { AccessoryControl } from '../../../services/accessories/accessory-control';
import { ShownAccessory } from '../../../services/accessories/shown-accessory';
import { WayTimers } from '../../../services/accessories/way-timers';
import type { PlcWayInfo } from '../../../services/accessories/ways';
import '../../../ui/picture/common-pictures';
import { PictureComponent } from '../../../core/picture/picture.component';
import { addPictures } from '../../../core/picture/pictures';

// Runs once when the module is loaded, so the names are registered before a way is drawn.
addPictures({
  icon_curtain_close: arrowCollapseHorizontal,
  icon_curtain_open: arrowExpandHorizontal,
  icon_timer_add: plusCircleOutline,
});

/** Ways side by side in one card, each with its name, its switch and its timer. */
@Component({
  selector: 'app-ways',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent, TranslatePipe],
  templateUrl: './ways.component.html',
  styleUrls: ['../../../styles/switches.scss', './ways.component.scss'],
  host: { class: 'card', '[class.several]': 'ways().length > 1', '[class.many]': 'ways().length > 2' },
})
export class WaysComponent {
  readonly ways = input.required<readonly PlcWayInfo[]>();
  readonly rename = output<PlcWayInfo>();
  readonly addTimer = output<PlcWayInfo>();
  readonly deleteTimer = output<PlcWayInfo>();

  protected readonly accessory = inject(ShownAccessory);
  protected readonly control = inject(AccessoryControl);
  protected readonly wayTimers = inject(WayTimers);
  /**
   * The onoff values are those that isWorking() compares, so each button can show its own
   * progress.
   */
  protected readonly curtainButtons = [
    { onoff: 1, word: '打开', picture: 'icon_curtain_open' },
    { onoff: 0, word: '关闭', picture: 'icon_curtain_close' },
  ] as const;

  /** Whether the app works on this way, or on this one of its two buttons. */
  protected isWorking({ way }: PlcWayInfo, onoff = this.control.switching()?.onoff): boolean {
    const switching = this.control.switching();
    // Without a second argument the state is compared with itself, so only the way counts. While
    // way 2 is being switched to 1, the call for way 2 gives true, with 1 true and with 0 false.
    return switching?.way === way && switching.onoff === onoff;
  }

  /** One way is switched at a time. */
  protected isResting(way: PlcWayInfo, onoff?: 0 | 1): boolean {
    // False for all ways while nothing is being switched. In the example of way 2 going to 1, its
    // button for 0 rests, and so does each other way.
    return !!this.control.switching() && !this.isWorking(way, onoff);
  }

  protected timerWord({ ctrlJson, controlName }: PlcWayInfo): string {
    // The target state of the timer is stored under the way's controlName: 0 reads as closing,
    // other values as opening.
    return sameId(ctrlJson?.[controlName], 0) ? '关闭' : '打开';
  }
}
