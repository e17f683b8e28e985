import { Injectable } from '@angular/core';
import type { SessionUser } from '@/wiring/sessionUser';
import { keysOfTab, siteKeys, userConst } from '@/wiring/storageKeys';
import { storedJson } from './storedJson';

/** In session storage, before the name of each key. */
const tabPrefix = 'tab ';
/** In session storage: the access id of the user whose values these are, or empty while nobody has signed in. */
const ownerOfTab = 'ownerOfTab';
/** In local storage: the site's keys as the app, in whichever browser tab, has written them last. */
const writtenByApp = 'writtenByApp';

/**
 * What this browser tab has open. Local storage belongs to all tabs, so each goes by its own copy in session storage.
 * What any of them has written last is in local storage too, for the web site's pages and for a new tab.
 */
@Injectable({ providedIn: 'root' })
export class TabStorage {
  private readonly keys = keysOfTab();
  private readonly siteKeys = siteKeys.filter((name) => this.keys.includes(name));

  constructor() {
    const isNew = sessionStorage.getItem(ownerOfTab) === null || isOfFormerUser();
    this.claim();
    if (isNew) this.startWithLast();
    // Whoever comes back from the web site loads the app anew, but doesn't reload it.
    else if (!isReload()) this.takeFromSite();
    // The browser's own back button may bring the page as it was left, without loading it.
    addEventListener('pageshow', ({ persisted }) => {
      if (persisted) this.takeFromSite();
    });
  }

  getItem(name: string): string | null {
    return isOfFormerUser() ? null : sessionStorage.getItem(tabPrefix + name);
  }

  setItem(name: string, value: string): void {
    this.claim();
    sessionStorage.setItem(tabPrefix + name, value);
    localStorage.setItem(name, value);
    this.note(name, value);
  }

  removeItem(name: string): void {
    sessionStorage.removeItem(tabPrefix + name);
    localStorage.removeItem(name);
    this.note(name, undefined);
  }

  /** Leaves local storage alone. */
  clear(): void {
    for (const name of this.keys) sessionStorage.removeItem(tabPrefix + name);
    sessionStorage.setItem(ownerOfTab, '');
  }

  /** Before a page of the web site opens, since another tab may have written there. */
  giveToSite(): void {
    for (const name of this.siteKeys) this.put(name, this.getItem(name));
  }

  /** What the web site's pages have changed, but nothing that another tab of the app has written. */
  takeFromSite(): void {
    const written = readWritten();
    for (const name of this.siteKeys) {
      const value = localStorage.getItem(name);
      if (value !== (written[name] ?? null)) this.put(name, value);
    }
  }

  /** What another tab has written last. For a value that the web site's session has too, which is one for all tabs. */
  ofAnotherTab(name: string): string | null {
    const last = localStorage.getItem(name);
    return last === this.getItem(name) ? null : last;
  }

  private put(name: string, value: string | null): void {
    if (value === null) this.removeItem(name);
    else this.setItem(name, value);
  }

  private note(name: string, value: string | undefined): void {
    const written = readWritten();
    // What changes nothing must not fail in a full storage.
    if (!this.siteKeys.includes(name) || written[name] === value) return;
    localStorage.setItem(writtenByApp, JSON.stringify({ ...written, [name]: value }));
  }

  private startWithLast(): void {
    for (const name of this.keys) {
      const value = localStorage.getItem(name);
      if (value !== null) sessionStorage.setItem(tabPrefix + name, value);
    }
  }

  /** Somebody else may have signed in, on another tab or on a page of the web site. */
  private claim(): void {
    if (isOfFormerUser()) this.clear();
    sessionStorage.setItem(ownerOfTab, currentUser() || sessionStorage.getItem(ownerOfTab) || '');
  }
}

const readWritten = () => storedJson<Record<string, string>>(writtenByApp) ?? {};

const currentUser = () => storedJson<SessionUser>(userConst.name)?.userAccessId;

function isOfFormerUser(): boolean {
  const [owner, user] = [sessionStorage.getItem(ownerOfTab), currentUser()];
  return !!owner && !!user && owner !== user;
}

const isReload = () =>
  performance
    .getEntriesByType('navigation')
    .some((load) => (load as PerformanceNavigationTiming).type === 'reload');
