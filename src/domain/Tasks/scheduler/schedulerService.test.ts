/*
 * Drives SchedulerService through real dialogs and a fake HTTP backend, with the date held at 1
 * May 2024. The table of cases edits one weekly template, answers the dialogs in their order, and
 * compares the flags, dates and keys of the decision. The other tests carry decisions out and
 * check which requests are sent, in what order, and what happens when one fails. Calls that ask or
 * send something are started without await, since the test itself has to supply the answers they
 * wait for.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { REQUEST_KEY_HEADER } from '@/common/Requests/requestKey';
import { asShown } from '@/common/Time/wallClock';
import { AppEvents } from '@/common/Utils/appEvents';
import { press, shownDialog } from '@/testing/dialogs';
import type { EditedTemplate, ScheduleActions } from './scheduleActions';
import { SchedulerService } from './schedulerService';

/** Today is 1 May 2024. */
const may = (day: number) => asShown(new Date(2024, 4, day));
/**
 * Days past 31 roll over into later months, so day 120 is 28 August. Tasks are generated 93 days
 * ahead, which here is 2 August, so 31 and 60 lie before that day and 120, 150 and 200 beyond it.
 * The endDate merely has to be filled: then the old selectedEndDate counts as the end of the
 * generated tasks.
 */
const endsOn = (day: number) => ({
  selectedEnd: { name: 'on' },
  selectedEndDate: may(day),
  endDate: 'stored',
});
const startsOn = (day: number) => ({ selectedStartDate: may(day) });
const off = { selectedScheduled: { scheduled: 0 } };
/**
 * The template as it is before an edit, unless a case says otherwise. Being stored as scheduled is
 * what lets a changed field lead to an update.
 */
const weekly: EditedTemplate = {
  id: '3',
  scheduled: '1',
  selectedScheduled: { scheduled: 1 },
  selectedFrequency: { frequency: 'Weekly' },
  daysOfWeek: 32,
  selectedEnd: { name: 'never' },
  ...startsOn(6),
};
/** The task of 13 May was moved to the 14th. */
const templateHistory = [
  { originalScheduledDate: '2024-05-13T00:00:00.000Z', actualScheduledDate: '2024-05-14T00:00:00.000Z' },
];

let http: Awaited<ReturnType<typeof startApp>>['http'];
let scheduler: SchedulerService;

beforeEach(async () => {
  // Only Date is faked, so the timers that dialogs and requests may need keep running. The moment
  // is noon on 1 May in New York.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-05-01T16:00:00Z') });
  ({ http } = await startApp());
  scheduler = TestBed.inject(SchedulerService);
});
afterEach(() => vi.useRealTimers());

/**
 * Waits for the request to this path, replies with the data, and returns the body that was sent so
 * that a test can check it.
 */
async function answer(path: string, data: unknown = null) {
  const request = await sent(http, path);
  // Nothing else may be under way meanwhile.
  http.verify();
  request.flush(JSON.stringify({ data }));
  return JSON.parse(request.request.body);
}

/**
 * What is in before goes into both templates, so that after holds just the edit itself.
 */
function decide(
  after: Partial<EditedTemplate>,
  before: Partial<EditedTemplate> = {},
  changedKeys: string[] = [],
) {
  return scheduler.getScheduleAction({
    templateType: 'ticket',
    template: { ...weekly, ...before, ...after },
    templateCopy: { ...weekly, ...before },
    changedKeys,
    datePref: 'MM/DD/YYYY',
    timezonePref: 'America/New_York',
    templateHistory,
  });
}

/**
 * Flags that are 0 drop out and the names are sorted, so a case can list what is set in one
 * string. Null actions give an empty string.
 */
const flagsOf = (actions: ScheduleActions | null) =>
  Object.entries(actions ?? {})
    .flatMap(([name, isSet]) => (isSet ? name : []))
    .sort()
    .join(' ');

interface Case {
  name: string;
  before?: Partial<EditedTemplate>;
  after: Partial<EditedTemplate>;
  changed?: string[];
  /** The text of each dialog, and the button tapped in it. */
  asks?: [string, string][];
  /**
   * The deleteDate expected in the request that looks for blocking tasks. A case without it
   * expects no such request; one that was sent would stay unanswered and hold the decision up
   * until the test times out.
   */
  checks?: { type: string; date?: string };
  flags: string;
  /**
   * Set just where changed fields are to be copied, and then the keys are expected too.
   */
  startDate?: string;
}

const reschedule: [string, string] = ['Replace the scheduled tickets', 'Reschedule'];
/**
 * This is the text of the dialog that lists the changed fields.
 */
const update: [string, string] = ['Update future tickets?', 'Update'];
const keep: [string, string] = ['05/14/2024 is on the schedule', 'Keep Schedule'];
const remove: [string, string] = ['Will remove tickets after 05/31/2024', 'OK'];
const afterEnd = { type: 'endDate', date: '2024-05-31' };
const changed = ['hours'];

// prettier-ignore
const cases: Case[] = [
  { name: 'nothing', after: {}, flags: '' },
  { name: 'an unscheduled template', before: off, after: { daysOfWeek: 2 }, changed, flags: '' },
  { name: 'switched on', before: off, after: weekly, flags: 'create' },
  { name: 'switched off', after: off, asks: [['from 05/01/2024 on', 'Unschedule']], checks: { type: 'today' }, flags: 'unschedule' },
  { name: 'other weekdays', after: { daysOfWeek: 2 }, changed, asks: [reschedule], checks: { type: 'startDate', date: '2024-05-06' }, flags: 'create delete' },
  { name: 'other weekdays, declined', after: { daysOfWeek: 2 }, asks: [[reschedule[0], 'Cancel']], flags: 'cancel create delete' },
  { name: 'a near end', after: endsOn(31), asks: [remove], checks: afterEnd, flags: 'delete' },
  { name: 'a near end and a field', after: endsOn(31), changed, asks: [update, remove], checks: afterEnd, flags: 'delete update', startDate: 'today' },
  { name: 'an end beyond the horizon', after: endsOn(120), flags: 'pastLastDay' },
  { name: 'a far end brought nearer', before: endsOn(200), after: endsOn(150), flags: 'pastLastDay' },
  { name: 'a later end', before: endsOn(10), after: endsOn(60), flags: 'create' },
  { name: 'no end any more', before: endsOn(10), after: { selectedEnd: { name: 'never' } }, flags: 'create' },
  { name: 'a field, declined', after: {}, changed, asks: [[update[0], 'Cancel']], flags: 'cancel update' },
  { name: 'a start on a moved task', after: startsOn(14), asks: [keep], flags: 'revertDate' },
  { name: 'the same and a near end', after: { ...startsOn(14), ...endsOn(31) }, asks: [keep, remove], checks: afterEnd, flags: 'delete revertDate startDateChanged' },
  { name: 'a start in the sequence and a field', after: startsOn(13), changed, asks: [update], flags: 'startDateChanged update', startDate: '05/13/2024' },
  { name: 'a start in the sequence alone', after: startsOn(13), asks: [reschedule], checks: { type: 'startDate', date: '2024-05-13' }, flags: 'create delete startDateChanged' },
  { name: 'a new start and a near end', after: { ...startsOn(8), ...endsOn(31) }, changed, asks: [reschedule], checks: { type: 'startDate', date: '2024-05-08' }, flags: 'create delete startDateChanged' },
];

// "A near end and a field" shows the longest path. The end of 31 May lies before 2 August, which
// sets delete, and the changed hours set update. The user first confirms the fields, then the
// removal; the check is sent with 2024-05-31, and the decision has the key hours from "today" on.
it.each(cases)(
  'decides on $name',
  async ({ before, after, changed, asks = [], checks, flags, startDate }) => {
    // Not awaited yet, because it settles only after the dialogs and the request below are
    // answered.
    const deciding = decide(after, before, changed);
    for (const [text, label] of asks) {
      const buttons = [...(await shownDialog(text)).querySelectorAll('button')];
      buttons.find((button) => button.textContent.trim() === label)!.click();
    }
    if (checks) expect((await answer('/Ticket/checkDeleteScheduled')).deleteDate).toMatchObject(checks);
    const { actions, ...rest } = await deciding;
    expect(flagsOf(actions)).toBe(flags);
    // toEqual ignores undefined fields, so cases without a check or a start date expect none in
    // the decision.
    expect(rest).toEqual({ deleteDate: checks?.type, startDate, keys: startDate && changed });
  },
);

it('stops when completed tasks would be deleted, or when that is unknown', async () => {
  const blocked = decide(endsOn(31));
  await shownDialog('Will remove');
  await press('OK');
  await answer('/checkDeleteScheduled', {
    type: 'completed',
    items: [{ number: '<i>7</i>', date: '2024-06-03' }],
  });
  // The markup in the number has to appear as text, and the date in the user's pattern.
  await shownDialog('<i>7</i> 06/03/2024');
  await press('OK');
  expect((await blocked).actions?.cancel).toBe(1);

  const unknown = decide(endsOn(31));
  await shownDialog('Will remove');
  await press('OK');
  (await sent(http, '/checkDeleteScheduled')).flush('', { status: 500, statusText: 'Down' });
  // The failed check must not reject: the decision arrives with the error in its actions.
  expect((await unknown).actions?.error).toBe('Error: Failed to check scheduled items');
});

// Fields are copied before tasks are deleted, and new ones are generated last. With delete and
// create together the copying is left out, though update is set.
it.each<[ScheduleActions, string[]]>([
  [{ delete: 1, create: 1, update: 1 }, ['/deleteScheduled', '/accessScheduler.php']],
  [{ delete: 1, update: 1 }, ['/updateByTemplate', '/deleteScheduled']],
  [{ update: 1, create: 1 }, ['/updateByTemplate', '/accessScheduler.php']],
  [{ unschedule: 1 }, ['/deleteScheduled']],
  [{ pastLastDay: 1 }, []],
])('runs %j as %j, one after another', async (actions, paths) => {
  const running = scheduler.reschedule('inspection', { actions }, '3', 'UTC');
  // answer fails if a second request is open at the same time, so this also proves that the steps
  // wait for each other.
  for (const path of paths) await answer(path);
  expect((await running) === 'no action').toBe(!paths.length);
  http.verify();
});

it('generates nothing when the old tasks could not be deleted', async () => {
  const running = scheduler.reschedule('ticket', { actions: { delete: 1, create: 1 } }, '3', 'UTC');
  // The failure has to reach the caller, and no request to generate tasks may follow, or new tasks
  // would stand beside the old ones.
  (await sent(http, '/deleteScheduled')).flush('', { status: 500, statusText: 'Down' });
  await expect(running).rejects.toThrow();
  http.verify();
});

it('copies a task into its template, and on into the tasks from its day', async () => {
  // The two requests depend on each other: the reply to the first holds the start date and
  // lastOfMonth that the second sends on as returnData, with the date cut to its day.
  const copying = scheduler.updateTemplateByItem('inspection', '5', '3', ['notes']);
  await answer('/Davudorer/InspectionTemplates/updateTemplateByItem', {
    startDate: '2024-05-13T00:00:00.000Z',
    lastOfMonth: '0',
  });
  expect(await answer('/Janitorial/Inspections/updateByTemplate')).toMatchObject({
    keys: ['notes'],
    dateType: 'startDate',
    returnData: { startDate: '2024-05-13', lastOfMonth: '0' },
  });
  await copying;
});

// A 504 leaves open whether the server did the work. The second update has the same content but
// must carry a different key, so that it doesn't pass for a repeat of the first.
it('applies what was changed again since a lost reply', async () => {
  const keys: (string | null)[] = [];
  for (const status of [504, 200]) {
    // The first round is meant to fail, and the catch lets the loop go on to the second.
    const updating = scheduler.update('inspection', '3', ['notes']).catch(() => undefined);
    const request = await sent(http, '/updateByTemplate');
    keys.push(request.request.headers.get(REQUEST_KEY_HEADER));
    request.flush('{"data":null}', { status, statusText: 'x' });
    await updating;
  }
  expect(keys[0]).not.toBe(keys[1]);
});

it('updates the future tasks of an editor that is left, but only after two answers', async () => {
  const emit = vi.spyOn(TestBed.inject(AppEvents), 'emit');
  const leave = async (label: string) => {
    const asking = scheduler.showAskRecreateModal({
      templateType: 'ticket',
      template: weekly,
      changedKeys: ['startTime', 'hours', 'endTime'],
      datePref: 'MM/DD/YYYY',
      timezonePref: 'America/New_York',
    });
    const buttons = [...(await shownDialog('to reflect changes?')).querySelectorAll('button')];
    buttons.find((button) => button.textContent.trim() === label)!.click();
    // Wrapped in an object, because an async function that returns a promise waits for it. The
    // caller would then wait for the final answer before it could tap through the second dialog.
    return { asking };
  };
  // "No" ends it with undefined, without a second dialog or a request.
  expect(await (await leave('No')).asking).toBeUndefined();

  const { asking } = await leave('Yes');
  // startTime and endTime share the label "Time", so three keys give two checkboxes, and the
  // second is "Budget". Tapping it takes hours out, and the two time keys are sent.
  const [, budget] = (await shownDialog('Budget')).querySelectorAll<HTMLElement>('mat-checkbox input');
  budget.click();
  await press('Update');
  expect(await answer('/Ticket/updateByTemplate', 'done')).toMatchObject({
    keys: ['startTime', 'endTime'],
    dateType: 'today',
  });
  // The reply of the server is handed on as the result.
  expect(await asking).toBe('done');
  expect(emit).toHaveBeenCalledWith('schedulerProcessing', { type: 'ticket' });
});
