import { Injectable } from '@angular/core';
import { runsInShell } from './phone';

/** Whether Bluetooth can be used. Everything that is said over it is the own plugin's. */
@Injectable({ providedIn: 'root' })
export class Bluetooth {
  /** In a plain browser it counts as off. Fails when the phone cannot tell. */
  async isEnabled(): Promise<boolean> {
    if (!runsInShell()) return false;
    const { BleClient } = await import('@capacitor-community/bluetooth-le');
    await BleClient.initialize();
    return BleClient.isEnabled();
  }
}
