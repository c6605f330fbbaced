import { ChangeDetectionStrategy, Component } from '@angular/core';
import { BaseComponent } from '../../../core/base-component';
import { settings } from '../../../core/settings';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';

/** What the user has to know before cancelling the account. */
@Component({
  selector: 'page-important-note',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent],
  templateUrl: './important-note.page.html',
  styles: `
    article {
      display: grid;
      gap: var(--space-parts);
      margin-top: var(--space-lines);
      padding: var(--space-edge);
      user-select: text;
    }
    .lead {
      text-indent: 2em;
    }
    b {
      font-weight: var(--weight-strong);
    }
  `,
  host: { lang: 'zh-CN' },
})
export class ImportantNotePage extends BaseComponent {
  protected readonly hotline = settings.defaultHotline.replace(',', '转');

  constructor() {
    super();
    this.subscribe('importantNote', () => void this.closePage());
  }
}
