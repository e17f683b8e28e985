import { timeOf } from '@/common/Time/dateLibrary';
import { sameText } from '@/common/Utils/sameText';
import { historyIdOf, type ImageRow } from '@/domain/Images/galleryImage';

/** What the shown entries of tickets and inspections have in common. */
export interface ShownEntry {
  id?: string;
  /** The same in both, under the name that each has on the server. */
  type?: string;
  historyType?: string;
  date: string;
  userAccessId: string | null;
  comment: string | null;
  /** Its row on the phone, while it waits there. */
  localHistoryId?: number;
}

export interface StoredHistory<Entry> {
  entries: Entry[];
  images: ImageRow[];
}

/** What of a time line waits on the phone. */
export interface WaitingHistory<Entry> {
  entries: (Entry & { localHistoryId: number })[];
  /** The entries among them that the server may have too, by their local ids. */
  sent: Set<number>;
  /** Of any record. Those with the id of an entry belong to one that the server has. */
  images: ImageRow[];
  deletedEntries: Set<string | null | undefined>;
  deletedImages: Set<string | null | undefined>;
}

/** What the server has and what waits on the phone, each entry and photo once, newest first. */
export function timeLineOf<Entry extends ShownEntry>(
  stored: StoredHistory<Entry>,
  waiting: WaitingHistory<Entry>,
): { entry: Entry; photos: ImageRow[] }[] {
  const sent = waiting.entries.filter(({ localHistoryId }) => waiting.sent.has(localHistoryId));
  const images = stored.images.filter(({ id }) => !waiting.deletedImages.has(String(id)));

  const fromServer = stored.entries
    .filter((entry) => !waiting.deletedEntries.has(entry.id) && !sent.some((own) => isSameEntry(own, entry)))
    .map((entry) => {
      const belongs = (image: ImageRow) => sameText(historyIdOf(image), entry.id);
      const unsent = waiting.images.filter(belongs);
      const isUploaded = (image: ImageRow) =>
        belongs(image) && !unsent.some(({ name }) => name === image.name);
      return { entry, photos: [...images.filter(isUploaded), ...unsent] };
    });
  const fromPhone = waiting.entries.map((entry) => ({
    entry,
    photos: waiting.images.filter(({ localHistoryId }) => localHistoryId === entry.localHistoryId),
  }));
  // Reversed first, so that of two entries made in one second the later one leads.
  return [...fromServer, ...fromPhone].reverse().sort((a, b) => secondOf(b.entry) - secondOf(a.entry));
}

/** In seconds, which is all that a row on the phone keeps. */
const secondOf = ({ date }: ShownEntry) => Math.floor(timeOf(date) / 1000);

/** After a lost reply the server has the entry, while its row still waits to hear so. */
function isSameEntry(a: ShownEntry, b: ShownEntry): boolean {
  return (
    secondOf(a) === secondOf(b) &&
    (a.type ?? a.historyType) === (b.type ?? b.historyType) &&
    sameText(a.userAccessId, b.userAccessId) &&
    sameText(a.comment, b.comment)
  );
}
