import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { PictureComponent } from '../../core/picture/picture.component';

/** Stands where other units have their dial: what the unit does, in the ring that carries the number elsewhere. */
@Component({
  selector: 'app-unit-emblem',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  host: { 'aria-hidden': 'true', '[class.lit]': 'isLit()' },
  template: `
    <svg viewBox="-152 -152 304 304">
      <path d="M-86.3 86.3A122 122 0 1 1 86.3 86.3" pathLength="639" />
    </svg>
    <div><app-picture [name]="picture()" /></div>
  `,
  styleUrl: './unit-emblem.component.scss',
})
export class UnitEmblemComponent {
  readonly picture = input.required<string>();
  readonly isLit = input(false);
}
