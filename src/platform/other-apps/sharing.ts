import { Injectable, inject } from '@angular/core';
import { Phone } from '../phone';
import { WeChat, type WeChatScene } from './we-chat';
import { Weibo } from './weibo';

export type ShareTarget = WeChatScene | 'weibo';

export interface SharedLink {
  url: string;
  description: string;
  /** What WeChat hands back to the app when the link is opened. */
  messageExt: string;
}

const THUMBNAIL_SIZE = 180;

/** Neither service takes a drawing, so ours becomes a PNG. */
async function thumbnail(): Promise<string> {
  const drawing = Object.assign(new Image(), { src: 'assets/imgs/share-thumbnail.svg' });
  await drawing.decode();
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = THUMBNAIL_SIZE;
  canvas.getContext('2d')!.drawImage(drawing, 0, 0, THUMBNAIL_SIZE, THUMBNAIL_SIZE);
  return canvas.toDataURL('image/png');
}

/** Hands a link to another app. A browser offers its own share sheet, whatever the target. */
@Injectable({ providedIn: 'root' })
export class Sharing {
  private readonly phone = inject(Phone);
  private readonly weChat = inject(WeChat);
  private readonly weibo = inject(Weibo);

  /** Fails when the user backs out, and where there is nothing to share with. */
  async share(target: ShareTarget, { url, description, messageExt }: SharedLink): Promise<void> {
    if (this.phone.kind === 'browser' && navigator.share) return navigator.share({ text: description, url });
    const picture = await thumbnail();
    if (target === 'weibo') return this.weibo.share({ url, title: '', description, image: picture });
    const media = { type: 'webpage', webpageUrl: url } as const;
    return this.weChat.share({ title: '', description, thumb: picture, messageExt, media }, target);
  }
}
