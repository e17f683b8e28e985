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
import { TakenChanges } from './takenChanges';

/** Keeps lists in step with the user's writes. From a stale row, the next edit would undo the one before it. */
@Injectable({ providedIn: 'root' })
export class CachedLists {
  private readonly database = inject(OfflineDatabaseService);
  private readonly table = inject(RequestTable);
  private readonly queue = inject(RequestQueue);
  private readonly changes = inject(Changes);
  private readonly browser = inject(BrowserService);
  private readonly taken = inject(TakenChanges);
  private readonly rules = new Map<string, ListRule<unknown, unknown>>();
  private readonly reads = new Map<string, (args: unknown) => Promise<unknown>>();
  /** The tables whose own reads have their rules. */
  private readonly followed = new Set<string>();
  private cached = new Set<string>();
  private last: Promise<unknown> = Promise.resolve();

  constructor() {
    this.changes.listen('all', async (change) => {
      if (change.saved && this.cached.has(change.table) && !this.followed.has(change.table))
        await this.taken.addToTable(this.cacheOwner(), change);
    });
  }

  /**
   * Before a sync, which after a restart also sends the writes of services that don't exist yet. Without their
   * rules, such a write is noted for all that is cached of its table.
   */
  async findCached(owner: string): Promise<void> {
    this.cached = new Set((await this.table.answeredUrls(owner)).map(tableOf));
  }

  /**
   * The same named read, showing every write that is saved or waits. The cache holds only what the server has
   * taken, some of it in TakenChanges. What waits is applied to each answer, fresh or cached, until it is taken or set aside.
   */
  follow<A, R>(read: ReadAction<A, R>, rule: ListRule<A, R>): ReadAction<A, R> {
    const { url, body } = callOf(read, {} as A);
    this.rules.set(ruleKey(url, body), rule);
    this.followed.add(tableOf(url));
    this.changes.listen(rule.tables, (change) => this.note(this.cacheOwner(), read, rule, [change]));
    const followed = (args: A) => this.readWithChanges(read, rule, args);
    this.reads.set(ruleKey(url, body), followed as (args: unknown) => Promise<unknown>);
    return Object.assign(followed, read) as ReadAction<A, R>;
  }

  /** Reads anew what lacks ids, so that the new rows can be changed without a signal. Never fails. */
  async fetchIds(): Promise<void> {
    const lists = await this.taken.lackingIds(this.cacheOwner()).catch(() => []);
    for (const { url, body } of lists)
      await this.reads
        .get(ruleKey(url, body))?.(parseAnswer(body))
        .catch(() => undefined);
  }

  /** The writes to these tables that wait in the queue, for a figure that can't be worked out from them. */
  waitingIn(tables: readonly string[]): Promise<Change[]> {
    return this.waiting(this.cacheOwner(), tables);
  }

  /** What the phone has after `prepare`, with every write, though there may be a signal. Throws when it has nothing. */
  readCached<A, R>(read: ReadAction<A, R>, args: A, prepare?: () => Promise<void>): Promise<R> {
    const { url, body = null } = callOf(read, args);
    const owner = this.cacheOwner();
    const rule = (this.rules.get(ruleKey(url, body)) ?? unchanged) as ListRule<A, R>;
    const readCache = async () => {
      await prepare?.();
      // Not written back as `catchUp` does: a fresh answer may arrive meanwhile.
      const taken = await this.taken.find(owner, url, body);
      const answer = await this.table.getRequest(url, body, owner);
      if (answer === undefined) throw new Error(`Nothing is cached for ${url}`);
      const changes = taken.map(({ change }) => change);
      return applyAll(rule, parseJson(answer) as R, changes, args);
    };
    return this.readWithChanges(Object.assign(readCache, read) as ReadAction<A, R>, rule, args);
  }

  /**
   * Before a cached answer is used: applies the writes that the server has taken since it was cached. Gives the answer, as
   * JSON, where a full phone can't store it.
   */
  async catchUp(owner: string, url: string, body: string | null): Promise<string | undefined> {
    const rule = this.rules.get(ruleKey(url, body));
    const taken = rule ? await this.taken.find(owner, url, body) : [];
    if (!rule || !taken.length) return undefined;
    const changes = taken.map(({ change }) => change);
    let caughtUp: unknown;
    try {
      await this.patchAnswer({ method: 'POST', url, body: body ?? undefined }, owner, (answer) => {
        return (caughtUp = applyAll(rule, answer, changes, parseAnswer(body)));
      });
      await this.taken.remove(taken.map(({ id }) => id));
      return undefined;
    } catch {
      return JSON.stringify(caughtUp) as string | undefined;
    }
  }

  /**
   * For a change that is no write, such as one to a local row. A list that was never cached stays missing. Never fails:
   * what it follows has been done.
   */
  patch<A, Row>(read: ReadAction<A, Row[]>, args: A, change: (list: Row[]) => Row[]): Promise<void> {
    return this.patchAnswer(callOf(read, args), this.database.owner(), change).catch(() => undefined);
  }

  /** The answer of a read about a record that was just created. It replaces none that is cached. */
  async seed<A, R>(read: ReadAction<A, R>, args: A, answer: R): Promise<void> {
    const { url, body = null } = callOf(read, args);
    if (!this.cacheOwner() || (await this.table.getRequest(url, body)) !== undefined) return;
    await this.renew(read, args, answer);
  }

  /** The same for an answer that replaces the one before it, with what was noted for that. */
  async renew<A, R>(read: ReadAction<A, R>, args: A, answer: R): Promise<void> {
    const { url, body = null } = callOf(read, args);
    if (this.cacheOwner()) await this.table.saveAnswer(url, body, JSON.stringify(answer));
  }

  /** Patches take turns, or the second of two would write back the answer as it was before the first. */
  private patchAnswer<R>(call: ServerCall, owner: string, change: (answer: R) => R): Promise<void> {
    const patched = this.last.then(async () => {
      const stored = await this.table.getRequest(call.url, call.body ?? null, owner);
      if (stored === undefined) return;
      const before = parseJson(stored) as R;
      const after = change(before);
      if (after !== before) await this.table.updateCache(after, call, owner);
    });
    this.last = patched.catch(() => undefined);
    return patched;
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

    // The answer has been cached anew, so what was noted for the old one is gone.
    await this.note(owner, read, rule, meanwhile).catch(() => undefined);
    if (owner) this.taken.removeOutdated().catch(() => undefined);
    // One that was taken meanwhile keeps its place in the order.
    const byKey = new Map([...waiting, ...meanwhile].map((change) => [change.key, change]));
    return applyAll(rule, answer, [...byKey.values()], args);
  }

  private async note<A, R>(owner: string, read: ReadAction<A, R>, rule: ListRule<A, R>, changes: Change[]) {
    if (!owner) return;
    for (const taken of changes.filter(({ saved }) => saved)) {
      const change = rule.lacksId?.(taken) ? { ...taken, lacksId: true } : taken;
      const args = rule.concerns?.(change) ?? 'all';
      if (args === 'all') await this.taken.add(owner, callOf(read, {} as A).url, change);
      else if (args !== 'none') await this.taken.addTo(owner, callOf(read, args), change);
    }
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

/** People would enter it anew, and have it twice after a later sync. What the server has refused leaves the lists. */
const isUnsentAdd = (row: QueuedRequest) =>
  row.failedSyncs! >= mostFailedSyncs && !recordsOf(toCall(row)).length;

const unchanged: ListRule<unknown, unknown> = { tables: [], apply: (answer) => answer };

function applyAll<A, R>(rule: ListRule<A, R>, answer: R, changes: Change[], args: A): R {
  return changes.reduce((shown, change) => rule.apply(shown, change, args), answer);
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
