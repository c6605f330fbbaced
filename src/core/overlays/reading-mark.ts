import { ApplicationRef, EnvironmentInjector, createComponent } from '@angular/core';

/** The arrow of a page, or the word in its place. The header's own actions lie deeper. */
const WAY_OUT = '.header > button';

/** Lays the loading indicator into a page of which only the way out can be used meanwhile. Returns how to end that. */
export function markReading(page: HTMLElement, injector: EnvironmentInjector, text?: string): () => void {
  const free = leaveOnlyWayOut(page);
  let isOver = false;
  let remove: (() => void) | undefined;
  void draw();
  return () => {
    isOver = true;
    remove?.();
    free();
  };

  async function draw(): Promise<void> {
    const { ReadingMarkComponent } = await import('./reading-mark.component');
    if (isOver) return;
    const mark = createComponent(ReadingMarkComponent, { environmentInjector: injector });
    mark.setInput('text', text);
    injector.get(ApplicationRef).attachView(mark.hostView);
    page.append(mark.location.nativeElement);
    remove = () => mark.destroy();
  }
}

/** A page often begins to read before it is drawn, so this follows what is drawn later. */
function leaveOnlyWayOut(page: HTMLElement): () => void {
  const closed = new Set<Element>();
  const watcher = new MutationObserver(() => closeBeside(page));
  watcher.observe(page, { childList: true, subtree: true, attributeFilter: ['inert'] });
  closeBeside(page);
  return () => {
    watcher.disconnect();
    for (const part of closed) part.removeAttribute('inert');
  };

  function closeBeside(parent: Element): void {
    const wayOut = page.querySelector(WAY_OUT);
    for (const part of parent.children) {
      if (part === wayOut || part.localName === 'app-reading-mark') continue;
      const isOnTheWay = part.contains(wayOut);
      if (isOnTheWay) closeBeside(part);
      else closed.add(part);
      part.toggleAttribute('inert', !isOnTheWay);
    }
  }
}
