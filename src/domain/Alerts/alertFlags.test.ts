/*
 * Runs `alertsWithChange` on a list of active alerts and on one of archived alerts, comparing the
 * rows left after each action. The numeric id 1 has to match the text "1".
 */
import { alertsWithChange } from './alertFlags';
import type { EmployeeAlertView } from './employeeAlert';

const alert = (id: string, isRead: string, isArchived = '0') =>
  ({ id, isRead, isArchived }) as EmployeeAlertView;
const active = [alert('1', '0'), alert('2', '1')];
const archived = [alert('3', '1', '1')];

it.each([
  ['markRead', { id: 1 }, active, 0, [alert('1', '1'), alert('2', '1')]],
  ['markUnread', { id: '2' }, active, 0, [alert('1', '0'), alert('2', '0')]],
  ['markArchived', { id: '1' }, active, 0, [alert('2', '1')]],
  ['markActive', { id: '3' }, archived, 1, []],
  ['archiveAll', { id: '61' }, active, 0, []],
  ['archiveAll', { id: '61' }, archived, 1, archived],
] as const)('shows %s of %j, also when it is repeated', (target, fields, alerts, isArchived, expected) => {
  const apply = (rows: EmployeeAlertView[]) => alertsWithChange(rows, { target, fields }, { isArchived });
  expect(apply([...alerts])).toEqual(expected);
  // The list may already contain the change, so a second pass must neither flip a flag back nor
  // drop another row.
  expect(apply(apply([...alerts]))).toEqual(expected);
});
