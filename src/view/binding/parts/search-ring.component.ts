/*
 * Lets one `state` decide the host's class, the picture in the disc and the role of the sentence,
 * which is an alert on failure and a status otherwise. The import of `../pictures` registers the
 * drawings that can be named here.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { PictureComponent } from '../../../core/picture/picture.component';
import '../pictures';

/** A device in the ring of ticks, with a sentence in its gap. The running tick promises no amount. */
@Component({
  selector: 'app-search-ring',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  host: { '[class]': 'state()' },
  template: `
    <div class="ring">
      <div class="ticks"></div>
      <div class="disc">
        @if (state() === 'failed') {
          <app-picture name="icon_wrong" />
        } @else if (picture(); as picture) {
          <app-picture [name]="picture" [class.large]="picture.startsWith('binding-')" />
        }
      </div>
    </div>
    <p [attr.role]="state() === 'failed' ? 'alert' : 'status'">{{ text() }}<ng-content /></p>
  `,
  styleUrl: './search-ring.component.scss',
})
export class SearchRingComponent {
  /**
   * Names that begin with "binding-" are drawn large. On failure the cross takes the picture's
   * place.
   */
  readonly picture = input<string>();
  readonly text = input('');
  readonly state = input<'running' | 'resting' | 'failed'>('running');
}
