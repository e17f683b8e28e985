/*
 * Gathers the actions of all the subject modules into the single list `apiActions`. Each module is
 * imported as a namespace, so its exports are found by their class and not by their names. An
 * exported action set therefore joins the list without being mentioned here, as long as its module
 * does.
 */
import { TableActions } from '../api/actions.ts';
import * as access from './account/accessActions.ts';
import * as account from './account/actions.ts';
import * as stats from './account/statsActions.ts';
import * as alerts from './alerts/actions.ts';
import * as bids from './bids/actions/index.ts';
import * as bidPrices from './bids/prices/index.ts';
import * as bidProposals from './bids/proposals/index.ts';
import * as checklists from './checklists/actions.ts';
import * as sentChecklists from './checklists/emailActions.ts';
import * as customers from './customers/actions.ts';
import * as email from './email/actions.ts';
import * as sentProposals from './email/proposalActions.ts';
import * as accounting from './employees/accountingActions.ts';
import * as employees from './employees/actions.ts';
import * as assignments from './employees/assignmentActions.ts';
import * as followUps from './followUps/actions.ts';
import * as sentFollowUps from './followUps/sentActions.ts';
import * as inspections from './inspections/actions.ts';
import * as inspectionCreation from './inspections/creationActions.ts';
import * as inspectionLists from './inspections/listActions.ts';
import * as inspectionRatings from './inspections/ratingActions.ts';
import * as inspectionReviews from './inspections/reviewActions.ts';
import * as invoices from './invoices/actions.ts';
import * as scheduling from './scheduling/actions.ts';
import * as daySchedule from './scheduling/daySchedule.ts';
import * as tickets from './tickets/actions.ts';
import * as ticketCopies from './tickets/copyAndDeleteActions.ts';
import * as ticketWork from './tickets/workActions.ts';
import * as ticketLists from './tickets/listActions.ts';
import * as timeClock from './timeClock/actions.ts';

/**
 * A new module has to be imported above and added here too, since an import alone registers
 * nothing. An export may be one action set or an array of them, such as the sets that the bid area
 * modules build for each trade; `flat()` opens such arrays by one level, and a deeper nesting
 * would be dropped by the `instanceof` filter. Helpers and constants that a module also exports
 * fall out at the same filter.
 */
const files = [
  access,
  account,
  accounting,
  stats,
  alerts,
  bids,
  bidPrices,
  bidProposals,
  checklists,
  sentChecklists,
  customers,
  email,
  sentProposals,
  employees,
  assignments,
  followUps,
  sentFollowUps,
  inspections,
  inspectionCreation,
  inspectionLists,
  inspectionRatings,
  inspectionReviews,
  invoices,
  scheduling,
  daySchedule,
  tickets,
  ticketCopies,
  ticketWork,
  ticketLists,
  timeClock,
];

/** The computed replies of every subject. No declaration imports an action, so an action may use any table. */
export const apiActions = files
  .flatMap((file) => Object.values<unknown>(file).flat())
  .filter((each) => each instanceof TableActions);
