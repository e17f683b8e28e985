import { inject, Injectable, type Provider } from '@angular/core';
import { parseAnswer } from '@/common/Requests/answer';
import { tableOf } from '@/common/Requests/changeKind';
import { Changes, toChange, type Change } from '@/common/Requests/changes';
import { RECORD_READS, type ReadAction, type RecordReads } from '@/common/Requests/resource';
import type { ServerCall } from '@/common/Requests/serverClient';
import { recordsOf } from '@/common/Requests/subject';
import { BrowserService } from '@/common/Utils/browserService';
import { parseJson } from '@/common/Utils/parseJson';
import { followRecord, followRows, type ListRule } from './listRules';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { RequestQueue, type QueuedRequest } from './requestQueue';
import { toCall } from './requestRow';
import { RequestTable } from './requestTable';
import { mostFailedSyncs } from './syncRun';
import { TakenChanges, type AnswerWithRow } from './takenChanges';

/** Keeps lists in step with the user's writes. From a stale row, the next edit would undo the one before it. */
@Injectable({ providedIn: 'root' })
export class CachedLists {
  private readonly database = inject(OfflineDatabaseService);
  private readonly table = inject(RequestTable);
  private readonly queue = inject(RequestQueue);
  private readonly changes = inject(Changes);
  private readonly browser = inject(BrowserService);
  private readonly taken = inject(TakenChanges);
  private readonly followed = new Map<string, Followed>();
  private last: Promise<unknown> = Promise.resolve();

  constructor() {
    this.changes.listen('all', (change) => {
      const owner = this.cacheOwner();
      if (owner && change.saved) this.taken.add(owner, change, this.onlyAnswerWith(change));
    });
  }

  /**
   * The same named read, showing every write that is saved or waits. The cache holds only what the server has
   * taken, some of it in TakenChanges. What waits is applied to each answer, fresh or cached, until it is taken or set aside.
   */
  follow<A, R>(read: ReadAction<A, R>, rule: ListRule<A, R>): ReadAction<A, R> {
    const { url, body } = callOf(read, {} as A);
    const followed = Object.assign((args: A) => this.readWithChanges(read, rule, args), read);
    this.followed.set(ruleKey(url, body), { read: followed, rule } as unknown as Followed);
    return followed as ReadAction<A, R>;
  }

  /** Reads anew what lacks ids, so that the new rows can be changed without a signal. Never fails. */
  async fetchIds(): Promise<void> {
    const lists = await this.taken.lackingIds(this.cacheOwner()).catch(() => []);
    for (const { url, body } of lists)
      await this.followed
        .get(ruleKey(url, body))
        ?.read(parseAnswer(body))
        .catch(() => undefined);
  }

  /** The writes to these tables that wait in the queue, for a figure that can't be worked out from them. */
  waitingIn(tables: readonly string[]): Promise<Change[]> {
    return this.waiting(this.cacheOwner(), tables);
  }

  /**
   * What the phone has after `prepare`, with every write, though there may be a signal. Throws when it has nothing.
   * `prepare` gets the number of the newest write, for `seed` and `renew`.
   */
  readCached<A, R>(
    read: ReadAction<A, R>,
    args: A,
    prepare?: (upTo: Promise<number>) => Promise<void>,
  ): Promise<R> {
    const call = callOf(read, args);
    const owner = this.cacheOwner();
    const rule = (this.ruleOf(call) ?? unchanged) as ListRule<A, R>;
    const readCache = async () => {
      await prepare?.(this.taken.newest());
      const answer = await this.answerOf(owner, call);
      if (answer === undefined) throw new Error(`Nothing is cached for ${call.url}`);
      return parseJson(answer) as R;
    };
    return this.readWithChanges(Object.assign(readCache, read) as ReadAction<A, R>, rule, args);
  }

  /** The cached answer, as JSON, with the writes that the server has taken since it was asked for. */
  async answerOf(owner: string, call: Pick<ServerCall, 'url' | 'body'>): Promise<string | undefined> {
    const { answer, later } = await this.find(owner, call);
    return later.length ? this.update(owner, call) : answer?.response;
  }

  /**
   * For a change that is no write, such as one to a local row. A list that was never cached stays missing. Never fails:
   * what it follows has been done.
   */
  async patch<A, Row>(read: ReadAction<A, Row[]>, args: A, change: (list: Row[]) => Row[]): Promise<void> {
    const owner = this.cacheOwner();
    if (owner) await this.update(owner, callOf(read, args), change).catch(() => undefined);
  }

  /** The answer of a read about a record that was just created. It replaces none that is cached. */
  async seed<A, R>(read: ReadAction<A, R>, args: A, answer: R, upTo?: Promise<number>): Promise<void> {
    if (!this.cacheOwner()) return;
    const newest = upTo ?? this.taken.newest();
    const { url, body = null } = callOf(read, args);
    if ((await this.table.getAnswer(url, body)) === undefined) await this.renew(read, args, answer, newest);
  }

  /** The same for an answer that replaces the one before it. */
  async renew<A, R>(read: ReadAction<A, R>, args: A, answer: R, upTo: Promise<number>): Promise<void> {
    const { url, body = null } = callOf(read, args);
    if (this.cacheOwner()) await this.table.saveAnswer(url, body, JSON.stringify(answer), upTo);
  }

  private async find(owner: string, call: Pick<ServerCall, 'url' | 'body'>) {
    const { url, body = null } = call;
    const answer = await this.table.getAnswer(url, body, owner);
    const tables = this.ruleOf(call)?.tables;
    const taken = answer && tables ? await this.taken.since(answer.upTo, owner, tables, call) : [];
    // On a full phone some come from memory.
    const later = taken.filter(({ onlyIn }) => onlyIn?.url !== url || onlyIn.body === body);
    return { answer, later };
  }

  /**
   * Brings a cached answer up to date, and stores it where there is room. Updates take turns, or the second of two would
   * write back the answer as it was before the first.
   */
  private update<R>(
    owner: string,
    call: Pick<ServerCall, 'url' | 'body'>,
    change = (answer: R): R => answer,
  ): Promise<string | undefined> {
    const updated = this.last.then(async () => {
      const { answer, later } = await this.find(owner, call);
      if (!answer) return undefined;
      const rule = this.ruleOf(call) ?? unchanged;
      const args = parseAnswer(call.body ?? null);
      const before = parseJson(answer.response);
      const after = change(later.reduce((shown, each) => withTaken(rule, shown, each, args), before) as R);
      const response = after === before ? answer.response : JSON.stringify(after);
      const upTo = later.at(-1)?.number ?? answer.upTo;
      if (later.length || after !== before)
        await this.table.update({ ...answer, response, upTo }).catch(() => undefined);
      return response;
    });
    this.last = updated.catch(() => undefined);
    return updated;
  }

  private async readWithChanges<A, R>(read: ReadAction<A, R>, rule: ListRule<A, R>, args: A): Promise<R> {
    const owner = this.cacheOwner();
    // The server may have put its answer together before these arrived.
    const meanwhile: Change[] = [];
    const stop = this.changes.listen(rule.tables, (change) => {
      if (this.cacheOwner() === owner) meanwhile.push(change);
    });
    const [waiting, answer] = await Promise.all([
      this.waiting(owner, rule.tables),
      (read as unknown as (args: A) => Promise<R>)(args),
    ]).finally(stop);

    // One that was taken meanwhile keeps its place in the order.
    const byKey = new Map([...waiting, ...meanwhile].map((change) => [change.key, change]));
    return [...byKey.values()].reduce<R>((shown, change) => rule.apply(shown, change, args), answer);
  }

  private onlyAnswerWith(change: Change): AnswerWithRow | undefined {
    for (const { read, rule } of this.followed.values()) {
      const args = rule.tables.includes(change.table) ? rule.onlyIn?.(change) : undefined;
      if (args === undefined) continue;
      const { url, body = null } = callOf(read, args);
      return { url, body, lacksId: !!rule.lacksId?.(change) };
    }
    return undefined;
  }

  private ruleOf({ url, body }: Pick<ServerCall, 'url' | 'body'>): ListRule<unknown, unknown> | undefined {
    return this.followed.get(ruleKey(url, body))?.rule;
  }

  /** Without its database the app works as the web site does. */
  private async waiting(owner: string, tables: readonly string[]): Promise<Change[]> {
    const rows = owner ? await this.queue.changesIn(owner, tables).catch(() => []) : [];
    return rows
      .filter((row) => !row.isSetAside || isUnsentAdd(row))
      .map((row) => ({ ...toChange(toCall(row), row.requestKey!), mayBeSaved: !!row.wasUnclear }));
  }

  /** Empty on the web site, which has no cache. */
  private cacheOwner(): string {
    return this.browser.isMobileApp() ? this.database.owner() : '';
  }
}

interface Followed {
  read: ReadAction<unknown, unknown>;
  rule: ListRule<unknown, unknown>;
}

/** People would enter it anew, and have it twice after a later sync. What the server has refused leaves the lists. */
const isUnsentAdd = (row: QueuedRequest) =>
  row.failedSyncs! >= mostFailedSyncs && !recordsOf(toCall(row)).length;

const unchanged: ListRule<unknown, unknown> = { tables: [], apply: (answer) => answer };

/** An old answer is better than none, so a change that it can't take is left out. */
function withTaken(
  rule: ListRule<unknown, unknown>,
  answer: unknown,
  change: Change,
  args: unknown,
): unknown {
  try {
    return rule.apply(answer, change, args);
  } catch (error) {
    console.error('Error: Could not apply a change to a cached answer', error);
    return answer;
  }
}

/** The records of a table have a URL each, and share one rule. */
function ruleKey(url: string, body: string | null | undefined): string {
  return body == null ? tableOf(url) : url;
}

function callOf<A, R>(read: ReadAction<A, R>, args: A): ServerCall {
  return (read.call as (args: A) => ServerCall)(args);
}

/** Every `Resource` follows its own table by these rules, unless it declares others. */
export function provideRecordReads(): Provider {
  const useFactory = (): RecordReads => {
    const lists = inject(CachedLists);
    return {
      followRecord: (read, table) => lists.follow(read, followRecord(table)),
      followList: (read, table) => lists.follow(read, followRows(table)),
    };
  };
  return { provide: RECORD_READS, useFactory };
}
