/*
 * Drives the schedule dialog from opening to closing, with its requests answered by hand.
 * openEditor() opens it for one inspection, answers the two reads that fill the form, and hands
 * each test the means to type, save and reply. The tests then follow the paths out of a save:
 * refused before any request, failed and repeated, cancelled after a failure, or sent without
 * times. The order of replies matters, since the dialog asks for the neighbours only after the
 * schedule has arrived.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { press, shownDialog } from '@/testing/dialogs';
import { EditScheduleDialog } from './editScheduleDialog';

/** A generated inspection on 15 May from 22:00 to 23:00 in New York, between those of 10 and 20 May. */
async function openEditor() {
  const { http } = await startApp();
  const onRead = vi.fn();
  const dialog = TestBed.inject(EditScheduleDialog).openEditScheduleModal({
    id: '5',
    type: 'Inspection',
    datePref: 'MM/DD/YYYY',
    timezonePref: 'America/New_York',
    workdayPref: '05:00:00',
    onRead,
  });
  // Waits until the dialog has sent the request, then replies; called too early, it has nothing to
  // answer yet.
  const answer = async (path: string, data: unknown) =>
    (await sent(http, path)).flush(JSON.stringify({ data }));
  const window = await shownDialog('Edit Schedule');
  const times = { startTime: '2024-05-16T02:00:00.000Z', endTime: '2024-05-16T03:00:00.000Z' };
  await answer('/Inspections/getScheduleInfo', [
    {
      scheduledDate: '2024-05-16T00:00:00.000Z',
      ...times,
      lateAlert: '1',
      lateAlertMin: null,
      templateId: '3',
    },
  ]);
  await answer('/getMinMaxScheduledDates', {
    minDate: '2024-05-10T00:00:00.000Z',
    maxDate: '2024-05-20T00:00:00.000Z',
  });
  // The form needs both replies, so typing has to wait for it.
  await shownDialog('Late alert');
  const type = (...texts: string[]) => {
    // Texts go to the inputs by position: date, start, end. Each call must give all three, with ''
    // for an empty field.
    window.querySelectorAll<HTMLInputElement>('sv-field input').forEach((field, at) => {
      field.value = texts[at];
      field.dispatchEvent(new Event('input'));
    });
    TestBed.tick();
  };
  const save = () => window.querySelector<HTMLElement>('[matbutton=filled]')!.click();
  return { http, answer, dialog, window, type, save, onRead };
}

it('refuses half a time window and a work day beyond the neighbours', async () => {
  const { http, type, save } = await openEditor();
  // The work day starts at 05:00, so 09:00 on 20 May counts as 20 May itself, which is the next
  // task's day and no longer free. The message holds a line break, which leaves no space after
  // "between" in the text.
  for (const [message, ...typed] of [
    ['Enter a Start Time', '05/15/2024', '', '06:00'],
    ['Enter an End Time', '05/15/2024', '04:00', ''],
    ['Must be between05/10/2024 and 05/20/2024', '05/20/2024', '09:00', '10:00'],
    ['Must be between05/10/2024 and 05/20/2024', '05/25/2024', '', ''],
  ]) {
    type(...typed);
    save();
    await shownDialog(message);
    await press('OK');
  }
  // No save request may have gone out for any of the refused inputs.
  http.verify();
});

it('saves in UTC, and can be saved again after a failure', async () => {
  const { http, dialog, type, save } = await openEditor();
  // 04:00 is before the work day starts, so this counts as 19 May and passes, though the date
  // typed is the neighbour's. An end before the start falls on the next day.
  type('05/20/2024', '04:00', '03:00');
  await shownDialog('Workday: 05/19/2024');
  save();
  (await sent(http, '/Inspections/5')).flush('', { status: 500, statusText: 'Down' });
  await shownDialog('could not be saved');
  await press('OK');

  save();
  const request = await sent(http, '/Inspections/5');
  // New York is four hours behind UTC in May: 04:00 on the 20th becomes 08:00, and 03:00 on the
  // 21st becomes 07:00.
  const stored = {
    scheduledDate: '2024/05/20 00:00:00',
    startTime: '2024/05/20 08:00:00',
    endTime: '2024/05/21 07:00:00',
  };
  expect(JSON.parse(request.request.body)).toEqual({ id: '5', ...stored });
  request.flush('{"data":{}}');
  expect(await dialog.result).toMatchObject({
    startTime: { hour: 4, minute: 0 },
    stored: { ...stored, lateAlert: 1, lateAlertMin: '15' },
  });
});

it('tells its opener what is stored, also when it is cancelled', async () => {
  const { http, answer, type, save, onRead } = await openEditor();
  // The opener hears the schedule as soon as it is read, in the written form and not the ISO form
  // of the reply.
  expect(onRead.mock.lastCall).toMatchObject([{ startTime: '2024/05/16 02:00:00' }]);

  type('05/15/2024', '09:00', '10:00');
  save();
  (await sent(http, '/Inspections/5')).error(new ProgressEvent('error'));
  await shownDialog('could not be saved');
  await press('OK');
  await press('Cancel');
  // Only the reply was lost.
  const times = { startTime: '2024-05-15T13:00:00.000Z', endTime: '2024-05-15T14:00:00.000Z' };
  // Closing with an unsaved change reads the schedule again. This reply has no templateId, so no
  // request for neighbours follows.
  await answer('/Inspections/getScheduleInfo', [{ scheduledDate: '2024-05-15T00:00:00.000Z', ...times }]);
  await vi.waitFor(() => expect(onRead.mock.lastCall).toMatchObject([{ startTime: '2024/05/15 13:00:00' }]));
});

it('keeps the day that the user saw when the times are dropped for "Any time"', async () => {
  const { http, window, save } = await openEditor();
  // The stored start is 02:00 UTC on 16 May, but the form shows 22:00 on the 15th. Without times
  // there is nothing left to convert, so the shown day must be sent.
  window.querySelector<HTMLElement>('mat-checkbox input')!.click();
  save();
  expect(JSON.parse((await sent(http, '/Inspections/5')).request.body)).toMatchObject({
    scheduledDate: '2024/05/15 00:00:00',
    startTime: null,
    endTime: null,
    lateAlert: 0,
  });
});
