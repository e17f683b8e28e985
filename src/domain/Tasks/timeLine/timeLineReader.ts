import { inject, Injectable } from '@angular/core';
import { BrowserService } from '@/common/Utils/browserService';
import type { GalleryImage, ImageRow, RecordImageType } from '@/domain/Images/galleryImage';
import { ImageService } from '@/domain/Images/imageService';
import { timeLineOf, type ShownEntry, type StoredHistory, type WaitingHistory } from './timeLine';

/** Where the entries of one kind of record are read. */
export interface TimeLineSource<Entry> {
  images: Extract<RecordImageType, 'Tickets' | 'Inspections'>;
  stored(id: string): Promise<StoredHistory<Entry>>;
  waiting(ids: TimeLineOwner): Promise<WaitingHistory<Entry>>;
}

/** `localId` only while the record itself waits on the phone. */
export interface TimeLineOwner {
  id?: string;
  localId?: number;
}

const nothingWaits = {
  entries: [],
  sent: new Set<number>(),
  images: [],
  deletedEntries: new Set<string>(),
  deletedImages: new Set<string>(),
};

/** Reads the time line of a ticket or an inspection, from the server and from the phone. */
@Injectable({ providedIn: 'root' })
export class TimeLineReader {
  private readonly images = inject(ImageService);
  private readonly browser = inject(BrowserService);

  /** Newest first, with `images` on the entries of photos only. Throws when a read fails. */
  async read<Entry extends ShownEntry>(
    ids: TimeLineOwner,
    source: TimeLineSource<Entry>,
  ): Promise<(Entry & { images?: GalleryImage[] })[]> {
    // The phone first: an entry that is uploaded between the two reads is then in both, not in neither.
    const waiting = await this.waiting(ids, source);
    const stored = ids.id ? await source.stored(ids.id) : { entries: [], images: [] };
    return Promise.all(
      timeLineOf(stored, waiting).map(async ({ entry, photos }) =>
        (entry.type ?? entry.historyType)?.startsWith('image')
          ? { ...entry, images: await this.readPhotos(ids.id, photos, source.images) }
          : entry,
      ),
    );
  }

  /** Without its database the app works as the web site does. */
  private async waiting<Entry>(ids: TimeLineOwner, source: TimeLineSource<Entry>) {
    if (!this.browser.isMobileApp()) return nothingWaits;
    const waiting = source.waiting(ids);
    return ids.localId ? waiting : waiting.catch(() => nothingWaits);
  }

  /** In the order of their rows. */
  private async readPhotos(
    id: string | undefined,
    photos: ImageRow[],
    type: RecordImageType,
  ): Promise<GalleryImage[]> {
    const images = await this.images.getImageData(id ?? '', photos, type).catch((error: unknown) => {
      console.warn('Error: Failed to get image data', error);
      return [];
    });
    const place = ({ imageName }: GalleryImage) => photos.findIndex(({ name }) => name === imageName);
    return images.sort((a, b) => place(a) - place(b));
  }
}
