import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  input,
  model,
  signal,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PictureComponent } from '../../core/picture/picture.component';

/** Decides which keyboard comes up and what the field takes of what is typed or pasted. */
export type FieldKind = 'text' | 'phone' | 'digits' | 'password';

const KINDS: Record<FieldKind, { type: string; inputMode?: string; refused?: RegExp }> = {
  text: { type: 'text' },
  phone: { type: 'tel', inputMode: 'tel', refused: /^\+86|[\s-]/g },
  digits: { type: 'text', inputMode: 'numeric', refused: /\D/g },
  password: { type: 'password' },
};

let fields = 0;

/**
 * A field with its label, its clear and eye buttons and its error line. It has a frame of its own or, with `inRow`,
 * is a row of a card. What stands between its tags comes at its end, such as the button that sends a code.
 *
 *     <app-form-field label="手机号" kind="phone" [maxLength]="11" clearable [(value)]="phone" [(wrong)]="phoneWrong" />
 */
@Component({
  selector: 'app-form-field',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent, TranslatePipe],
  templateUrl: './form-field.component.html',
  styleUrl: './form-field.component.scss',
  host: { '[class.form-row]': 'inRow()', '[class.required]': 'required()', '[class.wrong]': '!!wrong()' },
})
export class FormFieldComponent {
  readonly value = model('');
  /** Says what is wrong with the value. The first tap into the field takes it away. */
  readonly wrong = model('');
  /** Stands in front of a row; elsewhere only screen readers say it. */
  readonly label = input.required<string>();
  readonly placeholder = input('');
  readonly kind = input<FieldKind>('text');
  readonly maxLength = input<number>();
  /** More than one for texts that may be long. */
  readonly lines = input(1);
  readonly autocomplete = input('off');
  readonly inRow = input(false, { transform: booleanAttribute });
  readonly required = input(false, { transform: booleanAttribute });
  readonly clearable = input(false, { transform: booleanAttribute });
  readonly locked = input(false, { transform: booleanAttribute });

  protected readonly id = `field-${++fields}`;
  protected readonly revealed = signal(false);
  protected readonly type = computed(() => (this.revealed() ? 'text' : KINDS[this.kind()].type));
  protected readonly inputMode = computed(() => KINDS[this.kind()].inputMode ?? null);
  protected readonly canClear = computed(() => this.clearable() && !this.locked() && !!this.value().trim());

  protected take(field: HTMLInputElement | HTMLTextAreaElement): void {
    const { refused } = KINDS[this.kind()];
    if (refused) {
      const text = field.value.replace(refused, '').slice(0, this.maxLength());
      if (text !== field.value) field.value = text;
    }
    this.change(field.value);
  }

  protected clear(field: HTMLElement): void {
    this.change('');
    field.focus();
  }

  private change(value: string): void {
    this.value.set(value);
    this.wrong.set('');
    if (!value) this.revealed.set(false);
  }
}
