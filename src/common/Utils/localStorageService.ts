import { Injectable } from '@angular/core';
import { lifetimeOf, type Lifetime, type StorageKey } from '@/wiring/storageKeys';

/** Typed access to the app's session store. A value that can't be read counts as missing. */
@Injectable({ providedIn: 'root' })
export class LocalStorageService {
  get<T>(key: StorageKey<T>): T | null {
    const stored = localStorage.getItem(key.name);
    if (stored === null || key.form === 'text') return stored as T | null;
    try {
      return JSON.parse(stored) as T;
    } catch {
      return null;
    }
  }

  set<T>(key: StorageKey<T>, value: T): void {
    localStorage.setItem(key.name, key.form === 'text' ? String(value) : JSON.stringify(value));
  }

  /** For keys that are read once: the value is gone afterwards. */
  takeOnce<T>(key: StorageKey<T>): T | null {
    const value = this.get(key);
    this.remove(key);
    return value;
  }

  remove(key: StorageKey<unknown>): void {
    localStorage.removeItem(key.name);
  }

  /** What the login screen leaves: the credentials of the last sign-in and what belongs to the device. */
  clearOnLoad(): void {
    this.keepOnly(['always', 'signIn']);
  }

  /** What a full log-out leaves: only what belongs to the device. */
  clear(): void {
    this.keepOnly(['always']);
  }

  private keepOnly(lifetimes: Lifetime[]): void {
    for (const name of Object.keys(localStorage)) {
      if (!lifetimes.includes(lifetimeOf(name))) localStorage.removeItem(name);
    }
  }
}
