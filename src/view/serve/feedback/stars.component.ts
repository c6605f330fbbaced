/*
 * Draws a label and five stars, each with an invisible radio button laid over its picture. A tap
 * sets the grade, and the lit stars and the checked button both follow from it, so a grade set by
 * the parent shows in the same way.
 */
import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import star from '@mdi/svg/svg/star.svg' with { loader: 'text' };
import starOutline from '@mdi/svg/svg/star-outline.svg' with { loader: 'text' };
import { PictureComponent } from '../../../core/picture/picture.component';
import { addPictures } from '../../../core/picture/pictures';

// The template switches between these two names, so both are registered as the module loads.
addPictures({ 'star-lit': star, 'star-unlit': starOutline });

/** A row with five stars. A grade can be changed, but not taken back. */
@Component({
  selector: 'app-stars',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: `
    <span class="name">{{ label() }}</span>
    <span class="stars" role="radiogroup" [attr.aria-label]="label()">
      @for (star of stars; track star) {
        <label class="icon-button" [class.lit]="star <= grade()">
          <input
            type="radio"
            [name]="label()"
            [attr.aria-label]="star + '星'"
            [checked]="star === grade()"
            (change)="grade.set(star)"
          />
          <app-picture [name]="star <= grade() ? 'star-lit' : 'star-unlit'" />
        </label>
      }
    </span>
  `,
  styles: `
    :host {
      gap: 0;
      padding-block: 0;
      padding-right: var(--space-mark);
    }
    .name {
      flex: 1 0 4.25em;
    }
    .stars {
      display: flex;
      min-width: 0;
    }
    label {
      position: relative;
      flex: 0 1 auto;
      color: var(--line-control);
    }
    .lit {
      color: var(--warning);
    }
    input {
      position: absolute;
      width: 100%;
      height: 100%;
      border-radius: inherit;
      appearance: none;
      cursor: pointer;
    }
    app-picture {
      width: 28px;
      height: 28px;
    }
  `,
  host: { class: 'row' },
})
export class StarsComponent {
  /**
   * Also the name of the radio group. Two rows on one page need different labels, or the browser
   * would join them into one group and a choice in one would uncheck the other.
   */
  readonly label = input.required<string>();
  /** 0 until a star is tapped. */
  readonly grade = model(0);
  /**
   * With grade 3 the stars 1 to 3 are lit but only 3 is checked. There is no entry for 0, and a
   * checked radio button reports no change when tapped again, so no tap leads back to 0.
   */
  protected readonly stars = [1, 2, 3, 4, 5];
}
