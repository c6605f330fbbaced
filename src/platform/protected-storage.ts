import { Injectable, inject } from '@angular/core';
import { Bridge, PluginMissing } from './bridge';

/** How a browser keeps the secret: encrypted, with a key that scripts can use but never read. */
interface Entry {
  key: CryptoKey;
  iv: Uint8Array<ArrayBuffer>;
  secret: ArrayBuffer;
}

const NAME = 'protected';

/** The phone's protected place for the one password that the user may let the app remember. */
@Injectable({ providedIn: 'root' })
export class ProtectedStorage {
  private readonly bridge = inject(Bridge);

  /** Nothing when nothing is kept, or when it cannot be read here: a backup does not carry the key along. */
  async read(): Promise<string | undefined> {
    try {
      return (await this.askPhone('read', () => readEntry())) ?? undefined;
    } catch (error) {
      console.warn('The remembered password cannot be read.', error);
      return undefined;
    }
  }

  /** Where there is no protected place, the password is not kept at all. */
  async write(password: string): Promise<void> {
    try {
      await this.askPhone('write', () => writeEntry(password), password);
    } catch (error) {
      console.warn('The password cannot be remembered.', error);
    }
  }

  async remove(): Promise<void> {
    await this.askPhone('remove', removeEntry);
  }

  private async askPhone<T>(action: string, inBrowser: () => Promise<T>, ...args: string[]): Promise<T> {
    try {
      return await this.bridge.ask<T>('ProtectedStorage', action, ...args);
    } catch (error) {
      if (error instanceof PluginMissing) return inBrowser();
      throw error;
    }
  }
}

async function writeEntry(password: string): Promise<void> {
  const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  const iv = crypto.getRandomValues(new Uint8Array(12));
  const text = new TextEncoder().encode(password);
  const entry: Entry = { key, iv, secret: await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, text) };
  await done((await entries('readwrite')).put(entry, NAME));
}

async function readEntry(): Promise<string | undefined> {
  const entry = await done<Entry | undefined>((await entries('readonly')).get(NAME));
  if (!entry) return undefined;
  const { key, iv, secret } = entry;
  return new TextDecoder().decode(await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, secret));
}

async function removeEntry(): Promise<void> {
  await done((await entries('readwrite')).delete(NAME));
}

let database: Promise<IDBDatabase> | undefined;

async function entries(mode: IDBTransactionMode): Promise<IDBObjectStore> {
  database ??= open();
  return (await database).transaction(NAME, mode).objectStore(NAME);
}

function open(): Promise<IDBDatabase> {
  const opening = indexedDB.open(NAME, 1);
  opening.onupgradeneeded = () => opening.result.createObjectStore(NAME);
  return done(opening);
}

function done<T>(request: IDBRequest<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}
