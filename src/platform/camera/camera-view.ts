import { Injectable } from '@angular/core';
import { StaticVariable } from '../../core/static-variable';

const SEE_THROUGH = 'cameraView';

/**
 * The camera's picture behind the app, whose pages let it shine through while it shows. It stands apart from `Camera`
 * so that the end of a session can close it without loading a camera.
 */
@Injectable({ providedIn: 'root' })
export class CameraView {
  private freeCamera?: () => void;

  show(freeCamera: () => void): void {
    this.freeCamera = freeCamera;
    StaticVariable.DESTROY_CAMERA = false;
    document.querySelector('ion-app')?.classList.add(SEE_THROUGH);
  }

  /** Also frees the camera. Does nothing while no camera shows. */
  close(): void {
    if (StaticVariable.DESTROY_CAMERA) return;
    StaticVariable.DESTROY_CAMERA = true;
    document.querySelector('ion-app')?.classList.remove(SEE_THROUGH);
    this.freeCamera?.();
  }
}
