import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import wrench from '@mdi/svg/svg/wrench-outline.svg' with { loader: 'text' };
import { TranslatePipe } from '@ngx-translate/core';
import { NothingComponent } from '../nothing/nothing.component';
import { addPictures } from '../picture/pictures';

addPictures({ 'nothing-yet': wrench });

/** Says in one line what a page will hold once it is built. */
@Component({
  selector: 'app-planned-notice',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NothingComponent, TranslatePipe],
  template: `
    @let what = 'PLANNED.' + subject() + '.WHAT' | translate;
    <app-nothing picture="nothing-yet" [text]="'PLANNED.LINE' | translate: { what }"
      ><ng-content
    /></app-nothing>
  `,
  styles: `
    :host {
      display: block;
      padding-top: 12vh;
      word-break: keep-all;
    }
  `,
})
export class PlannedNoticeComponent {
  /** One of the sections of the texts under `PLANNED`. */
  readonly subject = input.required<string>();
}
