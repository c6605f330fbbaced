import { InjectionToken } from '@angular/core';
import { runsInShell } from '../phone';
import { BrowserCamera } from './browser-camera';
import { ShellCamera } from './shell-camera';

/** The lens and its torch. While it runs, its picture lies behind the app. */
export interface CameraDevice {
  /** Asks the user the first time. Fails without a camera or without the permission. */
  start(onText: (text: string) => void): Promise<void>;
  stop(): Promise<void>;
  /** Only while it runs. Fails where there is no torch. */
  setTorch(isOn: boolean): Promise<void>;
}

export const CameraDevice = new InjectionToken<CameraDevice>('CameraDevice', {
  providedIn: 'root',
  factory: () => (runsInShell() ? new ShellCamera() : new BrowserCamera()),
});
