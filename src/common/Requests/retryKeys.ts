import { Injectable } from '@angular/core';
import { changeKindOf, isSafeToRepeat, tableOf } from './changeKind';
import { newRequestKey } from './requestKey';
import { recordsOf } from './subject';
import type { TextRequest } from './textRequests';

/** Later than this the same request is meant as a new one, such as tomorrow's check-in. */
const keptFor = 600_000;

/**
 * Whoever taps "Add" again after an unclear ending means the same change, which the server may have already.
 * So the same create or action goes out again under the same key.
 */
@Injectable({ providedIn: 'root' })
export class RetryKeys {
  private readonly kept = new Map<string, { key: string; table: string; until: number }>();

  keyFor(request: TextRequest): string {
    const last = this.lastKeyOf(request);
    if (last) return last;
    // It may undo an unclear change, which must then be made anew and not answered from its key.
    if (recordsOf(request).length) this.forgetTable(tableOf(request.url));
    return newRequestKey();
  }

  /** The key under which the server may have this change already. */
  lastKeyOf(request: TextRequest): string | undefined {
    const last = this.kept.get(textOf(request));
    return last && Date.now() < last.until ? last.key : undefined;
  }

  keep(request: TextRequest, key: string): void {
    // An action with its rest only sets values. Under the same key, it wouldn't set them over a colleague's.
    if (request.rest || isSafeToRepeat(changeKindOf(request))) return;
    this.kept.set(textOf(request), { key, table: tableOf(request.url), until: Date.now() + keptFor });
  }

  forget(request: TextRequest): void {
    this.kept.delete(textOf(request));
  }

  private forgetTable(table: string): void {
    for (const [text, entry] of this.kept) if (entry.table === table) this.kept.delete(text);
  }
}

const textOf = ({ url, body }: TextRequest) => `${url} ${body}`;
