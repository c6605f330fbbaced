import { Injectable, inject } from '@angular/core';
import { StaticVariable } from '../core/static-variable';
import { Bridge, PluginMissing } from './bridge';

const SEE_THROUGH = 'cameraView';

/** The camera's picture behind the app, whose pages let it shine through while it shows. */
@Injectable({ providedIn: 'root' })
export class CameraView {
  private readonly bridge = inject(Bridge);

  async show(): Promise<void> {
    StaticVariable.DESTROY_CAMERA = false;
    document.querySelector('ion-app')?.classList.add(SEE_THROUGH);
    await this.bridge.ask('CodeScanner', 'show');
  }

  /** Also frees the camera. Does nothing while no camera shows. */
  async close(): Promise<void> {
    if (StaticVariable.DESTROY_CAMERA) return;
    StaticVariable.DESTROY_CAMERA = true;
    document.querySelector('ion-app')?.classList.remove(SEE_THROUGH);
    await this.bridge.ask('CodeScanner', 'destroy').catch((error) => {
      if (!(error instanceof PluginMissing)) throw error;
    });
  }
}
