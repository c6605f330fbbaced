import { Injectable, computed, inject, signal } from '@angular/core';
import { type PageName, type PageParams, pages } from '../pages';
import { SessionLife } from '../session-life';
import { type LifeEvent, settlePage, tellPage } from './page-life';

/** The parts of `ion-nav` that are used here. */
interface Nav extends HTMLElement {
  setRoot(component: unknown, params?: object): Promise<boolean>;
  insert(index: number, component: unknown, params?: object, options?: NavOptions): Promise<boolean>;
  removeIndex(start: number, count: number, options?: NavOptions): Promise<boolean>;
  swipeGesture?: boolean;
  getLength(): Promise<number>;
  getByIndex(index: number): Promise<{ element?: HTMLElement } | undefined>;
}
type NavOptions = { animated?: boolean };

export interface OpenPage {
  name: PageName;
  element: HTMLElement;
}

/**
 * One stack of pages: the app's own, a tab's, or that of a page that lies over the others. Pages get the stack they
 * are on by injecting it. Everything happens one after the other, so that quick taps and late answers cannot
 * interfere with a transition.
 */
@Injectable()
export class PageStack {
  /** From the root page to the one on top. */
  private readonly open = signal<OpenPage[]>([]);
  readonly top = computed(() => this.open().at(-1));
  readonly depth = computed(() => this.open().length);

  private readonly session = inject(SessionLife);
  private nav!: Nav;
  private queue: Promise<unknown> = Promise.resolve();
  /** Whether each may still come: a session that ends gives up its own. */
  private readonly onTheirWay = new Map<PageName, () => boolean>();
  private readonly names = new WeakMap<HTMLElement, PageName>();
  private readonly askingFirst = new WeakSet<HTMLElement>();
  /** As the stack was drawn, until a page forbids it. */
  private allowsSwipe?: boolean;
  private opening?: PageName;
  private popping?: Promise<void>;
  private leave?: () => void;
  private isCovered = false;

  /** Called by the component that draws the stack. `leave` closes the whole stack, where that is possible. */
  attach(nav: HTMLElement, leave?: () => void): void {
    this.nav = nav as Nav;
    this.leave = leave;
    // Also heard when the user swipes back.
    nav.addEventListener('ionNavDidChange', () => void this.readOpenPages());
  }

  setRoot<N extends PageName>(name: N, params?: PageParams<N>): Promise<void> {
    return this.next(() => this.insert(name, (page) => this.nav.setRoot(page, params)));
  }

  /** Opens a page on top. While a page of that name is on its way, a second tap opens nothing more. */
  push<N extends PageName>(name: N, params?: PageParams<N>, options: NavOptions = {}): Promise<void> {
    if (this.onTheirWay.get(name)?.()) return this.queue.then(() => undefined);
    const mayCome = this.session.mark();
    this.onTheirWay.set(name, mayCome);
    return this.next(() => this.insert(name, (page) => this.nav.insert(-1, page, params, options))).finally(
      () => this.onTheirWay.get(name) === mayCome && this.onTheirWay.delete(name),
    );
  }

  /** For a late answer: opens a page on top unless the page that asked has left the stack by then. */
  pushFor<N extends PageName>(asker: HTMLElement, name: N, params?: PageParams<N>): Promise<void> {
    return this.next(async () => {
      if (!asker.isConnected || !this.open().some(({ element }) => element === asker)) return;
      await this.insert(name, (page) => this.nav.insert(-1, page, params));
    });
  }

  /** Closes the page on top. While that is on its way, a second tap closes nothing more. */
  pop(options: NavOptions = {}): Promise<void> {
    this.popping ??= this.next(() => this.remove(this.open().length - 1, 1, options)).finally(
      () => (this.popping = undefined),
    );
    return this.popping;
  }

  /** Closes this page and only this page, wherever it is by now. */
  close(page: HTMLElement): Promise<void> {
    return this.next(async () => {
      const index = this.open().findIndex(({ element }) => element === page);
      await this.remove(index, 1);
    });
  }

  popToRoot(options: NavOptions = {}): Promise<void> {
    return this.next(() => this.remove(1, this.open().length - 1, options));
  }

  /** Goes back to the nearest page of this name; without one nothing happens. */
  popTo(name: PageName): Promise<void> {
    return this.next(async () => {
      const index = this.open().findLastIndex((page) => page.name === name);
      if (index >= 0) await this.remove(index + 1, this.open().length - 1 - index);
    });
  }

  /** Removes what lies between the root page and this one, whatever has come to lie on it meanwhile. */
  removeBelow(name: PageName): Promise<void> {
    return this.next(() => this.remove(1, this.open().findLastIndex((page) => page.name === name) - 1));
  }

  /** From now on the pages of this stack are left by their buttons only. */
  forbidSwipeBack(): void {
    this.allowsSwipe = false;
    this.settleSwipe();
  }

  /** Says whether this page asks from now on before it is given up, which a swipe would not let it do. */
  keepFromSwipe(page: HTMLElement, asksFirst = true): void {
    if (asksFirst) this.askingFirst.add(page);
    else this.askingFirst.delete(page);
    this.settleSwipe();
  }

  /** Waits until no page is on its way here. */
  async comesToRest(): Promise<void> {
    for (let step; step !== this.queue;) await (step = this.queue);
  }

  isOnTop(page: HTMLElement): boolean {
    return this.top()?.element === page;
  }

  has(name: PageName): boolean {
    return this.open().some((page) => page.name === name);
  }

  /** The page that holds this stack passes its own life events on here. */
  tell(life: LifeEvent): void {
    this.isCovered = life === 'ionViewWillLeave' || life === 'ionViewDidLeave';
    tellPage(this.top()?.element, life);
  }

  private async insert(name: PageName, open: (page: unknown) => Promise<boolean>): Promise<void> {
    const mayAct = this.session.mark();
    const page = await pages[name]();
    if (!mayAct()) return;
    this.opening = name;
    await open(page);
    await this.readOpenPages();
  }

  /** The root page stays, whatever is asked, unless the whole stack can go with it. */
  private async remove(start: number, count: number, options: NavOptions = {}): Promise<void> {
    if (start === 0 && this.open().length === 1) this.leave?.();
    if (start < 1 || count < 1) return;
    await this.nav.removeIndex(start, count, options);
    await this.readOpenPages();
  }

  private settleSwipe(): void {
    const top = this.top()?.element;
    const asksFirst = !!top && this.askingFirst.has(top);
    this.allowsSwipe ??= this.nav.swipeGesture;
    this.nav.swipeGesture = this.allowsSwipe && !asksFirst;
  }

  private next(step: () => Promise<void>): Promise<void> {
    const mayAct = this.session.mark();
    const done = this.queue.then(() => (mayAct() ? step() : undefined));
    this.queue = done.catch(() => undefined);
    return done;
  }

  private async readOpenPages(): Promise<void> {
    const open: OpenPage[] = [];
    for (let index = 0; index < (await this.nav.getLength()); index++) {
      const element = (await this.nav.getByIndex(index))?.element;
      if (!element) continue;
      if (this.opening && !this.names.has(element)) this.names.set(element, this.opening);
      open.push({ element, name: this.names.get(element)! });
    }
    this.open.set(open);
    this.settleSwipe();
    for (const { element } of open) settlePage(element, this.isOnTop(element) && !this.isCovered);
  }
}
