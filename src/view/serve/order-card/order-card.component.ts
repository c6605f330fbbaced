/*
 * Draws one service order as a card from its inputs and reports a tap through `open`; it loads
 * nothing and pushes no page itself. The button that emits `open` closes before the footer, where
 * the notice and the projected content go, so a tap on a projected button does not reach it.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { ServiceOrder } from '../../../core/records/service-order';
import type { ServiceOrderStatusGroup } from '../../../services/after-sales/service-order';

/** One order of a list. The whole card opens it; a button between its tags does not. */
@Component({
  selector: 'app-order-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button type="button" class="opener" (click)="open.emit()">
      <span class="head">
        <span class="number"
          >{{ numberLabel() }}<span>{{ number() }}</span></span
        >
        <b [class]="group()">{{ status() }}</b>
      </span>
      <span class="customer"
        ><b>{{ order().customer_name }}</b
        ><span>{{ order().telephone }}</span></span
      >
      <span class="address" [class.cut]="cutsAddress()">{{ order().address }}</span>
      @if (visit()) {
        <span>{{ visit() }}</span>
      }
    </button>
    <footer>
      @if (notice()) {
        <p>{{ notice() }}</p>
      }
      <ng-content />
    </footer>
  `,
  styleUrl: './order-card.component.scss',
  host: { class: 'card', role: 'article' },
})
export class OrderCardComponent {
  readonly order = input.required<ServiceOrder>();
  readonly numberLabel = input.required<string>();
  /**
   * Passed in apart from the order, so the caller decides which number stands here.
   */
  readonly number = input.required<string>();
  readonly status = input('');
  /** Gives the status its colour. */
  readonly group = input<ServiceOrderStatusGroup>();
  /**
   * Puts the class `cut` on the address.
   */
  readonly cutsAddress = input(false);
  /**
   * When empty, its line is left out.
   */
  readonly visit = input('');
  readonly notice = input('');
  readonly open = output<void>();
}
