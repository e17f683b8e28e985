/*
 * Asks whether a user's reminder is still due and updates that under the same userAccessId; no
 * record fields are listed for the table.
 */
import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';

@Injectable({ providedIn: 'root' })
export class DisinfectUserPrefsService extends Resource<{ id: string }> {
  constructor() {
    super('Janitorial/DisinfectUserPrefs', []);
  }

  /** "1" while the reminder is still to be shown. */
  readonly getShowReminder = this.read<{ userAccessId: string }, string>('getShowReminder');
  readonly updateShowReminder = this.write<{ userAccessId: string }>('updateShowReminder', ['userAccessId']);
}
