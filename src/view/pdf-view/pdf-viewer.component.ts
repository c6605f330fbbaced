import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  type ElementRef,
  afterNextRender,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import type { PDFViewer } from 'pdfjs-dist/legacy/web/pdf_viewer.mjs';
import { Timers } from '../../core/timers';
import { Logger } from '../../platform/logger';
import { NotLoadedComponent } from '../../ui/nothing/not-loaded.component';
import { openDocument } from './open-document';

/** How long the document's server may stay silent. */
const PATIENCE = 30_000;

/** Fetches a PDF document and shows its pages. Until it is there, the operations do nothing. */
@Component({
  selector: 'app-pdf-viewer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonSpinner, NotLoadedComponent],
  template: `
    <div #container class="container" role="document" tabindex="0"><div class="pdfViewer"></div></div>
    @if (state() === 'loading') {
      <div class="cover"><ion-spinner aria-label="加载中" /></div>
    } @else if (state() === 'failed') {
      <div class="cover" role="alert"><app-not-loaded [again]="tryAgain" /></div>
    }
  `,
  styleUrl: './pdf-viewer.component.scss',
})
export class PdfViewerComponent {
  readonly src = input.required<string>();
  readonly loaded = output<void>();
  readonly pageCount = signal(0);
  readonly pageNumber = signal(0);
  readonly zoomPercent = signal(0);

  protected readonly state = signal<'loading' | 'shown' | 'failed'>('loading');
  private readonly container = viewChild.required<ElementRef<HTMLDivElement>>('container');
  private readonly logger = inject(Logger);
  private readonly timers = new Timers();
  private end = new AbortController();
  private viewer?: PDFViewer;

  constructor() {
    afterNextRender(() => this.tryAgain());
    inject(DestroyRef).onDestroy(() => this.end.abort());
  }

  protected readonly tryAgain = (): void => {
    const { signal } = (this.end = new AbortController());
    this.state.set('loading');
    void this.load().catch((error) => signal.aborted || this.fail(String(error)));
  };

  zoomIn(): void {
    this.viewer?.increaseScale();
  }

  nextPage(): void {
    this.viewer?.nextPage();
  }

  turnLeft(): void {
    if (this.viewer) this.viewer.pagesRotation -= 90;
  }

  /** Marks the text everywhere, and goes to where it stands next. */
  search(query: string): void {
    this.viewer?.eventBus.dispatch('find', { source: this, type: 'again', query, highlightAll: true });
  }

  zoomFullPage(): void {
    if (this.viewer) this.viewer.currentScaleValue = 'page-fit';
  }

  private async load(): Promise<void> {
    const { signal } = this.end;
    const waitAnew = () => {
      if (this.state() === 'loading') this.timers.after(PATIENCE, () => this.fail('no answer'), 'silence');
    };
    waitAnew();
    const viewer = await openDocument(this.src(), this.container().nativeElement, signal, waitAnew);
    signal.throwIfAborted();
    this.timers.stop('silence');
    this.viewer = viewer;
    const readOut = () => {
      this.pageCount.set(viewer.pagesCount);
      this.pageNumber.set(viewer.currentPageNumber);
      this.zoomPercent.set(Math.round(viewer.currentScale * 100));
    };
    for (const change of ['pagechanging', 'scalechanging']) viewer.eventBus.on(change, readOut, { signal });
    this.state.set('shown');
    this.loaded.emit();
    readOut();
  }

  private fail(reason: string): void {
    if (this.end.signal.aborted) return;
    this.logger.warn(`The document cannot be shown: ${reason}`);
    this.state.set('failed');
    this.end.abort();
  }
}
