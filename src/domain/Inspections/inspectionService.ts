import { inject, Injectable } from '@angular/core';
import { scheduleWithChange, type DayScheduleQuery, type ScheduleEntry } from '@/domain/Tasks/scheduleEntry';
import { TaskResource } from '@/domain/Tasks/taskResource';
import { CachedLists } from '@/offline/cachedLists';
import type { Inspection } from './inspection';

@Injectable({ providedIn: 'root' })
export class InspectionService extends TaskResource<Inspection> {
  constructor() {
    super('Janitorial/Inspections', [
      'id',
      'name',
      'inspectionNumber',
      'userId',
      'customerId',
      'customerBuildingId',
      'isInternal',
      'inspectionStatus',
      'score',
      'scheduledDate',
      'budgetHours',
      'startTime',
      'endTime',
      'notes',
      'statusDate',
      'lateAlert',
      'lateAlertMin',
    ]);
  }

  readonly getInspectionScheduleForEmployee = inject(CachedLists).follow(
    this.read<DayScheduleQuery, ScheduleEntry[]>('getInspectionScheduleForEmployee'),
    { tables: [this.address], apply: scheduleWithChange('inspectionStatus') },
  );
  /** Unlinks a deleted ticket from the inspection that raised it. */
  readonly removeTicketId = this.write<{ userId: string; ticketId: string }>('removeTicketId');
}
