/*
 * Builds the headings of the scheduled list in display order; each name also serves as the
 * `grouping` by which that heading's rows are requested.
 */
import { Injectable } from '@angular/core';
import { ListHeader } from '@/common/Lists/listHeader';
import type { ScheduledFollowUp } from '@/domain/FollowUps/followUp';

@Injectable({ providedIn: 'root' })
export class FollowUpMultiHeaderListService {
  /** New ones at every call, without their rows. */
  getBaseHeaders(): ListHeader<ScheduledFollowUp>[] {
    return ['Overdue', 'Today', 'Upcoming'].map(
      (name) => new ListHeader({ name, grouping: name, propertyName: ['displayDate'] }),
    );
  }
}
