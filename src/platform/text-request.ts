import { Injectable } from '@angular/core';
import { within } from '../core/within';
import { runsInShell } from './phone';

/** Reads something of an outside service as text. */
@Injectable({ providedIn: 'root' })
export class TextRequest {
  /** Phones read past the rules that keep a web page from other hosts; a browser may refuse. */
  async get(address: string, timeout: number): Promise<string> {
    if (!runsInShell()) return this.getByBrowser(address, timeout);
    const { CapacitorHttp } = await import('@capacitor/core');
    const reply = CapacitorHttp.get({ url: address, responseType: 'text' });
    const { status, data } = await within(timeout, reply);
    if (status !== 200) throw new Error(`Status ${status}`);
    return String(data);
  }

  private async getByBrowser(address: string, timeout: number): Promise<string> {
    const response = await fetch(address, { signal: AbortSignal.timeout(timeout), credentials: 'omit' });
    if (!response.ok) throw new Error(`Status ${response.status}`);
    return response.text();
  }
}
