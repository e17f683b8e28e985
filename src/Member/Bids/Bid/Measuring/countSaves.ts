import { inject, Injectable } from '@angular/core';
import { LogoutService } from '@/common/Account/logoutService';
import { NobodySignedIn, SignedInUser } from '@/common/Account/signedInUser';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { requestTimeLimit } from '@/common/Requests/requestContext';
import type { SaveResult } from '@/common/Requests/saveResult';
import { pause } from '@/common/Utils/pause';

/** One tap on a count. */
export interface CountTap {
  from: number;
  to: number;
  show: (count: number) => void;
  /** Asks for the count when its request leaves: there may be newer taps by then. */
  write: (newest: () => number) => Promise<SaveResult>;
}

/**
 * Saves counts that are tapped up and down. The first tap is sent at once, and what is tapped until its reply as one
 * value after it: a request for each would wait for all before it, and be lost when the app is closed.
 */
@Injectable({ providedIn: 'root' })
export class CountSaves {
  private readonly online = inject(OnlineGuard);
  private readonly user = inject(SignedInUser);
  private readonly newest = new Map<string, CountTap>();
  private readonly running = new Map<string | Promise<unknown>, Promise<void>>();
  private taps = 0;

  constructor() {
    // What still waits would go out without a token.
    inject(LogoutService).finishFirst(() => Promise.race([this.settled(), pause(requestTimeLimit)]));
  }

  /** `count` names it. When its newest value fails, the user is told and sees the stored one again. */
  save(count: string, tap: CountTap): Promise<void> {
    this.taps++;
    tap.show(tap.to);
    const { userAccessId } = this.user;
    const key = `${userAccessId} ${count}`;
    this.newest.set(key, tap);
    const send = () => this.send(key, tap.from, userAccessId).finally(() => this.running.delete(key));
    const saving = this.running.get(key) ?? send();
    this.running.set(key, saving);
    return saving;
  }

  async settled(): Promise<void> {
    await Promise.allSettled(this.running.values());
  }

  /** For the lines to count on: whoever reads counts waits until they are made. */
  follow<T>(making: Promise<T>): Promise<T> {
    const ended = Promise.allSettled([making]).then(() => void this.running.delete(making));
    this.running.set(making, ended);
    return making;
  }

  /** Reads counts with all taps: once they are saved, and again if there were others meanwhile. */
  async read<T>(load: () => Promise<T>): Promise<T> {
    const { taps } = this;
    await this.settled();
    const counts = await load();
    return taps === this.taps ? counts : this.read(load);
  }

  /** `stored` is the count that the server has, as far as is known. */
  private async send(key: string, stored: number, userAccessId: string): Promise<void> {
    const newest = () => {
      // It would go out in the next user's name.
      if (!this.user.is(userAccessId)) throw new NobodySignedIn('The user has logged out');
      return this.newest.get(key)!;
    };
    let sent = newest().to;
    const result = await newest().write(() => (sent = newest().to));
    if (result.outcome !== 'failed') stored = sent;
    const { to, show } = newest();
    if (to !== sent) return this.send(key, stored, userAccessId);

    this.newest.delete(key);
    if (result.outcome === 'failed') {
      // Or the tap that tries again would count once more.
      show(stored);
      this.online.showFailure(result.failure, 'The count could not be saved. Please try again.');
    }
  }
}
