/*
 * Chooses one of three sets of buttons from its inputs and reports taps as outputs, leaving the
 * work to the page. The exception is the call, a plain link that the device handles itself.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { settings } from '../../core/settings';

/** The last word on a unit's page: confirm, get help with a fault, or leave the virtual experience. */
@Component({
  selector: 'app-unit-footer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TranslatePipe],
  template: `
    @if (isFaulty()) {
      <a class="button second" [href]="telCall">{{ 'CONTROL.CALL_400' | translate }}</a>
      <button type="button" class="button" (click)="repair.emit()">
        {{ 'CONTROL.MAINTENANCE_SERVICE' | translate }}
      </button>
    } @else if (isVirtual()) {
      <button type="button" class="button" (click)="add.emit()">
        {{ (hasNoHome() ? 'VIRTUAL.VIRTUAL_3' : 'VIRTUAL.VIRTUAL_2') | translate }}
      </button>
    } @else {
      <button type="button" class="button" [attr.aria-busy]="isBusy()" (click)="confirm.emit()">
        {{ 'CONTROL.OK' | translate }}
      </button>
    }
  `,
  styles: `
    .button {
      padding: 0 var(--space-mark);
      line-height: 1.15;
    }
    a {
      display: grid;
      place-items: center;
      text-align: center;
      text-decoration: none;
    }
  `,
  host: { class: 'footer' },
})
export class UnitFooterComponent {
  /**
   * Comes before isVirtual: a faulty unit shows the call and repair buttons even in the virtual
   * experience.
   */
  readonly isFaulty = input(false);
  /**
   * Sets aria-busy and nothing more. The button still emits confirm when it is tapped.
   */
  readonly isBusy = input(false);
  readonly isVirtual = input(false);
  /**
   * Changes the wording of the virtual button, not what it emits.
   */
  readonly hasNoHome = input(false);
  readonly confirm = output<void>();
  readonly repair = output<void>();
  readonly add = output<void>();
  /**
   * Put together once, when the footer is created.
   */
  protected readonly telCall = `tel:${settings.defaultHotline}`;
}
