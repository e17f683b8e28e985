import { inject, Injectable } from '@angular/core';
import { LogoutService } from '@/common/Account/logoutService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { AppEvents } from '@/common/Utils/appEvents';
import { InAppBrowser, type SitePage } from '@/device/inAppBrowser';
import { SecureStore } from '@/device/secureStore';
import { siteroot } from '@/wiring/settings';
import { removeKeysScript } from './sharedKeys';
import { destinationOf } from './siteAddress';

/** Names the person whose data the in-app browser holds. In the keychain, so that it outlives log-out and kill. */
const visitorNote = 'siteVisitor';
/** The site's smallest page. It has no scripts, and is there during maintenance too. */
const plainPage = `${siteroot}/maintenance.txt`;
const loadTimeLimit = 10_000;
/** Local storage forgets its last five seconds at a kill, so a clear counts only after this. */
const flushTime = 6000;

/**
 * Cleans the web site's local storage in a phone's in-app browser. Only a script in a page of the site can do
 * that: the plugin's own calls reach no closed page on Android, and skip the store that we use on an iPhone.
 */
@Injectable({ providedIn: 'root' })
export class SiteStorage {
  private readonly browser = inject(InAppBrowser);
  private readonly notes = inject(SecureStore);
  private readonly user = inject(SignedInUser);
  private readonly logouts = inject(LogoutService);
  private readonly events = inject(AppEvents);
  private lastTask: Promise<void> = Promise.resolve();
  /** Cleared since the last visit, though the note may still be there. */
  private isCleared = false;

  /** Clears at log-out. That takes a connection, so the next start and the next sign-in try again. */
  listen(): void {
    const clear = () => void this.inTurn(() => this.clearAfterVisitor());
    this.events.on('loggedOut', clear);
    this.events.on('loggedIn', clear);
    clear();
  }

  /** Resolves when no cleaning is under way that could take the new visit's keys. */
  beforeVisit(): Promise<void> {
    return this.inTurn(async () => {
      await this.clearAfterVisitor().catch(report);
      this.isCleared = false;
      await this.notes.set(visitorNote, this.user.userAccessId);
    });
  }

  /** Through a page of its own, since the visit's may be closed, broken or on another host by now. */
  afterVisit(): void {
    void this.inTurn(() => this.runOnSite(removeKeysScript));
  }

  private async clearAfterVisitor(): Promise<void> {
    await this.logouts.restoreAfterKill();
    await this.logouts.finished();
    const visitor = await this.notes.get(visitorNote);
    if (!visitor || this.isCleared || this.user.is(visitor)) return;
    await this.runOnSite('localStorage.clear();');
    this.isCleared = true;
    setTimeout(() => void this.inTurn(() => this.removeNote()), flushTime);
  }

  private async removeNote(): Promise<void> {
    if (this.isCleared) await this.notes.remove(visitorNote);
  }

  private async runOnSite(script: string): Promise<void> {
    const page = await this.browser.open(plainPage);
    try {
      if (destinationOf(await firstLoad(page), siteroot).kind !== 'site') throw new Error('Not the web site');
      await page.run(script);
    } finally {
      await page.close();
    }
  }

  private inTurn(task: () => Promise<void>): Promise<void> {
    if (this.browser.hasOwnStorage) this.lastTask = this.lastTask.then(task).catch(report);
    return this.lastTask;
  }
}

function firstLoad(page: SitePage): Promise<string> {
  return new Promise((resolve, reject) => {
    const fail = () => reject(new Error('The page did not load'));
    setTimeout(fail, loadTimeLimit);
    page.onLoadError(fail);
    page.onLoad(resolve);
  });
}

const report = (error: unknown) => console.error('Error: Could not clean the in-app browser', error);
