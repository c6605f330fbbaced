import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MarkupComponent } from '../../../core/markup/markup.component';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';

/** A policy in its box. The text is absent while it is on its way, and empty when none came. */
@Component({
  selector: 'app-policy-text',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MarkupComponent, NotLoadedComponent],
  template: `
    @if (content(); as text) {
      <app-markup class="group card" [content]="text" />
    } @else if (content() === '') {
      <app-not-loaded [again]="again()" />
    }
  `,
  styleUrl: './policy-text.component.scss',
  host: { class: 'awaited' },
})
export class PolicyTextComponent {
  readonly content = input.required<string | undefined>();
  readonly again = input.required<() => unknown>();
}
