/*
 * Creates customers and buildings, named with the task's text so that they can be found again.
 * Both go through `write` and are looked up in the same list, which holds customers and buildings
 * together.
 */
import { TestBed } from '@angular/core/testing';
import { SignedInUser } from '@/common/Account/signedInUser';
import { CustomerBuildingService } from '@/domain/Customers/customerBuildingService';
import { CustomerService } from '@/domain/Customers/customerService';
import { read, write, type Task } from './task';

/**
 * Includes what still waits to be sent, so that a record created without a signal can be found
 * too.
 */
const show = () =>
  TestBed.inject(CustomerService).getCustomerBuildingsByAccessAndFilters({}, 'own', { withUnsent: true });

export async function createCustomer(task: Task): Promise<void> {
  const { userId: userid } = TestBed.inject(SignedInUser);
  const record = { userid, name: task.text, isActive: '1', isProspect: '0', isCommercial: '1' } as const;
  const run = () => TestBed.inject(CustomerService).create(record);
  await write(task, { place: ['Janitorial_Customer', 'name'], run, show });
}

export async function createBuilding(task: Task): Promise<void> {
  // A row without a `buildingId` is a customer itself. Unsent ones are passed over, and the first
  // that fits is taken.
  const customer = (await read(task, show()))?.find(({ buildingId, isUnsent }) => !buildingId && !isUnsent);
  if (!customer) return;
  const building = { customerId: customer.id, buildingname: task.text };
  const run = () => TestBed.inject(CustomerBuildingService).create(building);
  await write(task, { place: ['Janitorial_CustomerBuilding', 'buildingname'], run, show });
}
