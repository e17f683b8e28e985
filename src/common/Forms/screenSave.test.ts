/*
 * Runs ScreenSave in a started app and watches which steps of a save happen. The write waits for a
 * reply that the test resolves when it likes, so a test can tap again, change the screen or swap
 * the signed-in user in between. The steps that ran are collected in order in a list, and an empty
 * list means that nothing was sent.
 */
import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TransitionService } from '@uirouter/angular';
import { sam, startApp } from '@/common/Account/testing/signedInApp';
import { DialogDismissed } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { RequestFailure } from '@/common/Requests/requestFailure';
import type { SaveResult } from '@/common/Requests/saveResult';
import { NetworkService } from '@/common/Utils/networkService';
import { pause } from '@/common/Utils/pause';
import { press, shownDialog } from '@/testing/dialogs';
import { userConst } from '@/wiring/storageKeys';
import { ScreenSave, type SaveSteps } from './screenSave';

const saved = { outcome: 'saved', data: 'reply' } as const;
const failed = { outcome: 'failed', failure: new RequestFailure('refused', 500, 'No') } as const;

/**
 * A promise that is settled from outside. The executor runs at once, so resolve is assigned before
 * it is returned.
 */
function later<T>() {
  let resolve!: (value: T) => void;
  const promise = new Promise<T>((settle) => (resolve = settle));
  return { promise, resolve };
}

/** A screen whose save waits for `reply`; `done` lists the steps that have run. */
async function openScreen() {
  const app = await startApp();
  const saving = TestBed.inject(ScreenSave);
  const reply = later<SaveResult<string>>();
  const done: string[] = [];
  // Steps given by a test replace the defaults, and a replaced step no longer adds its name to the
  // list.
  const save = (steps: Partial<SaveSteps<string>> = {}) =>
    saving.run({
      write: () => {
        done.push('write');
        return reply.promise;
      },
      afterWrite: () => done.push('afterWrite'),
      update: () => done.push('update'),
      leave: (data) => done.push(`leave with ${data}`),
      ...steps,
    });
  return { ...app, saving, reply, done, save };
}

// Some tests end with a dialog still open, while others expect none in the document.
afterEach(() => TestBed.inject(DialogOpener).dismissAll());

it('ignores taps from the first question to the end', async () => {
  const { saving, save, reply, done } = await openScreen();
  const answer = later<boolean>();
  const check = vi.fn(() => answer.promise);
  const first = save({ check });
  // Returns at once, since the first save is still waiting for its check.
  await save({ check });
  answer.resolve(true);
  // The check has been answered by now, but the write is still waiting for its reply, so this tap
  // is ignored too.
  await save({ check });
  expect(saving.busy()).toBe(true);

  reply.resolve(saved);
  await first;
  expect(check).toHaveBeenCalledTimes(1);
  expect(done).toEqual(['write', 'afterWrite', 'update', 'leave with reply']);
  expect(saving.busy()).toBe(false);
});

it('counts a queued write as done, and says so also when it leaves', async () => {
  const { save, reply, done } = await openScreen();
  reply.resolve({ outcome: 'queued' });
  await save();
  expect(done).toEqual(['write', 'afterWrite', 'update', 'leave with undefined']);
  // The notice opens after the leave step, because the user can't otherwise know that the write is
  // only queued.
  await shownDialog('Saved on this phone');
});

it('leaves the last word to a way out that needs the server', async () => {
  const { save, reply, done } = await openScreen();
  reply.resolve({ outcome: 'queued' });
  await save({ mayLeave: () => false });
  // A refused mayLeave ends the run before the queued notice, so there is no dialog from here.
  expect([done, document.querySelector('.svDialog')]).toEqual([['write', 'afterWrite', 'update'], null]);
});

// The third entry is the text of the expected error dialog. Without one the run ends silently.
it.each<[string, Partial<SaveSteps<string>>, string?]>([
  ['a refused check', { check: () => false }],
  ['a dismissed question', { check: () => Promise.reject(new DialogDismissed()) }],
  ['a check that throws', { check: () => Promise.reject(new Error('Bug')) }, 'Something went wrong'],
  ['a failed write', { write: async () => failed }, 'could not be saved'],
  [
    'a save of what a colleague has deleted',
    { write: async () => ({ ...failed, failure: new RequestFailure('refused', 404, 'No', '{}') }) },
    'could not be saved. It was deleted',
  ],
  [
    "a proxy's own 404",
    { write: async () => ({ ...failed, failure: new RequestFailure('refused', 404, 'No', '<h1>No</h1>') }) },
    'could not be saved',
  ],
  [
    'a live-only write offline',
    { write: async () => ({ ...failed, failure: new RequestFailure('offline', 0, '') }) },
    'Need internet connection',
  ],
  [
    'a read that finds no signal',
    {
      // The signal goes during the check, so the error reaches the catch in cover and not the one
      // around the write.
      check: () => {
        TestBed.inject(NetworkService).setOnline(false);
        return Promise.reject(new RequestFailure('notReached', 0, ''));
      },
    },
    'Need internet connection',
  ],
  ['a write that throws', { write: () => Promise.reject(failed.failure) }, 'could not be saved'],
])('ends the busy state after %s', async (_, steps, message) => {
  const { saving, save, done } = await openScreen();
  // Errors thrown by a check are also handed to the ErrorHandler, which is silenced here.
  vi.spyOn(TestBed.inject(ErrorHandler), 'handleError').mockReturnValue();
  const run = save(steps);
  // OK has to be pressed before the run is awaited: after a failed write the run lasts until its
  // dialog is closed.
  if (message) await shownDialog(message).then(() => press('OK'));
  await run;
  expect([saving.busy(), done]).toEqual([false, []]);
});

it('saves a form for nobody but the user who opened it, at a desk where another one signs in on a second tab', async () => {
  const { save, reply, done, storage, router } = await openScreen();
  reply.resolve(saved);
  const user = storage.get(userConst)!;
  // The screen was opened by the first user, so the save is refused before its check.
  storage.set(userConst, { ...user, userAccessId: 'another' });
  await save({ check: () => !!done.push('check') });
  await shownDialog('no longer signed in').then(() => press('OK'));
  expect(done).toEqual([]);

  // A new token with the same userAccessId is still the same user, so all four steps run.
  storage.set(userConst, { ...user, token: 'newer' });
  await save();
  expect(done.splice(0)).toHaveLength(4);
  storage.set(userConst, { ...user, userAccessId: 'another' });
  // A finished change of screen notes anew who is signed in, so the other user may save on this
  // one.
  await router.go('member.review');
  await save();
  expect(done).toHaveLength(4);
});

it('waits for what is still on its way into the form, but only once for what hangs', async () => {
  const { saving, save, reply, done } = await openScreen();
  reply.resolve(saved);
  const photo = later<void>();
  saving.waitFor(photo.promise);
  const first = save({ check: () => !!done.push('check') });
  // Gives the run time to reach its wait for the photo, which comes before the check.
  await pause(0);
  expect([saving.busy(), done]).toEqual([true, []]);
  photo.resolve();
  await first;
  expect(done.splice(0)[0]).toBe('check');

  vi.useFakeTimers();
  saving.waitFor(later<void>().promise);
  const second = save();
  // This is as long as a save waits for an arrival. It then forgets the one that hangs, so the
  // third save below goes straight through, with real timers.
  await vi.advanceTimersByTimeAsync(15_000);
  vi.useRealTimers();
  await second;
  await save();
  // Two saves of four steps each.
  expect(done).toHaveLength(8);
});

it('covers a read before a question, and asks nothing once the screen is gone', async () => {
  const { saving, router } = await openScreen();
  const people = later<number>();
  const count = saving.readFirst(() => people.promise);
  expect(saving.busyText()).toBe('Loading');
  people.resolve(2);
  expect([await count, saving.busy()]).toEqual([2, false]);
  // The caller gets the read's own failure, and no error dialog opens.
  await expect(saving.readFirst(() => Promise.reject(failed.failure))).rejects.toBe(failed.failure);
  expect([saving.busy(), document.querySelector('.svDialog')]).toEqual([false, null]);

  vi.useFakeTimers();
  const hanging = saving.readFirst(() => later<number>().promise);
  TestBed.inject(NetworkService).setOnline(false);
  // The online signal reaches its observable through an effect, so without this tick the
  // three-second timer would not have started before the clock moves on.
  TestBed.tick();
  vi.advanceTimersByTime(3000);
  vi.useRealTimers();
  await expect(hanging).rejects.toMatchObject({ kind: 'offline' });
  TestBed.inject(NetworkService).setOnline(true);

  // The read succeeds, but it has taken its own screen away, which counts as a dismissal.
  const left = saving.readFirst(() => router.go('member.review'));
  await expect(left).rejects.toBeInstanceOf(DialogDismissed);
});

describe('when the screen is taken away', () => {
  it('finishes the write, but neither updates, navigates nor holds up the next screen', async () => {
    const { saving, save, reply, done, router } = await openScreen();
    const run = save();
    // An arrival that never settles belongs to the old screen, and the change of screen clears it.
    saving.waitFor(later<void>().promise);
    await router.go('member.review');
    expect(saving.busy()).toBe(false);

    void save({ write: () => later<SaveResult<string>>().promise });
    reply.resolve(saved);
    await run;
    expect(done).toEqual(['write', 'afterWrite']);
    // The old run ends here, but it may only clear the busy state that is its own, not that of the
    // next screen's save.
    expect(saving.busy()).toBe(true);
  });

  it('lets a change of screen that has only begun win', async () => {
    const { save, reply, done, router } = await openScreen();
    // Keeps the transition under way while the reply arrives. The run waits for it and then finds
    // its screen gone.
    TestBed.inject(TransitionService).onStart({}, () => pause(20));
    const run = save();
    void router.go('member.review');
    reply.resolve(saved);
    await run;
    expect(done).toEqual(['write', 'afterWrite']);
  });

  it('does not navigate after an update that outlasted the screen', async () => {
    const { save, reply, done, router } = await openScreen();
    reply.resolve(saved);
    // The screen is checked again before leaving, since the update itself may have changed it.
    await save({ update: () => router.go('member.review') });
    expect(done).toEqual(['write', 'afterWrite']);
  });

  it('still tells a failure', async () => {
    const { save, reply, done, router } = await openScreen();
    const run = save();
    await router.go('authenticate.login');
    reply.resolve(failed);
    // Failures are told without asking whether the screen is still there, here on the login
    // screen.
    await shownDialog('could not be saved').then(() => press('OK'));
    await run;
    expect(done).toEqual(['write']);
  });

  it("sends nothing in the next user's name", async () => {
    const { save, done, storage } = await openScreen();
    const answer = later<boolean>();
    void save({ check: () => answer.promise });
    // The user changes after the first look at who is signed in. The write compares again just
    // before sending, and fails.
    storage.set(userConst, { ...sam, userAccessId: 'another' });
    answer.resolve(true);
    await shownDialog('could not be saved');
    expect(done).toEqual([]);
  });
});
