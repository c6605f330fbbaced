/*
 * Lays out a picture, a heading and a column of quiet lines, with projected content at the far
 * end. The host carries the role of a list item, so rows belong inside an element with the role of
 * a list. A long name is cut with an ellipsis instead of pushing that content out.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { DevicePictureComponent } from '../../../ui/picture/device-picture.component';

/** A device that was found or added. What stands between its tags comes at its end. */
@Component({
  selector: 'app-device-row',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DevicePictureComponent],
  host: { class: 'card', role: 'listitem' },
  template: `
    <app-device-picture [name]="picture()" />
    <div>
      <h3>{{ name() }}</h3>
      @for (line of lines(); track $index) {
        <p>{{ line }}</p>
      }
    </div>
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--space-parts);
      padding: var(--space-parts) var(--space-lines) var(--space-parts) var(--space-edge);
    }
    div {
      flex: 1;
      min-width: 0;
    }
    h3 {
      overflow: hidden;
      font: var(--type-row);
      font-weight: var(--weight-strong);
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    p {
      color: var(--text-quiet);
      font: var(--type-label);
    }
  `,
})
export class DeviceRowComponent {
  readonly picture = input<string>();
  /**
   * A missing or null name leaves the heading empty.
   */
  readonly name = input<string | null>();
  /**
   * Tracked by position, so equal lines may repeat; an empty array leaves the heading alone.
   */
  readonly lines = input.required<readonly string[]>();
}
