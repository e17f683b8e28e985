import { inject, Injectable } from '@angular/core';
import { Resource, type Id } from '@/common/Requests/resource';
import { anyRecord } from '@/common/Requests/subject';
import { CachedLists } from '@/offline/cachedLists';
import type { Flag } from '@/wiring/sessionUser';
import { flag } from './followUp';
import { rowsOfBidWithChange } from './rowsOfBid';
import { withoutNulls } from './withoutNulls';

/** The e-mail template of one type of follow-up. */
export interface FollowUpPrefs {
  id: Id;
  userAccessId?: Id;
  reportId?: Id;
  followUpType?: string;
  useCustom?: Flag;
  useLogo: Flag;
  usePhoto: Flag;
  sendSubject?: string;
  /** Addresses joined by ",". */
  sendEmail?: string;
  sendBcc?: string;
  sendMessage?: string;
}

type Switches = 'useLogo' | 'usePhoto';

@Injectable({ providedIn: 'root' })
export class FollowUpPrefsService extends Resource<FollowUpPrefs> {
  constructor() {
    super('Janitorial/FollowUpPrefs', [
      'id',
      'userAccessId',
      'reportId',
      'followUpType',
      'useCustom',
      'useLogo',
      'usePhoto',
      'sendSubject',
      'sendEmail',
      'sendBcc',
      'sendMessage',
    ]);
  }

  /** The standard templates, which apply until a user or a bid has their own. */
  readonly getGlobalPrefs = this.read<object, FollowUpPrefs[]>('getGlobalPrefs');
  readonly getUserPrefs = this.list<{ userAccessId: string }>('getUserPrefs');
  readonly getBidPrefs = inject(CachedLists).follow(
    this.read<{ userAccessId: string; reportId: string }, FollowUpPrefs[]>('getBidPrefs'),
    { tables: [this.address], apply: rowsOfBidWithChange },
  );
  /** The server makes the user's own rows; `getUserPrefs` gives them. */
  readonly createDefaultPrefs = this.live<{ userAccessId: string }>('createDefaultPrefs');
  readonly removeAllFollowUpPrefsByReportId = this.write<{ reportId: string }>(
    'removeAllFollowUpPrefsByReportId',
    ['reportId'],
  );
  /** The same for the sync. */
  readonly removeAllOfBid = this.live<{ reportId: string }>('removeAllFollowUpPrefsByReportId');

  // Offered by the server; no screen asks for them.
  readonly setUsePhoto = this.write<object>('setUsePhoto', anyRecord);
  readonly removeAllFollowUpPrefsByUAId = this.write<object>('removeAllFollowUpPrefsByUAId', anyRecord);
  readonly removeFutureFollowUpPrefsByReportId = this.write<object>(
    'removeFutureFollowUpPrefsByReportId',
    anyRecord,
  );

  /** An empty text clears a field; null stands for one that the caller doesn't know. */
  override createFrom(template: Partial<FollowUpPrefs>): Partial<FollowUpPrefs> {
    return super.createFrom(withoutNulls(template));
  }

  /** Screens hold the two switches as booleans. */
  prepPrefForSave<T extends Record<Switches, boolean>>(
    template: T,
  ): Omit<T, Switches> & Record<Switches, Flag> {
    return { ...template, useLogo: flag(template.useLogo), usePhoto: flag(template.usePhoto) };
  }
}
