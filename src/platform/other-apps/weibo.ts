import { Injectable, inject } from '@angular/core';
import { Bridge } from '../bridge';

export interface WeiboPost {
  url: string;
  title: string;
  description: string;
  /** A PNG as a data address. */
  image: string;
}

/** The Weibo app on this phone. */
@Injectable({ providedIn: 'root' })
export class Weibo {
  private readonly bridge = inject(Bridge);

  /** Lets the user post a link over there. Fails when they back out. */
  share(post: WeiboPost): Promise<void> {
    return this.bridge.ask('Weibo', 'share', post);
  }
}
