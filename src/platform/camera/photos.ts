import { Injectable, inject } from '@angular/core';
import { Camera, EncodingType, MediaTypeSelection } from '@capacitor/camera';
import { Overlays } from '../../core/overlays/overlays';
import { runsInShell } from '../phone';

export type PhotoSource = 'camera' | 'album';

/** The longest side of a picture, in pixels. */
const SIDE = 200;

const CROPPED = {
  editable: 'in-app',
  quality: 5,
  targetWidth: SIDE,
  targetHeight: SIDE,
  correctOrientation: true,
  webUseInput: true,
} as const;

/**
 * The picture at an address as the Base64 text of an upright PNG that fits the longest side; the empty text when it
 * is no picture. The album hands over whatever format it holds.
 */
export async function smallPng(address: string): Promise<string> {
  const image = Object.assign(new Image(), { src: address });
  try {
    await image.decode();
  } catch {
    return '';
  }
  const scale = Math.min(1, SIDE / Math.max(image.width, image.height));
  const [width, height] = [image.width, image.height].map((side) => Math.max(1, Math.round(side * scale)));
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const context = canvas.getContext('2d')!;
  context.imageSmoothingQuality = 'high';
  context.drawImage(image, 0, 0, width, height);
  return canvas.toDataURL('image/png').split(',')[1];
}

/** Small pictures from the camera or the album, cropped by the user. A browser opens its file chooser for both. */
@Injectable({ providedIn: 'root' })
export class Photos {
  private readonly overlays = inject(Overlays);

  /** The Base64 text of a PNG; the empty text when what was picked is no picture, nothing when the user backs out. */
  async take(source: PhotoSource): Promise<string | undefined> {
    let address: string;
    try {
      address = (await this.askPlugin(source))?.webPath ?? '';
    } catch (error) {
      // Backing out is told as a failure too.
      console.info(`No photo: ${(error as Error)?.message}`);
      return undefined;
    }
    if (runsInShell() || !address) return smallPng(address);
    const cropped = await this.crop(address).finally(() => URL.revokeObjectURL(address));
    return cropped && smallPng(cropped);
  }

  private async askPlugin(source: PhotoSource) {
    if (source === 'camera') {
      return Camera.takePhoto({ ...CROPPED, encodingType: EncodingType.PNG, saveToGallery: true });
    }
    return (await Camera.chooseFromGallery({ ...CROPPED, mediaType: MediaTypeSelection.Photo })).results.at(
      0,
    );
  }

  /** In a browser the plugin neither crops nor scales. The cropper is loaded with the first picture. */
  private async crop(address: string): Promise<string | undefined> {
    const { CropperComponent } = await import('./cropper.component');
    return this.overlays.show<string, InstanceType<typeof CropperComponent>>(CropperComponent, {
      look: 'page',
      inputs: { address, side: SIDE },
    }).answer;
  }
}
