import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { buildingFields, type CustomerBuilding } from './customer';

/** The further buildings of customers. */
@Injectable({ providedIn: 'root' })
export class CustomerBuildingService extends Resource<CustomerBuilding> {
  constructor() {
    super('Janitorial/CustomerBuilding', buildingFields);
  }

  /** Whether bids, tickets, invoices, timesheets or inspections refer to it. */
  readonly isCustomerBuildingLinked = this.read<{ customerBuildingId: string }, boolean>(
    'isCustomerBuildingLinked',
  );
  readonly getCustomerBuildingForReview = this.read<{ inspectionId: string }, Record<string, string | null>>(
    'getCustomerBuildingForReview',
  );
  readonly getBuildingById = this.read<{ id: string }, CustomerBuilding>('getBuildingById');
  readonly getCustomerBuildingList = this.read<{ customerId: string }, CustomerBuilding[]>(
    'getCustomerBuildingList',
  );
  readonly getCustomerBuildingName = this.read<{ id: string }, string>('getCustomerBuildingName');
  readonly getImageStatus = this.read<{ buildingId: string }, Pick<CustomerBuilding, 'hasPhoto'>[]>(
    'getImageStatus',
  );
}
