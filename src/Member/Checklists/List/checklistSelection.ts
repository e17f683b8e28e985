/*
 * Turns a tab, a place and the user's filters into the query for a list, and can answer that query
 * on the phone. selectChecklists builds the selection, which goes to the server as it is; offline,
 * filterCachedChecklists applies it to the cached rows. The two have to agree on what null means,
 * which is that the filter is off. A condition added to the selection has no effect offline until
 * it is applied there too.
 */
import { hasChecklistRight } from '@/common/Account/rights';
import { matchingRows } from '@/common/Lists/rowFilter';
import { sortRows } from '@/common/Lists/sortRows';
import { svMultiColumnSearchFilter } from '@/common/Lists/rowSearch';
import { sameText } from '@/common/Utils/sameText';
import { kindOfChecklist, type ShownChecklist } from '@/domain/Checklists/checklist';
import type { ChecklistQuery } from '@/domain/Checklists/checklistService';
import { isAppRestricted } from '@/domain/Employees/employee';
import { isAtBuilding, type BuildingParams } from '@/domain/Tasks/lists/buildingFilter';
import type { SessionUser } from '@/wiring/sessionUser';
import type { ChecklistListFilters, ChecklistPlace } from './checklistListFilters';
import type { ChecklistTab } from './checklistTabs';

/** What a list shows, whichever page of it. */
export type ChecklistSelection = Omit<ChecklistQuery, 'userId' | 'userAccessId' | 'start' | 'end'>;

export function selectChecklists(
  { kind, sortValues }: ChecklistTab,
  place: ChecklistPlace,
  filters: ChecklistListFilters,
  user: SessionUser,
): ChecklistSelection {
  const at = buildingsOf(kind, place, filters);
  // isAppRestricted answers in text, so it is compared with '0'; as a string, '0' would count as
  // true.
  const seesAllResults = isAppRestricted(user.employeeType) === '0' && hasChecklistRight(user);
  // Results are the user's own unless all may be seen; work in progress is the user's own only on
  // a ticket.
  const isOwn = kind === 'result' ? !seesAllResults : kind === 'inProgress' && !!place.ticket;
  return {
    checklistType: kind,
    hasBuildingRestrictions: user.hasBuildingRestrictions ?? '0',
    searchValue: filters.searchValue,
    sortValues,
    customerFilter: at?.customerId ?? null,
    buildingFilter: at?.customerBuildingId ?? null,
    userMainCategoryId: filters.category.id,
    omitZeroTasks: kind === 'blueprint' || !!place.ticket,
    employeeId: null,
    dateRange: null,
    percentCompletion: kind === 'result' ? filters.percentCompletion.value : null,
    ticketFilter: place.ticket?.id ?? null,
    userAccessFilter: isOwn ? user.userAccessId : null,
  };
}

/** A ticket is offered the blueprints of its own building. Its copies are found by the ticket. */
function buildingsOf(
  kind: ChecklistTab['kind'],
  { customer, ticket }: ChecklistPlace,
  { customerId, customerBuildingId }: ChecklistListFilters,
): BuildingParams | undefined {
  // The choice in the building menu counts only in a customer's lists.
  if (customer) return { customerId, customerBuildingId };
  if (!ticket || kind !== 'blueprint') return undefined;
  // Building '13' gives no customer and building ['13']. With '0' or nothing there the ticket is
  // at the customer itself, so customer '12' gives ['12'] and an empty building list.
  return Number(ticket.customerBuildingId)
    ? { customerId: [], customerBuildingId: [String(ticket.customerBuildingId)] }
    : { customerId: [String(ticket.customerId)], customerBuildingId: [] };
}

/** What the server does for a list, done on the phone from the user's cached checklists. */
export function filterCachedChecklists(
  cached: readonly ShownChecklist[],
  { searchKeys, offlineOrder }: ChecklistTab,
  selection: ChecklistSelection,
  userAccessId: string,
): readonly ShownChecklist[] {
  const { customerFilter, buildingFilter, ticketFilter, percentCompletion } = selection;
  // An empty customer list is still truthy, so a selection by building alone keeps its filter;
  // only null turns it off.
  const at = customerFilter && { customerId: customerFilter, customerBuildingId: buildingFilter };
  // A blueprint that the user has begun on the ticket isn't offered again.
  const begun = new Set(
    cached
      .filter((row) => kindOfChecklist(row) === 'inProgress' && sameText(row.ticketId, ticketFilter))
      .filter((row) => sameText(row.userAccessId, userAccessId))
      .map(({ originalChecklistId }) => String(originalChecklistId)),
  );
  // Rows without a ticket pass the ticket filter, as blueprints have none. The percentage is a
  // share from 0 to 1, so 0.5 passes a limit of 0.75.
  const kept = cached.filter(
    (row) =>
      kindOfChecklist(row) === selection.checklistType &&
      (!at || isAtBuilding(row, at)) &&
      (percentCompletion === null || Number(row.percentTasksCompleted) <= percentCompletion) &&
      !(selection.omitZeroTasks && Number(row.numTasks) === 0) &&
      (!ticketFilter || !row.ticketId || sameText(row.ticketId, ticketFilter)) &&
      !begun.has(String(row.id)),
  );
  const ofCategory = matchingRows(kept, { userMainCategoryId: selection.userMainCategoryId ?? undefined });
  const found = svMultiColumnSearchFilter(ofCategory, searchKeys, selection.searchValue);
  // Ids are text in the rows and are sorted as numbers here, or '10' would come before '2'. The
  // wrapper is taken off again after sorting.
  const keyed = found.map((row) => {
    const { displayDate, dateStarted, dateStartedTZ } = row;
    return { row, id: Number(row.id), displayDate, dateStarted, dateStartedTZ };
  });
  return sortRows(keyed, offlineOrder).map(({ row }) => row);
}
