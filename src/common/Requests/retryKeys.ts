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
  private readonly kept = new Map<string, { key: string; request: TextRequest; until: number }>();

  keyFor(request: TextRequest): string {
    const last = this.lastKeyOf(request);
    if (last) return last;
    this.forgetUndone(request);
    return newRequestKey();
  }

  /** The key under which the server may have this change already. */
  lastKeyOf(request: TextRequest): string | undefined {
    const last = this.kept.get(textOf(request));
    return last && Date.now() < last.until ? last.key : undefined;
  }

  keep(request: TextRequest, key: string): void {
    // An action that is made whole sets values, unless it adds a record. Under the same key, it wouldn't set them over a
    // colleague's.
    const setsValues = !!request.rest && recordsOf(request).length > 0;
    if (setsValues || isSafeToRepeat(changeKindOf(request))) return;
    this.kept.set(textOf(request), { key, request, until: Date.now() + keptFor });
  }

  forget(request: TextRequest): void {
    this.kept.delete(textOf(request));
  }

  /** The unclear changes that a newer one may undo must be made anew then, and not answered from their keys. */
  private forgetUndone(newer: TextRequest): void {
    const records = recordsOf(newer);
    if (!records.length) return;
    for (const [text, { request }] of this.kept) {
      const setsNamedValue = records.includes(request.url) && recordsOf(request).length > 0;
      if (setsNamedValue || tableOf(request.url) === tableOf(newer.url)) this.kept.delete(text);
    }
  }
}

const textOf = ({ url, body }: TextRequest) => `${url} ${body}`;
