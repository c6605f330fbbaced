import { Injectable, Injector, inject } from '@angular/core';

/** Short notices in the middle of the screen. */
@Injectable({ providedIn: 'root' })
export class Toasts {
  private readonly injector = inject(Injector);

  async show(message: string, duration = 2000): Promise<void> {
    const { ToastController } = await import('@ionic/angular/toast-controller');
    const toast = await this.injector
      .get(ToastController)
      .create({ message, duration, position: 'middle', cssClass: 'toast' });
    await toast.present();
  }
}
