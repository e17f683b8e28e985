import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import type { InspectionHistory } from './inspection';

@Injectable({ providedIn: 'root' })
export class InspectionHistoryService extends Resource<InspectionHistory> {
  constructor() {
    super('Janitorial/InspectionHistory', [
      'id',
      'inspectionId',
      'userId',
      'userAccessId',
      'historyType',
      'comment',
      'date',
      'scheduledDate',
    ]);
  }
}
