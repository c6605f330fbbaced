/*
 * Presents the extended warranty in two cards with a banner above them, and leads on to the form
 * by a button in the footer. It loads nothing and keeps no state; its texts come from translation
 * keys.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { addPictures } from '../../../core/picture/pictures';
import { SketchComponent } from '../../../ui/sketch/sketch.component';
import shield from '../drawings/shield.svg' with { loader: 'text' };

// Runs as the module loads, before a page is drawn, because the sketches ask for the drawing by
// this name alone. The same drawing serves the top of the page and both cards.
addPictures({ 'warranty-banner': shield });

/** Introduces the extended warranty. */
@Component({
  selector: 'page-extension-insurance',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, SketchComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'SERVE.EXTENSION_SERVE' | translate" />
    <main>
      <app-sketch name="warranty-banner" />
      @for (heading of headings; track heading) {
        <section class="group">
          <h2>{{ heading | translate }}</h2>
          <div class="card">
            <p>{{ 'SERVE.INTRODUCE_CONTENT' | translate }}</p>
            <app-sketch name="warranty-banner" />
          </div>
        </section>
      }
    </main>
    <div class="footer">
      <button type="button" class="button" (click)="toExtension()">
        {{ 'SERVE.APPLY_APPOINTMENT' | translate }}
      </button>
    </div>
  `,
  styles: `
    app-sketch {
      margin: var(--space-parts) 0;
      aspect-ratio: 326 / 132;
    }
    .card {
      padding: var(--space-edge) var(--space-edge) var(--space-mark);
    }
  `,
  host: { class: 'cooling' },
})
export class ExtensionInsurancePage extends BaseComponent {
  /**
   * One card for each key. The loop tracks by the key itself, so a key should stand here only
   * once.
   */
  protected readonly headings = ['SERVE.SERVE_INTRODUCE', 'POLICY.COST_STANDARD'];

  protected toExtension(): void {
    // The form is opened by its name and gets no parameters.
    void this.pages.push('ExtensionInsuranceSecondPage');
  }
}
