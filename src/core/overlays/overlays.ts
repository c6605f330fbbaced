import { Injectable, Injector, type Type, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { type Transition, animationsOf } from '../navigation/transitions';
import type { InputsOf } from '../pages';
import { SessionLife } from '../session-life';
import { Toasts } from './toasts';

/** How something lies over the page; each look has its rules in `styles/overlays.scss`. */
export type OverlayLook = 'dialog' | 'sheet' | 'page' | 'page-from-right';

/** A page that does not come from the right moves as the phone is used to. */
const TRANSITIONS: Partial<Record<OverlayLook, Transition>> = {
  dialog: 'dialog',
  sheet: 'sheet',
  'page-from-right': 'modal-from-right',
};

export interface OverlayOptions<T> {
  inputs?: InputsOf<T>;
  look: OverlayLook;
  /** In place of the one that belongs to the look. */
  transition?: Transition;
  /** Whether a tap beside it closes it. */
  closesBeside?: boolean;
  /** For what the user still has to read when the session is over. */
  outlivesSession?: boolean;
  /** For what makes sense over any page, such as a message. */
  outlivesPage?: boolean;
}

/**
 * Something that lies over the page: a dialog, a sheet or a whole page. The component inside injects it to close
 * itself with an answer. Closing it in any other way answers nothing.
 */
export class Overlay<R = unknown> {
  readonly answer: Promise<R | undefined>;
  private settle!: (answer?: R) => void;
  private closing = false;
  /** Set once it lies on the page. */
  element?: Promise<HTMLIonModalElement>;
  private coming?: HTMLIonModalElement;

  constructor(
    readonly look: OverlayLook,
    readonly outlivesSession = false,
    readonly outlivesPage = false,
  ) {
    this.answer = new Promise((resolve) => (this.settle = resolve));
  }

  async close(answer?: R): Promise<void> {
    if (this.closing) return;
    this.closing = true;
    if (this.coming) vanish(this.coming);
    const element = await this.element;
    this.settle(answer);
    await element?.dismiss();
  }

  /** What is closed while it is still coming in goes at once. */
  async comeIn(element: HTMLIonModalElement): Promise<void> {
    this.coming = element;
    if (this.closing) vanish(element);
    await element.present();
    this.coming = undefined;
  }

  /** Closed by the framework: a tap beside it, or the Escape key. */
  gone(): void {
    this.closing = true;
    this.settle();
  }
}

@Injectable({ providedIn: 'root' })
export class Overlays {
  private readonly modals = inject(ModalController);
  private readonly injector = inject(Injector);
  private readonly toasts = inject(Toasts);
  private readonly open: Overlay[] = [];

  constructor() {
    inject(SessionLife).onEnd(() => this.endSession());
  }

  /** Lays a component over the page. The answer comes as soon as it is given, not after the closing animation. */
  show<R, T = unknown>(component: Type<T>, options: OverlayOptions<T>): Overlay<R> {
    const overlay = new Overlay<R>(options.look, options.outlivesSession, options.outlivesPage);
    this.open.push(overlay as Overlay);
    this.makeRoom();
    overlay.element = this.present(component, options, overlay as Overlay);
    return overlay;
  }

  /** The one on top that is a dialog, else the one on top. The back key closes it without running any button. */
  closeTop(): boolean {
    const top = this.open.findLast(({ look }) => look === 'dialog') ?? this.open.at(-1);
    void top?.close();
    return !!top;
  }

  closeAll(look?: OverlayLook): void {
    for (const overlay of [...this.open]) if (!look || overlay.look === look) void overlay.close();
  }

  /** The page below is taken away: its wheels and forms would lie over another, and answer nobody. */
  endPage(): void {
    for (const overlay of [...this.open]) if (!overlay.outlivesPage) void overlay.close();
  }

  /** Nothing of the session may lie over the sign-in page. */
  private endSession(): void {
    for (const overlay of [...this.open]) if (!overlay.outlivesSession) void overlay.close();
  }

  isOpen(look: OverlayLook): boolean {
    return this.open.some((overlay) => overlay.look === look);
  }

  /** No notice may cover a dialog, a sheet or a wheel. */
  private makeRoom(): void {
    this.toasts.makeRoom(this.isOpen('dialog') || this.isOpen('sheet'));
  }

  private async present<T>(
    component: Type<T>,
    { inputs, look, transition = TRANSITIONS[look], closesBeside = false }: OverlayOptions<T>,
    overlay: Overlay,
  ): Promise<HTMLIonModalElement> {
    void overlay.answer.then(() => {
      this.open.splice(this.open.indexOf(overlay), 1);
      this.makeRoom();
    });
    const modal = await this.modals.create({
      component,
      componentProps: inputs as Record<string, unknown>,
      cssClass: look,
      backdropDismiss: closesBeside,
      ...(transition && animationsOf(transition)),
      injector: Injector.create({
        providers: [{ provide: Overlay, useValue: overlay }],
        parent: this.injector,
      }),
    });
    void modal.onWillDismiss().then(() => overlay.gone());
    await overlay.comeIn(modal);
    nameByContent(modal);
    return modal;
  }
}

/** The framework lets nothing go that has not come, so it comes and goes unseen and without a move. */
function vanish(modal: HTMLIonModalElement): void {
  modal.style.display = 'none';
  modal.animated = false;
  for (const move of modal.shadowRoot?.getAnimations() ?? []) move.finish();
}

/** The framework's box is a dialog to screen readers. It takes the name of what it holds, once that is drawn. */
function nameByContent(modal: HTMLElement): void {
  const watcher = new MutationObserver(takeName);
  watcher.observe(modal, { childList: true, characterData: true, subtree: true });
  takeName();

  function takeName(): void {
    const titled = modal.querySelector('[role$=dialog], h1, h2');
    const name = titled?.getAttribute('aria-label') || titled?.textContent?.trim();
    if (!name) return;
    watcher.disconnect();
    modal.shadowRoot?.querySelector('.modal-wrapper')?.setAttribute('aria-label', name);
  }
}
