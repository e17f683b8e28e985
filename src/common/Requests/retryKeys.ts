import { Injectable } from '@angular/core';
import { changeKindOf, tableOf, targetOf } from './changeKind';
import { newRequestKey } from './requestKey';
import { addsRecord } from './subject';
import type { TextRequest } from './textRequests';

/** Later than this the same request is meant as a new one, such as tomorrow's check-in. */
const keptFor = 600_000;

/**
 * Whoever taps "Add" again after an unclear ending means the same change, which the server may have already. So what may
 * add something is repeated under the same key, until a newer change may have undone it. Only a deletion undoes an addition.
 * What sets values gets a new key: under the old one, the server wouldn't set them over those that were set since.
 */
@Injectable({ providedIn: 'root' })
export class RetryKeys {
  private readonly kept = new Map<string, { key: string; request: TextRequest; until: number }>();

  keyFor(request: TextRequest): string {
    return this.lastKeyOf(request) ?? newRequestKey();
  }

  /** The key under which the server may have this change already. */
  lastKeyOf(request: TextRequest): string | undefined {
    const last = this.kept.get(textOf(request));
    return last && Date.now() < last.until ? last.key : undefined;
  }

  keep(request: TextRequest, key: string): void {
    if (mayAdd(request)) this.kept.set(textOf(request), { key, request, until: Date.now() + keptFor });
  }

  forget(request: TextRequest): void {
    this.kept.delete(textOf(request));
  }

  /** For all that is sent, also from the queue. */
  forgetUndoneBy(newer: TextRequest): void {
    if (addsRecord(newer)) return;
    for (const [text, { request }] of this.kept) {
      const mayUndo = tableOf(request.url) === tableOf(newer.url) && (deletes(newer) || !addsRecord(request));
      if (mayUndo && text !== textOf(newer)) this.kept.delete(text);
    }
  }
}

/** What a live-only action does isn't declared. */
const mayAdd = (request: TextRequest) =>
  addsRecord(request) || (changeKindOf(request) === 'action' && !request.subject);

const deletes = ({ method, url }: TextRequest) =>
  method === 'DELETE' || /^(delete|remove)/.test(targetOf(url));

const textOf = ({ url, body }: TextRequest) => `${url} ${body}`;
