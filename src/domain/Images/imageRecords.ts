import type { Id } from '@/common/Requests/resource';
import type { LocalImage } from '@/domain/Sync/offlineEntityStore';
import { newHistoryEntry } from '@/domain/Tickets/ticketHistory';
import type { SessionUser } from '@/wiring/sessionUser';
import type { ImageRow } from './galleryImage';

/** A record by its server id, its local id, or both. */
export interface ImageOwner {
  id?: Id | null;
  localId?: number | null;
}

/** How the photos of one kind of record are written down. */
export interface ImageRecords {
  /** The entry that the photos of one save hang on. Without it they hang on the record itself. */
  historyEntry?(owner: ImageOwner, user: SessionUser, photoCount: number, now: Date): object;
  serverRow(name: string, parentId: Id): ImageRow;
  /** `parent` is the entry on the phone, else the record. */
  localRow(name: string, parent: ImageOwner): LocalImage;
}

const entryType = (photoCount: number) => (photoCount > 1 ? 'images added' : 'image added');
const underLocalEntry = (name: string, { localId }: ImageOwner) => ({ name, localHistoryId: localId });

export const ticketImageRecords: ImageRecords = {
  historyEntry: ({ id, localId }, user, photoCount, now) =>
    newHistoryEntry(
      { id: id ? String(id) : null, localId: localId ?? undefined },
      user,
      { type: entryType(photoCount), scheduledDate: null },
      now,
    ),
  serverRow: (name, ticketHistoryId) => ({ name, ticketHistoryId }),
  localRow: underLocalEntry,
};

export const inspectionImageRecords: ImageRecords = {
  historyEntry: ({ id }, { userid, userAccessId }, photoCount, date) => ({
    userId: userid,
    userAccessId,
    comment: null,
    scheduledDate: null,
    inspectionId: id,
    historyType: entryType(photoCount),
    date,
  }),
  serverRow: (name, inspectionHistoryId) => ({ name, inspectionHistoryId }),
  localRow: underLocalEntry,
};

/** The photos of a rated item. */
export const inspectImageRecords: ImageRecords = {
  serverRow: (name, inspectToItemId) => ({ name, inspectToItemId }),
  localRow: (name, { id, localId }) =>
    id ? { name, inspectToItemId: String(id) } : { name, localInspectToItemId: localId },
};

export const checklistImageRecords: ImageRecords = {
  serverRow: (name, checklistAreaId) => ({ name, checklistAreaId }),
  localRow: (name, { id }) => ({ name, checklistAreaId: String(id) }),
};
