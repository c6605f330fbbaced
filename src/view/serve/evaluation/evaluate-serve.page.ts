/*
 * Fits the shared evaluation form to a repair by giving its title, type, order number and choices.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { ServiceOrder } from '../../../core/records/service-order';
import { EVALUATION_PARTS, EvaluationPage, type Options } from './evaluation-page';

/** In two columns, so that their letters run downwards. */
const checkedContenyList = [
  'SERVE.SERVE_CHARGE_STANDARD',
  'SERVE.SERVE_SKILL',
  'SERVE.SERVE_TIMELY',
  'SERVE.SERVE_CYCLE',
  'SERVE.SERVE_ATTITUDE',
];
/**
 * The extra choice stands last, so the numbers 1 to 5 mean the same in both lists.
 */
const checkedContenyLists = [...checkedContenyList, 'SERVE.SERVE_STANDARD'];

/** Grades a finished repair. */
@Component({
  selector: 'page-evaluate-serve',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EVALUATION_PARTS],
  templateUrl: './evaluation.html',
  styleUrl: './evaluation.scss',
})
export class EvaluateServePage extends EvaluationPage {
  /** The order's row in the list. */
  readonly item = input.required<ServiceOrder>();

  protected readonly title = 'SERVE.SERVE_EVALUATED';
  protected readonly wbType = '1';
  protected readonly orderNumber = computed(() => this.item().order_id);

  protected optionsAt(score: number): Options {
    // A score of 6 offers six choices, a score of 7 only five. Both lists are made once for the
    // module, so the same object comes back each time and tickAt finds its ticks again.
    return score <= 6 ? checkedContenyLists : checkedContenyList;
  }
}
