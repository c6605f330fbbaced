import { Injectable } from '@angular/core';
import type { StorageKey, Stored } from './storage-keys';

export type ListKey = 'iuList' | 'plcList' | 'boxList' | 'iuAllListSecenUse';

/** One Chinese name would make a whole list take two bytes a character on its way into the storage. */
function asciiJson(value: object): string {
  const escape = (character: string) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`;
  // Decoded anew, it is also held in one byte a character.
  return atob(btoa(JSON.stringify(value).replace(/[\u0080-\uffff]/g, escape)));
}

/** An older list is better than none where entries are only added and taken out. */
const KEPT: readonly StorageKey[] = ['message'];

/** Values that survive a restart, kept whole under fixed keys. Everyone who uses the phone shares them. */
@Injectable({ providedIn: 'root' })
export class StorageService {
  private readonly texts = new WeakMap<object, string>();

  get<K extends StorageKey>(key: K): Stored[K] | null {
    const text = localStorage.getItem(key);
    if (!text || text === 'undefined' || text === 'null') return null;
    try {
      return JSON.parse(text);
    } catch {
      console.warn(`What is stored under "${key}" cannot be read.`);
      return null;
    }
  }

  /** An empty text, null and undefined are stored as they are and read as nothing. */
  set<K extends StorageKey>(key: K, value: Stored[K] | '' | null | undefined): void {
    this.write(key, value ? JSON.stringify(value) : String(value));
  }

  /**
   * For long lists of which little changes at a time: a record that was stored before is not put into words again,
   * so it must not have changed since.
   */
  setRecords<K extends ListKey>(key: K, records: readonly Stored[K][number][]): void {
    const texts = records.map((record) => {
      const text = this.texts.get(record) ?? asciiJson(record);
      this.texts.set(record, text);
      return text;
    });
    this.write(key, `[${texts.join(',')}]`);
  }

  remove(...keys: StorageKey[]): void {
    for (const key of keys) localStorage.removeItem(key);
  }

  clear(): void {
    localStorage.clear();
  }

  /** A storage that is full must not stop what the caller is doing. */
  private write(key: StorageKey, text: string): void {
    try {
      localStorage.setItem(key, text);
    } catch {
      console.warn(`There is no room to store "${key}".`);
      // What stood there before is no longer true.
      if (!KEPT.includes(key)) localStorage.removeItem(key);
    }
  }
}
