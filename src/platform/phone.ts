import { Injectable } from '@angular/core';
import { settings } from '../core/settings';

export type PhoneKind = 'android' | 'ios' | 'browser';

/** The phone the app runs on. `?phone=android` or `?phone=ios` in the address makes a browser play one. */
export function phoneKind(): PhoneKind {
  const asked = new URLSearchParams(location.search).get('phone');
  return asked === 'android' || asked === 'ios' ? asked : 'browser';
}

@Injectable({ providedIn: 'root' })
export class Phone {
  readonly kind = phoneKind();
  readonly isAndroid = this.kind === 'android';
  readonly isIos = this.kind === 'ios';
  readonly packageId: string = settings.packageId;

  async preferredLanguage(): Promise<string> {
    return navigator.language;
  }

  writeLog(line: string): void {
    console.info(line);
  }
}
