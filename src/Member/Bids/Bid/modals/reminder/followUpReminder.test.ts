/*
 * Runs the reminder dialog against a mocked server, from opening to the request that stores the
 * reminder. The open helper answers the two preference requests, without which the form isn't
 * shown, and returns helpers to save and to answer what follows. Those requests come in sequence:
 * the address check, a fresh read of the follow-ups, then the write. The cases cover time zones,
 * the repeated autumn hour, a colleague's changes and refused contact details.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { onPhonesAroundTheWorld } from '@/common/Time/testing/deviceZones';
import { newSchedule } from '@/domain/FollowUps/followUp';
import { press, shownDialog } from '@/testing/dialogs';
import { FollowUpReminderDialog } from './followUpReminderDialog';

/**
 * The moment is in UTC. In New York, five hours behind in January, 14:30 shows as 09:30.
 */
const reminder = {
  ...newSchedule,
  id: '5',
  reportId: '501',
  remindDate: '2999/01/15 14:30:00',
  remindEmail: 'maria@x.example',
  remindByEmail: true,
  remindText: '5035550142',
};

async function open(info = reminder) {
  const { http } = await startApp();
  const { result } = TestBed.inject(FollowUpReminderDialog).open(info);
  const answer = async (path: string, data: unknown) =>
    (await sent(http, path)).flush(JSON.stringify({ data }));
  await answer('/User_CalendarPreferences/getUserPrefs', { phpTimeZone: 'America/New_York' });
  await answer('/getBidsDatePreference', { dateFormat_bid: 'mm/dd/yyyy' });
  const dialog = await shownDialog('Email');
  // The form appears only after the preferences have loaded, so the helper waits for its fields
  // before handing out the dialog.
  await vi.waitFor(() => expect(dialog.querySelectorAll('input').length).toBeGreaterThan(1));
  const save = () =>
    [...dialog.querySelectorAll('button')].find((each) => each.textContent.trim() === 'Save')!.click();
  /** The reminder as it goes out, when the server has these values by then. */
  const stored = async (row: object = {}) => {
    // Has to follow a save, and these answers have to keep this order, since each request goes out
    // only after the one before it was answered.
    (await sent(http, '/fullverify')).flush({ email: { status: 'valid' } });
    const flags = { remindByEmail: '1', remindByText: '0' };
    // The row with id 4 must be passed over. The flags arrive as the texts "1" and "0", and the id
    // as a number, although the dialog was opened with a text.
    await answer('/getFollowUps', [{ id: 4 }, { ...info, ...flags, id: 5, ...row }]);
    return sent(http, '/setReminderInfoById');
  };
  return { http, dialog, result, save, stored };
}

// Several cases end with a write left unanswered or a message on screen, so their dialogs are
// still open.
afterEach(() => TestBed.inject(DialogOpener).dismissAll());

onPhonesAroundTheWorld(() => {
  it("shows the moment in the user's zone, and stays open until it is stored", async () => {
    const { dialog, result, save, stored } = await open();
    const [day, time] = [...dialog.querySelectorAll('input')].map(({ value }) => value);
    expect([day, time]).toEqual(['Tuesday 01/15/2999', '09:30']);

    // The second click comes while the first save is running and must not send another.
    save();
    save();
    const refused = await stored();
    refused.flush('{}', { status: 422, statusText: 'Refused' });
    await shownDialog('could not be saved');
    await press('OK');

    // Works only because the refusal left the dialog and its form in place.
    save();
    const request = await stored();
    // Nothing was edited, yet the full reminder goes out, with the flags as booleans.
    expect(JSON.parse(request.request.body as string)).toEqual({
      remindDate: '2999/01/15 14:30:00',
      remindEmail: 'maria@x.example',
      remindText: '5035550142',
      remindByText: false,
      remindByEmail: true,
      followUpId: '5',
    });
    request.flush('{"data":{}}');
    expect(await result).toMatchObject({ remindDate: '2999/01/15 14:30:00', remindByEmail: true });
  });
});

it('keeps the second of the two hours in which the clock shows the same time', async () => {
  // Clocks in New York go back on this day, so 05:30 and 06:30 UTC both show as 01:30. Converting
  // the shown time again could give the earlier one.
  const remindDate = '2999/11/03 06:30:00';
  const { dialog, save, stored } = await open({ ...reminder, remindDate });
  expect(dialog.querySelector<HTMLInputElement>('input[type=time]')!.value).toBe('01:30');
  save();
  const request = await stored();
  expect(JSON.parse(request.request.body as string)).toMatchObject({ remindDate });
});

it('leaves what a colleague has changed since it was opened', async () => {
  const { dialog, save, stored } = await open();
  const time = dialog.querySelector<HTMLInputElement>('input[type=time]')!;
  time.value = '10:00';
  time.dispatchEvent(new Event('input'));
  time.dispatchEvent(new Event('change'));
  save();
  // Only the time was edited, to 10:00, which is 15:00 UTC. The other fields must come from this
  // newer row, with the null number sent as empty text.
  const request = await stored({ remindEmail: 'nora@x.example', remindText: null, remindByText: '1' });
  expect(JSON.parse(request.request.body as string)).toEqual({
    remindDate: '2999/01/15 15:00:00',
    remindEmail: 'nora@x.example',
    remindText: '',
    remindByText: true,
    remindByEmail: true,
    followUpId: '5',
  });
});

it('names a bad address and a landline in one message', async () => {
  const { http, save } = await open({ ...reminder, remindByText: true });
  save();
  (await sent(http, '/fullverify')).flush({ email: { status: 'invalid' } });
  // The number is checked in a request of its own, which may go out later than the address check,
  // so the test polls for it.
  const phone = await vi.waitFor(() => http.expectOne(({ url }) => /phone/i.test(url)));
  phone.flush(JSON.stringify({ PhoneType: 'LANDLINE', CleansedPhoneNumberNational: '5035550142' }));
  const dialog = await shownDialog('Invalid Text Number');
  expect(dialog.textContent).toContain('maria@x.example is an invalid email address');
});
