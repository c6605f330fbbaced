import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Busy } from '../../core/busy';
import { StaticVariable } from '../../core/static-variable';
import { NothingComponent } from './nothing.component';

/** Stands in for what was refused or lost, so that a page neither stays blank nor claims that there is none. */
@Component({
  selector: 'app-not-loaded',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NothingComponent, TranslatePipe],
  template: `
    @if (isTrial) {
      <app-nothing [text]="'SERVE.NO_DATA' | translate" />
    } @else {
      <button type="button" [attr.aria-busy]="asking.isOn()" (click)="askAgain()">
        <app-nothing [text]="'COMMON.HTTP_ERROR' | translate">
          <span class="again">{{ 'BINDING.CLICK_RETRY' | translate }}</span>
        </app-nothing>
      </button>
    }
  `,
  styleUrl: './not-loaded.component.scss',
})
export class NotLoadedComponent {
  /** Asks for it once more. */
  readonly again = input.required<() => unknown>();

  /** The demonstration has no sample for some pages, which is no fault. */
  protected readonly isTrial = StaticVariable.isShowModel;
  protected readonly asking = new Busy();

  protected askAgain(): void {
    void this.asking.run(async () => this.again()());
  }
}
