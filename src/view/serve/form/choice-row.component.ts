import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { PictureComponent } from '../../../core/picture/picture.component';

/** A row of a form whose value is chosen on wheels. Its parts stand side by side, and wrap rather than being cut. */
@Component({
  selector: 'app-choice-row',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: `
    <button type="button" class="form-row" [class.required]="required()" (click)="choose.emit()">
      <span class="label">{{ label() }}</span>
      <span class="value" [class.empty]="!parts()">
        @for (part of parts() ?? [prompt()]; track $index) {
          <span>{{ part }}</span>
        }
      </span>
      <app-picture name="icon_next" />
    </button>
  `,
  styles: `
    :host {
      display: block;
      padding: 0;
    }
    button {
      position: static;
      grid-template-columns: inherit;
    }
    .value {
      display: flex;
      flex-wrap: wrap;
      gap: 0 6px;
      padding: var(--space-mark) 0;
      white-space: normal;
    }
    button > app-picture {
      margin-left: 0;
    }
    @media (width < 360px) {
      .value {
        font: var(--type-body);
      }
    }
  `,
  host: { class: 'form-row' },
})
export class ChoiceRowComponent {
  readonly label = input.required<string>();
  /** Stands in place of the value until there is one. */
  readonly prompt = input.required<string>();
  readonly parts = input<readonly string[]>();
  readonly required = input(false, { transform: booleanAttribute });
  readonly choose = output<void>();
}
