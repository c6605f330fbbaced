import { DestroyRef, Injectable, Injector, afterNextRender, inject } from '@angular/core';
import type { PageName } from '../pages';
import type { PageStack } from './page-stack';

/** Knows every stack of pages and which of them the user sees. */
@Injectable({ providedIn: 'root' })
export class Navigation {
  private readonly stacks = new Map<PageStack, HTMLElement>();
  private readonly injector = inject(Injector);

  /** The app's own stack; the sign-in page is its root. */
  root!: PageStack;

  /** Call while the component that draws the stack is being created. */
  register(stack: PageStack, host: HTMLElement): void {
    if (!this.stacks.size) this.root = stack;
    this.stacks.set(stack, host);
    inject(DestroyRef).onDestroy(() => this.stacks.delete(stack));
  }

  /** The innermost stack that shows: a page may hold a stack, whose page may hold another. */
  activeStack(): PageStack {
    let active = this.overlaid() ?? this.root;
    for (let inner: PageStack | undefined = active; inner; inner = this.shownInside(inner)) active = inner;
    return active;
  }

  /** Waits until the page that the user will see is the one on top. */
  async comesToRest(): Promise<void> {
    // A tab that was just chosen may not be drawn yet, and at its first time has no stack.
    await new Promise<void>((resolve) => afterNextRender(() => resolve(), { injector: this.injector }));
    await Promise.all([...this.stacks.keys()].map((stack) => stack.comesToRest()));
  }

  activePage(): PageName | undefined {
    return this.activeStack()?.top()?.name;
  }

  /** The stack that this page is on, whether it shows or not. */
  stackOf(page: PageName): PageStack | undefined {
    return [...this.stacks.keys()].find((stack) => stack.has(page));
  }

  /** The stack of the page that lies over all others, where one does. */
  private overlaid(): PageStack | undefined {
    return [...this.stacks].findLast(
      ([, host]) => host.closest('ion-modal') && !host.parentElement?.closest('ion-nav'),
    )?.[0];
  }

  private shownInside(outer: PageStack): PageStack | undefined {
    const page = outer.top()?.element;
    const inside = [...this.stacks].find(
      ([stack, host]) => stack !== outer && page?.contains(host) && !host.closest('[hidden]'),
    );
    return inside?.[0];
  }
}
