import { Injectable, Injector, inject } from '@angular/core';

/** In pixels: of a notice that is not drawn yet, and between two of them. */
const HEIGHT = 52;
const GAP = 8;

/**
 * Short notices. They stand in the middle of the screen, but at its top as soon as there is a question to be read. They
 * are the app's own on phones too: those of a phone cannot make room.
 */
@Injectable({ providedIn: 'root' })
export class Toasts {
  private readonly injector = inject(Injector);
  /** From the oldest to the newest. */
  private readonly onPage = new Set<HTMLIonToastElement>();
  /** Those that have made room stay where they are. */
  private readonly atTop = new WeakSet<HTMLIonToastElement>();
  private isMiddleTaken = false;

  /** Says whether something lies in the middle that the user has to read. */
  makeRoom(isMiddleTaken: boolean): void {
    this.isMiddleTaken = isMiddleTaken;
    this.arrange();
  }

  show(message: string): Promise<void> {
    return this.showBox(message, 2000);
  }

  /** A notice lies above all pages, so it keeps its time when the page under it closes. */
  async showBox(message: string, duration = 3000): Promise<void> {
    const { ToastController } = await import('@ionic/angular/toast-controller');
    const toast = await this.injector
      .get(ToastController)
      .create({ message, duration, position: 'middle', cssClass: 'toast' });
    this.onPage.add(toast);
    this.arrange();
    void toast.onDidDismiss().then(() => this.onPage.delete(toast));
    await toast.present();
    this.arrange();
  }

  /** The newest has the best place; older ones stand further away, so that all can be read. */
  private arrange(): void {
    const newestFirst = [...this.onPage].reverse();
    if (this.isMiddleTaken) newestFirst.forEach((toast) => this.atTop.add(toast));
    const inMiddle = newestFirst.filter((toast) => !this.atTop.has(toast));
    const atTop = newestFirst.filter((toast) => this.atTop.has(toast));
    for (const [toast, way] of distances(inMiddle)) toast.style.translate = `0 ${-way}px`;
    for (const [toast, way] of distances(atTop, GAP))
      toast.style.translate = `0 calc(${way}px + var(--ion-safe-area-top, 0px) - 50dvh)`;
  }
}

/** How far the middle of each notice is from where they begin. Those with the same words lie on each other. */
function distances(toasts: HTMLIonToastElement[], edge?: number): Map<HTMLIonToastElement, number> {
  const byWords = new Map<unknown, number>();
  for (const { message, shadowRoot } of toasts) {
    if (byWords.has(message)) continue;
    const half = (shadowRoot?.querySelector('.toast-wrapper')?.clientHeight || HEIGHT) / 2;
    const way = edge === undefined ? 0 : edge + half;
    byWords.set(message, way);
    edge = way + half + GAP;
  }
  return new Map(toasts.map((toast) => [toast, byWords.get(toast.message)!]));
}
