/*
 * Saves a PNG in one of three ways: as a download outside the shell, through the media plugin on
 * Android, and through the app's own plugin on other phones. The shell is checked first, because a
 * browser that plays an Android phone has no native album.
 */
import { Injectable, inject } from '@angular/core';
import { NetUdpPlugin } from '../net-udp-plugin';
import { Phone, runsInShell } from '../phone';

const ALBUM = 'album';

/** Where the phone keeps its pictures. A browser, also one that plays a phone, downloads them. */
@Injectable({ providedIn: 'root' })
export class PhotoAlbum {
  private readonly phone = inject(Phone);
  private readonly plugin = inject(NetUdpPlugin);

  /** Takes the data address of a PNG. */
  async save(picture: string, name: string): Promise<void> {
    if (!runsInShell()) {
      Object.assign(document.createElement('a'), { href: picture, download: `${name}.png` }).click();
    } else if (this.phone.isAndroid) {
      await this.saveOnAndroid(picture, name);
    } else {
      await new Promise((resolve, reject) => this.plugin.saveIosImage(picture, resolve, reject));
    }
  }

  private async saveOnAndroid(path: string, fileName: string): Promise<void> {
    const { Media } = await import('@capacitor-community/media');
    // The identifier is the album's folder path, so it can be put together before the album
    // exists.
    const albumIdentifier = `${(await Media.getAlbumsPath()).path}/${ALBUM}`;
    const { albums } = await Media.getAlbums();
    if (!albums.some(({ identifier }) => identifier === albumIdentifier))
      await Media.createAlbum({ name: ALBUM });
    await Media.savePhoto({ path, albumIdentifier, fileName });
  }
}
