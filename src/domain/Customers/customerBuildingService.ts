import { inject, Injectable } from '@angular/core';
import { Resource, type Id } from '@/common/Requests/resource';
import type { SaveResult } from '@/common/Requests/saveResult';
import { buildingFields, type CustomerBuilding } from './customer';
import { CustomerService } from './customerService';
import { withNewBuilding, withoutBuilding, withSavedBuilding } from './editedCustomerList';

/** The further buildings of customers. */
@Injectable({ providedIn: 'root' })
export class CustomerBuildingService extends Resource<CustomerBuilding> {
  private readonly customers = inject(CustomerService);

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

  override create(record: Partial<CustomerBuilding>): Promise<SaveResult<CustomerBuilding>> {
    const { id: _id, ...sent } = this.createFrom(record);
    return this.customers.showInList(super.create(record), (rows, saved) =>
      withNewBuilding(rows, { ...sent, ...saved }),
    );
  }

  override save(id: Id, record: Partial<CustomerBuilding>): Promise<SaveResult<CustomerBuilding>> {
    return this.customers.showInList(super.save(id, record), (rows) =>
      withSavedBuilding(rows, id, this.createFrom(record)),
    );
  }

  override remove(id: Id): Promise<SaveResult> {
    return this.customers.showInList(super.remove(id), (rows) => withoutBuilding(rows, id));
  }
}
