import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { CodeCountdown } from './code-countdown';

/** Stands at the end of a code field and asks for the text message with the code. */
@Component({
  selector: 'app-code-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TranslatePipe],
  template: `
    <button
      type="button"
      class="text-button"
      [disabled]="countdown().isRunning() || isBusy()"
      (click)="askOnce()"
    >
      @if (countdown().isRunning()) {
        {{ countdown().secondsLeft() }}{{ 'COMMON.SECOND' | translate }}
      } @else {
        {{ (countdown().wasStarted() ? 'COMMON.RESEND' : label()) | translate }}
      }
    </button>
  `,
  styles: `
    button {
      min-width: 64px;
      font: var(--type-body);
      white-space: nowrap;
    }
    button:disabled {
      color: var(--text-quiet);
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class CodeButtonComponent {
  readonly countdown = input.required<CodeCountdown>();
  /** What it says before the first code, as the key of a text. */
  readonly label = input('FORGET_PWD.VALIDATECODE');
  /** For pages whose countdown starts only with the reply. */
  readonly isBusy = input(false);
  readonly ask = output<void>();

  /** A second tap may be faster than the button can be seen to be disabled. */
  protected askOnce(): void {
    if (!this.countdown().isRunning()) this.ask.emit();
  }
}
