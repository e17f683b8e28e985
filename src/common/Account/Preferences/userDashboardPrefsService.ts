/*
 * Reads a user's choice of dashboard panels and asks the server to create the default one.
 * createFrom brings the flags, which may be texts, numbers, booleans or null, to the texts '1' and
 * '0'.
 */
import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { adds } from '@/common/Requests/subject';

const panels = [
  'showBids',
  'showInvoices',
  'showInspections',
  'showTickets',
  'showSchedules',
  'showTimesheets',
] as const;
type ShowFlag = (typeof panels)[number] | 'showChecklists';

export type UserDashboardPrefs = Partial<Record<ShowFlag, string | number | boolean | null>> & {
  id?: string;
  userId?: string;
  dashboardChanged?: string;
};

/** Which panels a user's dashboard shows. */
@Injectable({ providedIn: 'root' })
export class UserDashboardPrefsService extends Resource<UserDashboardPrefs> {
  constructor() {
    super('Janitorial/UserDashboardPrefs', ['id', 'userId', ...panels, 'dashboardChanged', 'showChecklists']);
  }

  readonly getDashboardPrefsByUser = this.read<object, UserDashboardPrefs>('getDashboardPrefsByUser');
  readonly createDefaultDashboardPrefs = this.write<object>('createDefaultDashboardPrefs', adds);

  override createFrom(record: Partial<UserDashboardPrefs>): Partial<UserDashboardPrefs> {
    // Every flag is written, even one that the record lacks: { showBids: true } gives showBids '1'
    // and the other six '0'.
    const flags = [...panels, 'showChecklists' as const].map((name) => [
      name,
      isOn(record[name]) ? '1' : '0',
    ]);
    // The flags are spread last, so that they replace the raw values of the record.
    return super.createFrom({ ...record, ...(Object.fromEntries(flags) as Record<ShowFlag, string>) });
  }
}

/**
 * The text '0' is truthy in JavaScript and needs its own test; null, undefined, 0 and '' are falsy
 * already.
 */
const isOn = (value: unknown) => Boolean(value) && value !== '0';
