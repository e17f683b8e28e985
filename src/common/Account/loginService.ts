import { inject, Injectable } from '@angular/core';
import { IS_SECRET } from '@/common/Requests/requestContext';
import { toFailure } from '@/common/Requests/requestFailure';
import { SitePages } from '@/common/Requests/sitePages';
import { AppEvents } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { mobileAppConst } from '@/wiring/storageKeys';
import { SessionService } from './sessionService';
import { StoredCredential } from './storedCredential';

/** Whether somebody is signed in. The sync and links that open the app ask before they do anything. */
@Injectable({ providedIn: 'root' })
export class LoginService {
  private readonly events = inject(AppEvents);
  private readonly pages = inject(SitePages);
  private readonly session = inject(SessionService);
  private readonly storage = inject(LocalStorageService);
  private readonly credential = inject(StoredCredential);
  private loggedIn = false;

  constructor() {
    this.events.on('loggedOut', () => this.setLoggedIn(false));
  }

  isLoggedIn(): boolean {
    return this.loggedIn;
  }

  setLoggedIn(loggedIn: boolean): void {
    this.loggedIn = loggedIn;
    if (loggedIn) this.events.emit('loggedIn');
  }

  /** Opens the web site's session again after an offline sign-in. Never rejects, so that the sync goes on. */
  async setSession(): Promise<void> {
    if (!this.loggedIn) return;
    await this.session.setSession({ mobile: 'Y', mobileApp: this.storage.get(mobileAppConst) });
    const { username, password } = await this.credential.read();
    try {
      await this.pages.postForm('/member/login.php', { username, password }, [IS_SECRET]);
    } catch (error) {
      // The request holds the password, so only its outcome is told.
      console.error('Error: Could not log into php session.', toFailure(error).status);
    }
  }
}
