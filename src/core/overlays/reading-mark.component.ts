/*
 * Shows a spinner and an optional text on a card in the middle of the page. `markReading` creates
 * it, sets the text and appends it to the page, where its watcher spares this element by the tag
 * name `app-reading-mark`, so the selector has to change in both places. Taps pass through to the
 * way out below, because the host takes no pointer events.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';

/** The loading indicator of a page that only reads. It lies in the page, so questions come above it. */
@Component({
  selector: 'app-reading-mark',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonSpinner, TranslatePipe],
  template: `
    <div class="box" role="status" [attr.aria-label]="text() || ('NAMES.LOADING' | translate)">
      <ion-spinner aria-hidden="true" />{{ text() }}
    </div>
  `,
  styles: `
    :host {
      position: absolute;
      inset: 0;
      z-index: 2;
      display: grid;
      place-items: center;
      pointer-events: none;
      animation: come var(--time-change) var(--curve-settle);
    }
    .box {
      display: flex;
      gap: var(--space-parts);
      align-items: center;
      max-width: 270px;
      padding: var(--space-edge) 20px;
      border-radius: var(--radius-card);
      background: var(--surface-card);
      box-shadow: var(--shadow-floating);
      font: var(--type-body);
    }
    ion-spinner {
      color: var(--accent-deep);
    }
    @keyframes come {
      from {
        opacity: 0;
      }
    }
  `,
})
export class ReadingMarkComponent {
  /**
   * Unset or empty, it leaves the spinner alone on the card, and screen readers hear the
   * translated `NAMES.LOADING` instead.
   */
  readonly text = input<string>();
}
