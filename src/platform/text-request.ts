import { Injectable } from '@angular/core';
import { within } from '../core/within';
import { runsInShell } from './phone';

/** The host has answered, but not with what was asked for. */
export class StatusError extends Error {
  constructor(readonly status: number) {
    super(`Status ${status}`);
  }
}

/** Reads something of an outside service as text. */
@Injectable({ providedIn: 'root' })
export class TextRequest {
  /** Phones read past the rules that keep a web page from other hosts; a browser may refuse. */
  async get(address: string, timeout: number): Promise<string> {
    if (!runsInShell()) return this.getByBrowser(address, timeout);
    const { CapacitorHttp } = await import('@capacitor/core');
    const reply = CapacitorHttp.get({ url: address, responseType: 'text' });
    const { status, data } = await within(timeout, reply);
    if (status !== 200) throw new StatusError(status);
    // What calls itself JSON comes parsed, whatever was asked for.
    return typeof data === 'string' ? data : JSON.stringify(data);
  }

  private async getByBrowser(address: string, timeout: number): Promise<string> {
    const response = await fetch(address, { signal: AbortSignal.timeout(timeout), credentials: 'omit' });
    if (!response.ok) throw new StatusError(response.status);
    return response.text();
  }
}
