import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { PictureComponent } from '../../core/picture/picture.component';
import { addPictures } from '../../core/picture/pictures';
import logo from './logo.svg' with { loader: 'text' };
import sunrise from './sunrise.svg' with { loader: 'text' };

addPictures({ logo, sunrise });

/**
 * What the pages before a session have in common: a large title and under it the fields and buttons that stand between
 * the tags. Beside the logo rises the ring of ticks.
 */
@Component({
  selector: 'app-welcome',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: `
    @if (hasLogo()) {
      <app-picture name="sunrise" />
      <app-picture name="logo" />
    }
    <h1>{{ heading() }}</h1>
    <ng-content />
  `,
  styleUrl: './welcome.component.scss',
})
export class WelcomeComponent {
  readonly heading = input.required<string>();
  readonly hasLogo = input(false, { transform: booleanAttribute });
}
