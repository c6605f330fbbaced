import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ringTicks } from '../../../ui/ticks';

/** A socket in a ring that is lit while it gives power. The one for 16 A has three large holes, the other five. */
@Component({
  selector: 'app-socket',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="-120 -116 240 216">
      <path [class]="isOn() ? 'working' : 'faint'" [attr.d]="ring" />
      <rect x="-56" y="-56" width="112" height="112" rx="26" />
      <rect class="faint" x="-36" y="-43" width="72" height="86" rx="16" />
      @if (isStrong()) {
        <path d="M0-24v17M-11 7l-9 15M11 7l9 15" stroke-width="6" />
      } @else {
        <path d="M-11-30v12M11-30v12M0-3v12M-10 18l-6 11M10 18l6 11" stroke-width="5" />
      }
    </svg>
  `,
  styleUrl: './drawing.scss',
  host: {
    role: 'img',
    '[attr.aria-label]': "(isStrong() ? '16A' : '10A') + '插座，' + (isOn() ? '已通电' : '已断电')",
  },
})
export class SocketComponent {
  readonly isOn = input.required<boolean>();
  readonly isStrong = input(false);

  protected readonly ring = ringTicks(46, 86, 102).join('');
}
