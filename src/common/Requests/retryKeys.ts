import { Injectable } from '@angular/core';
import { changeKindOf, tableOf, targetOf } from './changeKind';
import { newRequestKey } from './requestKey';
import { addsRecord } from './subject';
import type { TextRequest } from './textRequests';

/** Later than this the same request is meant as a new one, such as tomorrow's check-in. */
const keptFor = 600_000;

type Effect = 'adds' | 'deletes' | 'sets';

/** What may undo an unclear change, by its effect. */
const undoneBy: Record<Effect, readonly Effect[]> = {
  adds: ['deletes'],
  deletes: ['adds', 'sets'],
  sets: ['deletes', 'sets'],
};

/**
 * Whoever taps "Add" or "Delete" again after an unclear ending means the same change, which the server may have already.
 * So it is repeated under the same key, until a newer change may have undone it.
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
    // What a live-only action does isn't declared: it may add something under any name.
    const mayAdd = changeKindOf(request) === 'action' && !request.subject;
    if (effectOf(request) === 'sets' && !mayAdd) return;
    this.kept.set(textOf(request), { key, request, until: Date.now() + keptFor });
  }

  forget(request: TextRequest): void {
    this.kept.delete(textOf(request));
  }

  /** For all that is sent, also from the queue. */
  forgetUndoneBy(newer: TextRequest): void {
    for (const [text, { request }] of this.kept) {
      const mayUndo =
        tableOf(request.url) === tableOf(newer.url) && undoneBy[effectOf(request)].includes(effectOf(newer));
      if (mayUndo && text !== textOf(newer)) this.kept.delete(text);
    }
  }
}

function effectOf(request: TextRequest): Effect {
  if (request.method === 'DELETE' || /^(delete|remove)/.test(targetOf(request.url))) return 'deletes';
  return addsRecord(request) ? 'adds' : 'sets';
}

const textOf = ({ url, body }: TextRequest) => `${url} ${body}`;
