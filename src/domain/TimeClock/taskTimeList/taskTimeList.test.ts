/*
 * Renders the list as seen at the desk, with one timesheet whose clock still runs and one that has
 * only hours typed in, then compares the button and text of each row.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { TaskTimesheet } from '../employeeTimesheetService';
import { TaskTimeList } from './taskTimeList';

/**
 * Has the shape of a load that is already filled, so the component gets its data without any
 * request.
 */
const load = <T>(value: T) => ({
  state: signal('filled'),
  value: signal(value),
  reload: async () => undefined,
});

it('offers to check out only who is checked in, not whoever had working time entered without a clock', async () => {
  // In January, Los Angeles is eight hours behind UTC, so 15:00 has to show as 7:00a.
  const clocked = { inDate: '2030-01-16T15:00:00.000Z', inTime: '15:00:00', outDate: null, outTime: null };
  const sheets = [
    { displayName: 'Running', ...clocked, displayDate: clocked.inDate },
    { displayName: 'Typed', displayDate: '2030-01-16T00:00:00.000Z', hoursWorked: '3', minutesWorked: '15' },
  ] as TaskTimesheet[];
  const fixture = TestBed.createComponent(TaskTimeList);
  // `usersCheckedIn` holds for the task as a whole and must not give the typed row a button.
  fixture.componentRef.setInput('time', load({ timesheets: sheets, usersCheckedIn: true }));
  const prefs = { datePref: 'MM/DD/YYYY', timezonePref: 'America/Los_Angeles' };
  fixture.componentRef.setInput('prefs', load(prefs));
  fixture.componentRef.setInput('emptyText', 'None');
  fixture.componentRef.setInput('isAtDesk', true);
  await fixture.whenStable();

  const rows = [...(fixture.nativeElement as HTMLElement).querySelectorAll('li')];
  const shown = rows.map((row) => [
    !!row.querySelector('button'),
    row.textContent.replace(/\s+/g, ' ').trim(),
  ]);
  expect(shown).toEqual([
    [true, 'Running Wed, 01/16/2030 7:00a - IN'],
    [false, 'Typed Wed, 01/16/2030 3:15'],
  ]);
});
