/*
 * Plays a user who leaves a task, and checks when the offer to mark it completed appears and what
 * is sent after the answer. A timer answers the waiting requests from a table, by the last part of
 * their URL, and logs them. A test sets the server's state by changing that table, also halfway
 * through, to see whether the offer notices. Several tests keep the screen busy through
 * ScreenSave, because the offer has to wait for its turn there.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { LogoutService } from '@/common/Account/logoutService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { startApp } from '@/common/Account/testing/signedInApp';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { pause } from '@/common/Utils/pause';
import { UnsavedRatings } from '@/domain/Inspections/unsavedRatings';
import { press, shownDialog } from '@/testing/dialogs';
import { CompletionOffer } from './completionOffer';

const prefs = { timezonePref: 'America/New_York', workdayPref: '05:00:00' };
const inspection = { id: '5', name: 'Monthly walk-through', inspectionNumber: '201', customerId: '12' };
/**
 * Started and still open, so the offer asks about it; the tests change single fields to stop that.
 */
const started = { ...inspection, isStarted: '1', inspectionStatus: 'Open' };

let answers: Record<string, unknown>;
/**
 * In the order of answering. The action is the last part of the URL, so a save of record 7 is
 * logged as "7".
 */
let sent: [action: string, body: Record<string, unknown>][];
let failing: string | undefined;
let answering: ReturnType<typeof setInterval>;

beforeEach(async () => {
  const { http } = await startApp();
  [sent, failing] = [[], undefined];
  // As they stand, these lead to a question: nobody is checked in and the ticket is open. An
  // action that isn't listed is answered with id 90, which becomes the id of a newly made ticket.
  answers = {
    getCheckedInUserCount: [0],
    getTicket: { id: '7', ticketNumber: '1007', status: 'Open' },
    getUserCategoryList: [{ id: '3', category: 'Inspections' }],
    getLateAlerts: [{ lateAlert: '1', lateAlertMin: '10' }],
    getUserPrefs: { phpTimeZone: 'America/New_York' },
    getInspectsByInspectionId: [{ id: '77', areaScore: '70' }],
    getNewTicketNumber: { ticketNumber: '1050' },
  };
  // The offer sends some requests only after earlier answers, so one round of answers would not
  // do.
  answering = setInterval(() => answerAll(http), 5);
});
afterEach(() => clearInterval(answering));

function answerAll(http: HttpTestingController) {
  for (const call of http.match(() => true)) {
    const action = call.request.url.split('/').at(-1)!;
    sent.push([action, JSON.parse(String(call.request.body)) as Record<string, unknown>]);
    // An action listed with null, such as the ticket that is gone, is answered with null; the test
    // by key tells it from one that isn't listed.
    if (action === failing) call.flush('{}', { status: 500, statusText: 'Failed' });
    else call.flush(JSON.stringify({ data: action in answers ? answers[action] : { id: '90' } }));
  }
}

/**
 * Tickets and inspections are both left with task id 5, but the ticket answered has id 7. A save
 * logged as "7" is therefore the ticket's, one logged as "5" the inspection's.
 */
const leave = (taskType: 'Ticket' | 'Inspection' | 'General') =>
  TestBed.inject(CompletionOffer).afterLeaving(
    { id: '31', taskType, taskTypeId: taskType === 'General' ? null : '5', onCheckOut: 1 },
    prefs,
  );

it.each<[what: string, taskType: 'Ticket' | 'Inspection' | 'General', changes: object]>([
  ['a ticket with a colleague on it', 'Ticket', { getCheckedInUserCount: ['1'] }],
  ['a ticket that is gone', 'Ticket', { getTicket: null }],
  [
    'an inspection that was never started',
    'Inspection',
    { getInspectionToMark: { ...started, isStarted: '0' } },
  ],
  [
    'a completed inspection',
    'Inspection',
    { getInspectionToMark: { ...started, inspectionStatus: 'Completed' } },
  ],
  ['general work', 'General', {}],
])('asks nothing about %s', async (_, taskType, changes) => {
  Object.assign(answers, changes);
  await leave(taskType);
  // The offer has ended by now, so a missing dialog means that it never asked and not that it is
  // late.
  expect(document.querySelector('.svDialog')).toBeNull();
});

it('asks nothing about an inspection while ratings of it wait to be saved', async () => {
  answers['getInspectionToMark'] = started;
  await TestBed.inject(UnsavedRatings).keep('5', [{ inspect: { id: '77' }, levels: { mats: '2' } }]);
  await leave('Inspection');
  expect(document.querySelector('.svDialog')).toBeNull();
});

it('offers to complete a ticket that nobody works on any more', async () => {
  // Not awaited yet, as the offer only ends after the question has been answered.
  const asking = leave('Ticket');
  await shownDialog('Mark 1007 Completed?');
  await press('No');
  await asking;
});

it('completes a ticket whose question has come over a covered screen', async () => {
  let show!: () => void;
  const screen = new Promise<void>((resolve) => (show = resolve));
  // The screen counts as being read until show() is called, so the offer begins while it is still
  // covered.
  const reading = TestBed.inject(ScreenSave).readFirst(() => screen);
  const asking = leave('Ticket');
  show();
  await shownDialog('Mark 1007 Completed?');
  await press('Yes');
  await Promise.all([reading, asking]);
  expect(sent).toContainEqual(['7', expect.objectContaining({ status: 'Completed' })]);
});

describe('while a save on screen asks something itself', () => {
  let deleting: Promise<void>;
  let asking: Promise<void>;

  beforeEach(async () => {
    // One save with two dialogs: its own question, and after "OK" the message about the refused
    // write. The offer must not come between them.
    deleting = TestBed.inject(ScreenSave).run({
      check: () => TestBed.inject(ModalService).openOkCancelModal('Delete Note?').result,
      write: async () => ({ outcome: 'failed', failure: new RequestFailure('refused', 500, 'Failed') }),
      failureText: 'The note could not be deleted',
    });
    await shownDialog('Delete Note?');
    asking = leave('Ticket');
    // Time for the offer to get its first answers, so that it is already waiting behind the save
    // when the tests go on.
    await pause(50);
  });

  it('waits for its end, or neither question could be answered', async () => {
    await press('OK');
    await shownDialog('The note could not be deleted');
    await press('OK');
    await shownDialog('Mark 1007 Completed?');
    await press('Yes');
    await Promise.all([deleting, asking]);
    expect(sent).toContainEqual(['7', expect.objectContaining({ status: 'Completed' })]);
  });

  it('asks nothing about a task that somebody has joined by then', async () => {
    // The first count has said 0 by now. Only a second count, made when the offer's turn comes,
    // can find the colleague.
    answers['getCheckedInUserCount'] = ['1'];
    await press('OK');
    await shownDialog('The note could not be deleted');
    await press('OK');
    await Promise.all([deleting, asking]);
    expect(document.querySelector('.svDialog')).toBeNull();
  });

  it('asks nobody on the login screen', async () => {
    const history = TestBed.inject(HistoryService);
    // Bound before the spy is set, or the delayed call would go to the spy again.
    const go = history.go.bind(history);
    // Only the next navigation is delayed by 50 ms, which leaves a gap after the logout in which a
    // question could slip in.
    vi.spyOn(history, 'go').mockImplementationOnce((...screen) => pause(50).then(() => go(...screen)));
    TestBed.inject(LogoutService).forceLogout('', 'partial');
    // Nobody answers "Delete Note?" here, yet both promises have to end, or the test would time
    // out.
    await Promise.all([deleting, asking]);
    expect(document.querySelector('.svDialog')).toBeNull();
  });
});

it('asks nothing about an inspection that is completed by hand while it is read', async () => {
  answers['getInspectionToMark'] = started;
  const asking = leave('Inspection');
  const isRead = () => expect(sent.map(([action]) => action)).toContain('getInspectionToMark');
  // Looks each millisecond, more often than the requests are answered, to change the table soon
  // after the first read.
  await vi.waitFor(isRead, { interval: 1 });
  answers['getInspectionToMark'] = { ...started, inspectionStatus: 'Completed' };
  // Stands for the save made by hand. The first answer still said "Open", so the offer can only
  // know better by reading again after this save.
  await TestBed.inject(ScreenSave).run({ write: async () => ({ outcome: 'queued' }) });
  await asking;
  expect(document.body.textContent).not.toContain('Mark 201');
});

it('asks nobody else who has signed in meanwhile', async () => {
  const asking = leave('Ticket');
  const isCounted = () => expect(sent.map(([action]) => action)).toContain('getCheckedInUserCount');
  await vi.waitFor(isCounted, { interval: 1 });
  // Changes the user while the offer is under way; the question was meant for the one who left the
  // task.
  TestBed.inject(SignedInUser).update({ userAccessId: '13' });
  await TestBed.inject(ScreenSave).readFirst(() => Promise.resolve());
  await asking;
  expect(document.querySelector('.svDialog')).toBeNull();
});

it('leaves the score of an inspection to a colleague who is still rating', async () => {
  answers['getInspectionToMark'] = started;
  answers['getCheckedInUserCount'] = ['1'];
  await leave('Inspection');
  // The score would be saved on the inspection itself, which would be logged as "5".
  expect(sent.map(([action]) => action)).not.toContain('5');
});

it('makes the ticket of a deficient inspection that is completed', async () => {
  answers['getInspectionToMark'] = { ...started, isDeficient: '1', autoTicketCreation: '1' };
  const asking = leave('Inspection');
  (await shownDialog('Mark 201 Completed?')).querySelector<HTMLElement>('[matbutton=filled]')!.click();
  await shownDialog('1050 created');
  await asking;
  const bodyOf = (action: string) => sent.find(([name]) => name === action)?.[1];
  // The fields come from different answers: the number from getNewTicketNumber, the name from the
  // inspection, the category from the one called "Inspections", and the minutes from the late
  // alerts.
  expect(bodyOf('Ticket')).toMatchObject({
    ticketNumber: '1050',
    name: 'Monthly walk-through',
    categoryId: '3',
    isInspectionTicket: 1,
    lateAlertMin: '10',
    description: null,
  });
  // The only area has a score of 70, so that is the inspection's score too.
  expect(bodyOf('5')).toMatchObject({ score: 70 });
  // Links the two records; 90 is the id that the default answer gave the new ticket.
  expect(bodyOf('updateTicketId')).toMatchObject({ inspectionId: '5', ticketId: '90' });
  expect(bodyOf('TicketHistory')).toMatchObject({ ticketId: '90', type: 'created', anyTime: 1 });
});

it('makes no ticket after "No", also of an inspection that is completed', async () => {
  answers['getInspectionToMark'] = { ...started, isDeficient: '1', autoTicketCreation: '1' };
  // Completed and still without a ticket, so the "No" alone has to prevent one.
  answers['getInspectionById'] = { id: '5', inspectionStatus: 'Completed', ticketId: null };
  const asking = leave('Inspection');
  await shownDialog('Mark 201 Completed?');
  await press('No');
  await asking;
  const tickets = () => sent.filter(([action]) => action === 'Ticket');
  expect(tickets()).toEqual([]);

  // The status is saved but its history entry fails. The question stays open after that message
  // and can still be left with "No".
  failing = 'InspectionHistory';
  const askingAgain = leave('Inspection');
  (await shownDialog('Mark 201 Completed?')).querySelector<HTMLElement>('[matbutton=filled]')!.click();
  await shownDialog('The status is changed, but');
  await press('OK');
  await press('No');
  await askingAgain;
  expect(tickets()).toEqual([]);
});

it('says so when that ticket is not made', async () => {
  answers['getInspectionToMark'] = { ...started, isDeficient: '1', autoTicketCreation: '1' };
  // Without the "Inspections" category the ticket can't be made, and the user has to hear of it.
  answers['getUserCategoryList'] = [];
  const asking = leave('Inspection');
  (await shownDialog('Mark 201 Completed?')).querySelector<HTMLElement>('[matbutton=filled]')!.click();
  await shownDialog("The ticket of 201 couldn't be created.");
  await asking;
});
