import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { StaticVariable } from '../../core/static-variable';
import { NothingComponent } from './nothing.component';

/** Stands in for what was refused or lost, so that a page neither stays blank nor claims that there is none. */
@Component({
  selector: 'app-not-loaded',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NothingComponent, TranslatePipe],
  template: `<app-nothing [text]="text | translate" />`,
  styles: `
    :host {
      display: block;
    }
    app-nothing {
      padding-top: 14vh;
    }
    :host-context(.card) app-nothing {
      padding-top: 36px;
    }
  `,
})
export class NotLoadedComponent {
  /** The demonstration has no sample for some pages, which is no fault. */
  protected readonly text = StaticVariable.isShowModel ? 'SERVE.NO_DATA' : 'COMMON.HTTP_ERROR';
}
