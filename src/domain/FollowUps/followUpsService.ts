import { inject, Injectable } from '@angular/core';
import type { Change } from '@/common/Requests/changes';
import { recordMissing } from '@/common/Requests/requestFailure';
import { Resource, type Id } from '@/common/Requests/resource';
import { anyRecord } from '@/common/Requests/subject';
import { dateText, shownClock } from '@/common/Time/wallClock';
import { sameText } from '@/common/Utils/sameText';
import { CachedLists } from '@/offline/cachedLists';
import { rowsOf } from '../Bids/replies';
import {
  flag,
  toSchedule,
  utcMinute,
  type FollowUp,
  type FollowUpSchedule,
  type ScheduledFollowUp,
} from './followUp';
import { followUpTitles } from './followUpTitles';
import { rowsOfBidWithChange } from './rowsOfBid';
import { withoutNulls } from './withoutNulls';

/** The body of the one action that stores a reminder. The row's own save leaves `remindByEmail` out. */
export interface ReminderChange {
  /** UTC, as "YYYY/MM/DD HH:mm:ss". */
  remindDate: string;
  remindEmail: string;
  remindText: string;
  remindByText: boolean;
  remindByEmail: boolean;
  followUpId: Id;
}

/** E-mails that are scheduled to follow a proposal. The "future" reads give those due on or after `sendDate`. */
@Injectable({ providedIn: 'root' })
export class FollowUpsService extends Resource<FollowUp> {
  constructor() {
    super('Janitorial/FollowUps', [
      'id',
      'reportId',
      'followUpType',
      'selected',
      'sendDate',
      'autoSend',
      'remind',
      'remindDate',
      'remindEmail',
      'remindText',
      'remindByText',
      'useSecondaryBuilding',
    ]);
  }

  readonly getFollowUps = inject(CachedLists).follow(
    this.read<{ reportId: string }, FollowUp[]>('getFollowUps'),
    { tables: [this.address], apply: rowsWithChange },
  );
  readonly getScheduledFollowUps = this.read<{ reportId: string }, FollowUp[]>('getScheduledFollowUps');
  readonly getFutureFollowUps = this.read<{ reportId: string; sendDate: string }, FollowUp[]>(
    'getFutureFollowUps',
  );
  /** `linkId` is the customer's or prospect's id. */
  readonly getFutureFollowUpsByLinkId = this.read<{ linkId: string; sendDate: string }, FollowUp[]>(
    'getFutureFollowUpsByLinkId',
  );
  readonly getFutureSecondaryBuildingsFollowUpsByBuildingId = this.read<
    { buildingId: string; sendDate: string },
    FollowUp[]
  >('getFutureSecondaryBuildingsFollowUpsByBuildingId');
  /** `grouping` is "Overdue", "Today" or "Upcoming". */
  readonly getFollowUpsForGroup = this.read<{ userAccessId: string; grouping: string }, ScheduledFollowUp[]>(
    'getFollowUpsForGroup',
  );
  readonly setReminderInfoById = this.writeWhole<ReminderChange, { reportId: string }>(
    '/Janitorial/FollowUps/setReminderInfoById',
    ['followUpId'],
    async ({ followUpId }, options, rest) => {
      // Earlier versions have queued all of it.
      if (!rest) return {};
      const rows = rowsOf(await this.getFollowUps.liveOnly(rest.asked!, options));
      const row = rows.find(({ id }) => sameText(id, followUpId));
      if (!row) throw recordMissing();
      const { remindDate, remindEmail, remindText, remindByText, remindByEmail } = toSchedule(row);
      return {
        remindDate: remindDate ? utcMinute(remindDate) : '',
        remindEmail,
        remindText,
        remindByText,
        remindByEmail,
      };
    },
  );
  readonly removeAllFollowUpsByReportId = this.write<{ reportId: string }>('removeAllFollowUpsByReportId', [
    'reportId',
  ]);
  /** The same for the sync. */
  readonly removeAllOfBid = this.live<{ reportId: string }>('removeAllFollowUpsByReportId');

  // Offered by the server; no screen asks for them.
  readonly getFutureFollowUpsByUAId = this.read<object, unknown>('getFutureFollowUpsByUAId');
  readonly removeAllFollowUpsByUAId = this.write<object>('removeAllFollowUpsByUAId', anyRecord);
  readonly removeAllFollowUpsAndPrefsForBid = this.write<object>(
    'removeAllFollowUpsAndPrefsForBid',
    anyRecord,
  );

  /** An empty text clears a field; null stands for one that the caller doesn't know. */
  override createFrom(followUp: Partial<FollowUp>): Partial<FollowUp> {
    return super.createFrom(withoutNulls(followUp));
  }

  /** The schedule as it is stored, its reminder with the very UTC digits that it came with. */
  prepInfoForSave(info: FollowUpSchedule): Partial<FollowUp> {
    const { sendDate, remindDate } = info;
    return {
      ...info,
      selected: flag(info.selected),
      autoSend: flag(info.autoSend),
      remind: flag(info.remind),
      remindByText: flag(info.remindByText),
      remindByEmail: flag(info.remindByEmail),
      sendDate: sendDate ? dateText(shownClock(sendDate)) : '',
      remindDate: remindDate ? utcMinute(remindDate) : '',
    };
  }

  mapTitle(type: string): string | undefined {
    return followUpTitles[type];
  }
}

/** The `sendDate` that takes in the whole of a day on the device's calendar. */
export function sendDateOf(day: Date): string {
  const [month, date] = [day.getMonth() + 1, day.getDate()].map((part) => String(part).padStart(2, '0'));
  return `${day.getFullYear()}-${month}-${date} 00:00:00`;
}

function rowsWithChange(rows: FollowUp[], change: Change, bid: { reportId: string }): FollowUp[] {
  if (change.target !== 'setReminderInfoById') return rowsOfBidWithChange(rows, change, bid);
  const { followUpId, ...reminder } = change.fields as unknown as ReminderChange;
  if (!rows?.some(({ id }) => sameText(id, followUpId))) return rows;
  return rows.map((row) => (sameText(row.id, followUpId) ? { ...row, ...withFlags(reminder) } : row));
}

const withFlags = (reminder: Partial<ReminderChange>): Partial<FollowUp> =>
  Object.fromEntries(
    Object.entries(reminder).map(([name, value]) => [name, typeof value === 'boolean' ? flag(value) : value]),
  );
