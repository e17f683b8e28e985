/*
 * Checks what the cached answer about a task's open timesheet becomes after a change of the clock
 * made on this device.
 */
import type { Change } from '@/common/Requests/changes';
import { onTaskWithChange } from './clockChanges';

const asked = { taskType: 'Ticket', taskTypeId: '702', employeeId: '84' } as const;
const running = {
  id: '30',
  taskType: 'Ticket',
  taskTypeId: '702',
  inDate: '2024-05-07',
  inTime: '06:00:00',
} as const;

/**
 * The change is employee 84's unless the fields say otherwise, and a timesheet opened by it gets
 * id 31.
 */
const change = (target: string, fields: object): Change => ({
  kind: 'action',
  table: '/Janitorial/EmployeeTimesheet',
  target,
  fields: { employeeId: '84', ...fields },
  key: '1',
  saved: { data: { id: '31' } },
});

// Employee 82's check-out leaves 84's timesheet alone. A check-in on 703 does open a timesheet,
// but not on ticket 702, so the answer stays null.
it.each([
  ['a check-out', change('closeOpenTimesheets', {}), running, null],
  ["a colleague's check-out", change('closeOpenTimesheets', { employeeId: '82' }), running, running],
  ['a check-in', change('openTimesheet', asked), null, { id: '31', taskTypeId: '702' }],
  ['a check-in on another ticket', change('openTimesheet', { ...asked, taskTypeId: '703' }), null, null],
  ['a recorded position', change('updateInCoordinates', { id: '30' }), running, running],
])('after %s the cached answer is right', (_, made, before, after) => {
  const shown = onTaskWithChange(before, made, asked);
  if (after) expect(shown).toMatchObject(after);
  else expect(shown).toBeNull();
});
