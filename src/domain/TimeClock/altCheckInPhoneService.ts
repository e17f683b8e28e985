/*
 * Binds the alternative check-in phones to their path on the server. The base class gets that path
 * and the field names, and the members below it add named requests, two of them reads and two
 * writes.
 */
import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { anyRecord } from '@/common/Requests/subject';

export interface AltCheckInPhone {
  id: string;
  customerId: string;
  customerBuildingId: string | null;
  phone: string;
  notes: string;
  printOrder: number;
}

/** Phones from which people may check in at a building without the app. */
@Injectable({ providedIn: 'root' })
export class AltCheckInPhoneService extends Resource<AltCheckInPhone> {
  constructor() {
    // These are the same six names as in AltCheckInPhone, so a field added there has to be
    // considered here too.
    super('Janitorial/AltCheckInPhones', [
      'id',
      'customerId',
      'customerBuildingId',
      'phone',
      'notes',
      'printOrder',
    ]);
  }

  readonly getApprovedPhones = this.read<object, AltCheckInPhone[]>('getApprovedPhones');
  readonly checkNumberInUse = this.read<object, unknown>('checkNumberInUse');
  readonly deleteApprovedPhone = this.write<object>('deleteApprovedPhone', anyRecord);
  readonly setPrintOrder = this.write<object>('setPrintOrder', anyRecord);
}
