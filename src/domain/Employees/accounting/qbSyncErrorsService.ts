import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { anyRecord } from '@/common/Requests/subject';

/** A record that the accounting package didn't take. */
export interface QBSyncErrors {
  id: string;
  userId: string;
  errorId: string;
  /** The record's id here, and the package's. */
  svId: string;
  qbId: string | null;
  /** The HTTP status of the package's reply, and its own code. */
  qbStatus: string;
  qbCode: string;
  errorMessage: string;
  errorDate: string;
}

@Injectable({ providedIn: 'root' })
export class QBSyncErrorsService extends Resource<QBSyncErrors> {
  constructor() {
    super('Janitorial/QBSyncErrors', [
      'id',
      'userId',
      'errorId',
      'svId',
      'qbId',
      'qbStatus',
      'qbCode',
      'errorMessage',
      'errorDate',
    ]);
  }

  readonly getErrorsForUser = this.read<object, QBSyncErrors[]>('getErrorsForUser');
  readonly clearErrorsForUser = this.write<object>('clearErrorsForUser', anyRecord);
}
