import { inject, Injectable } from '@angular/core';
import { scheduleWithChange, type DayScheduleQuery, type ScheduleEntry } from '@/domain/Tasks/scheduleEntry';
import { TaskResource } from '@/domain/Tasks/taskResource';
import { CachedLists } from '@/offline/cachedLists';
import type { Inspection } from './inspection';

/** What is needed to offer the completion of an inspection that isn't on screen. Flags are 0 or 1. */
export interface InspectionToMark extends Pick<
  Inspection,
  'id' | 'name' | 'inspectionNumber' | 'inspectionStatus' | 'customerId' | 'customerBuildingId'
> {
  isStarted: string | number | null;
  isDeficient: string | number | null;
  /** Of its customer. */
  autoTicketCreation: string | number | null;
}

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
  readonly getInspectionToMark = this.read<{ id: string }, InspectionToMark | null>('getInspectionToMark');
  /** Links the ticket that was made from the inspection. */
  readonly updateTicketId = this.write<{ userId: string; inspectionId: string; ticketId: string }>(
    'updateTicketId',
  );
  /** Unlinks a deleted ticket from the inspection that raised it. */
  readonly removeTicketId = this.write<{ userId: string; ticketId: string }>('removeTicketId');
}
