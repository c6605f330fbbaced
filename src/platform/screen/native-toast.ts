import { Injectable } from '@angular/core';
import { runsInShell } from '../phone';

/** The phone's own short notices. */
@Injectable({ providedIn: 'root' })
export class NativeToast {
  /** Shows a text for 2 s in the middle of the screen. Fails where the phone has no such notices. */
  async show(text: string): Promise<void> {
    if (!runsInShell()) throw new Error('A browser has no notices of its own.');
    const { Toast } = await import('@capacitor/toast');
    await Toast.show({ text, duration: 'short', position: 'center' });
  }
}
