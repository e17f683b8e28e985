import { inject, Injectable } from '@angular/core';
import { BrowserService } from '@/common/Utils/browserService';
import { sameText } from '@/common/Utils/sameText';
import {
  toGalleryImage,
  type GalleryImage,
  type ImageRow,
  type RecordImageType,
} from '@/domain/Images/galleryImage';
import { StoredImages } from '@/domain/Images/storedImages';
import { timeLineOf, type ShownEntry, type StoredHistory, type WaitingHistory } from './timeLine';

/** Where the entries of one kind of record are read. */
export interface TimeLineSource<Entry> {
  images: Extract<RecordImageType, 'Tickets' | 'Inspections'>;
  stored(id: string): Promise<StoredHistory<Entry>>;
  waiting(ids: TimeLineOwner): Promise<WaitingHistory<Entry>>;
}

type WithPhotos<Entry> = Entry & { images?: GalleryImage[] };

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
  private readonly pictures = inject(StoredImages);
  private readonly browser = inject(BrowserService);

  /**
   * Newest first, with `images` on the entries of photos only. Throws when a read fails. `showFirst` gets the same
   * entries while their pictures are still under way, which takes long on a slow line. Those of `shown`, the entries as
   * read before, aren't fetched again: the web site keeps no copies.
   */
  async read<Entry extends ShownEntry>(
    ids: TimeLineOwner,
    source: TimeLineSource<Entry>,
    showFirst?: (entries: WithPhotos<Entry>[]) => void,
    shown: WithPhotos<Entry>[] = [],
  ): Promise<WithPhotos<Entry>[]> {
    // The phone first: an entry that is uploaded between the two reads is then in both, not in neither.
    const waiting = await this.waiting(ids, source);
    const stored = ids.id ? await source.stored(ids.id) : { entries: [], images: [] };
    const former = shown.flatMap((entry) => entry.images ?? []);
    const pictureOf = ({ id, name }: ImageRow) =>
      former.find(({ imageId, imageName }) => imageName === name && sameText(imageId, id))?.data ?? '';
    const entries = timeLineOf(stored, waiting).map(({ entry, photos }): WithPhotos<Entry> =>
      (entry.type ?? entry.historyType)?.startsWith('image')
        ? { ...entry, images: photos.map((row) => toGalleryImage(row, source.images, pictureOf(row))) }
        : entry,
    );
    showFirst?.(entries);
    // All at once, since one call asks a dead line for no more than three of its photos.
    const images = entries.flatMap((entry) => entry.images ?? []);
    await this.pictures.fill(images, source.images, ids.id);
    // A new list, or the pictures in it wouldn't be drawn.
    return [...entries];
  }

  /** Without its database the app works as the web site does. */
  private async waiting<Entry>(ids: TimeLineOwner, source: TimeLineSource<Entry>) {
    if (!this.browser.isMobileApp()) return nothingWaits;
    const waiting = source.waiting(ids);
    return ids.localId ? waiting : waiting.catch(() => nothingWaits);
  }
}
