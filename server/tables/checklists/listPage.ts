/*
 * Builds one page of the checklist list from the request's body. Cheap filters on stored columns
 * come first, then `shownChecklists` adds names, dates and counts, and only then can the rows be
 * searched, sorted and cut to the page. The sort orders are a fixed table of comparisons looked up
 * by the text the app sends, and that text is used for nothing else but the message of a refusal.
 */
import type { Call } from '../../api/call.ts';
import { Refusal } from '../../refusal.ts';
import type { Fields, Row } from '../../store/table.ts';
import { sameId } from '../../store/values.ts';
import { kindOf, shownChecklists } from './checklists.ts';
import { checklist } from './tables.ts';

/** The orders that the app asks for. */
const orders: Record<string, (a: Row, b: Row) => number> = {
  'checklistName ASC': (a, b) => compare(a, b, 'checklistName'),
  'displayDate DESC': (a, b) => compare(b, a, 'displayDate'),
  'dateStartedTZ DESC': (a, b) => compare(b, a, 'dateStartedTZ'),
};

/**
 * Ignores case and accents, and takes a missing value as empty text, which comes first in
 * ascending order and last in descending.
 */
const compare = (a: Row, b: Row, column: string) =>
  String(a[column] ?? '').localeCompare(String(b[column] ?? ''), 'en', { sensitivity: 'base' });

/** The rows `start` to `end`, counted from 1, of one kind of checklist. */
export function checklistPage(call: Call): Row[] {
  const { body, user, records } = call;
  // All kinds are read, because the checklists in progress decide which blueprints are left out.
  const all = records.find(checklist);
  // What the user has begun on the ticket is not on offer again.
  const begun = new Set(
    all
      .filter((row) => kindOf(row) === 'inProgress' && sameId(row['ticketId'], body['ticketFilter']))
      .filter(({ userAccessId }) => sameId(userAccessId, user.accessId))
      .map((row) => row['originalChecklistId']),
  );
  const ofKind = all.filter(
    (row) => kindOf(row) === body['checklistType'] && isWanted(row, body) && !begun.has(row['id']),
  );
  // The cut must come last, or a page would lose rows to the search and the order would hold only
  // within it. `start` counts from 1 and `end` is included: 101 to 200 becomes slice(100, 200), a
  // hundred rows.
  return shownChecklists(call, ofKind)
    .filter((row) => isShown(row, body))
    .sort(inOrder(body['sortValues']))
    .slice(Number(body['start']) - 1, Number(body['end']));
}

/**
 * A filter that is missing or empty lets every row pass. Blueprints pass the ticket filter
 * whatever it says, as they have no ticket and are offered for this one.
 */
function isWanted(row: Row, body: Fields): boolean {
  const { userMainCategoryId, ticketFilter, userAccessFilter } = body;
  const isBlueprint = kindOf(row) === 'blueprint';
  return (
    (!userMainCategoryId || sameId(row['userMainCategoryId'], userMainCategoryId)) &&
    (!ticketFilter || isBlueprint || sameId(row['ticketId'], ticketFilter)) &&
    (!userAccessFilter || sameId(row['userAccessId'], userAccessFilter)) &&
    isAtPlace(row, body)
  );
}

/** Without a list of buildings, those of the customers count too; with one, only their own address does. */
function isAtPlace({ customerId, customerBuildingId }: Row, body: Fields): boolean {
  const customers = listOf(body['customerFilter']);
  const buildings = listOf(body['buildingFilter']);
  if (!customers && !buildings) return true;
  // With customers ['12'] and buildings ['5'], a row at customer 12's own address passes here. One
  // at building 7 of customer 12 fails on the next line, and one at building 5 passes whoever its
  // customer is.
  if (!Number(customerBuildingId)) return customers?.includes(String(customerId)) ?? false;
  if (buildings) return buildings.includes(String(customerBuildingId));
  return customers?.includes(String(customerId)) ?? false;
}

/**
 * An empty list stays a list and matches nothing, while anything that isn't a list means no
 * filter.
 */
const listOf = (value: unknown) => (Array.isArray(value) ? value.map(String) : undefined);

/**
 * Works on the columns added by `shownChecklists`, where counts are text, hence the '0'. An empty
 * search is contained in any text, so it keeps every row.
 */
function isShown(row: Row, { omitZeroTasks, percentCompletion, searchValue }: Fields): boolean {
  const columns = ['checklistName', 'customerName', 'buildingname'];
  if (kindOf(row) !== 'blueprint') columns.push('firstName', 'lastName', 'ticketNumber');
  const wanted = String(searchValue ?? '').toLowerCase();
  return (
    !(omitZeroTasks && row['numTasks'] === '0') &&
    (percentCompletion == null || Number(row['percentTasksCompleted']) <= Number(percentCompletion)) &&
    columns.some((column) =>
      String(row[column] ?? '')
        .toLowerCase()
        .includes(wanted),
    )
  );
}

/**
 * The orders are looked up before the first comparison, so a refusal comes even when there are no
 * rows to sort.
 */
function inOrder(sortValues: unknown): (a: Row, b: Row) => number {
  const wanted = (Array.isArray(sortValues) ? sortValues : []).map((value) => {
    const order = orders[String(value)];
    if (!order) throw new Refusal(400, `Checklists can't be sorted by "${String(value)}"`);
    return order;
  });
  // The first order that tells two rows apart decides, and later ones only break ties. With no
  // orders the result is 0, and the rows stay as they were.
  return (a, b) => wanted.reduce((result, order) => result || order(a, b), 0);
}
