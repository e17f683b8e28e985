import type { GalleryImage } from '@/domain/Images/galleryImage';
import { getType } from '@/domain/Tickets/ticketHistory';
import type { TaskStatus } from '@/domain/Tasks/task';
import type { SessionUser } from '@/wiring/sessionUser';
import type { InspectionHistory } from './inspection';

/** An entry of an inspection's time line as it is read and shown. */
export interface InspectionEntry extends Omit<InspectionHistory, 'date' | 'userAccessId' | 'scheduledDate'> {
  /** Null on an entry that the server has made by itself. */
  userAccessId: string | null;
  date: string;
  scheduledDate?: string | null;
  /** Of the "created" entry of an inspection that was made from a template. */
  startTime?: string | null;
  endTime?: string | null;
  anyTime?: string | number | null;
  /** On an "emailed" entry. */
  emailId?: string | null;
  statusType?: string | null;
  /** Its row on the phone, while it waits there. */
  localHistoryId?: number;
  /** On the entries of photos only. */
  images?: GalleryImage[];
}

export type InspectionEntryContent = Pick<InspectionHistory, 'historyType'> &
  Partial<Pick<InspectionHistory, 'comment' | 'date' | 'scheduledDate'>>;

type Author = Pick<SessionUser, 'userid' | 'userAccessId' | 'firstName' | 'lastName'>;

export function newInspectionEntry(
  inspectionId: string,
  author: Author,
  content: InspectionEntryContent,
  now = new Date(),
): InspectionHistory {
  return {
    inspectionId,
    userId: author.userid,
    userAccessId: author.userAccessId,
    comment: null,
    date: now,
    scheduledDate: null,
    ...content,
  };
}

/** An entry of this user's as the server will answer it. */
export function asShownEntry(entry: InspectionHistory, author: Author): InspectionEntry {
  return {
    ...entry,
    date: new Date(entry.date).toISOString(),
    creator: `${author.firstName} ${author.lastName}`,
  };
}

/** The kind of entry that records a change to this status. */
export const entryTypeOf = (status: TaskStatus): string => getType(status);
