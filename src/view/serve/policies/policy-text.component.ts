import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MarkupComponent } from '../../../ui/markup/markup.component';

/** A policy in its box. Without a text there is no box. */
@Component({
  selector: 'app-policy-text',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MarkupComponent],
  template: `
    @if (content()) {
      <app-markup class="group card" [content]="content()" />
    }
  `,
  styleUrl: './policy-text.component.scss',
})
export class PolicyTextComponent {
  readonly content = input.required<string>();
}
