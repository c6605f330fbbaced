/*
 * Plays the camera's stream, preferably the rear one, in a video element behind the app and looks
 * for codes in it until it is stopped. `start` opens the stream and sets off the reading loop
 * without waiting for it. The `video` field ties them together: the loop runs only while that
 * field still holds its own element, so `stop` ends it by clearing the field.
 */
import type { CameraDevice } from './camera-device';
import { codeInPicture } from './code-in-picture';

/** Milliseconds between two looks at the picture. */
const PAUSE = 150;

/** The camera as a browser offers it. */
export class BrowserCamera implements CameraDevice {
  private video?: HTMLVideoElement;
  private track?: MediaStreamTrack;

  async start(onText: (text: string) => void): Promise<void> {
    const stream = await navigator.mediaDevices.getUserMedia({
      video: { facingMode: 'environment', width: { ideal: 1280 } },
    });
    [this.track] = stream.getVideoTracks();
    this.video = Object.assign(document.createElement('video'), {
      className: 'camera-picture',
      ariaHidden: 'true',
      srcObject: stream,
      autoplay: true,
      muted: true,
      playsInline: true,
    });
    document.querySelector('ion-app')?.prepend(this.video);
    void this.read(this.video, onText);
  }

  async stop(): Promise<void> {
    this.track?.stop();
    this.video?.remove();
    this.video = this.track = undefined;
  }

  async setTorch(torch: boolean): Promise<void> {
    // Without a running track the capabilities count as empty, so this fails then too.
    if (!('torch' in (this.track?.getCapabilities() ?? {}))) throw new Error('This camera has no torch.');
    await this.track?.applyConstraints({ advanced: [{ torch } as MediaTrackConstraintSet] });
  }

  private async read(video: HTMLVideoElement, onText: (text: string) => void): Promise<void> {
    while (this.video === video) {
      // The first looks come before the first picture.
      const text = await codeInPicture(video).catch(() => undefined);
      // `stop` may have run during the detection, so a text found late is dropped.
      if (text !== undefined && this.video === video) onText(text);
      await new Promise((resolve) => setTimeout(resolve, PAUSE));
    }
  }
}
