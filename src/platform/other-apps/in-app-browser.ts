import { Injectable, inject } from '@angular/core';
import { Links } from './links';
import { runsInShell } from '../phone';

/** How the window is wished. Phones and browsers bring a toolbar of their own, which takes the place of this one. */
export interface BrowserOptions {
  target: '_blank';
  toolbar: { height: number; showsPageTitle: boolean };
  closeButton: { picture: string; pressedPicture: string; density: number; align: 'left'; event: string };
  backKeyCloses: boolean;
}

/** Shows a web page in a window over the app; a browser opens a new tab. */
@Injectable({ providedIn: 'root' })
export class InAppBrowser {
  private readonly links = inject(Links);

  open(address: string, _options: BrowserOptions): void {
    if (!runsInShell()) return this.links.open(address);
    // An iPhone refuses an address with anything but ASCII in it.
    import('@capacitor/browser')
      .then(({ Browser }) => Browser.open({ url: new URL(address).href }))
      .catch(console.warn);
  }
}
