import { ChangeDetectionStrategy, Component, inject, input, linkedSignal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Overlay } from '../../core/overlays/overlays';
import { type TurnRule, type Wheel, type WheelChoice, choiceOf } from './wheels';
import { WheelsComponent } from './wheels.component';

export interface WheelPickerOptions {
  /** What is chosen; only screen readers say it. */
  title: string;
  wheels: readonly Wheel[];
  showsLabels?: boolean;
  /** Its buttons are Chinese whatever the language. */
  isChinese?: boolean;
  /** Changes the other wheels after a turn, where they depend on each other. */
  turned?: TurnRule;
  /** Returns whether the choice may be taken; otherwise the picker stays open. */
  accept?: (choice: WheelChoice[], wasTurned: boolean) => boolean;
  /** From below with five rows, or in the middle with three. */
  place?: 'bottom' | 'middle';
}

@Component({
  selector: 'app-wheel-picker',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TranslatePipe, WheelsComponent],
  templateUrl: './wheel-picker.component.html',
  styleUrl: './wheel-picker.component.scss',
  host: { '[class.middle]': "options().place === 'middle'" },
})
export class WheelPickerComponent {
  readonly options = input.required<WheelPickerOptions>();
  protected readonly wheels = linkedSignal(() => this.options().wheels);
  protected wasTurned = false;
  private readonly view = viewChild.required(WheelsComponent);
  private readonly overlay = inject<Overlay<WheelChoice[]>>(Overlay);

  protected cancel(): void {
    void this.overlay.close();
  }

  protected confirm(): void {
    this.view().settle();
    const choice = choiceOf(this.wheels());
    if (this.options().accept?.(choice, this.wasTurned) ?? true) void this.overlay.close(choice);
  }
}
