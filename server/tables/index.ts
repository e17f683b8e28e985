import type { Table } from '../store/table.ts';
import { alert, alertStatus } from './alerts.ts';
import { bidTables } from './bids.ts';
import { userBuildingAccess } from './buildingAccess.ts';
import { crossUserAccess } from './crossAccess.ts';
import { customer } from './customer.ts';
import { customerBuilding } from './customerBuilding.ts';
import { employee } from './employee.ts';
import { followUps } from './followUps.ts';
import * as lookUps from './lookUps.ts';
import * as preferences from './preferences.ts';
import * as site from './site.ts';
import { userAccess } from './userAccess.ts';
import { userStats } from './userStats.ts';
import { users } from './users.ts';
import * as work from './work.ts';

/** The tables that the API answers for. */
export const apiTables: Table[] = [
  ...[users, userAccess, userStats, employee, userBuildingAccess, crossUserAccess],
  ...Object.values(preferences),
  ...Object.values(lookUps),
  ...[customer, customerBuilding, followUps, alert, alertStatus],
  ...bidTables,
  ...Object.values(work),
];

/** The web site's own, out of the API's reach. */
export const siteTables: Table[] = Object.values(site);
