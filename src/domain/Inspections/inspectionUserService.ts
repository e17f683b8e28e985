import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';

const preferenceFields = [
  'id',
  'userid',
  'useStandardEmail',
  'scoreGoal',
  'useAutoTicketCreation',
  'lastTemplateNumber',
  'lastInspectionNumber',
  'defaultRatingId',
  'goalByArea',
  'bestAndTargetedAreas',
  'bestAndTargetedItems',
  'scoreHistory',
  'historyCount',
  'useStandardInspEmail',
] as const;

/** Switches and numbers come as texts. "1" in the two `useStandard` fields mails the standard text, not the own one. */
export type InspectionUserPrefs = Record<(typeof preferenceFields)[number], string | number | null>;

/** How the account inspects. It may keep no preferences at all. */
@Injectable({ providedIn: 'root' })
export class InspectionUserService extends Resource<InspectionUserPrefs> {
  constructor() {
    super('Janitorial/InspectionUserPrefs', preferenceFields);
  }

  readonly InspectionUserPrefs = this.list<{ userId: string }>('getInspectionPrefsByUser');

  // No screen calls these.
  readonly getNewTemplateNumber = this.live<object>('getNewTemplateNumber');
  readonly getNewInspectionNumber = this.live<object>('getNewInspectionNumber');
  readonly InspectionUserInfo = this.read<object, unknown>('/Janitorial/Users/getDefaultUser');
}
