import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import './device-pictures';
import { PictureComponent } from '../../core/picture/picture.component';

/**
 * A device on its disc, by a name of `device-pictures.ts`; without a name the disc stays empty.
 * `--disc` sets its width, and the drawing follows.
 */
@Component({
  selector: 'app-device-picture',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: `
    @if (name(); as name) {
      <app-picture [name]="name" />
    }
  `,
  host: { '[class.offline]': 'offline()' },
  styles: `
    :host {
      display: grid;
      flex: none;
      place-items: center;
      width: var(--disc, 60px);
      height: var(--disc, 60px);
      border-radius: var(--radius-round);
      background: var(--disc-fill, var(--surface-accent));
      color: var(--disc-line, var(--text-accent));
    }
    :host(.offline) {
      background: var(--surface-inert);
      color: var(--text-quiet);
    }
    app-picture {
      width: calc(var(--disc, 60px) / 4 + 13px);
      height: calc(var(--disc, 60px) / 4 + 13px);
    }
  `,
})
export class DevicePictureComponent {
  readonly name = input<string>();
  readonly offline = input<boolean | undefined>(false);
}
