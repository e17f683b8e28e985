/*
 * Pins down three things by table: which cached rows a selection keeps and in what order, whose
 * work the server is asked for, and with what rights a checklist opens. The offline cases run
 * selectChecklists and filterCachedChecklists one after the other, as the list does, over a single
 * set of cached rows. Each of those rows is there to be kept by some cases and dropped by others,
 * so changing one can affect several expectations.
 */
import type { ShownChecklist } from '@/domain/Checklists/checklist';
import type { SessionUser } from '@/wiring/sessionUser';
import { defaultChecklistFilters as all, type ChecklistListFilters } from './checklistListFilters';
import { detailParams } from './checklistOpener';
import { filterCachedChecklists, selectChecklists } from './checklistSelection';
import { checklistTabs } from './checklistTabs';

/**
 * Has the checklist right but a restricted employee type, so results are limited to this user's
 * own.
 */
const user = { userAccessId: '64', employeeType: 'Cleaner', access_checklists_full: '1' } as SessionUser;
const [blueprints, inProgress, results] = checklistTabs;

const customer = { id: '12', name: 'Harbor Dental' };
/**
 * A building of '0' means the customer's own building; clinic below is the same ticket at building
 * 13.
 */
const ticket = { id: '704', ticketNumber: '1004', customerId: '12', customerBuildingId: '0' };
const clinic = { ...ticket, customerBuildingId: '13' };

function checklist(checklistName: string, fields: Partial<ShownChecklist>): ShownChecklist {
  // Counts are mostly text here, while the row "full" has a number for its percentage; the filter
  // has to take both.
  const counts = { numTasks: '4', completedTasks: '2', percentTasksCompleted: '0.5' };
  return { checklistName, customerId: '12', isResults: '0', ...counts, ...fields } as ShownChecklist;
}

/**
 * The ids are out of order on purpose. "mine" was copied from blueprint 5 by user 64 on ticket
 * 704, which is why "begun" is not offered there again.
 */
const cached = [
  checklist('tenth', { id: '10', customerId: '20' }),
  checklist('second', { id: '2', userMainCategoryId: '5' }),
  checklist('clinic', { id: '3', customerBuildingId: '13', buildingname: 'North Clinic' }),
  checklist('no tasks', { id: '4', numTasks: '0' }),
  checklist('begun', { id: '5' }),
  checklist('mine', { id: '6', ticketId: '704', userAccessId: '64', originalChecklistId: '5' }),
  checklist('older', { id: '7', ticketId: '705', numTasks: '0', displayDate: '2024-03-09' }),
  checklist('newer', { id: '8', ticketId: '705', firstName: 'Luis', displayDate: '2024-03-10' }),
  checklist('half', { id: '9', ticketId: '704', isResults: '1' }),
  checklist('full', { id: '11', ticketId: '705', isResults: '1', percentTasksCompleted: 1 }),
];

/**
 * A null building list takes in all the customer's buildings, while an empty one leaves only rows
 * without a further building.
 */
const at = (customerId: string[], customerBuildingId: string[] | null) => ({
  ...all,
  customerId,
  customerBuildingId,
});

// For ticket 704 only "second" is left: "tenth" has another customer, "clinic" another building,
// "no tasks" nothing to do, and "begun" is under way. "older" has no tasks either, yet appears
// among the work in progress, since empty checklists are dropped only for blueprints or on a
// ticket. "mine" has no date and is expected ahead of the dated rows. At 0.75 "half" stays with
// its 0.5 and "full" goes with its 1.
it.each([
  ['all blueprints, by id', blueprints, {}, all, ['second', 'clinic', 'begun', 'tenth']],
  ['those of a category', blueprints, {}, { ...all, category: { id: '5', categoryName: '' } }, ['second']],
  ['a search among the names', blueprints, {}, { ...all, searchValue: 'NORTH' }, ['clinic']],
  ["a customer's", blueprints, { customer }, at(['12'], null), ['second', 'clinic', 'begun']],
  ["its own building's", blueprints, { customer }, at(['12'], []), ['second', 'begun']],
  ["a further building's", blueprints, { customer }, at([], ['13']), ['clinic']],
  ['what a ticket still offers', blueprints, { ticket }, all, ['second']],
  ["what a further building's ticket offers", blueprints, { ticket: clinic }, all, ['clinic']],
  ['work in progress, the latest first', inProgress, {}, all, ['mine', 'newer', 'older']],
  ['a search among people', inProgress, {}, { ...all, searchValue: 'luis' }, ['newer']],
  ["a ticket's work in progress", inProgress, { ticket: clinic }, all, ['mine']],
  ['results', results, {}, all, ['half', 'full']],
  ['unfinished results', results, {}, { ...all, percentCompletion: { value: 0.75, label: '' } }, ['half']],
  ["a ticket's results", results, { ticket }, all, ['half']],
] as const)('without a signal the phone finds %s', (_, tab, place, filters, expected) => {
  const selection = selectChecklists(tab, place, filters as ChecklistListFilters, user);
  const found = filterCachedChecklists(cached, tab, selection, '64');
  expect(found.map(({ checklistName }) => checklistName)).toEqual(expected);
});

// Results of others need both an unrestricted employee type and the checklist right, and the role
// 'master' doesn't replace that right. Work in progress goes the other way: it is unlimited in the
// general list, but on a ticket even the office gets only its own.
it("asks for other people's work only where the user may see it", () => {
  const office = { ...user, employeeType: 'Staff/Support' };
  const owner = { ...office, role: 'master', access_checklists_full: '0' } as SessionUser;
  const filterOf = (...[tab, place, who]: [typeof results, object, SessionUser]) =>
    selectChecklists(tab, place, all, who).userAccessFilter;
  expect([filterOf(results, {}, user), filterOf(results, {}, office), filterOf(results, {}, owner)]).toEqual([
    '64',
    null,
    '64',
  ]);
  expect([filterOf(inProgress, {}, user), filterOf(inProgress, { ticket }, office)]).toEqual([null, '64']);
});

/**
 * A blueprint belongs to no ticket; begun and result both carry ticket 704.
 */
const blueprint = { id: '3', ticketId: null, isResults: '0' } as const;
const begun = { id: '6', ticketId: '704', isResults: '0' } as const;
const result = { ...begun, isResults: '1' } as const;
const checkedIn = { isCheckedIn: true, mayStart: true };

// The expected values are ticketId, allowRead, allowWrite and fromTickets, in that order. A
// blueprint can be read only when it can also be written, so losing either the check-in or
// mayStart closes it altogether, while work in progress merely becomes read-only. A result opened
// outside its ticket still carries ticket 704, but not fromTickets.
it.each([
  ['a blueprint', blueprint, undefined, undefined, [null, false, false, false]],
  ['a blueprint, checked in', blueprint, '704', checkedIn, ['704', true, true, false]],
  ['a blueprint, not checked in', blueprint, '704', { mayStart: true }, ['704', false, false, false]],
  ['a blueprint, offline', blueprint, '704', { isCheckedIn: true }, ['704', false, false, false]],
  ['work in progress, checked in', begun, '704', { isCheckedIn: true }, ['704', true, true, false]],
  ['work in progress, not checked in', begun, '704', {}, ['704', true, false, false]],
  ["a ticket's result", result, '704', undefined, ['704', true, false, true]],
  ['a result', result, undefined, undefined, ['704', true, false, false]],
] as const)('%s opens with its rights', (_, checklist, ticketId, clock, expected) => {
  // An undefined clock falls back to neither checked in nor allowed to start.
  const params = detailParams(checklist, ticketId, clock);
  expect([params.ticketId, params.allowRead, params.allowWrite, params.fromTickets]).toEqual(expected);
});
