/*
 * Checks plain functions behind the employee screens: the list to assign from, the types and
 * groups of employees, and the supervisors of an account. No app is started; each test passes
 * literal data and compares what comes back. Several results are squeezed into a short string of
 * ids, so that one comparison covers both membership and order.
 */
import { employeeColorCodeConst } from '@/wiring/employeeColorCodeConst';
import { assignmentChanges, checkedIds, shownRows, toAssignList } from './assignList';
import { groupEmployees, isAppRestricted, mayInspect, type ActiveEmployee } from './employee';
import { createBlank, supervisorNumber, toSupervisorData, type EmployeeSupervisor } from './supervisor';

const person = (id: string, name: string, colorCode: string | null = null): ActiveEmployee => {
  const [firstName, lastName] = name.split(' ');
  return { id, firstName, lastName, displayName: name, colorCode, employeeType: 'Cleaner' };
};

describe('the list that employees are assigned from', () => {
  const [red, orange] = employeeColorCodeConst as string[];
  const rows = toAssignList(
    [
      person('1', 'ben Young', red),
      person('2', 'Ana Zeller'),
      person('3', 'Ben Adams', red),
      person('4', 'Zoe Quinn', red.toLowerCase()),
      person('5', 'Carl Orff', orange),
    ],
    ['2', '4', '77'],
  );
  const ids = (...shown: Parameters<typeof shownRows>) => shownRows(...shown).map(({ id }) => id);

  // Case plays no part: "ben Young" sorts between Ben Adams and Carl, and the lower-case red of 4
  // still counts as red. Without a color, 2 comes last.
  it.each([
    ['', 'Name', '2 3 1 5 4'],
    ['', 'Color', '4 3 1 5 2'],
    ['BEN', 'Color', '3 1'],
    ['young ', 'Name', '1'],
  ] as const)('shows those with "%s" in their name by %s', (search, order, shown) => {
    expect(ids(rows, search, order).join(' ')).toBe(shown);
  });

  it('saves the differences, and with them the end of those who are not in the list', () => {
    const checked = checkedIds(rows.map((row) => (row.id === '5' ? { ...row, checked: true } : row)));
    expect(checked).toEqual(['2', '4', '5']);
    // 77 was assigned but has no row, so it can't be among the checked ids and ends up in
    // `toDelete`.
    expect(assignmentChanges(['2', '4', '77'], checked)).toEqual({ toDelete: ['77'], toInsert: ['5'] });
    expect(assignmentChanges(['2'], ['2'])).toEqual({ toDelete: [], toInsert: [] });
  });
});

it('tells the types of employees apart', () => {
  // The restriction compares the exact text, so "staff/support" is restricted; `mayInspect` below
  // also accepts other case and words around it.
  expect(['Staff/Support', 'staff/support', 'Cleaner', '', null].map(isAppRestricted).join('')).toBe('01111');
  const types = ['Staff/Support', 'Lead staff/support', 'Cleaner'];
  expect(types.map((employeeType) => mayInspect({ employeeType }))).toEqual([true, true, false]);
});

it('lists a former employee with a login among the former ones only', () => {
  const [user, worker, former] = [
    { isActive: '1', isUser: '1' },
    { isActive: '1', isUser: '0' },
    { isActive: '0', isUser: '1' },
  ] as const;
  expect(groupEmployees([former, user, worker])).toEqual({
    'employees-active-user': [user],
    'employees-active-nonuser': [worker],
    'employees-inactive': [former],
  });
});

describe('the supervisors of an account', () => {
  const entry = (id: string, position: '1' | '2'): EmployeeSupervisor => ({
    ...createBlank('41', position),
    id,
  });
  const prefs = (primarySupervisorId: string | null) =>
    ({ contactSupervisor: '1', primarySupervisorId }) as const;

  // A lone entry at position 2 gets a blank 1 sorted before it, hence index 1. A numeric position
  // 1 counts as "1", so the blank becomes 2. The unknown id 99 gives -1, which is raised to 0.
  it.each([
    [[], null, '1:- 2:-', 0],
    [[entry('7', '2')], '7', '1:- 2:7', 1],
    [[entry('7', 1 as never)], '7', '1:7 2:-', 0],
    [[entry('8', '2'), entry('7', '1')], '8', '1:7 2:8', 1],
    [[entry('8', '2'), entry('7', '1')], '99', '1:7 2:8', 0],
  ])('are always two, in order (%#)', (stored, primaryId, shown, selected) => {
    const data = toSupervisorData('41', stored, prefs(primaryId));
    expect(data.supervisors.map(({ id = '-', position }) => `${position}:${id}`).join(' ')).toBe(shown);
    expect(data.selectedIndex).toBe(selected);
  });

  // Eleven digits need a leading 1, so 07700900123 gives an empty text.
  it.each([
    ['503.555.0185', '(503) 555-0185'],
    ['15035550185', '+1 (503) 555-0185'],
    ['07700900123', ''],
    [null, ''],
  ])('show the number %s as "%s"', (mobile, shown) => {
    expect(supervisorNumber(mobile)).toBe(shown);
  });
});
