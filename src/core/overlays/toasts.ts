import { Injectable, Injector, inject } from '@angular/core';
import { NativeToast } from '../../platform/screen/native-toast';

/** Pixels from the middle of the screen that the newest notice may need, and between two older ones. */
const NEWEST = 52;
const GAP = 8;

/** Short notices in the middle of the screen. */
@Injectable({ providedIn: 'root' })
export class Toasts {
  private readonly injector = inject(Injector);
  private readonly nativeToast = inject(NativeToast);
  private readonly onPage = new Set<HTMLIonToastElement>();

  /** The phone's own notice where it has one. */
  async show(message: string): Promise<void> {
    await this.nativeToast.show(message).catch(() => this.showBox(message, 2000));
  }

  /** The app's own notice box. It lies above all pages, so it keeps its time when the page under it closes. */
  async showBox(message: string, duration = 3000): Promise<void> {
    const { ToastController } = await import('@ionic/angular/toast-controller');
    const toast = await this.injector
      .get(ToastController)
      .create({ message, duration, position: 'middle', cssClass: 'toast' });
    this.makeRoomFor(message);
    this.onPage.add(toast);
    void toast.onDidDismiss().then(() => this.onPage.delete(toast));
    await toast.present();
  }

  /** Older notices move up, so that all can be read. Those with the same words lie on each other. */
  private makeRoomFor(message: string): void {
    const lifts = new Map<unknown, number>([[message, 0]]);
    let taken = NEWEST;
    for (const older of [...this.onPage].reverse()) {
      if (!lifts.has(older.message)) {
        // One that is not drawn yet has no height.
        const height = older.shadowRoot?.querySelector('.toast-wrapper')?.clientHeight || NEWEST;
        lifts.set(older.message, taken + height / 2);
        taken += height + GAP;
      }
      older.style.translate = `0 ${-lifts.get(older.message)!}px`;
    }
  }
}
