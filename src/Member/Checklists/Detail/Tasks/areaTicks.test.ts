/*
 * Checks which ticks `AreaTicks` reports as unsaved while the user toggles, saves end in different
 * ways and the saved set changes underneath. The test changes `saved` by hand, which is the part
 * the screen's state plays in the app. Further cases cover ticks remembered across a visit to the
 * photos, and the wording of the progress.
 */
import { signal } from '@angular/core';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { progressText } from '../shownArea';
import { AreaTicks } from './areaTicks';
import { readTicks } from './rememberedTicks';

/**
 * The two ids differ on purpose: ticks are saved by `id` but remembered by `checklistTaskId`.
 */
const tasks = signal(['1', '2', '3'].map((id) => ({ id, checklistTaskId: `task${id}` })));

it('saves only what differs from the last save, also when a saved tick is taken back', () => {
  const saved = signal<ReadonlySet<string>>(new Set(['1']));
  const ticks = new AreaTicks(tasks, saved, {});
  const [, second, third] = tasks();
  ticks.toggleTask(second);
  ticks.toggleTask(third);
  ticks.toggleTask(third);
  // The third task was toggled twice and is back at its saved value, so the second alone is left.
  expect(ticks.changed()).toEqual([{ id: '2', isTicked: true }]);
  saved.set(new Set(['1', '2']));
  expect(ticks.changed()).toEqual([]);
  ticks.toggleTask(second);
  expect(ticks.changed()).toEqual([{ id: '2', isTicked: false }]);
});

it('saves that a tick was taken back which the server may have', () => {
  const saved = signal<ReadonlySet<string>>(new Set());
  const ticks = new AreaTicks(tasks, saved, {});
  const failure = (status: number) => new RequestFailure('refused', status, 'No');
  for (const task of tasks()) ticks.toggleTask(task);
  // The results belong to the ticks by position: task 1 is saved, task 2 is unclear after the 504,
  // task 3 is plainly refused.
  ticks.noteSaves(ticks.changed(), [
    { outcome: 'saved', data: undefined },
    { outcome: 'failed', failure: failure(504) },
    { outcome: 'failed', failure: failure(422) },
  ]);
  saved.set(new Set(['1']));
  for (const task of tasks().slice(1)) ticks.toggleTask(task);
  const back = { id: '2', isTicked: false };
  // Tasks 2 and 3 are both unticked again and equal the saved set. Task 2 is still sent, because
  // the server may hold its tick.
  expect(ticks.changed()).toEqual([back]);
  // A save that doesn't fail settles the doubt, so the task is no longer reported.
  ticks.noteSaves([back], [{ outcome: 'saved', data: undefined }]);
  expect(ticks.changed()).toEqual([]);
});

it.each([
  ['the ticks of this area', '{"task1":false,"task2":true}', ['2']],
  ['those of another area', '{"task7":true,"task8":false}', ['1']],
  ["a web page's URL", '/bids/5', ['1']],
  ['anything else', '["task1"]', ['1']],
  ['nothing', null, ['1']],
])('takes up %s after a visit to the photos', (_, stored, ticked) => {
  // Remembered values win over the saved set: task 1 is saved as ticked but remembered as
  // unticked, so task 2 alone shows. Text that can't be used leaves the saved tick of task 1.
  const ticks = new AreaTicks(tasks, signal(new Set(['1'])), readTicks(stored));
  expect(tasks().flatMap((task) => (ticks.isTicked(task) ? task.id : []))).toEqual(ticked);
});

it('keeps what was ticked elsewhere during a visit to the photos', () => {
  const before = new AreaTicks(tasks, signal(new Set(['1'])), {});
  before.toggleTask(tasks()[1]);
  const after = new AreaTicks(tasks, signal(new Set(['1', '3'])), before.byTask());
  // `byTask` handed on task 2 only. Had it held all three, task 3 would be remembered as unticked
  // and undo the tick made elsewhere.
  expect(after.changed()).toEqual([{ id: '2', isTicked: true }]);
});

it.each([
  ['en', '3 of 12'],
  ['es-MX', '3 de 12'],
  ['fr-CA', '3 sur 12'],
  ['de', '3 12'],
  [null, '3 12'],
])('tells the progress in the language %s', (language, text) => {
  expect(progressText(3, 12, language)).toBe(text);
});
