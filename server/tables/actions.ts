import { TableActions } from '../api/actions.ts';
import * as accessActions from './account/accessActions.ts';
import * as accountActions from './account/actions.ts';
import * as statsActions from './account/statsActions.ts';
import * as alertsActions from './alerts/actions.ts';
import * as bidsActions from './bids/actions.ts';
import * as checklistsActions from './checklists/actions.ts';
import * as customersActions from './customers/actions.ts';
import * as employeesActions from './employees/actions.ts';
import * as followUpsActions from './followUps/actions.ts';
import * as inspectionsActions from './inspections/actions.ts';
import * as invoicesActions from './invoices/actions.ts';
import * as ticketsActions from './tickets/actions.ts';
import * as timeClockActions from './timeClock/actions.ts';

const files = [
  accessActions,
  accountActions,
  statsActions,
  alertsActions,
  bidsActions,
  checklistsActions,
  customersActions,
  employeesActions,
  followUpsActions,
  inspectionsActions,
  invoicesActions,
  ticketsActions,
  timeClockActions,
];

/** The computed replies of every subject. No declaration imports an action, so an action may use any table. */
export const apiActions = files
  .flatMap((file) => Object.values<unknown>(file))
  .filter((each) => each instanceof TableActions);
