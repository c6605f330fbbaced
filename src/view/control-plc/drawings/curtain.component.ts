import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ringTicks } from '../../../ui/ticks';

/** A window with a sheer curtain or a drape before it. */
@Component({
  selector: 'app-curtain',
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './curtain.component.html',
  styleUrl: './drawing.scss',
  host: { role: 'img', '[attr.aria-label]': "(isSheer() ? '纱帘' : '布帘') + (isOpen() ? '打开' : '关闭')" },
})
export class CurtainComponent {
  readonly isOpen = input.required<boolean>();
  readonly isSheer = input(false);

  protected readonly sunRays = ringTicks(17, 25, 34, 0, 360).join('');
  /** The right half is the left one in a mirror. */
  protected readonly halves = [null, 'matrix(-1 0 0 1 390 0)'];
}
