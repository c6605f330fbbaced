import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, inject, output } from '@angular/core';
import { Menus } from '../../core/overlays/menus';

/** What opens a menu also closes it, and changes from one to the other. */
const OPENER = '[aria-expanded]';
const LAYER = 'ion-modal';

/**
 * Hangs from the button that opened it, without a shade. Its entries are buttons of the class `row`. Any tap asks to
 * close it, one on its entries too, and so does the back key; the page takes it away. A tap beside it does nothing else.
 */
@Component({
  selector: 'app-menu',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-content />`,
  styleUrl: './menu.component.scss',
  host: { '(click)': 'closed.emit()', '(document:keydown.escape)': 'closed.emit()' },
})
export class MenuComponent {
  readonly closed = output<void>();

  constructor() {
    const menu = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const closeBeside = (tap: Event) => {
      const target = tap.target as Element;
      // A message may have come to lie above the menu.
      const isAbove = target.closest(LAYER) !== menu.closest(LAYER);
      if (isAbove || menu.contains(target) || target.closest(OPENER)) return;
      tap.preventDefault();
      tap.stopPropagation();
      this.closed.emit();
    };
    document.addEventListener('click', closeBeside, { capture: true });
    inject(DestroyRef).onDestroy(() => document.removeEventListener('click', closeBeside, { capture: true }));
    inject(Menus).register(() => this.closed.emit());
  }
}
