/*
 * Asks a question with two buttons and gives the answer through the overlay that holds it. It
 * neither checks the permission nor opens the settings; that is left to whoever opened it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Overlay } from '../../../core/overlays/overlays';

/** Says that the phone's position is needed, and offers the way to its settings. */
@Component({
  selector: 'page-location-module',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <section role="dialog" aria-modal="true" aria-label="需要开启定位权限">
      <h2>需要开启定位权限</h2>
      <div class="footer">
        <button type="button" class="button second" (click)="overlay.close()">取消</button>
        <button type="button" class="button" (click)="overlay.close({ value: '1' })">去开启</button>
      </div>
    </section>
  `,
  styles: `
    h2 {
      padding: var(--space-regions) var(--space-edge) var(--space-edge);
      font: var(--type-title);
      font-weight: var(--weight-strong);
      text-align: center;
    }
  `,
})
export class LocationModulePage {
  /**
   * Agreeing closes with the value "1" and cancelling closes with none, so the opener tells the
   * two apart by whether a value came back.
   */
  protected readonly overlay = inject<Overlay<{ value: '1' }>>(Overlay);
}
