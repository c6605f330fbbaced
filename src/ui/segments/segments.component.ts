import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterRenderEffect,
  inject,
  input,
  model,
  output,
} from '@angular/core';
import { clamp } from '../../core/numbers';

const NEIGHBOUR = 28;

/**
 * One entry chosen out of a few: `titles` with a short line under the chosen one, a `strip` of any length with a pill
 * behind it, `tabs` that share the width and scroll where it is too little, or a `trough` with a slider for two or three.
 * With the class `equal`, tabs do not grow with their words.
 */
@Component({
  selector: 'app-segments',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (entry of entries(); track $index) {
      @let chosen = $index === selected();
      <button
        type="button"
        role="tab"
        [attr.aria-selected]="chosen"
        [tabIndex]="chosen ? 0 : -1"
        (click)="chosen ? selectedAgain.emit($index) : selected.set($index)"
      >
        <span [attr.data-text]="entry">{{ entry }}</span>
        @if (counts()[$index]; as count) {
          <small class="count">{{ count }}</small>
        }
      </button>
    }
  `,
  styleUrl: './segments.component.scss',
  host: {
    role: 'tablist',
    '[class]': 'look()',
    '[style.--at]': 'selected()',
    '[style.--count]': 'entries().length',
    '(keydown.arrowLeft)': 'move(-1, $event)',
    '(keydown.arrowRight)': 'move(1, $event)',
  },
})
export class SegmentsComponent {
  readonly entries = input.required<readonly string[]>();
  /** How many things each entry holds. All but 0 show in a badge beside it. */
  readonly counts = input<readonly number[]>([]);
  /** The index of the chosen entry. */
  readonly selected = model(0);
  /** A tap on the entry that is chosen already. */
  readonly selectedAgain = output<number>();
  readonly look = input<'titles' | 'strip' | 'tabs' | 'trough'>('strip');
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    let behavior: ScrollBehavior = 'instant';
    afterRenderEffect(() => {
      this.entries();
      this.counts();
      this.bringIntoSight(this.selected(), behavior);
      behavior = 'auto';
    });
  }

  protected move(step: number, key: Event): void {
    const next = this.selected() + step;
    if (next < 0 || next >= this.entries().length) return;
    key.preventDefault();
    this.selected.set(next);
    this.buttonAt(next)?.focus({ preventScroll: true });
  }

  /** Also shows a little of the neighbour, which says that there is more. */
  private bringIntoSight(index: number, behavior: ScrollBehavior): void {
    const button = this.buttonAt(index);
    if (!button) return;
    const { scrollLeft, clientWidth } = this.element;
    const before = button.offsetLeft - NEIGHBOUR;
    const after = button.offsetLeft + button.offsetWidth + NEIGHBOUR - clientWidth;
    const left = clamp(scrollLeft, after, before);
    if (left !== scrollLeft) this.element.scrollTo({ left, behavior });
  }

  private buttonAt(index: number): HTMLElement | undefined {
    return this.element.querySelectorAll('button')[index];
  }
}
