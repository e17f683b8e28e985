import { inject, Injectable } from '@angular/core';
import { api } from '@/wiring/settings';
import { TranslationService } from './translationService';

/** Changes made without a connection whose text nobody could translate then. */
const typedOffline = [
  { address: `${api}/Janitorial/InspectionInspect/`, rest: /^[1-9]/, field: 'name' },
  { address: `${api}/Janitorial/InspectionInspectToItem/saveComment`, rest: /^$/, field: 'comment' },
  { address: `${api}/Janitorial/ChecklistAreasToChecklist/`, rest: /^[1-9]/, field: 'notes' },
];

/**
 * A text that takes this long, which is less than a save waits for its translation, shows a service in trouble. The
 * queue then goes on without it for a while.
 */
const patience = 3_000;
const pauseAfterTrouble = 60_000;

/** Completes queued changes before they go out. */
@Injectable({ providedIn: 'root' })
export class ReplayPreparations {
  private readonly translations = inject(TranslationService);
  private askAgainAt = 0;

  /** The body with the language and the English copy of its text; any other body as it is. */
  async prepare(url: string, body: string): Promise<string> {
    const typed = typedOffline.find(
      ({ address, rest }) => url.startsWith(address) && rest.test(url.slice(address.length)),
    );
    if (!typed) return body;
    const record = JSON.parse(body) as Record<string, unknown>;
    // A save may change other fields only.
    if (record[typed.field] === undefined) return body;
    return JSON.stringify(await this.translated(record, typed.field));
  }

  private async translated(record: Record<string, unknown>, field: string): Promise<object> {
    const started = Date.now();
    if (started < this.askAgainAt)
      return { ...record, [`${field}Lang`]: 'en', [`${field}En`]: record[field] };
    await this.translations.addTranslations(record, { [field]: undefined });
    if (Date.now() - started >= patience) this.askAgainAt = Date.now() + pauseAfterTrouble;
    return record;
  }
}
