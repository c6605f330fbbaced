import { Injectable, inject } from '@angular/core';
import { NetUdpPlugin } from './net-udp-plugin';
import { Phone } from './phone';

/** The app's log file on the phone. Lines never hold passwords, tokens or whole requests. */
@Injectable({ providedIn: 'root' })
export class LogFile {
  private readonly plugin = inject(NetUdpPlugin);
  private readonly phone = inject(Phone);

  /** One line with the time in front. Never fails; a browser writes nothing. */
  write(text: string): void {
    if (this.phone.kind === 'browser') return;
    try {
      this.plugin.writeLog({ logValue: `${new Date()}  ${text}` });
    } catch (error) {
      console.warn('The log file cannot be written.', error);
    }
  }
}
