import { Injectable } from '@angular/core';

/** Values that survive a restart, kept whole under fixed keys. Everyone who uses the phone shares them. */
@Injectable({ providedIn: 'root' })
export class StorageService {
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each caller knows what lies under its keys
  get<T = any>(key: string): T | null {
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
  set(key: string, value: unknown): void {
    localStorage.setItem(key, value ? JSON.stringify(value) : String(value));
  }

  remove(...keys: string[]): void {
    for (const key of keys) localStorage.removeItem(key);
  }

  clear(): void {
    localStorage.clear();
  }
}
