import { TestBed } from '@angular/core/testing';
import { SignedInUser } from '@/common/Account/signedInUser';
import { CustomerBuildingService } from '@/domain/Customers/customerBuildingService';
import { CustomerService } from '@/domain/Customers/customerService';
import { read, write, type Task } from './task';

const show = () =>
  TestBed.inject(CustomerService).getCustomerBuildingsByAccessAndFilters({}, 'own', { withUnsent: true });

/** The user's own customers that the server has. */
async function customersOf(task: Task) {
  const rows = (await read(task, show())) ?? [];
  const isOwn = (id: string) => Number(id) % 2 === Number(task.desk.userAccessId) % 2;
  return rows.filter(({ id, buildingId, isUnsent }) => !buildingId && !isUnsent && isOwn(id));
}

export async function createCustomer(task: Task): Promise<void> {
  const { userId: userid } = TestBed.inject(SignedInUser);
  const record = { userid, name: task.text, isActive: '1', isProspect: '0', isCommercial: '1' } as const;
  const run = () => TestBed.inject(CustomerService).create(record);
  await write(task, { place: ['Janitorial_Customer', 'name'], run, show });
}

/** A few of them, so that the same record is changed again and again. The form saves the whole record. */
export async function editCustomer(task: Task): Promise<void> {
  const customers = (await customersOf(task)).slice(0, 3);
  if (!customers.length) return;
  const { hasPhoto: _flag, photoNum: _number, ...row } = task.pick(customers);
  const column = task.pick(['notes', 'alarm'] as const);
  const run = () =>
    TestBed.inject(CustomerService).save(row.id, { ...row, name: row.buildingName, [column]: task.text });
  await write(task, { place: ['Janitorial_Customer', column], run, show, replaced: row[column] });
}

export async function createBuilding(task: Task): Promise<void> {
  const [customer] = await customersOf(task);
  if (!customer) return;
  const building = { customerId: customer.id, buildingname: task.text };
  const run = () => TestBed.inject(CustomerBuildingService).create(building);
  await write(task, { place: ['Janitorial_CustomerBuilding', 'buildingname'], run, show });
}
