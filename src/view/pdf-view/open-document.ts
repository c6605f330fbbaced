import type { PDFViewer } from 'pdfjs-dist/legacy/web/pdf_viewer.mjs';

/** What the library needs besides the document ships with the app. */
const shipped = (path: string) => new URL(`assets/pdf/${path}`, document.baseURI).href;

/**
 * Fetches a document, without the app's headers, and lays its pages out in `container`. The viewer gets nothing to
 * run the document's scripts with. `end` stops the download and the worker at any moment.
 */
export async function openDocument(
  url: string,
  container: HTMLDivElement,
  end: AbortSignal,
  onProgress: () => void,
): Promise<PDFViewer> {
  // One after the other: the viewer looks for the library while it is being loaded.
  const pdf = await import('pdfjs-dist/legacy/build/pdf.mjs');
  const web = await import('pdfjs-dist/legacy/web/pdf_viewer.mjs');
  end.throwIfAborted();

  pdf.GlobalWorkerOptions.workerSrc = shipped('pdf.worker.min.mjs');
  const task = pdf.getDocument({
    url,
    cMapUrl: shipped('cmaps/'),
    iccUrl: shipped('iccs/'),
    standardFontDataUrl: shipped('standard_fonts/'),
    wasmUrl: shipped('wasm/'),
  });
  task.onProgress = onProgress;

  const eventBus = new web.EventBus();
  const linkService = new web.PDFLinkService({ eventBus });
  const options = {
    container,
    eventBus,
    linkService,
    findController: new web.PDFFindController({ eventBus, linkService }),
    annotationMode: pdf.AnnotationMode.ENABLE,
    annotationEditorMode: pdf.AnnotationEditorType.DISABLE,
    enableAutoLinking: false,
    removePageBorders: true,
    abortSignal: end,
  };
  const viewer = new web.PDFViewer(options);
  linkService.setViewer(viewer);
  end.addEventListener('abort', () => {
    viewer.setDocument(null);
    void task.destroy();
  });

  const loaded = await task.promise;
  end.throwIfAborted();
  const laidOut = new Promise((resolve) => eventBus.on('pagesinit', resolve, { once: true }));
  linkService.setDocument(loaded);
  viewer.setDocument(loaded);
  // A first page that cannot be read is told of by the promise of all pages only.
  await Promise.race([laidOut, viewer.pagesPromise]);
  return viewer;
}
