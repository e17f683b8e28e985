import { Injectable } from '@angular/core';
import { parseAnswer } from './answer';
import { changeKindOf, tableOf, targetOf, type ChangeKind } from './changeKind';
import type { TextRequest } from './textRequests';

/** A write that the server has taken, or that waits in the queue. */
export interface Change {
  kind: ChangeKind;
  /** The URL of its table. */
  table: string;
  /** The id of the record that is saved or deleted, or the name of the action. */
  target: string;
  /** The body. */
  fields: Record<string, unknown>;
  /** What its record is read by, of an action whose body doesn't tell. */
  asked?: unknown;
  /** Its request key, which stays the same when it is sent from the queue. */
  key: string;
  /** The server's reply; absent while it waits. */
  saved?: { data: unknown };
  /** It waits after an unclear ending, so a fresh answer may have it already. */
  mayBeSaved?: boolean;
}

export function toChange(request: TextRequest, key: string): Change {
  const table = tableOf(request.url);
  const target = targetOf(request.url);
  const fields = parseAnswer(request.body ?? null) ?? {};
  const asked = parseAnswer(request.rest ?? null)?.['asked'];
  return { kind: changeKindOf(request), table, target, fields, asked, key };
}

/** Reports the signed-in user's writes: when one is queued, and when the server takes it, whoever sent it. */
@Injectable({ providedIn: 'root' })
export class Changes {
  private readonly listeners = new Set<(change: Change) => unknown>();

  /** The write ends only when the listener has. Gives the function that stops listening. */
  listen(tables: readonly string[] | 'all', listener: (change: Change) => unknown): () => void {
    const filtered = (change: Change) =>
      (tables === 'all' || tables.includes(change.table)) && listener(change);
    this.listeners.add(filtered);
    return () => this.listeners.delete(filtered);
  }

  /** Never fails: the write holds even if a cache could not be updated. */
  async report(change: Change): Promise<void> {
    await Promise.allSettled([...this.listeners].map(async (listener) => listener(change)));
  }
}
