import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { runsInShell } from './phone';

/** The app goes to the background, comes back and ends. */
@Injectable({ providedIn: 'root' })
export class AppLife {
  /** Once the phone answers. A browser has nothing to wait for. */
  readonly ready: Promise<void> = runsInShell()
    ? new Promise((resolve) => document.addEventListener('deviceready', () => resolve(), { once: true }))
    : Promise.resolve();
  readonly paused: Observable<void> = heard('pause');
  readonly resumed: Observable<void> = heard('resume');

  /** Closes the app. Fails where it cannot close itself, as in a browser. */
  async exit(): Promise<void> {
    const { App } = await import('@capacitor/app');
    await App.exitApp();
  }
}

function heard(event: 'pause' | 'resume'): Observable<void> {
  return new Observable((listener) => {
    const listening = import('@capacitor/app').then(({ App }) =>
      App.addListener(event as 'pause', () => listener.next()),
    );
    return () => void listening.then((handle) => handle.remove());
  });
}
