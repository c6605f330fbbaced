import { ChangeDetectionStrategy, Component, inject, input, model, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Overlays } from '../../../core/overlays/overlays';
import type { FoundUnit } from '../../../core/records/binding';
import { Timers } from '../../../core/timers';
import { UnitSignals } from '../../../services/binding/gateway/unit-signals';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { ModalQuickNamingPage, type QuickName } from './modal-quick-naming.page';
import { QuickNamesComponent } from './quick-names.component';

/** The keyboard is on its way by then, and a tap that took the focus away has ended. */
const FOCUS_DELAY = 200;

/** A card for each found unit, to give it a name. The card of a unit that reports a change blinks. */
@Component({
  selector: 'app-unit-naming',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldComponent, PictureComponent, QuickNamesComponent, TranslatePipe],
  templateUrl: './unit-naming.component.html',
  styleUrl: './unit-naming.component.scss',
  host: { '[class.typing-room]': 'isTyping()' },
})
export class UnitNamingComponent {
  readonly units = input.required<readonly FoundUnit[]>();
  /** In the order of the units. */
  readonly names = model.required<readonly string[]>();
  /** Says which gateway they belong to. */
  readonly label = input.required<string>();

  protected readonly blinks = inject(UnitSignals).blinks;
  private readonly overlays = inject(Overlays);
  private readonly timers = new Timers();
  protected readonly isTyping = signal(false);

  protected rename(index: number, name: string): void {
    this.names.update((names) => names.with(index, name));
  }

  protected async quickNamingMoreIu({ iuNo }: FoundUnit, index: number): Promise<void> {
    if (this.overlays.isOpen('dialog')) return;
    const options = { look: 'dialog', closesBeside: true, inputs: { iuNo } } as const;
    const answer = await this.overlays.show<QuickName>(ModalQuickNamingPage, options).answer;
    if (answer?.type === '1') this.rename(index, answer.name);
  }

  /** With room below the last card, every field can stand above the keyboard. */
  protected iuCardInputOnFocus(card: HTMLElement): void {
    if (this.units().length === 1) return;
    this.isTyping.set(true);
    this.timers.after(FOCUS_DELAY, () => card.scrollIntoView({ block: 'start', behavior: 'smooth' }), 'room');
  }

  protected iuCardInputOnBlur(): void {
    this.timers.after(FOCUS_DELAY, () => this.isTyping.set(false), 'room');
  }
}
