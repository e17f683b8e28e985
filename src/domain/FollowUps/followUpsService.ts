import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';

export interface FollowUp {
  id: string;
}

/** E-mails that are scheduled to follow a proposal. The "future" reads give those due on or after `sendDate`. */
@Injectable({ providedIn: 'root' })
export class FollowUpsService extends Resource<FollowUp> {
  constructor() {
    super('Janitorial/FollowUps', ['id']);
  }

  readonly getScheduledFollowUps = this.read<{ reportId: string }, FollowUp[]>('getScheduledFollowUps');
  readonly getFutureFollowUps = this.read<{ reportId: string; sendDate: string }, FollowUp[]>(
    'getFutureFollowUps',
  );
  readonly removeAllFollowUpsByReportId = this.write<{ reportId: string }>('removeAllFollowUpsByReportId');

  /** `linkId` is the customer's or prospect's id. */
  readonly getFutureFollowUpsByLinkId = this.read<{ linkId: string; sendDate: string }, FollowUp[]>(
    'getFutureFollowUpsByLinkId',
  );
  readonly getFutureSecondaryBuildingsFollowUpsByBuildingId = this.read<
    { buildingId: string; sendDate: string },
    FollowUp[]
  >('getFutureSecondaryBuildingsFollowUpsByBuildingId');
}

/** The `sendDate` that takes in the whole of a day on the device's calendar. */
export function sendDateOf(day: Date): string {
  const [month, date] = [day.getMonth() + 1, day.getDate()].map((part) => String(part).padStart(2, '0'));
  return `${day.getFullYear()}-${month}-${date} 00:00:00`;
}
