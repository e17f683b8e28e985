import { Injectable } from '@angular/core';
import { Resource, type Id } from '@/common/Requests/resource';
import type { Flag } from '@/wiring/sessionUser';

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

  readonly removeAllFollowUpPrefsByReportId = this.write<{ reportId: string }>(
    'removeAllFollowUpPrefsByReportId',
  );

  /** Screens hold the two switches as booleans. */
  prepPrefForSave(template: Omit<FollowUpPrefs, Switches> & Record<Switches, boolean>): FollowUpPrefs {
    return { ...template, useLogo: template.useLogo ? '1' : '0', usePhoto: template.usePhoto ? '1' : '0' };
  }
}
