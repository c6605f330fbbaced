import { Injectable, inject, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { Logger } from '../logger';
import { NetUdpPlugin } from '../net-udp-plugin';
import { Phone } from '../phone';
import { CameraDevice } from './camera-device';
import { CameraView } from './camera-view';
import { codeInPickedPicture } from './code-in-picture';

/** Reads QR and bar codes, with the camera or from a picture of the album. */
@Injectable({ providedIn: 'root' })
export class Camera {
  private readonly device = inject(CameraDevice);
  private readonly view = inject(CameraView);
  private readonly plugin = inject(NetUdpPlugin);
  private readonly phone = inject(Phone);
  private readonly logger = inject(Logger);
  private readonly read = new Subject<string>();
  private readonly torch = signal(false);
  private queue: Promise<unknown> = Promise.resolve();
  private isRunning = false;
  private isWanted = false;

  /** What it reads: the same text again and again while its code is in sight. */
  readonly texts = this.read.asObservable();
  readonly isTorchOn = this.torch.asReadonly();

  /** Shows its picture behind the page. False without a camera or the permission, and when it was closed meanwhile. */
  async open(): Promise<boolean> {
    this.isWanted = true;
    const shows = (await this.next(() => this.start())) && this.isWanted;
    if (shows) this.view.show(() => this.free());
    return shows;
  }

  /** Also ends the torch. */
  close(): void {
    this.view.close();
    this.free();
  }

  /** Works without the picture too. False where there is no torch. */
  toggleTorch(): Promise<boolean> {
    return this.next(async () => {
      const isOn = !this.torch();
      try {
        await this.start();
        await this.device.setTorch(isOn);
        this.torch.set(isOn);
      } finally {
        if (!this.torch() && !this.isWanted) await this.stop();
      }
    });
  }

  /** The text of a code in a picture that the user picks. Fails when none is picked, or when it holds no code. */
  readFromAlbum(): Promise<string> {
    if (this.phone.kind === 'browser') return codeInPickedPicture();
    return new Promise((resolve, reject) => this.plugin.getAlbumQRCode(resolve, reject));
  }

  private free(): void {
    this.isWanted = false;
    void this.next(() => this.stop());
  }

  private async start(): Promise<void> {
    if (!this.isRunning) await this.device.start((text) => this.read.next(text));
    this.isRunning = true;
  }

  private async stop(): Promise<void> {
    if (!this.isRunning) return;
    this.isRunning = false;
    this.torch.set(false);
    await this.device.stop();
  }

  /** One thing after the other: a camera that is closed while it starts must not stay on. */
  private next(step: () => Promise<void>): Promise<boolean> {
    const worked = this.queue.then(step).then(
      () => true,
      (error) => {
        this.logger.warn(`Camera: ${error}`);
        return false;
      },
    );
    this.queue = worked;
    return worked;
  }
}
