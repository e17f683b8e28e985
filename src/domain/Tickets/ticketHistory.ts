import type { SessionUser } from '@/wiring/sessionUser';
import type { Flag, TicketStatus } from './ticket';

export type TicketHistoryType =
  | 'created'
  | 'comment'
  | 're-opened'
  | 'completed'
  | 'skipped'
  | 'image added'
  | 'images added'
  | 'emailed'
  /** Older entries only. */
  | 'image';

/** An entry of a ticket's time line, as it is sent and as it waits on the phone. */
export interface TicketHistory {
  id?: string;
  /** Null while its ticket exists only on the phone. */
  ticketId: string | null;
  userId: string;
  /** Null on the entries that the app makes by itself. */
  userAccessId: string | null;
  type: TicketHistoryType;
  comment: string | null;
  /** Both in Unix seconds. */
  date: number;
  scheduledDate?: number | null;
  startTime?: string | null;
  endTime?: string | null;
  anyTime?: Flag;
  commentLang?: string | null;
  commentEn?: string | null;
  /** Not sent: its ticket's row on the phone. */
  localTicketId?: number;
}

export const ticketHistoryFields = [
  'id',
  'ticketId',
  'userId',
  'userAccessId',
  'type',
  'comment',
  'date',
  'scheduledDate',
  'startTime',
  'endTime',
  'anyTime',
  'commentLang',
  'commentEn',
] as const;

/** An entry as it is read and shown, with its dates as texts. */
export interface ShownTicketHistory extends Omit<TicketHistory, 'date' | 'scheduledDate'> {
  date: string;
  scheduledDate?: string | null;
  creator?: string | null;
  /** Its row on the phone, while it waits there. */
  localHistoryId?: number;
  /** On an "emailed" entry: the ticket's e-mail, or the day sheet's that listed the ticket. */
  emailId?: string | null;
  statusType?: string | null;
  daySheetEmailId?: string | null;
  daySheetStatusType?: string | null;
}

type Author = Pick<SessionUser, 'userid' | 'userAccessId' | 'firstName' | 'lastName'>;

export const unixSeconds = (moment: Date) => Math.floor(moment.getTime() / 1000);

export const isoText = (seconds: number) => new Date(seconds * 1000).toISOString();

const statusEntryTypes = { Open: 're-opened', Completed: 'completed', Skipped: 'skipped' } as const;

/** The kind of entry that records a change to this status. */
export function getType(status: TicketStatus): TicketHistoryType {
  return statusEntryTypes[status];
}

/** What an entry says; its ticket, author and time are added to it. */
export type EntryContent = Pick<TicketHistory, 'type'> & Partial<TicketHistory>;

export function newHistoryEntry(
  ticket: { id?: string | null; localId?: number },
  author: Author,
  content: EntryContent,
  now = new Date(),
): TicketHistory {
  const { type, ...details } = content;
  return {
    ticketId: ticket.id ?? null,
    userId: author.userid,
    userAccessId: author.userAccessId,
    type,
    comment: null,
    date: unixSeconds(now),
    ...details,
    ...(ticket.localId ? { localTicketId: ticket.localId } : {}),
  };
}

/** An entry of this user's as the server will answer it. */
export function asShownEntry(entry: TicketHistory, author: Author): ShownTicketHistory {
  return {
    ...entry,
    date: isoText(entry.date),
    scheduledDate: entry.scheduledDate ? isoText(entry.scheduledDate) : null,
    creator: `${author.firstName} ${author.lastName}`,
  };
}

export const isImageEntry = ({ type }: Pick<TicketHistory, 'type'>) => type.startsWith('image');
