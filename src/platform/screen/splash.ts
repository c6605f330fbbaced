import { Injectable } from '@angular/core';

/**
 * The picture that covers the app while it starts. It goes only when the app says so, for which the shell is built
 * with `launchAutoHide` off.
 */
@Injectable({ providedIn: 'root' })
export class Splash {
  async hide(): Promise<void> {
    const { SplashScreen } = await import('@capacitor/splash-screen');
    await SplashScreen.hide();
  }
}
