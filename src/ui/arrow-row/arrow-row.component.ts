/*
 * Draws a labelled value with a button on either side of it. The row holds no state of its own: a
 * click only sends a direction out, and the shown value changes once the caller binds a new one.
 */
import chevronLeft from '@mdi/svg/svg/chevron-left.svg' with { loader: 'text' };
import chevronRight from '@mdi/svg/svg/chevron-right.svg' with { loader: 'text' };
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PictureComponent } from '../../core/picture/picture.component';
import { addPictures } from '../../core/picture/pictures';

// Runs once, when the module is loaded, so both names are registered before the template asks for
// them.
addPictures({ btn_zuo: chevronLeft, btn_you: chevronRight });

/** A row of a card with a value between two arrows. Where the arrows lead is the caller's to say. */
@Component({
  selector: 'app-arrow-row',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent, TranslatePipe],
  template: `
    <span class="name">{{ name() }}</span>
    <button
      type="button"
      class="icon-button"
      [class.gone]="!hasPrevious()"
      [disabled]="disabled()"
      [attr.aria-label]="'NAMES.PREVIOUS' | translate: { name: name() }"
      (click)="step.emit(-1)"
    >
      <app-picture name="btn_zuo" />
    </button>
    <output [attr.aria-label]="name()">{{ value() }}</output>
    <button
      type="button"
      class="icon-button"
      [class.gone]="!hasNext()"
      [disabled]="disabled()"
      [attr.aria-label]="'NAMES.NEXT' | translate: { name: name() }"
      (click)="step.emit(1)"
    >
      <app-picture name="btn_you" />
    </button>
  `,
  styleUrl: './arrow-row.component.scss',
  host: { class: 'row', '[class.disabled]': 'disabled()' },
})
export class ArrowRowComponent {
  /**
   * Also names the output and fills in the translated labels of both arrows.
   */
  readonly name = input.required<string>();
  readonly value = input<string | number | null>();
  /** An arrow that is not there keeps its place. */
  readonly hasPrevious = input(true);
  readonly hasNext = input(true);
  /**
   * Disables both buttons natively, so neither emits a step.
   */
  readonly disabled = input(false);
  /**
   * -1 comes from the left arrow and 1 from the right.
   */
  readonly step = output<-1 | 1>();
}
