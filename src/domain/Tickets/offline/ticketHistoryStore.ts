/*
 * Loads, adds and removes the entries of a ticket's time line, on the server or on the phone.
 * `load` and `add` first let `TicketStore` locate the ticket, since the ids found decide where its
 * entries are. Loading joins the server's entries and photos with the waiting rows. Writing tries
 * the server when it can and otherwise leaves rows for the sync; both writes report through a
 * `LiveResult`.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { dataOrThrow, resultOf, type LiveResult } from '@/common/Requests/saveResult';
import { NetworkService } from '@/common/Utils/networkService';
import type { GalleryImage } from '@/domain/Images/galleryImage';
import { CreateOrKeep } from '@/domain/Sync/createOrKeep';
import { TimeLineReader } from '@/domain/Tasks/timeLine/timeLineReader';
import { asShownEntry, newHistoryEntry, type EntryContent, type ShownTicketHistory } from '../ticketHistory';
import { TicketHistoryService } from '../ticketHistoryService';
import { TicketImageService } from '../ticketImageService';
import { TicketOfflineDBService, type TicketRef } from './ticketOfflineDBService';
import { TicketStore } from './ticketStore';
import { TicketWrites } from './ticketWrites';

/** `images` is on the entries of photos only. */
export type TimeLineEntry = ShownTicketHistory & { images?: GalleryImage[] };

/** Reads and writes a ticket's time line wherever its entries live, so that no screen has to choose. */
@Injectable({ providedIn: 'root' })
export class TicketHistoryStore {
  private readonly tickets = inject(TicketStore);
  private readonly entries = inject(TicketHistoryService);
  private readonly imageRows = inject(TicketImageService);
  private readonly timeLines = inject(TimeLineReader);
  private readonly writes = inject(TicketWrites);
  private readonly offline = inject(TicketOfflineDBService);
  private readonly creation = inject(CreateOrKeep);
  private readonly network = inject(NetworkService);
  private readonly user = inject(SignedInUser);

  /** The server's entries and those that wait, as `TimeLineReader` reads them. */
  async load(ticket: TicketRef, showFirst?: (entries: TimeLineEntry[]) => void): Promise<TimeLineEntry[]> {
    const ids = await this.tickets.locate(ticket);
    return this.timeLines.read(
      ids,
      {
        images: 'Tickets',
        // The server's part is asked for by server id, the waiting part by an owner that may have
        // just a local id.
        stored: (id) => this.stored(id),
        waiting: (owner) => this.offline.getHistory(owner),
      },
      showFirst,
    );
  }

  /** Gives the entry as it is shown, with its `id` or its `localHistoryId`. Safe to repeat after a failure. */
  add(ticket: TicketRef, content: EntryContent): Promise<LiveResult<ShownTicketHistory>> {
    return resultOf(async () => {
      const author = this.user.record;
      const ids = await this.tickets.locate(ticket);
      const entry = newHistoryEntry(ids, author, content);
      // `requestKey` is stored with the row, so that the sync can repeat a request whose reply was
      // lost under the same key instead of making a second entry.
      const keep = async (requestKey?: string): Promise<ShownTicketHistory> => ({
        ...asShownEntry(entry, author),
        // Until the sync has found out better.
        ...(entry.comment && { commentLang: 'en', commentEn: entry.comment }),
        localHistoryId: await this.offline.saveHistory(entry, { requestKey }),
      });
      // A ticket with a local id gets its entry on the phone without a try at the server. There is
      // no key to pass on, as no request was made.
      if (ids.localId) return keep();
      return this.creation.run({
        table: 'Tickets/TicketHistory',
        content: { ticketId: ids.id, ...content },
        // `dataOrThrow` turns a failed result into an exception, which leaves it to `CreateOrKeep`
        // whether to call `keep` or to fail.
        send: async (key) => asShownEntry(dataOrThrow(await this.writes.createEntry(entry, { key })), author),
        keep,
      });
    });
  }

  remove({
    id,
    localHistoryId,
  }: Pick<ShownTicketHistory, 'id' | 'localHistoryId'>): Promise<LiveResult<void>> {
    return resultOf(async () => {
      // An entry that still waits is dropped from the phone, and no deletion is marked for the
      // server.
      if (localHistoryId) return this.offline.deleteHistory(localHistoryId);
      if (!id) throw new Error('The entry has no id');
      if (!this.network.isOfflineApp()) {
        const result = await this.entries.liveOnly.remove(id);
        if (result.outcome === 'saved') return;
        // The signal is asked for again, because it may have gone during the call. A failure with
        // a signal goes to the caller; one without falls through to the mark on the phone.
        if (!this.network.isOfflineApp()) throw result.failure;
      }
      await this.offline.deleteExistingHistoryOffline(id);
    });
  }

  private async stored(ticketId: string) {
    // If either read fails, both count as failed, so entries are never given without their photos.
    const [entries, images] = await Promise.all([
      this.entries.getTicketHistory({ ticketId }),
      this.imageRows.getImagesForTicket({ ticketId }),
    ]);
    return { entries, images };
  }
}
