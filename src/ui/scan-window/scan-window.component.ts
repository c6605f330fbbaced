import flashlight from '@mdi/svg/svg/flashlight.svg' with { loader: 'text' };
import imageOutline from '@mdi/svg/svg/image-outline.svg' with { loader: 'text' };
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { CodeReader } from '../../services/scanning/code-reader';
import { addPictures } from '../../core/picture/pictures';

addPictures({ icon_flashlight: flashlight, icon_album: imageOutline });

/**
 * The square that a page's veil leaves clear over the camera. The page takes `scanner-page.scss` for its own dark look.
 * Journeys wait for `app-scan-window.reading` before they show the camera a code.
 *
 *     <app-scan-window [reader]="reader" [tip]="'SCAN.NOT_VALID_QR_CODE' | translate" />
 */
@Component({
  selector: 'app-scan-window',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TranslatePipe],
  host: { '[class.reading]': 'reader().isReading()' },
  template: `
    <svg viewBox="0 0 272 272" aria-hidden="true">
      <path
        d="M0 48V24A24 24 0 0 1 24 0h24M224 0h24a24 24 0 0 1 24 24v24M272 224v24a24 24 0 0 1-24 24h-24M48 272H24a24 24 0 0 1-24-24v-24"
      />
    </svg>
    @if (reader().hasNoCamera()) {
      <p role="status">{{ (canType() ? 'SCAN.NO_CAMERA_TYPE' : 'SCAN.NO_CAMERA') | translate }}</p>
    } @else {
      <span class="line"></span>
    }
    @if (reader().scanError()) {
      <p role="alert">{{ tip() }}</p>
    }
  `,
  styleUrl: './scan-window.component.scss',
})
export class ScanWindowComponent {
  readonly reader = input.required<CodeReader>();
  /** What it says about a wrong code. */
  readonly tip = input.required<string>();
  /** The page also takes a code that is typed. */
  readonly canType = input(false);
}
