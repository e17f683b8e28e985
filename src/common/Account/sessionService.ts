import { inject, Injectable } from '@angular/core';
import { IS_SECRET } from '@/common/Requests/requestContext';
import { toFailure, type RequestFailure } from '@/common/Requests/requestFailure';
import { SitePages } from '@/common/Requests/sitePages';
import { SignedInUser } from './signedInUser';

/** The web site's session of this user, as far as the app reads it. */
export interface ServerSession {
  user?: { user_id?: string | number };
  [key: string]: unknown;
}

const page = '/session.php';

/**
 * The web site's own session, which the pages opened from the app read. Writes never fail towards their
 * callers: they resolve with the text that came back, whatever it was.
 */
@Injectable({ providedIn: 'root' })
export class SessionService {
  private readonly pages = inject(SitePages);
  private readonly user = inject(SignedInUser);

  async getSession(): Promise<ServerSession> {
    return JSON.parse(await this.pages.get(page)) as ServerSession;
  }

  /** The value as JSON; the text "null" when the key isn't set. */
  getSessionKey(key: string): Promise<string> {
    return settled(this.pages.postJson(page, { key }));
  }

  /** False also when the session can't be read. */
  async hasSessionKey(key: string): Promise<boolean> {
    const value = await this.pages.postJson(page, { key }).catch(() => '');
    return !['', 'null'].includes(value.trim());
  }

  setSession(data: Record<string, unknown>): Promise<string> {
    return settled(this.pages.postJson(page, { type: 'set', data }));
  }

  modifySession(key: string, value: unknown): Promise<string> {
    return settled(this.pages.postJson(page, { key, value, type: 'modify' }));
  }

  unsetSessionKey(key: string): Promise<string> {
    return settled(this.pages.postJson(page, { type: 'unset', key }));
  }

  pingSession(): Promise<string> {
    return this.pages.postJson(page, { type: 'ping' });
  }

  resetUser(): Promise<string> {
    return this.pages.postJson(page, { type: 'resetUser' });
  }

  /** Replaces the nested value that the keys name, from the outermost inwards. */
  deepModifySession(keys: string[], value: unknown): Promise<string> {
    return this.pages.postJson('/deepModifySession.php', { keys, value });
  }

  /** Remembers the address that a web page's back link returns to. */
  refer(referURL: string): Promise<string> {
    return settled(this.pages.postJson('/referer.php', { ref: referURL }), (failure) =>
      console.error(
        failure.kind === 'notReached'
          ? 'Error: Request timed out.'
          : 'Error: There was an error posting to the session.',
      ),
    );
  }

  setActiveCustomer(customer: object): Promise<string> {
    const fields = Object.entries(customer).map(([name, value]) => [`Customer__${name}`, value]);
    return this.setSession({ activeCustomer: Object.fromEntries(fields) });
  }

  updateEmployeeData(): Promise<string> {
    return this.postToken('/updateEmployeeSession.php');
  }

  updateUserData(): Promise<string> {
    return this.postToken('/updateUserSession.php');
  }

  private postToken(path: string): Promise<string> {
    return this.pages.postJson(path, { token: this.user.token }, [IS_SECRET]);
  }
}

async function settled(reply: Promise<string>, onFailure?: (failure: RequestFailure) => void) {
  try {
    return await reply;
  } catch (error) {
    const failure = toFailure(error);
    onFailure?.(failure);
    return failure.body;
  }
}
