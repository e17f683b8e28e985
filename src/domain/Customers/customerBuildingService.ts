import { inject, Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { buildingFields, type CustomerBuilding } from './customer';
import { CustomerService } from './customerService';

export interface BuildingName {
  buildingname: string;
  /** The name of the customer's own building. */
  primaryBuilding: string | null;
}

/** The further buildings of customers. Their writes show in the list of `CustomerService`. */
@Injectable({ providedIn: 'root' })
export class CustomerBuildingService extends Resource<CustomerBuilding> {
  constructor() {
    super('Janitorial/CustomerBuilding', buildingFields);
    // It has to be listening before the first write.
    inject(CustomerService);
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
  readonly getCustomerBuildingName = this.read<{ id: string }, BuildingName>('getCustomerBuildingName');
  readonly getImageStatus = this.read<{ buildingId: string }, Pick<CustomerBuilding, 'hasPhoto'>[]>(
    'getImageStatus',
  );

  // No screen calls these.
  readonly customerBuildingHasJanitorialBids = this.read<object, unknown>(
    'customerBuildingHasJanitorialBids',
  );
  readonly customerBuildingHasBids = this.read<object, unknown>('customerBuildingHasBids');
  readonly customerBuildingHasTicketTemplates = this.read<object, unknown>(
    'customerBuildingHasTicketTemplates',
  );
  readonly customerBuildingHasInspectionTemplates = this.read<object, unknown>(
    'customerBuildingHasInspectionTemplates',
  );
  readonly getBuildingsForTicketTemplateList = this.read<object, unknown>(
    'getBuildingsForTicketTemplateList',
  );
  readonly getCustomerBuildingsByBuildingAccess = this.read<object, unknown>(
    'getCustomerBuildingsByBuildingAccess',
  );
}
