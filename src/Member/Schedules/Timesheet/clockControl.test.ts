/*
 * Checks that a failed read of the user count or the ticket doesn't stop a check-out: the
 * "Loading" cover shows first, then the dialog, and pressing its button closes the open timesheet.
 */
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ScreenSave } from '@/common/Forms/screenSave';
import type { OpenTimesheet } from '@/domain/TimeClock/employeeTimesheet';
import { ClockServer } from '@/domain/TimeClock/testing/clockServer';
import { press, shownDialog } from '@/testing/dialogs';
import { ClockControl } from './clockControl';

let server: ClockServer;
beforeEach(async () => (server = await ClockServer.start()));
afterEach(() => server.stop());

it.each(['getCheckedInUserCount', 'getTicket'])(
  'the clock can be turned off while %s fails, after a cover',
  async (action) => {
    server.open = ['1'];
    server.slow = server.failing = action;
    // `ClockControl` isn't provided in the root, so a child injector supplies it, with its
    // dependencies coming from `TestBed`.
    const control = createEnvironmentInjector([ClockControl], TestBed.inject(EnvironmentInjector)).get(
      ClockControl,
    );
    const timesheet = { id: '91', taskType: 'Ticket', taskTypeId: '1' } as OpenTimesheet;
    const checkOut = control.checkInOut(timesheet, { timezonePref: 'UTC', workdayPref: '05:00:00' });
    await vi.waitFor(() => expect(server.isAsked(action)).toBe(true));
    expect(TestBed.inject(ScreenSave).busyText()).toBe('Loading');
    // Cleared only once the request and the cover have been seen; sooner, the cover could be gone
    // before the check.
    server.slow = undefined;
    await shownDialog('Turn Clock OFF');
    await press('Turn Clock OFF');
    expect(await checkOut).toBe(true);
    expect(server.asked.join()).toContain(action);
    expect(server.open).toEqual([]);
  },
);
