/*
 * Gathers the tables of all subjects into two lists, one for the API and one for the web site.
 * Every export of a subject's module is looked at: lists are opened one level, what is not a table
 * is dropped, and a table met twice is kept once.
 */
import { isTable, type Table } from '../store/table.ts';
import * as account from './account/tables.ts';
import * as alerts from './alerts/tables.ts';
import * as bidCatalogue from './bids/catalogue/tables.ts';
import * as bidParts from './bids/partTables.ts';
import * as bidPrices from './bids/priceTables.ts';
import * as bidProposals from './bids/proposalTables.ts';
import * as bids from './bids/tables.ts';
import * as checklists from './checklists/tables.ts';
import * as customers from './customers/tables.ts';
import * as email from './email/tables.ts';
import * as employees from './employees/tables.ts';
import * as followUps from './followUps/tables.ts';
import * as inspections from './inspections/tables.ts';
import * as invoices from './invoices/tables.ts';
import * as site from './site/tables.ts';
import * as tickets from './tickets/tables.ts';
import * as ticketWork from './tickets/workTables.ts';
import * as timeClock from './timeClock/tables.ts';

/**
 * A module imported above reaches the API only if it is named here too. `site` is left out on
 * purpose, as its tables go into the second list.
 */
const subjects = [
  account,
  alerts,
  bidCatalogue,
  bidParts,
  bidPrices,
  bidProposals,
  bids,
  checklists,
  customers,
  email,
  employees,
  followUps,
  inspections,
  invoices,
  tickets,
  ticketWork,
  timeClock,
];

/** The tables that the API answers for: whatever a subject exports, alone or in a list. */
export const apiTables: Table[] = [
  ...new Set(subjects.flatMap((subject) => Object.values<unknown>(subject).flat()).filter(isTable)),
];

/** The web site's own, out of the API's reach. */
export const siteTables: Table[] = Object.values(site);
