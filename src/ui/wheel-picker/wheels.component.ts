/*
 * Shows each wheel as a drum and writes every turn back into the `wheels` model. Where nothing is
 * chosen yet (`chosen` below 0), a prompt is the first slide, so slides count one higher than
 * entries: slide 2 is entry 1, and the prompt itself stays -1. The template converts between the
 * two, and `turn` sees entry indices only.
 */
import { ChangeDetectionStrategy, Component, input, model, output, viewChildren } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CarouselComponent } from '../carousel/carousel.component';
import { SlideDirective } from '../carousel/slide.directive';
import type { TurnRule, Wheel } from './wheels';

/** One to three wheels side by side, `--rows` high. */
@Component({
  selector: 'app-wheels',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CarouselComponent, SlideDirective, TranslatePipe],
  template: `
    @if (showsLabels()) {
      <div class="labels" aria-hidden="true">
        @for (wheel of wheels(); track $index) {
          <span>{{ wheel.label }}</span>
        }
      </div>
    }
    <div class="wheels">
      @for (wheel of wheels(); track $index) {
        @let isOpen = wheel.chosen < 0 && wheels()[0].entries.length > 0;
        <app-carousel
          kind="drum"
          [attr.aria-label]="wheel.label"
          [active]="isOpen ? 0 : wheel.chosen"
          (activeChange)="turn($index, isOpen ? $event - 1 : $event)"
        >
          <!-- Until something is chosen, this has the band, and the entries wait below it. -->
          @if (isOpen) {
            <div appSlide class="entry prompt">{{ 'SERVE.CHOICE' | translate }}</div>
          }
          @for (entry of wheel.entries; track $index) {
            <button appSlide type="button" class="entry">{{ entry }}</button>
          }
        </app-carousel>
      }
    </div>
  `,
  styleUrl: './wheels.component.scss',
})
export class WheelsComponent {
  readonly wheels = model.required<readonly Wheel[]>();
  readonly showsLabels = input(false);
  /** Changes the other wheels after a turn, where they depend on each other. */
  readonly rule = input<TurnRule>();
  readonly turned = output<void>();
  private readonly drums = viewChildren(CarouselComponent);

  /** What the user sees counts, also on a wheel that is still turning. */
  settle(): void {
    // The picker calls this before it reads the choice on confirming.
    for (const drum of this.drums()) drum.settle();
  }

  protected turn(turned: number, chosen: number): void {
    // Copies the list and the turned wheel, so the model gets a new value and the rule can work on
    // the new choice.
    const wheels = this.wheels().map((wheel, index) => (index === turned ? { ...wheel, chosen } : wheel));
    // A rule's answer replaces all wheels, not just the turned one; without a rule the turned list
    // stands.
    this.wheels.set(this.rule()?.(wheels, turned) ?? wheels);
    // Comes after the model is set, so a listener already finds the new choice there.
    this.turned.emit();
  }
}
