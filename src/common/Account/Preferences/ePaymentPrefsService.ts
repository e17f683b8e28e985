/*
 * Reads a user's settings for electronic payments. An interface leaves nothing behind at run time,
 * so the field names are listed a second time for the base class; a new field belongs in both
 * places.
 */
import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';

export interface EPaymentPrefs {
  id: string;
  userId: string;
  accountId: string;
  isConnected: string;
  dateAccountStarted: string | null;
  dateAccountFinished: string | null;
  dateDisconnected: string | null;
  notify: string;
  autoEmailReceipt: string;
}

/** The account's connection for electronic payments. */
@Injectable({ providedIn: 'root' })
export class EPaymentPrefsService extends Resource<EPaymentPrefs> {
  constructor() {
    super('Janitorial/EPaymentPrefs', [
      'id',
      'userId',
      'accountId',
      'isConnected',
      'dateAccountStarted',
      'dateAccountFinished',
      'dateDisconnected',
      'notify',
      'autoEmailReceipt',
    ]);
  }

  readonly getPrefsByUserId = this.read<object, EPaymentPrefs>('getPrefsByUserId');
}
