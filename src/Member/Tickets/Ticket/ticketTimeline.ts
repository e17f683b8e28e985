import { computed, inject, Injectable } from '@angular/core';
import { readMoment } from '@/common/Time/dateLibrary';
import { BrowserService } from '@/common/Utils/browserService';
import { LoggerService } from '@/common/Utils/loggerService';
import { NetworkService } from '@/common/Utils/networkService';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import type { GalleryImage } from '@/domain/Images/galleryImage';
import { ImageService } from '@/domain/Images/imageService';
import { isImageEntry, type ShownTicketHistory } from '@/domain/Tickets/ticketHistory';
import { TicketHistoryService } from '@/domain/Tickets/ticketHistoryService';
import { TicketImageService } from '@/domain/Tickets/ticketImageService';
import { TicketOfflineDBService } from '@/domain/Tickets/ticketOfflineDBService';
import { ListTranslations } from '@/domain/Translation/listTranslations';
import { OpenTicket } from './openTicket';

export type TimelineEntry = ShownTicketHistory & { images?: GalleryImage[] };

const isNote = ({ type }: TimelineEntry) => type === 'comment';

/** Entries are dated to the second; of two in one second, the later in the list is the newer. */
function newestFirst(entries: TimelineEntry[]): TimelineEntry[] {
  const timed = entries.map((entry) => ({ entry, time: readMoment(entry.date).getTime() }));
  return timed.reverse().sort((a, b) => b.time - a.time).map(({ entry }) => entry);
}

/** The entries of the ticket on show, from the server and from the phone, as its three tabs list them. */
@Injectable()
export class TicketTimeline {
  private readonly open = inject(OpenTicket);
  private readonly service = inject(TicketHistoryService);
  private readonly store = inject(TicketOfflineDBService);
  private readonly imageRows = inject(TicketImageService);
  private readonly imageData = inject(ImageService);
  private readonly translations = inject(ListTranslations);
  private readonly browser = inject(BrowserService);
  private readonly network = inject(NetworkService);
  private readonly logger = inject(LoggerService);

  readonly entries = new PageLoad(() => this.readEntries());
  /** Those of the server's entries. A load of its own, since only one tab has to wait for them. */
  readonly photos = new PageLoad(() => this.readPhotos());

  private readonly all = computed(() => this.entries.value() ?? []);
  readonly history = computed(() => this.all().filter((entry) => !isNote(entry) && !isImageEntry(entry)));
  readonly notes = computed(() => this.all().filter(isNote));
  readonly images = computed(() => {
    const photos = this.photos.value() ?? [];
    const photosOf = (id?: string) => photos.filter(({ historyId }) => !!id && String(historyId) === String(id));
    return this.all()
      .filter(isImageEntry)
      .map((entry) => ({ ...entry, images: [...photosOf(entry.id), ...(entry.images ?? [])] }));
  });

  constructor() {
    this.open.afterSync(({ hasLeftPhone }) => {
      const hasUnsent = this.all().some((entry) => entry.localHistoryId || entry.images?.length);
      if (hasLeftPhone || hasUnsent || this.entries.state() === 'failed') void this.reload();
    });
  }

  async reload(): Promise<void> {
    await Promise.all([this.entries.reload(), this.photos.reload()]);
  }

  /** Shows an entry that has just been stored. */
  addEntry(entry: TimelineEntry): void {
    if (isNote(entry)) this.translate([entry]);
    this.change((entries) => [entry, ...entries]);
  }

  removeEntry({ id, localHistoryId }: TimelineEntry): void {
    const isSame = (entry: TimelineEntry) => (id ? entry.id === id : entry.localHistoryId === localHistoryId);
    this.change((entries) => entries.filter((entry) => !isSame(entry)));
  }

  /** An answer that is still under way may be from before the change. */
  private change(edit: (entries: TimelineEntry[]) => TimelineEntry[]): void {
    const entries = this.entries.value();
    if (entries) this.entries.value.set(edit(entries));
    if (!entries || this.entries.busy()) void this.entries.reload();
  }

  private async readEntries(): Promise<TimelineEntry[]> {
    const { id, localId } = this.open.ticket();
    // Online too: an upload may have failed, or still be under way.
    const local = this.browser.isMobileApp()
      ? await this.store.getHistory(id ? { ticketId: id } : { localTicketId: localId }).catch(() => [])
      : [];
    const stored = id ? await this.readStored(id, local) : [];
    const entries = newestFirst([...stored, ...local]);
    this.translate(entries.filter(isNote));
    return entries;
  }

  private readStored(ticketId: string, local: unknown[]): Promise<TimelineEntry[]> {
    return this.service.getTicketHistory({ ticketId }).catch((failure: unknown) => {
      // What was written on the phone shows even if the rest was never cached.
      if (local.length && this.network.isOfflineApp()) return [];
      throw failure;
    });
  }

  /** The language of a note on the phone is found out when it is sent. */
  private translate(notes: TimelineEntry[]): void {
    const [unsent, sent] = [notes.filter(({ id }) => !id), notes.filter(({ id }) => id)];
    for (const note of unsent) note.commentLang ??= 'en';
    this.translations.translate('ticketNotes', sent);
  }

  private async readPhotos(): Promise<GalleryImage[]> {
    const { id } = this.open.ticket();
    if (!id) return [];
    const rows = await this.imageRows.getImagesForTicket({ ticketId: id });
    return this.imageData.getImageData(id, rows, 'Tickets').catch((error: unknown) => {
      this.logger.error('Error: Failed to get image data', error);
      return [];
    });
  }
}
