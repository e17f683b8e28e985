import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { dataOrThrow, resultOf, type LiveResult } from '@/common/Requests/saveResult';
import { BrowserService } from '@/common/Utils/browserService';
import { NetworkService } from '@/common/Utils/networkService';
import type { GalleryImage, ImageRow } from '@/domain/Images/galleryImage';
import { ImageService } from '@/domain/Images/imageService';
import { CreateOrKeep } from '@/domain/Sync/createOrKeep';
import {
  asShownEntry,
  isImageEntry,
  newHistoryEntry,
  type ShownTicketHistory,
  type TicketHistory,
} from '../ticketHistory';
import { TicketHistoryService } from '../ticketHistoryService';
import { TicketImageService } from '../ticketImageService';
import { TicketOfflineDBService, type TicketRef, type WaitingHistory } from './ticketOfflineDBService';
import { TicketStore } from './ticketStore';
import { TicketWrites } from './ticketWrites';
import { timeLineOf, type StoredHistory } from './timeLine';

/** `images` is on the entries of photos only. */
export type TimeLineEntry = ShownTicketHistory & { images?: GalleryImage[] };

const nothingWaits: WaitingHistory = {
  entries: [],
  sent: new Set(),
  images: [],
  deletedEntries: new Set(),
  deletedImages: new Set(),
};

/** Reads and writes a ticket's time line wherever its entries live, so that no screen has to choose. */
@Injectable({ providedIn: 'root' })
export class TicketHistoryStore {
  private readonly tickets = inject(TicketStore);
  private readonly entries = inject(TicketHistoryService);
  private readonly imageRows = inject(TicketImageService);
  private readonly images = inject(ImageService);
  private readonly writes = inject(TicketWrites);
  private readonly offline = inject(TicketOfflineDBService);
  private readonly creation = inject(CreateOrKeep);
  private readonly network = inject(NetworkService);
  private readonly browser = inject(BrowserService);
  private readonly user = inject(SignedInUser);

  /** The server's entries and those that wait, newest first, with their photos. Throws when a read fails. */
  async load(ticket: TicketRef): Promise<TimeLineEntry[]> {
    const ids = await this.tickets.locate(ticket);
    // The phone first: an entry that is uploaded between the two reads is then in both, not in neither.
    const waiting = await this.waiting(ids);
    const stored = ids.id ? await this.stored(ids.id) : { entries: [], images: [] };
    return Promise.all(
      timeLineOf(stored, waiting).map(async ({ entry, photos }) =>
        isImageEntry(entry) ? { ...entry, images: await this.read(ids.id, photos) } : entry,
      ),
    );
  }

  /** Gives the entry as it is shown, with its `id` or its `localHistoryId`. Safe to repeat after a failure. */
  add(
    ticket: TicketRef,
    content: Pick<TicketHistory, 'type'> & Partial<TicketHistory>,
  ): Promise<LiveResult<ShownTicketHistory>> {
    return resultOf(async () => {
      const author = this.user.record;
      const ids = await this.tickets.locate(ticket);
      const entry = newHistoryEntry(ids, author, content);
      const keep = async (requestKey?: string): Promise<ShownTicketHistory> => ({
        ...asShownEntry(entry, author),
        // Until the sync has found out better.
        ...(entry.comment && { commentLang: 'en', commentEn: entry.comment }),
        localHistoryId: await this.offline.saveHistory(entry, { requestKey }),
      });
      if (ids.localId) return keep();
      return this.creation.run({
        table: 'Tickets/TicketHistory',
        content: { ticketId: ids.id, ...content },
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
      if (localHistoryId) return this.offline.deleteHistory(localHistoryId);
      if (!id) throw new Error('The entry has no id');
      if (!this.network.isOfflineApp()) {
        const result = await this.entries.liveOnly.remove(id);
        if (result.outcome === 'saved') return;
        if (!this.network.isOfflineApp()) throw result.failure;
      }
      await this.offline.deleteExistingHistoryOffline(id);
    });
  }

  /** Without its database the app works as the web site does. */
  private async waiting(ids: TicketRef): Promise<WaitingHistory> {
    if (!this.browser.isMobileApp()) return nothingWaits;
    const waiting = this.offline.getHistory(ids);
    return ids.localId ? waiting : waiting.catch(() => nothingWaits);
  }

  private async stored(ticketId: string): Promise<StoredHistory> {
    const [entries, images] = await Promise.all([
      this.entries.getTicketHistory({ ticketId }),
      this.imageRows.getImagesForTicket({ ticketId }),
    ]);
    return { entries, images };
  }

  /** In the order of their rows. */
  private async read(ticketId: string | undefined, photos: ImageRow[]): Promise<GalleryImage[]> {
    const images = await this.images
      .getImageData(ticketId ?? '', photos, 'Tickets')
      .catch((error: unknown) => {
        console.warn('Error: Failed to get image data', error);
        return [];
      });
    const place = ({ imageName }: GalleryImage) => photos.findIndex(({ name }) => name === imageName);
    return images.sort((a, b) => place(a) - place(b));
  }
}
