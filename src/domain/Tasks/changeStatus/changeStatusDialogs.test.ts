/*
 * Drives the status questions as a user would, by clicking in the real dialogs, while the test
 * plays the server. Each test starts an action without awaiting it, answers the question, replies
 * to the requests in the order in which they must come, and awaits the result last. Awaiting it
 * earlier would hang, since the action itself waits for those clicks and replies. The central rule
 * under test is that a change is resumed at the step that failed, and that its result tells what
 * was really saved.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { shown } from '@/common/Time/testing/deviceZones';
import { TicketStatusDialog } from '@/domain/Tickets/ticketStatusDialog';
import type { ShownTicket } from '@/domain/Tickets/ticket';
import { UnfinishedChecklistsDialog } from '@/domain/Tickets/unfinishedChecklists/unfinishedChecklistsDialog';
import { press, shownDialog } from '@/testing/dialogs';
import { ChangeStatusDialogs } from './changeStatusDialogs';

/** It is 02:30 on 12 March there, so the work day is still the 11th. */
const prefs = { timezonePref: 'America/New_York', workdayPref: '05:00:00' };
/**
 * Midnight UTC of the work day, whatever the user's zone: the 11th becomes `Date.UTC(2024, 2,
 * 11)`. This is the form that is sent to the server.
 */
const statusDate = '2024-03-11T00:00:00.000Z';

let http: Awaited<ReturnType<typeof startApp>>['http'];

beforeEach(async () => {
  // Only Date is faked. Timers stay real, so the helpers that wait for dialogs and requests go on
  // working.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-03-12T06:30:00Z') });
  ({ http } = await startApp());
});
afterEach(() => {
  vi.useRealTimers();
  // Fails the test if a request was sent that it didn't deal with. This is what proves that a
  // finished step isn't sent again.
  http.verify();
});

/**
 * Waits for the question with this text and presses its filled button, whatever the label: "OK",
 * or "Yes" at a check-out.
 */
async function agree(question: string) {
  (await shownDialog(question)).querySelector<HTMLElement>('[matbutton=filled]')!.click();
}

/**
 * Lets the next request to this path succeed and returns its parsed body, so that a test can check
 * what was sent.
 */
async function answer(path: string) {
  const request = await sent(http, path);
  request.flush('{"data":{"id":"90"}}');
  return JSON.parse(request.request.body);
}

/**
 * Refuses a request with a 500 and closes the message about it. A 500 counts as unclear: the
 * server may have saved the change all the same.
 */
async function fail(path: string, message = 'could not be changed') {
  (await sent(http, path)).flush('', { status: 500, statusText: 'Down' });
  (await shownDialog(message)).querySelector('button')!.click();
  // The question stays open behind the message, and can be answered again only when it is no
  // longer busy.
  await vi.waitFor(() => expect(document.querySelector('.svDialog .busy')).toBeNull());
}

describe('an inspection', () => {
  // The angle brackets have to reach the question unchanged; a text that showed them escaped
  // wouldn't be found.
  const change = { ...prefs, type: 'Inspection', id: '5', number: '<57>' } as const;

  it('is completed at a check-out on the work day', async () => {
    const asking = TestBed.inject(ChangeStatusDialogs).openChangeStatusModal({
      ...change,
      prevStatus: null,
      status: 'Completed',
      onCheckOut: true,
    });
    await agree('Mark <57> Completed?');
    expect(await answer('/Inspections/5')).toEqual({ id: '5', inspectionStatus: 'Completed', statusDate });
    expect(await answer('/InspectionHistory')).toMatchObject({ inspectionId: '5', historyType: 'completed' });
    // The result has the work day with the present time, 02:30 on the 11th, unlike the stored
    // midnight.
    expect(shown((await asking).statusDate!)).toMatch('2024/03/11 02:3');
  });

  // Going from "Skipped" to "Open" counts as reopening, which also sends removeInactiveEmployees.
  const reopen = () =>
    TestBed.inject(ChangeStatusDialogs).openChangeStatusModal({
      ...change,
      prevStatus: 'Skipped',
      status: 'Open',
    });

  it('loses its status date and inactive employees when reopened, and goes on with a step that failed', async () => {
    const asking = reopen();
    await agree('Mark Open?');
    await fail('/Inspections/5');
    await agree('Mark Open?');
    expect((await answer('/Inspections/5')).statusDate).toBeNull();
    expect(await answer('/removeInactiveEmployees')).toEqual({ assignedId: '5', assignedType: 'Inspection' });
    // The status is saved by now with a null date. Null differs from undefined, so the next "OK"
    // skips the save and sends only the history entry.
    await fail('/InspectionHistory', 'The status is changed, but');
    await agree('Mark Open?');
    expect(await answer('/InspectionHistory')).toMatchObject({ historyType: 're-opened' });
    expect(await asking).toMatchObject({ statusDate: null, historyEntry: { historyType: 're-opened' } });
  });

  const answerStatus = async (inspectionStatus: string) =>
    (await sent(http, '/getInspectionById')).flush({ data: { id: '5', inspectionStatus } });

  it('has the new status after "Cancel" only if that was saved, also by a try whose reply was lost', async () => {
    const unsaved = reopen();
    await agree('Mark Open?');
    await fail('/Inspections/5');
    await press('Cancel');
    // The failed try was unclear, so "Cancel" makes the dialog read the status back. It is still
    // "Skipped", and the result stays empty.
    await answerStatus('Skipped');
    expect(await unsaved).toEqual({});

    const unclear = reopen();
    await agree('Mark Open?');
    await fail('/Inspections/5');
    await press('Cancel');
    // Here the server did take the change. A history entry is added, but employees aren't removed
    // and the entry isn't in the result.
    await answerStatus('Open');
    expect(await answer('/InspectionHistory')).toMatchObject({ historyType: 're-opened' });
    expect(await unclear).toEqual({ statusDate: null });

    const saved = reopen();
    await agree('Mark Open?');
    await answer('/Inspections/5');
    await answer('/removeInactiveEmployees');
    await fail('/InspectionHistory', 'The status is changed, but');
    await press('Cancel');
    // The save was confirmed, so nothing is read back; only the history entry is missing.
    expect(await saved).toEqual({ statusDate: null });
  });

  it('changes its type, and gives false when that fails', async () => {
    const dialogs = TestBed.inject(ChangeStatusDialogs);
    const internal = dialogs.openChangeInternalModal('5', 1);
    await agree('Mark Internal?');
    expect(await answer('/Inspections/5')).toEqual({ id: '5', isInternal: 1 });
    expect(await internal).toBe(true);

    // This question closes on a failure, so there is no second try and the result is false at
    // once.
    const standard = dialogs.openChangeInternalModal('5', 0);
    await agree('Mark Standard?');
    await fail('/Inspections/5', 'could not be saved');
    expect(await standard).toBe(false);
  });
});

it('changes in bulk only the tickets that lack the status', async () => {
  const dialogs = TestBed.inject(ChangeStatusDialogs);
  const items = [
    { id: '1', status: 'Completed' },
    { id: '2', status: 'Open' },
  ] as const;
  const asking = dialogs.openChangeStatusBulkModal({ ...prefs, status: 'Completed', items: [...items] });
  // The question counts all the chosen tickets, 2, though only ticket '2' is sent.
  await agree('Mark 2 Completed?');
  expect(await answer('/updateStatusInBulk')).toMatchObject({ ticketIds: ['2'], statusDate });
  expect(await asking).toMatchObject({ ticketIds: ['2'] });

  const needless = dialogs.openChangeStatusBulkModal({ ...prefs, status: 'Completed', items: [items[0]] });
  await agree('Mark 1 Completed?');
  // Every ticket has the status already, so no request goes out and "OK" gives false, just as
  // "Cancel" does.
  expect(await needless).toBe(false);
});

describe('the ticket on screen', () => {
  const ticket = { id: '7', status: 'Open', moduleName: 'Move In/Out' } as ShownTicket;
  const skip = () => TestBed.inject(TicketStatusDialog).open({ ...prefs, ticket, status: 'Skipped' });

  // The order is status, checklists, reading the checklists again, history. The checklist step is
  // sent twice because its first try failed; the status is sent once.
  it('goes on with the step that failed, and repeats none', async () => {
    const asking = skip();
    await agree('Mark Skipped?');
    expect(await answer('/Ticket/7')).toEqual({ id: '7', status: 'Skipped', statusDate });
    await fail('/setResultForActiveChecklistsInTicket', 'The status is changed, but');
    await agree('Mark Skipped?');
    await answer('/setResultForActiveChecklistsInTicket');
    await answer('/getChecklistsByUser');
    await fail('/TicketHistory', 'The status is changed, but');
    await agree('Mark Skipped?');
    expect(await answer('/TicketHistory')).toMatchObject({ ticketId: '7', type: 'skipped' });
    expect(await asking).toMatchObject({ ticket: { status: 'Skipped' }, entry: { type: 'skipped' } });
  });

  const answerStatus = async (status: string) =>
    (await sent(http, '/getTicket')).flush({ data: { id: '7', status, statusDate } });

  it('has the new status after "Cancel" only if that was saved, also by a try whose reply was lost', async () => {
    const unsaved = skip();
    await agree('Mark Skipped?');
    await fail('/Ticket/7');
    await press('Cancel');
    await answerStatus('Open');
    expect(await unsaved).toEqual({});

    const unclear = skip();
    await agree('Mark Skipped?');
    await fail('/Ticket/7');
    await press('Cancel');
    await answerStatus('Skipped');
    // Unlike an inspection, a ticket found to be changed still goes through all its remaining
    // steps, and its entry is in the result.
    await answer('/setResultForActiveChecklistsInTicket');
    await answer('/getChecklistsByUser');
    await answer('/TicketHistory');
    expect(await unclear).toMatchObject({ ticket: { status: 'Skipped' }, entry: { type: 'skipped' } });

    const saved = skip();
    await agree('Mark Skipped?');
    await answer('/Ticket/7');
    await fail('/setResultForActiveChecklistsInTicket', 'The status is changed, but');
    await press('Cancel');
    expect((await saved).ticket?.status).toBe('Skipped');
  });

  it('has the saved status also when the question is dismissed', async () => {
    const asking = skip();
    await agree('Mark Skipped?');
    await answer('/Ticket/7');
    await fail('/setResultForActiveChecklistsInTicket', 'The status is changed, but');
    // Closes the question without an answer. The promise must still resolve, or the opener would
    // go on showing the old status.
    TestBed.inject(DialogOpener).dismissAll();
    expect((await asking).ticket?.status).toBe('Skipped');
  });
});

it('marks the unfinished checklists at a check-out', async () => {
  // '4' of 4 is finished although one is text and the other a number, so only the second checklist
  // is listed.
  const dialog = TestBed.inject(UnfinishedChecklistsDialog).open([
    { completedTasks: '4', numTasks: 4 },
    { completedTasks: '1', numTasks: '3' },
  ]);
  const unfinished = (await shownDialog('1 of 3')).querySelectorAll('.unfinished');
  expect([...unfinished].map((line) => line.textContent.trim())).toEqual(['1 of 3']);
  await press('No');
  expect(await dialog.result).toBe(false);
});
