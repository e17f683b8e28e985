import { inject, Injectable } from '@angular/core';
import { lifetimeOf, type Lifetime, type StorageKey } from '@/wiring/storageKeys';
import { storedJson } from './storedJson';
import { TabStorage } from './tabStorage';

/** Typed access to the app's session store. A value that can't be read counts as missing. */
@Injectable({ providedIn: 'root' })
export class LocalStorageService {
  private readonly tab = inject(TabStorage);

  get<T>(key: StorageKey<T>): T | null {
    const place = this.placeOf(key);
    return key.form === 'text' ? (place.getItem(key.name) as T | null) : storedJson<T>(key.name, place);
  }

  set<T>(key: StorageKey<T>, value: T): void {
    this.placeOf(key).setItem(key.name, key.form === 'text' ? String(value) : JSON.stringify(value));
  }

  /** For keys that are read once: the value is gone afterwards. */
  takeOnce<T>(key: StorageKey<T>): T | null {
    const value = this.get(key);
    this.remove(key);
    return value;
  }

  remove(key: StorageKey<unknown>): void {
    this.placeOf(key).removeItem(key.name);
  }

  /** What the login screen leaves: the credentials of the last sign-in and what belongs to the device. */
  clearOnLoad(): void {
    this.keepOnly(['always', 'signIn']);
  }

  /** What a full log-out leaves: only what belongs to the device. */
  clear(): void {
    this.keepOnly(['always']);
  }

  private placeOf({ name }: StorageKey<unknown>) {
    return lifetimeOf(name) === 'run' ? this.tab : localStorage;
  }

  private keepOnly(lifetimes: Lifetime[]): void {
    this.tab.clear();
    for (const name of Object.keys(localStorage)) {
      if (!lifetimes.includes(lifetimeOf(name))) localStorage.removeItem(name);
    }
  }
}
