import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { PictureComponent } from '../picture/picture.component';
import { addPictures } from '../picture/pictures';
import logo from './logo.svg' with { loader: 'text' };
import sunrise from './sunrise.svg' with { loader: 'text' };

addPictures({ logo, sunrise });

/**
 * What the pages before a session have in common: a large title with the ring of ticks rising behind it, and under it
 * the fields and buttons that stand between the tags.
 */
@Component({
  selector: 'app-welcome',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: `
    <app-picture name="sunrise" />
    @if (hasLogo()) {
      <app-picture name="logo" />
    }
    <h1>{{ heading() }}</h1>
    <ng-content />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-parts);
      padding: var(--space-lines) var(--space-groups) var(--space-groups);
    }
    h1 {
      margin-bottom: calc(var(--space-regions) - var(--space-parts));
      font: var(--type-welcome);
      font-weight: var(--weight-strong);
      text-wrap: balance;
    }
    [name='logo'] {
      width: 60px;
      height: 60px;
      color: var(--text-accent);
    }
    /* Behind everything else on the page, beside the logo, and still while the page scrolls. */
    [name='sunrise'] {
      position: absolute;
      z-index: -1;
      top: -132px;
      left: 110px;
      width: 430px;
      height: 430px;
      opacity: 0.55;
    }
  `,
})
export class WelcomeComponent {
  readonly heading = input.required<string>();
  readonly hasLogo = input(false, { transform: booleanAttribute });
}
