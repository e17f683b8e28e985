import { sameText } from '@/common/Utils/sameText';
import type { ImageRow } from '@/domain/Images/galleryImage';
import type { ShownTicketHistory } from '../ticketHistory';
import type { WaitingHistory } from './ticketOfflineDBService';

export interface EntryWithPhotos {
  entry: ShownTicketHistory;
  photos: ImageRow[];
}

export interface StoredHistory {
  entries: ShownTicketHistory[];
  images: ImageRow[];
}

/** What the server has and what waits on the phone, each entry and photo once, newest first. */
export function timeLineOf(stored: StoredHistory, waiting: WaitingHistory): EntryWithPhotos[] {
  const sent = waiting.entries.filter(({ localHistoryId }) => waiting.sent.has(localHistoryId));
  const images = stored.images.filter(({ id }) => !waiting.deletedImages.has(String(id)));

  const fromServer = stored.entries
    .filter((entry) => !waiting.deletedEntries.has(entry.id) && !sent.some((own) => isSameEntry(own, entry)))
    .map((entry) => {
      const belongs = ({ ticketHistoryId }: ImageRow) => sameText(ticketHistoryId, entry.id);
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
  return [...fromServer, ...fromPhone].reverse().sort((a, b) => timeOf(b.entry) - timeOf(a.entry));
}

const timeOf = ({ date }: ShownTicketHistory) => Date.parse(date);

/** After a lost reply the server has the entry, while its row still waits to hear so. */
function isSameEntry(a: ShownTicketHistory, b: ShownTicketHistory): boolean {
  return (
    timeOf(a) === timeOf(b) &&
    a.type === b.type &&
    sameText(a.userAccessId, b.userAccessId) &&
    sameText(a.comment, b.comment)
  );
}
