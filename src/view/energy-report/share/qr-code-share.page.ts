/*
 * Lays out one card with an avatar, two sentences, the index ring and a picture of a code, under a
 * page header whose button is disabled. The ring always shows 12, and the code is an image from
 * the app's assets, so another destination needs another image. The image's attributes give its
 * proportions, while the styles set the size at which it appears. The card's --size of 64px is
 * inherited by what stands in it, except within the ring, which sets a --size of its own on its
 * host.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { AvatarComponent } from '../../../ui/avatar/avatar.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { IndexRingComponent } from './index-ring.component';

/** The sample of a card to be passed on. All on it is fixed; its code leads to the app. */
@Component({
  selector: 'page-qr-code-share',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AvatarComponent, IndexRingComponent, PageHeaderComponent, PictureComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'ENERGY_SAVING.TITLE' | translate">
      <button type="button" class="icon-button" disabled [attr.aria-label]="'NAMES.MORE' | translate">
        <app-picture name="icon_more" />
      </button>
    </app-page-header>
    <main>
      <section class="card">
        <app-avatar />
        <h2>{{ 'ENERGY_SAVING.SENTENCE_1' | translate }}</h2>
        <p>{{ 'ENERGY_SAVING.SENTENCE_2' | translate }}</p>
        <app-index-ring [index]="12" />
        <img
          src="assets/imgs/download-release.svg"
          width="512"
          height="512"
          [alt]="'NAMES.APP_CODE' | translate"
        />
        <hr />
      </section>
    </main>
  `,
  styles: `
    .card {
      --size: 64px;

      display: grid;
      justify-items: center;
      gap: var(--space-lines);
      margin: var(--space-lines) var(--space-edge) var(--space-edge);
      padding: var(--space-regions) var(--space-groups) var(--space-groups);
    }
    h2 {
      margin-bottom: var(--space-edge);
      font: var(--type-title);
      font-weight: var(--weight-strong);
    }
    p,
    .icon-button {
      color: var(--text-quiet);
    }
    img {
      width: 168px;
      height: 168px;
      margin: var(--space-edge) 0;
      padding: var(--space-edge);
      border: 2px solid var(--accent);
      border-radius: var(--radius-card);
    }
    hr {
      width: 100%;
      margin: 0;
      border-top: 1px solid var(--line-hair);
    }
  `,
})
export class QrCodeSharePage extends BaseComponent {
  readonly title = input<string>();
  readonly energyIndex = input<number>();
}
