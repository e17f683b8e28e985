/*
 * Opens the checked-in dialog in the started app, once for a user who may close anybody's
 * timesheet and once for one who may not. The first test also passes the closed timesheet on to
 * the list and the total time.
 */
import { TestBed } from '@angular/core/testing';
import { sam, sent, startApp, tokenFor } from '@/common/Account/testing/signedInApp';
import { press, shownDialog } from '@/testing/dialogs';
import { userConst } from '@/wiring/storageKeys';
import { CheckedInDialog } from './checkedInDialog';
import { updateTimesheetInList, updateTotalTime } from './taskTime';

/**
 * 10:30 UTC is 2:30 AM in Los Angeles in January. The work day starts at 4:00, so this check-in
 * still belongs to the 15th.
 */
const timesheet = {
  id: '31',
  employeeId: '84',
  inDate: '2030-01-16T10:30:00.000Z',
  inTime: '10:30:00',
  hoursWorked: null as string | null,
  minutesWorked: null as string | null,
};

async function openDialog(rights: object) {
  const { http, storage } = await startApp();
  storage.set(userConst, { ...sam, token: tokenFor(7200), ...rights });
  const dialog = TestBed.inject(CheckedInDialog);
  const closed = dialog.openCheckedInModal(timesheet, 'America/Los_Angeles', 'MM/DD/YYYY', '04:00:00');
  const text = (await shownDialog('Checked in')).textContent;
  return { http, closed, text };
}

it('shows a check-in at night with its work day, and gives the timesheet that a manager closes', async () => {
  const { http, closed, text } = await openDialog({ employeeId: '82', access_timekeeping_full: '1' });
  expect(text).toContain('01/16/2030 2:30 AM');
  expect(text).toContain('Workday: 01/15/2030');
  const pressed = press('Check Out');
  const row = { hoursWorked: '1', minutesWorked: '50' };
  (await sent(http, '/closeTimesheet')).flush(JSON.stringify({ data: row }));
  await pressed;
  expect(await closed).toEqual({ ...timesheet, ...row });

  // The first row has another id and comes before it, so the match has to be by id.
  expect(updateTimesheetInList([{ ...timesheet, id: '30' }, timesheet], (await closed)!)[1]).toMatchObject(
    row,
  );
  // 2 h 25 min and 1 h 50 min make 3 h 75 min, which carries over to 4 h 15 min.
  expect(updateTotalTime({ totalHours: 2, totalMinutes: 25 }, row)).toEqual({
    totalHours: 4,
    totalMinutes: 15,
  });
});

it("lets others only look at a colleague's", async () => {
  const { closed } = await openDialog({ employeeId: '82' });
  await press('OK');
  expect(await closed).toBeUndefined();
});
