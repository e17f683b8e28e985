/*
 * Reads and saves the entries of an inspection's time line, and works changes to that table into
 * the cached time lines. Saving goes through saveHistory, which logs a failure and still returns
 * it as a result, while addCreatedEntry turns that failure into an exception. Both the cached and
 * the returned entries get the shape of a server's answer from asShownEntry.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { Resource } from '@/common/Requests/resource';
import type { SaveResult } from '@/common/Requests/saveResult';
import { timeLineWithChange } from '@/domain/Tasks/timeLine/timeLineWithChange';
import { CachedLists } from '@/offline/cachedLists';
import type { Inspection, InspectionHistory } from './inspection';
import { asShownEntry, newInspectionEntry, type InspectionEntry } from './inspectionEntry';

@Injectable({ providedIn: 'root' })
export class InspectionHistoryService extends Resource<InspectionHistory> {
  private readonly user = inject(SignedInUser);

  /**
   * Field initialisers run once super has returned, so those below can already use the inherited
   * address and readers.
   */
  constructor() {
    super('Janitorial/InspectionHistory', [
      'id',
      'inspectionId',
      'userId',
      'userAccessId',
      'historyType',
      'comment',
      'date',
      'scheduledDate',
    ]);
  }

  readonly getHistoryByInspectionId = inject(CachedLists).follow(
    this.read<{ inspectionId: string }, InspectionEntry[]>('getHistoryByInspectionId'),
    {
      tables: [this.address],
      // The fields of a change are an entry as it was sent, without the author's name, so
      // asShownEntry adds it from the signed-in user.
      apply: (entries, change, { inspectionId }) =>
        timeLineWithChange(entries, change, { inspectionId }, (fields) =>
          asShownEntry(fields as unknown as InspectionHistory, this.user.record),
        ),
    },
  );
  /** Null for an entry that is gone. */
  readonly getHistoryEntryForSync = this.record<{ historyId: string }, InspectionEntry>(
    'getHistoryEntryForSync',
  );
  /** Gives the "created" entry the scheduled date that its inspection has now. */
  readonly updateCreatedEntry = this.write<{ inspectionId: string }>('updateCreatedEntry', ['inspectionId']);

  /**
   * A failed save doesn't throw here, so callers have to look at the outcome.
   */
  async saveHistory(entry: InspectionHistory): Promise<SaveResult<InspectionHistory>> {
    const result = await this.create(entry);
    if (result.outcome === 'failed') console.error('Error saving InspectionHistory', result.failure);
    return result;
  }

  /** For an inspection that was just made. No screen calls it. */
  async addCreatedEntry(
    { id, scheduledDate }: Pick<Inspection, 'id' | 'scheduledDate'>,
    date = new Date(),
  ): Promise<InspectionEntry> {
    const author = this.user.record;
    const entry = newInspectionEntry(id, author, { historyType: 'created', date, scheduledDate });
    const result = await this.saveHistory(entry);
    if (result.outcome === 'failed') throw result.failure;
    // Built from what was sent, not from the reply, so it carries no id.
    return asShownEntry(entry, author);
  }
}
