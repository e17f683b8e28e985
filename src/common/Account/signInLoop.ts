import { Injectable } from '@angular/core';

/** A session that is shorter has ended "at once". Long enough for a slow first sync and one round of polls. */
const shortSession = 120_000;
const maxTries = 2;

/**
 * After a 403 or an expired token the login screen signs in again by itself. When the cause remains, that would go
 * on for ever, each time with the password; this notices it.
 */
@Injectable({ providedIn: 'root' })
export class SignInLoop {
  private automaticSince?: number;
  private shortSessions = 0;

  noteAutomaticSignIn(): void {
    // Not `performance.now()`, which stands still while a phone sleeps.
    this.automaticSince = Date.now();
  }

  /** For a log-out that keeps the credential. A session that lasted, or was begun by hand, resets the count. */
  noteSessionEnd(): void {
    const isShort = this.automaticSince !== undefined && Date.now() - this.automaticSince < shortSession;
    this.shortSessions = isShort ? this.shortSessions + 1 : 0;
    this.automaticSince = undefined;
  }

  /** True once for each loop, for the login screen that has to stop it. */
  takeIsLooping(): boolean {
    if (this.shortSessions < maxTries) return false;
    this.shortSessions = 0;
    return true;
  }
}
