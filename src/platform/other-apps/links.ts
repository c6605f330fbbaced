import { Injectable } from '@angular/core';

/** Ways out of the app. */
@Injectable({ providedIn: 'root' })
export class Links {
  /** Opens a web page beside the app. Anything that is not a web page is ignored. */
  open(address: string): void {
    if (/^https?:\/\//i.test(address)) window.open(address, '_blank', 'noopener');
  }

  /** Leaves for another app, such as the phone's store. */
  leaveFor(address: string): void {
    // As a link, so that the page hears of it as of any other link that is tapped.
    const link = document.body.appendChild(document.createElement('a'));
    link.href = address;
    link.click();
    link.remove();
  }

  /** Brings up the dialler with the number typed in. */
  dial(number: string): void {
    this.leaveFor(`tel:${number.replace(/[^\d+*#,]/g, '')}`);
  }
}
