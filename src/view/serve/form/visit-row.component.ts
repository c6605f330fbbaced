/*
 * Joins a VisitPicker to a choice row: the picker's parts become the value of the row, and a tap
 * on the row opens the picker's wheels. The row keeps no choice of its own. Confirming sets the
 * picker's signal, from which the parts are computed, and so the row follows.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ChoiceRowComponent } from './choice-row.component';
import type { VisitPicker } from './visit-picker';

/** The row of a form that shows the visit and opens its wheels. */
@Component({
  selector: 'app-visit-row',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChoiceRowComponent, TranslatePipe],
  template: `
    <app-choice-row
      [required]="required()"
      [label]="'SERVE.DOOR_TIME' | translate"
      [prompt]="'SERVE.MAKE_TIME' | translate"
      [parts]="visit().parts()"
      (choose)="visit().open()"
    />
  `,
  styles: `
    :host {
      display: block;
      padding: 0;
    }
    app-choice-row {
      position: static;
      grid-template-columns: inherit;
    }
  `,
  host: { class: 'form-row' },
})
export class VisitRowComponent {
  readonly visit = input.required<VisitPicker>();
  readonly required = input(false, { transform: booleanAttribute });
}
