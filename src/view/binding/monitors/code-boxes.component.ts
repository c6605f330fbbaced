/*
 * Draws the code as separate boxes while a single telephone field takes the input. Each input
 * event writes the field's text to `code`, from which the boxes are computed anew. A click puts
 * the caret at the end, so that typing goes on after the last character.
 */
import { ChangeDetectionStrategy, Component, computed, input, model } from '@angular/core';

/** A short code, one box a character. The field itself lies unseen over the boxes. */
@Component({
  selector: 'app-code-boxes',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (character of boxes(); track $index) {
      <span aria-hidden="true" [class.filled]="character" [class.next]="$index === code().length">
        <span class="figure">{{ character }}</span>
      </span>
    }
    <input
      #field
      type="tel"
      autocomplete="off"
      [attr.aria-label]="label()"
      [maxLength]="length()"
      [value]="code()"
      (click)="field.setSelectionRange(length(), length())"
      (input)="code.set(field.value)"
    />
  `,
  styleUrl: './code-boxes.component.scss',
})
export class CodeBoxesComponent {
  readonly code = model.required<string>();
  readonly length = input.required<number>();
  readonly label = input.required<string>();
  /**
   * `charAt` gives an empty string past the end: "12" with length 6 fills two boxes, leaves four
   * empty and marks the third as next.
   */
  protected readonly boxes = computed(() =>
    Array.from({ length: this.length() }, (_, at) => this.code().charAt(at)),
  );
}
