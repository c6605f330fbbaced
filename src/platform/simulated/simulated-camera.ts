/*
 * Plays the camera with a plain element as its picture. From `start` to `stop` it passes on the
 * codes shown to the phone, and it keeps the phone's camera and torch flags up to date.
 */
import { Injectable, inject } from '@angular/core';
import type { Subscription } from 'rxjs';
import type { CameraDevice } from '../camera/camera-device';
import { SimulatedPhone } from './simulated-phone';

/** Sees a dark desk, and the codes that `phone.showCode` shows it. */
@Injectable()
export class SimulatedCamera implements CameraDevice {
  private readonly phone = inject(SimulatedPhone);
  private readonly picture = Object.assign(document.createElement('div'), { className: 'camera-picture' });
  private reading?: Subscription;

  async start(onText: (text: string) => void): Promise<void> {
    // Refuses before anything is changed, so a failed start leaves nothing to undo.
    if (!this.phone.camera) throw new Error('The camera may not be used.');
    this.reading = this.phone.events.codeShown.subscribe(onText);
    this.phone.isCameraOn = true;
    this.picture.style.background = 'radial-gradient(at 50% 30%, var(--text-quiet), var(--text-main) 75%)';
    document.querySelector('ion-app')?.prepend(this.picture);
  }

  async stop(): Promise<void> {
    // Also works when the camera never started.
    this.reading?.unsubscribe();
    this.picture.remove();
    // The torch goes out together with the camera.
    this.phone.isCameraOn = this.phone.isTorchOn = false;
  }

  async setTorch(isOn: boolean): Promise<void> {
    this.phone.isTorchOn = isOn;
  }
}
