import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { isRefusal } from '@/common/Account/Steps/tokenRefresh';
import { TokenService } from '@/common/Account/tokenService';
import { UsersService } from '@/common/Account/usersService';
import { parseAnswer } from '@/common/Requests/answer';
import { IS_LIVE, KEEPS_SESSION } from '@/common/Requests/requestContext';
import { toFailure, type RequestFailure } from '@/common/Requests/requestFailure';
import { ServerClient, type LiveOptions } from '@/common/Requests/serverClient';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { refusalReason } from './refusalReason';
import { Rests } from './rests';
import { SendFailures, wasRefused, type EarlierTries } from './sendFailures';
import { mostFailedSyncs, type SyncRun } from './syncRun';

/** One request that waits to be sent, from the queue or from an uploader. */
export interface Sending<R> {
  key: string;
  /** The key of its row, where that takes several requests. */
  rowKey?: string;
  /** Where something has failed, a quiet retry leaves out what else had. */
  table?: string;
  /** The change in words, should its author have to be told of it. */
  description: string | null;
  /** From a caller that has them already, null when there are none. Otherwise they are looked up. */
  earlier?: EarlierTries | null;
  /** The line for the log when it fails. */
  failedLine: string;
  /** In its place, for a reply that confirms nothing. */
  unconfirmedLine?: string;
  /** Hands the options on to a live-only write, and throws when that fails. */
  send(options: Required<LiveOptions>): Promise<R>;
}

/** Longer than one time-out, though not than that of a picture. */
const longestWait = 35_000;

/** What `waits` holds back the later changes of its record; what is `setAside` doesn't. */
export type Attempt<R> = { outcome: 'sent'; data: R } | { outcome: 'waits' | 'setAside' };

/** `noServer`: the failure says nothing about the request, since no other gets through either. */
type Verdict = 'refused' | 'failed' | 'noServer';

/** The rules for all that a sync sends: whether it is tried in this run, and what becomes of it when it fails. */
@Injectable({ providedIn: 'root' })
export class Sender {
  private readonly database = inject(OfflineDatabaseService);
  private readonly failures = inject(SendFailures);
  private readonly server = inject(ServerClient);
  private readonly users = inject(UsersService);
  private readonly user = inject(SignedInUser);
  private readonly tokens = inject(TokenService);
  private readonly rests = inject(Rests);
  /** By their keys. A save may send a row ahead that a retry is sending. */
  private readonly underWay = new Map<string, Promise<unknown>>();

  async attempt<R>(run: SyncRun, sending: Sending<R>): Promise<Attempt<R>> {
    const { earlier = await this.failures.find(sending.key) } = sending;
    // A request gets the token of whoever is signed in at that moment.
    if (!this.user.is(run.owner)) run.end();
    if (run.isOver || (run.kind !== 'full' && earlier && wasRefused(earlier))) return unsent(earlier);
    const { key, rowKey = key, table = '' } = sending;
    // Even when it was set aside: it may get through by now, and what follows it must not be there first.
    if (this.putsOff(run, sending)) return { outcome: 'waits' };
    const began = Date.now();
    const slow = setTimeout(() => run.onSlow(), longestWait);
    let data: R;
    try {
      data = await this.sendOnce(run, sending);
    } catch (error) {
      run.waited += Date.now() - began;
      const failure = toFailure(error);
      const line = failure.kind === 'notAnAnswer' ? sending.unconfirmedLine : undefined;
      this.database.logError(line ?? sending.failedLine);
      const verdict = await this.verdictOn(failure, run);
      if (verdict === 'failed') run.failures.set(table, (run.failures.get(table) ?? 0) + 1);
      const { isSetAside } = await this.noteFailure(run, sending, { failure, verdict }, earlier);
      if (verdict === 'failed') this.rests.begin(rowKey, { table, began });
      return unsent({ isSetAside });
    } finally {
      clearTimeout(slow);
    }
    if (earlier) {
      await this.failures.forget(key);
      this.rests.endAfter(rowKey);
    }
    return { outcome: 'sent', data };
  }

  /**
   * Whether it is left for a later retry, so that all those during an outage cost next to nothing. Where one has failed,
   * a quiet retry tries no other that had failed before, and one new one at most that fails too.
   */
  private putsOff(run: SyncRun, { key, rowKey = key, table }: Sending<unknown>): boolean {
    const failures = (table && run.kind === 'quiet' && run.failures.get(table)) || 0;
    const isPutOff = this.rests.isResting(rowKey, run) || failures >= (this.rests.has(rowKey) ? 1 : 2);
    run.needsRetry ||= isPutOff;
    return isPutOff;
  }

  /** Who finds the request under way waits for its reply. */
  private sendOnce<R>(run: SyncRun, sending: Sending<R>): Promise<R> {
    const { key } = sending;
    const sent = this.underWay.get(key) ?? this.send(run, sending).finally(() => this.underWay.delete(key));
    this.underWay.set(key, sent);
    return sent as Promise<R>;
  }

  /** Once more when its refusal was perhaps meant for a token that has been replaced meanwhile. */
  private async send<R>(run: SyncRun, sending: Sending<R>): Promise<R> {
    const options = { key: sending.key, flags: [KEEPS_SESSION] };
    const { token } = this.user;
    try {
      return await sending.send(options);
    } catch (error) {
      const isOutdated = this.user.token !== token && this.user.is(run.owner);
      if (toFailure(error).kind !== 'refused' || !isOutdated) throw error;
      return sending.send(options);
    }
  }

  private async noteFailure(
    run: SyncRun,
    sending: Sending<unknown>,
    { failure, verdict }: { failure: RequestFailure; verdict: Verdict },
    earlier?: EarlierTries | null,
  ): Promise<EarlierTries> {
    // The dialog of a full sync covers the app meanwhile. The quiet retry gets past what has hung in it.
    if (verdict === 'noServer' || (run.kind === 'full' && run.waited > longestWait)) run.end();

    // With a steady signal no other full sync comes, so what a save sends ahead counts too. But a few taps in a short
    // outage must not let a newer change overtake this one, which would undo it.
    const { key, rowKey = key } = sending;
    const isCounted = run.kind === 'full' || (run.kind === 'ahead' && this.rests.hasFailedLong(rowKey));
    const counts = isCounted && verdict === 'failed' && !run.failed.has(key);
    if (counts) run.failed.add(key);
    const failedSyncs = verdict === 'refused' ? 0 : (earlier?.failedSyncs ?? 0) + Number(counts);
    const noted = {
      requestKey: key,
      description: sending.description,
      reason: refusalReason(failure, verdict === 'refused'),
      failedSyncs,
      wasUnclear: Number(earlier?.wasUnclear || failure.isUnclear),
      isSetAside: Number(earlier?.isSetAside || verdict === 'refused' || failedSyncs >= mostFailedSyncs),
    };
    await this.failures.save(run.owner, noted);
    if (!wasRefused(noted)) run.needsRetry = true;
    return noted;
  }

  private async verdictOn(failure: RequestFailure, run: SyncRun): Promise<Verdict> {
    // By whatever status a server refuses an expired token, that is no refusal of the request.
    if (!this.user.is(run.owner) || this.tokens.isExpired()) return 'noServer';
    if (isRefusal(failure)) return (await this.tryAnotherRequest()) === 'succeeded' ? 'refused' : 'noServer';
    // The error pages of a Wi-Fi or a proxy have the same numbers as the server's refusals.
    if (failure.kind === 'refused')
      return failure.isFinal && parseAnswer(failure.body) ? 'refused' : 'failed';
    return (await this.tryAnotherRequest()) === 'noAnswer' ? 'noServer' : 'failed';
  }

  /** A small read that every user may make. A 403 to it means the token, and logs the user out as usual. */
  private tryAnotherRequest(): Promise<'succeeded' | 'refused' | 'noAnswer'> {
    const call = this.users.getOtherDatePreference.call({ userId: this.user.userId });
    return this.server.readAnswer({ ...call, flags: [IS_LIVE] }).then(
      () => 'succeeded',
      (error: unknown) => (toFailure(error).kind === 'refused' ? 'refused' : 'noAnswer'),
    );
  }
}

function unsent(failure?: Pick<EarlierTries, 'isSetAside'> | null): Attempt<never> {
  return { outcome: failure?.isSetAside ? 'setAside' : 'waits' };
}
