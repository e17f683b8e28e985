import type { TestRequest } from '@angular/common/http/testing';
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { sam, startApp, tokenFor } from '@/common/Account/testing/signedInApp';
import { AppEvents } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { userConst } from '@/wiring/storageKeys';
import { TASK_ON_SCREEN, TaskClock, type TaskOnScreen } from './taskClock';
import { TimeClock } from './timeClock';

/** The server as the user's timesheets see it: the tasks that are open, and what was asked, in order. */
let open: (string | null)[];
let asked: string[];
/** The actions whose reply waits, and whose first one gets lost. */
let slow: string | undefined;
let lost: string | undefined;
/** The phone has found out where it is. */
let locate: (place: { coords: object }) => void;
let answering: ReturnType<typeof setInterval>;

const signIn = (userAccessId: string) => {
  const user = { ...sam, userAccessId, employeeId: '84', token: tokenFor(7200) };
  TestBed.inject(LocalStorageService).set(userConst, user);
};

beforeEach(async () => {
  const { http } = await startApp();
  signIn('12');
  const getCurrentPosition = (tell: typeof locate) => (locate = tell);
  Object.defineProperty(navigator, 'geolocation', { value: { getCurrentPosition }, configurable: true });
  [open, asked, slow, lost] = [[], [], undefined, undefined];
  answered.clear();
  let waiting: TestRequest[] = [];
  answering = setInterval(() => {
    waiting.push(...http.match(() => true));
    const ready = waiting.filter(({ request }) => !slow || !request.url.endsWith(slow));
    waiting = waiting.filter((call) => !ready.includes(call));
    ready.forEach(answer);
  }, 5);
});
afterEach(() => clearInterval(answering));

/** By the key of the request. */
const answered = new Map<string | null, unknown>();
const sheetOf = (taskTypeId: string | null) => ({
  id: `9${taskTypeId ?? 0}`,
  taskType: taskTypeId ? 'Ticket' : 'General',
  taskTypeId,
});

function answer(call: TestRequest): void {
  const action = call.request.url.split('/').at(-1)!;
  const key = call.request.headers.get('Idempotency-Key');
  const { taskTypeId, id } = JSON.parse(String(call.request.body)) as Record<string, string>;
  asked.push([action, taskTypeId ?? id].filter(Boolean).join(' '));
  const actions: Record<string, () => unknown> = {
    closeOpenTimesheets: () => open.splice(0).map(sheetOf),
    openTimesheet: () => (open.push(taskTypeId), { id: sheetOf(taskTypeId).id }),
    isCheckedIn: () => (open.includes(taskTypeId) ? sheetOf(taskTypeId) : null),
    getCurrentTimesheet: () => open.map(sheetOf),
    getCheckedInUserCount: () => [1],
  };
  const data = (key && answered.get(key)) || (actions[action]?.() ?? null);
  if (key) answered.set(key, data);
  if (lost !== action) return call.flush(JSON.stringify({ data }));
  lost = undefined;
  call.error(new ProgressEvent('error'));
}

async function clockOn(id: string): Promise<TaskClock> {
  const task: Partial<TaskOnScreen> = {
    taskType: 'Ticket',
    id: () => id,
    prefs: () => ({ timezonePref: 'UTC', workdayPref: '05:00:00' }),
    reloadTime: async () => undefined,
  };
  const providers = [TaskClock, { provide: TASK_ON_SCREEN, useValue: task }];
  const clock = createEnvironmentInjector(providers, TestBed.inject(EnvironmentInjector)).get(TaskClock);
  await vi.waitFor(() => expect(clock.running.state()).toBe('filled'));
  return clock;
}

it('two quick check-ins leave one timesheet open, that of the second', async () => {
  const [first, second] = [await clockOn('1'), await clockOn('2')];
  slow = 'openTimesheet';
  const checkIns = [first.checkIn(), second.checkIn()];
  await vi.waitFor(() => expect(asked).toContain('closeOpenTimesheets'));
  await new Promise((resolve) => setTimeout(resolve, 50));
  slow = undefined;
  await Promise.all(checkIns);
  expect(open).toEqual(['2']);
});

it('checks in nobody else after a log-out', async () => {
  const clock = await clockOn('1');
  slow = 'closeOpenTimesheets';
  const checkIn = clock.checkIn();
  await new Promise((resolve) => setTimeout(resolve, 50));
  signIn('13');
  slow = undefined;
  await checkIn;
  expect(asked).toContain('closeOpenTimesheets');
  expect(open).toEqual([]);
  expect(document.querySelector('.svDialog')).toBeNull();
});

it.each([
  ['12', true],
  ['13', false],
])('records a position for the user who was at work, with %s signed in: %s', async (signedIn, isRecorded) => {
  const clock = await clockOn('1');
  await clock.checkIn();
  signIn(signedIn);
  locate({ coords: { latitude: 45.5, longitude: -122.6, accuracy: 12 } });
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(asked.includes('updateInCoordinates 91')).toBe(isRecorded);
});

it('asks whether the task that was left is completed, and not the one just begun', async () => {
  const clock = await clockOn('1');
  open = ['1', '2'];
  await clock.checkIn();
  await vi.waitFor(() => expect(asked).toContain('getCheckedInUserCount 2'));
  expect(asked).not.toContain('getCheckedInUserCount 1');
});

it.each(['closeOpenTimesheets', 'openTimesheet'])('a lost reply to %s stops no change', async (action) => {
  const clock = await clockOn('1');
  open = ['2'];
  lost = action;
  await clock.checkIn();
  expect(lost).toBeUndefined();
  expect([clock.checkedIn(), open]).toEqual([true, ['1']]);
  await vi.waitFor(() => expect(asked).toContain('getCheckedInUserCount 2'));

  const general = { taskType: 'General', taskTypeId: null } as const;
  lost = action;
  const changer = TestBed.inject(TimeClock);
  const results = await changer.inTurn(async () => [await changer.close(), await changer.open(general)]);
  expect(results).toMatchObject([
    { outcome: 'saved', data: [{ taskTypeId: '1', onCheckOut: 1 }] },
    { outcome: 'saved', data: { taskType: 'General', onCheckOut: 0 } },
  ]);
});

it('after a sync shows what the server holds', async () => {
  const clock = await clockOn('1');
  await clock.checkIn();
  expect(clock.checkedIn()).toBe(true);
  open = [];
  TestBed.inject(AppEvents).emit('syncComplete');
  await vi.waitFor(() => expect(clock.checkedIn()).toBe(false));
});
