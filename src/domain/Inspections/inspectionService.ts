import { Injectable } from '@angular/core';
import { TaskResource } from '@/domain/Tasks/taskResource';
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

  /** Unlinks a deleted ticket from the inspection that raised it. */
  readonly removeTicketId = this.write<{ userId: string; ticketId: string }>('removeTicketId');
}
