import type { Table } from '../store/table.ts';
import { customer } from './customer.ts';
import { customerBuilding } from './customerBuilding.ts';
import { employee } from './employee.ts';
import { demoStep, session, signIn } from './site.ts';
import { userAccess } from './userAccess.ts';
import { users } from './users.ts';

/** The tables that the API answers for. */
export const apiTables: Table[] = [users, userAccess, employee, customer, customerBuilding];

export const siteTables: Table[] = [signIn, session, demoStep];
