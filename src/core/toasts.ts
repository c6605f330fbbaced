import { Injectable, Injector, inject } from '@angular/core';
import { NativeToast } from '../platform/native-toast';

/** Short notices in the middle of the screen. */
@Injectable({ providedIn: 'root' })
export class Toasts {
  private readonly injector = inject(Injector);
  private readonly nativeToast = inject(NativeToast);

  /** The phone's own notice where it has one. */
  async show(message: string): Promise<void> {
    await this.nativeToast.show(message).catch(() => this.showOnPage(message));
  }

  private async showOnPage(message: string): Promise<void> {
    const { ToastController } = await import('@ionic/angular/toast-controller');
    const toast = await this.injector
      .get(ToastController)
      .create({ message, duration: 2000, position: 'middle', cssClass: 'toast' });
    await toast.present();
  }
}
