import { DestroyRef, Directive, ElementRef, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { EventBus } from './event-bus';
import { PageStack } from './navigation/page-stack';
import { type DialogAnswer, type DialogOptions, Dialogs } from './overlays/dialogs';
import { Loader } from './overlays/loader';
import { Timers } from './timers';
import type { Handler, Topic } from './topics';

/** Everything that a person may not use in a name: all but ideographs, Latin letters, digits, "-", "(" and ")". */
const NOT_ALLOWED_IN_NAMES = /[^\u4E00-\u9FA5a-zA-Z\uFF41-\uFF5A\uFF21-\uFF3A0-9\uFF10-\uFF19\-()]+/;

/** The first characters of a name that are not allowed in one. */
export function hasEmoji(name: string): string | undefined {
  return NOT_ALLOWED_IN_NAMES.exec(name)?.[0];
}

/**
 * What every page can do: open and close pages, ask and tell the user things, hear what happens elsewhere.
 * Whatever a page started ends with it.
 */
@Directive()
export abstract class BaseComponent {
  /** The stack this page is on; a page that lies over the others without a stack has none. */
  protected readonly pages = inject(PageStack, { optional: true })!;
  protected readonly translate = inject(TranslateService);
  protected readonly events = inject(EventBus);
  protected readonly timers = new Timers();
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly destroyRef = inject(DestroyRef);
  private readonly dialogs = inject(Dialogs);
  private readonly loader = new Loader();

  constructor() {
    // A page is drawn by the time its transition begins; the framework would look through every element in it first.
    Object.assign(this.element, { componentOnReady: async () => this.element });
    // The indicator covers the whole app, and with it the next page.
    this.element.addEventListener('ionViewWillLeave', () => this.hideLoader());
  }

  /** A text in the current language. */
  protected text(key: string): string {
    return this.translate.instant(key);
  }

  /** Hears a topic for as long as the page lives. Returns the way to stop sooner. */
  protected subscribe<T extends Topic>(topic: T, handler: Handler<T>): () => void {
    this.events.subscribe(topic, handler);
    const stop = () => this.events.unsubscribe(topic, handler);
    this.destroyRef.onDestroy(stop);
    return stop;
  }

  protected get isOnTop(): boolean {
    return this.pages.isOnTop(this.element);
  }

  /** Closes this page and no other. */
  protected closePage(): Promise<void> {
    return this.pages.close(this.element);
  }

  /** Shows that the page cannot be used meanwhile, for half a minute at most. */
  protected showLoader(text?: string, longest?: number): void {
    this.loader.show(text, longest);
  }

  /** The same for a page that only reads: it can be left meanwhile. */
  protected showReading(text?: string, longest?: number): void {
    this.loader.showReading(text, longest);
  }

  protected hideLoader(): void {
    this.loader.hide();
  }

  /** Waits for a request with the page covered. A failed one brings nothing back: the user has been told by then. */
  protected async whileLoading<T>(request: Promise<T>): Promise<T | undefined> {
    return request.catch(() => undefined).finally(this.loader.show());
  }

  /** The same for a request that changes nothing: the page can be left meanwhile, and may be gone with the answer. */
  protected async whileReading<T>(request: Promise<T>): Promise<T | undefined> {
    return request.catch(() => undefined).finally(this.loader.showReading());
  }

  protected async showAlert(message: string): Promise<void> {
    await (
      await this.dialogs.alert(message)
    ).answer;
  }

  /** Asks a question with two answers. Only "yes" is a yes: the cross and the back key are not. */
  protected showConfirm(message: string, buttons?: { right?: string; left?: string }): Promise<boolean> {
    return this.dialogs.confirm(message, buttons, this.destroyRef);
  }

  /** Like `showConfirm`, for dialogs of their own making and for those that tell "no" from the cross. */
  protected showCustomConfirm(options: DialogOptions): Promise<DialogAnswer | undefined> {
    return this.dialogs.customConfirm(options, this.destroyRef);
  }

  /** Tells that something succeeded. Goes away by itself. */
  protected showNotice(message: string, goneAfter?: number): void {
    this.dialogs.notice(message, goneAfter);
  }

  /** Asks for a text. Nothing comes back when the user gives none. */
  protected async showPrompt(
    title: string,
    options: DialogOptions & { field: object },
  ): Promise<string | undefined> {
    const buttons = { left: this.text('COMMON.CANCEL'), right: this.text('COMMON.CONFIRM') };
    const answer = await this.dialogs.ask({ title, ...buttons, ...options }, this.destroyRef);
    return answer?.button === 'right' ? answer.text : undefined;
  }
}
