import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { MarkupComponent } from '../../core/markup/markup.component';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';

/** The terms as the app's own texts hold them. No page opens it yet. */
@Component({
  selector: 'page-clause',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MarkupComponent, PageHeaderComponent, TranslatePipe],
  template: `
    <app-page-header [heading]="'MY_ACCOUNT.CLAUSE' | translate" />
    <main><app-markup id="showText" class="group" [content]="agreement" /></main>
  `,
  styles: `
    main {
      padding-top: var(--space-lines);
    }
    #showText {
      font: var(--type-label);
    }
  `,
})
export class ClausePage extends BaseComponent {
  protected readonly agreement = this.text('AGREEMENT');
}
