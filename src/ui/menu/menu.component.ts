import { ChangeDetectionStrategy, Component, inject, output } from '@angular/core';
import { Menus } from '../../core/overlays/menus';

/**
 * Hangs from the button that opened it, without a shade. Its entries are buttons of the class `row`. Any tap asks to
 * close it, one on its entries too, and so does the back key; the page takes it away.
 */
@Component({
  selector: 'app-menu',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-content />`,
  styleUrl: './menu.component.scss',
  host: { '(document:click)': 'closed.emit()', '(document:keydown.escape)': 'closed.emit()' },
})
export class MenuComponent {
  readonly closed = output<void>();

  constructor() {
    inject(Menus).register(() => this.closed.emit());
  }
}
