import { Injectable, inject } from '@angular/core';
import { Bridge } from './bridge';

/** The WeChat app on this phone. */
@Injectable({ providedIn: 'root' })
export class WeChat {
  private readonly bridge = inject(Bridge);

  isInstalled(): Promise<boolean> {
    return this.bridge.ask('WeChat', 'isInstalled');
  }

  /** Lets the user allow the sign-in over there. Answers a code that can be used once; fails when refused. */
  async authorise(): Promise<string> {
    const asked = { scope: 'snsapi_userinfo', state: `_${Date.now()}` };
    return (await this.bridge.ask<{ code: string }>('WeChat', 'authorise', asked)).code;
  }
}
