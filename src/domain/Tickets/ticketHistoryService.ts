/*
 * Reads and writes the entries of a ticket's time line. The list read is followed by the offline
 * cache: a write to this table is applied to the cached entries of the ticket that the list was
 * read for.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { Resource } from '@/common/Requests/resource';
import { anyRecord } from '@/common/Requests/subject';
import { timeLineWithChange } from '@/domain/Tasks/timeLine/timeLineWithChange';
import { CachedLists } from '@/offline/cachedLists';
import {
  asShownEntry,
  ticketHistoryFields,
  type ShownTicketHistory,
  type TicketHistory,
} from './ticketHistory';

@Injectable({ providedIn: 'root' })
export class TicketHistoryService extends Resource<TicketHistory> {
  private readonly user = inject(SignedInUser);

  constructor() {
    super('Tickets/TicketHistory', ticketHistoryFields);
  }

  readonly getTicketHistory = inject(CachedLists).follow(
    this.read<{ ticketId: string }, ShownTicketHistory[]>('getTicketHistory'),
    {
      tables: [this.address],
      // A written entry holds Unix seconds while the list holds texts, so it is converted first:
      // 1900000000 becomes 2030-03-17T17:46:40.000Z. The signed-in user is named as its creator.
      apply: (entries, change, { ticketId }) =>
        timeLineWithChange(entries, change, { ticketId }, (fields) =>
          asShownEntry(fields as unknown as TicketHistory, this.user.record),
        ),
    },
  );
  /** Null for an entry that is gone. */
  readonly getHistoryEntryForSync = this.record<{ historyId: string }, ShownTicketHistory>(
    'getHistoryEntryForSync',
  );
  readonly updateCreatedEntry = this.write<object>('updateCreatedEntry', anyRecord);
}
