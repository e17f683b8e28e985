/*
 * Tour rows for inspection lists, a customer's performance review and the creation of an
 * inspection. The shared steps build on each other: the customer tab leads to the review tab, and
 * that to a preview of one chosen inspection. Changing an early step therefore moves the rows that
 * come after it.
 */
import * as to from '../routes.ts';
import type { Row } from '../row.ts';
import { inTurn, open, search, see, tap, tapText } from '../steps.ts';

/**
 * Ends with `see`, so the list has its content before the next step taps on.
 */
const customerTab = inTurn(to.customer, tap('Inspect'), see('Monthly walk-through'));
/**
 * Waiting for 'Score History' matters because later steps tap inside the review.
 */
const reviewTab = inTurn(customerTab, tap('Performance Review'), see('Score History'));
/**
 * Takes a pattern since an option's label holds more than one detail. The spaces in `/ 200 /` make
 * the number stand alone, so 1200 or 2001 would not match. The preview then asks about the link;
 * one row stops there and the other answers it.
 */
const reviewOf = (inspection: RegExp) =>
  inTurn(reviewTab, tap(/^Inspection:/), tap(inspection, 'option'), tap('Preview'));
/**
 * Picks the customer first and waits for the named template, which `createName` goes on to tap.
 */
const templates = inTurn(
  open('member.inspections.inspectionList'),
  tap('Add'),
  tapText('Select...'),
  search('Harbor Dental'),
  tap('Harbor Dental', 'option'),
  see('After a leak or a storm'),
);

// prettier-ignore
export const rows: Row[] = [
  { name: 'inspections/list', state: 'member.inspections.inspectionList', user: 'master', shows: 'Gym and lockers' },
  { name: 'inspections/listCompleted', state: 'member.inspections.inspectionList', user: 'master', shows: 'Laboratory check',
    steps: [open('member.inspections.inspectionList'), tap('Status: Open'), tapText('Completed')] },
  { name: 'inspections/listGrouped', state: 'member.inspections.inspectionListHeader', user: 'master', shows: 'Gym and lockers' },
  { name: 'inspections/listOfCustomer', state: 'member.customers.customer.inspections.list', user: 'master', shows: 'Building',
    steps: [customerTab] },
  { name: 'inspections/reviewTab', state: 'member.customers.customer.inspections.review', user: 'master', shows: 'Returned',
    steps: [reviewTab] },
  { name: 'inspections/reviewPicker', state: 'member.customers.customer.inspections.review', user: 'master', shows: 'Laboratory',
    steps: [reviewTab, tap(/^Inspection:/)] },
  { name: 'inspections/reviewInclude', state: 'member.customers.customer.inspections.review', user: 'master',
    shows: 'Include link to Inspection?', steps: [reviewOf(/Laboratory/)] },
  { name: 'inspections/reviewIncludeDetails', state: 'member.customers.customer.inspections.review', user: 'master',
    shows: 'Select to Include:', steps: [reviewOf(/ 200 /), tapText('Yes'), tap('Continue')] },
  { name: 'inspections/reviewSentEmail', state: 'member.customers.customer.inspections.review', user: 'master',
    shows: 'Quality review of', steps: [reviewTab, tap(/^emailed/)] },
  { name: 'inspections/create', state: 'member.inspections.create', user: 'master', shows: 'Customer',
    steps: [open('member.inspections.inspectionList'), tap('Add')] },
  { name: 'inspections/createTemplates', state: 'member.inspections.create', user: 'master', shows: 'Monthly', steps: [templates] },
  { name: 'inspections/createName', state: 'member.inspections.create', user: 'master', shows: 'Create',
    steps: [templates, tapText('After a leak or a storm')] },
];
