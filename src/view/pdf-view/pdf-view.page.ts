import { ChangeDetectionStrategy, Component } from '@angular/core';
import { BaseComponent } from '../../core/base-component';
import { settings } from '../../core/settings';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { PdfViewerComponent } from './pdf-viewer.component';

/** Shows the one document that the settings name. Its texts are the same in every language. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the name that this page is known by
  selector: 'pdf-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PageHeaderComponent, PdfViewerComponent],
  template: `
    <app-page-header heading="Read PDF" />
    <main>
      <app-pdf-viewer #pdfViewer [src]="address" (loaded)="pdfViewer.zoomFullPage()" />
      <div class="tools">
        <button type="button" class="text-button" (click)="pdfViewer.zoomIn()">放大</button>
        <button type="button" class="text-button" (click)="pdfViewer.nextPage()">下一页</button>
        <button type="button" class="text-button" (click)="pdfViewer.turnLeft()">文件左转</button>
        <button type="button" class="text-button" (click)="pdfViewer.search('PDF')">搜索单词“PDF”</button>
        <button type="button" class="text-button" (click)="pdfViewer.zoomFullPage()">适应屏幕</button>
      </div>
      <div class="group card">
        <p>页数: {{ pdfViewer.pageCount() || '--' }}</p>
        <p>当前页面: {{ pdfViewer.pageNumber() || '--' }}</p>
        <p>视口比例: {{ pdfViewer.zoomPercent() || '--' }} %</p>
      </div>
    </main>
  `,
  styles: `
    /* With the header, the buttons take 100 px of the screen. */
    app-pdf-viewer {
      height: calc(100% - 52px);
    }
    .tools {
      display: flex;
      align-items: center;
      justify-content: space-evenly;
      height: 52px;
    }
    .text-button {
      padding: 0 4px;
      font-size: min(15px, 4vw);
      white-space: nowrap;
    }
    .card {
      padding: var(--space-parts) var(--space-edge);
      color: var(--text-quiet);
    }
  `,
})
export class PdfViewPage extends BaseComponent {
  protected readonly address = settings.pdfAddress;
}
