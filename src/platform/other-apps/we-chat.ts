import { Injectable, inject } from '@angular/core';
import { Bridge } from '../bridge';

export type WeChatScene = 'chat' | 'timeline';

export interface WeChatMessage {
  title: string;
  description: string;
  /** A PNG as a data address. */
  thumb: string;
  messageExt: string;
  media: { type: 'webpage'; webpageUrl: string };
}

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

  /** Lets the user send a link over there. Fails when they back out. */
  share(message: WeChatMessage, scene: WeChatScene): Promise<void> {
    return this.bridge.ask('WeChat', 'share', { message, scene });
  }
}
