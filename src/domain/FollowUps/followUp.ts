import { readAsWritten } from '@/common/Lists/readAsWritten';
import type { Id } from '@/common/Requests/resource';
import { clockIn, readMoment } from '@/common/Time/dateLibrary';
import { dateTimeText, type WallClockDate } from '@/common/Time/wallClock';
import { sameText } from '@/common/Utils/sameText';
import type { Flag } from '@/wiring/sessionUser';
import type { FollowUpType } from './followUpTitles';

/** A scheduled follow-up as it travels. */
export interface FollowUp {
  id: Id;
  reportId: string;
  followUpType: FollowUpType;
  /** "0" keeps the row of a follow-up that is switched off. */
  selected: Flag;
  /** A calendar day; empty when there is none. */
  sendDate: string | null;
  /** "0": the user sends it, after a reminder if they want one. */
  autoSend: Flag;
  remind: Flag;
  /** UTC. */
  remindDate: string | null;
  /** Addresses joined by ",". */
  remindEmail: string | null;
  remindText: string | null;
  remindByText: Flag;
  /** Read with the row, but stored only by `setReminderInfoById`. */
  remindByEmail?: Flag;
  /** "1": it goes to the bid's building, not to the customer. */
  useSecondaryBuilding: Flag;
}

/** When and how the user is reminded to send a follow-up. */
export interface FollowUpReminder {
  /** UTC, as stored: on a device that skips this hour no date could show it. */
  remindDate: string | null;
  remindEmail: string;
  remindText: string;
  remindByText: boolean;
  remindByEmail: boolean;
}

/** A scheduled follow-up as screens hold it. */
export interface FollowUpSchedule extends FollowUpReminder {
  /** Missing until the row exists. */
  id?: Id;
  reportId?: string;
  followUpType?: FollowUpType;
  selected: boolean;
  sendDate: WallClockDate | null;
  autoSend: boolean;
  remind: boolean;
  useSecondaryBuilding: Flag;
}

/** A row of the list of scheduled follow-ups. */
export interface ScheduledFollowUp {
  reportId: string;
  reportName: string;
  buildingName: string;
  followUpType: FollowUpType;
  /** A calendar day at midnight UTC. */
  displayDate: string;
  autoSendStatus: 'Manual' | 'Auto Send';
  grouping: string;
}

export const newSchedule: FollowUpSchedule = {
  selected: false,
  sendDate: null,
  autoSend: true,
  remind: false,
  remindDate: null,
  remindEmail: '',
  remindByEmail: false,
  remindText: '',
  remindByText: false,
  useSecondaryBuilding: '0',
};

export const isOn = (value: Flag | null | undefined) => sameText(value, '1');
export const flag = (value: boolean): Flag => (value ? '1' : '0');

/** A stored moment as the server takes it back. */
export const utcMinute = (moment: string) =>
  dateTimeText({ ...clockIn(readMoment(moment), 'UTC'), second: 0 });

export function toSchedule(row: FollowUp): FollowUpSchedule {
  return {
    id: row.id,
    selected: isOn(row.selected),
    sendDate: readAsWritten(row.sendDate) ?? null,
    autoSend: isOn(row.autoSend),
    remind: isOn(row.remind),
    remindDate: readAsWritten(row.remindDate) ? row.remindDate : null,
    remindEmail: row.remindEmail ?? '',
    remindByEmail: isOn(row.remindByEmail),
    remindText: row.remindText ?? '',
    remindByText: isOn(row.remindByText),
    useSecondaryBuilding: isOn(row.useSecondaryBuilding) ? '1' : '0',
  };
}
