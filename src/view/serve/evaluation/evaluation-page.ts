import { Directive, type Signal, computed, inject, signal } from '@angular/core';
import { IonRange } from '@ionic/angular/ion-range';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { Toasts } from '../../../core/overlays/toasts';
import type { ServiceEvaluation } from '../../../core/records/service-order';
import { SoftKeyboard } from '../../../platform/screen/soft-keyboard';
import { OrderWrites } from '../../../services/after-sales/order-writes';
import { outcomeOf, outcomeText } from '../../../services/after-sales/service-order-client';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { ScrollEndsTypingDirective } from '../../../ui/scroll-ends-typing.directive';
import { TickBoxComponent } from '../../../ui/tick-box/tick-box.component';

export const EVALUATION_PARTS = [
  FormFieldComponent,
  IonRange,
  PageHeaderComponent,
  ScrollEndsTypingDirective,
  TickBoxComponent,
  TranslatePipe,
];

/** The keys of what could be better. An option's number is its place in the list, counted from 1. */
export type Options = readonly string[];

/** The lowest score of each degree. */
const DEGREES: [number, string][] = [
  [10, 'SERVE.VERY_SATISFIED'],
  [9, 'SERVE.SATISFIED'],
  [7, 'SERVE.BASIC_SATISFIED'],
  [0, 'SERVE.NO_SATISFIED'],
];

/** Grades finished work: a score, what could be better, and a remark. Its screen is `evaluation.html`. */
@Directive()
export abstract class EvaluationPage extends BaseComponent {
  /** The key of the page's title. */
  protected abstract readonly title: string;
  protected abstract readonly wbType: ServiceEvaluation['wb_type'];
  protected abstract readonly orderNumber: Signal<string>;
  /** The list for a score. It must be the same object each time, since each list keeps its own ticks. */
  protected abstract optionsAt(score: number): Options;

  private readonly orders = inject(OrderWrites);
  private readonly toasts = inject(Toasts);
  private readonly keyboard = inject(SoftKeyboard);

  protected readonly brightness = signal(10);
  protected readonly degree = computed(() => DEGREES.find(([lowest]) => this.brightness() >= lowest)![1]);
  protected readonly options = computed(() => this.optionsAt(this.brightness()));
  protected readonly content = signal('');
  /** In the order of ticking. Those of a list that no longer shows are sent too. */
  private readonly checkedList = signal<{ list: Options; index: number }[]>([]);

  protected tickAt(index: number) {
    return this.checkedList().find((tick) => tick.list === this.options() && tick.index === index);
  }

  protected toggle(index: number): void {
    const tick = this.tickAt(index);
    this.checkedList.update((ticks) =>
      tick ? ticks.filter((other) => other !== tick) : [...ticks, { list: this.options(), index }],
    );
  }

  protected async submitEvaluation(): Promise<void> {
    void this.keyboard.close();
    const evaluation: ServiceEvaluation = {
      wb_id: this.orderNumber(),
      wb_type: this.wbType,
      mark: String(this.brightness()),
      content: this.content(),
      link_id: '',
      content_id: this.checkedList()
        .map(({ index }) => index + 1)
        .join(','),
    };
    const reply = await this.orders.evaluate(evaluation);
    if (!reply) return;
    void this.toasts.showBox(
      this.text(outcomeText(reply, 'COMMON.SUCCESSFUL_EVALUATE', 'COMMON.FAILED_EVALUATE')),
    );
    if (outcomeOf(reply) === 'done') await this.closePage();
  }
}
