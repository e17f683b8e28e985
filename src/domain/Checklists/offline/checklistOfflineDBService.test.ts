/*
 * Tests the cached answers and the waiting photos of a phone against a fake server. Before each
 * test the lists of checklist 3 are read with a signal, which is then taken away, so the tests see
 * the cache with later changes applied to it. Where a test needs the server, it turns the signal
 * on for that step and off again before it looks at the result.
 */
import { TestBed } from '@angular/core/testing';
import { openTestSql } from '@/device/testing/openTestSql';
import { startPhone } from '@/domain/Sync/testing/recordPhone';
import { newRun, sendQueue, setSignal } from '@/offline/testing/fakePhone';
import { kindOfChecklist } from '../checklist';
import {
  ChecklistAreasToChecklistService,
  ChecklistImagesToChecklistAreaService,
  ChecklistTasksToChecklistAreasService,
} from '../checklistPartServices';
import { ChecklistRecache } from '../checklistRecache';
import { ChecklistService } from '../checklistService';
import { ChecklistOfflineDBService } from './checklistOfflineDBService';
import { ChecklistSyncService } from './checklistSyncService';
import { addAreaPhotos, ChecklistServer } from './testing/checklistPhone';

let server: ChecklistServer;
/**
 * The device's files as `startPhone` is given them, so that a test can see which photos are left.
 */
let files: Map<string, string>;
/**
 * Looked up at each call and not kept, as TestBed makes new services for each test.
 */
const store = () => TestBed.inject(ChecklistOfflineDBService);
const images = () => TestBed.inject(ChecklistImagesToChecklistAreaService);

// The order matters: both reads fill the cache and need the signal, so it may go only after them.
beforeEach(async () => {
  server = new ChecklistServer();
  startPhone(openTestSql(), server, (files = new Map<string, string>()));
  await TestBed.inject(ChecklistRecache).read('3');
  await images().getImagesForChecklist({ checklistId: '3' });
  setSignal(server, false);
});

/** As the screens show it: each list's count, and the tasks that are ticked. */
async function shown() {
  const checklists = TestBed.inject(ChecklistService);
  const areas = await TestBed.inject(
    ChecklistAreasToChecklistService,
  ).getChecklistAreasToChecklistByChecklistId({ checklistId: '3', omitZeroTasks: true });
  const [listed] = await checklists.getChecklistsByUser(checklists.asker());
  // The list and the single checklist are separate cached answers, so both are read to show that
  // their counts agree.
  const [opened] = await checklists.getChecklistByUserId(checklists.keyOf('3'));
  const tasks = await checklists.getAllTasks({ checklistId: '3' });
  return {
    areas: areas.map(({ completedTasks }) => completedTasks).join(' '),
    checklist: [listed, opened].map((row) => `${row.completedTasks} ${row.percentTasksCompleted}`).join(', '),
    ticked: tasks.flatMap(({ id, isDone }) => (isDone === '1' ? id : [])).join(' '),
  };
}

/**
 * Saves all tasks of the area, so an id that isn't named gets unticked. `updateCachedTasks` must
 * be given the whole area too, because it replaces the area's count with the number of ticks in
 * what it gets.
 */
async function tick(areaId: string, ...ticked: string[]): Promise<void> {
  const service = TestBed.inject(ChecklistTasksToChecklistAreasService);
  const tasks = (await service.getChecklistTasksByCATCID({ catcId: areaId })).map(({ id }) => ({
    id,
    isDone: ticked.includes(id),
  }));
  for (const { id, isDone } of tasks) await service.save(id, { isDone: isDone ? '1' : '0' });
  await store().updateCachedTasks(tasks, areaId, '3');
}

it('counts ticks without a signal in the area and in the whole checklist', async () => {
  await tick('51', '1', '2');
  await tick('52', '4');
  // Two ticks in area 51 and one in 52 make 3 of 4 tasks, and 3 / 4 is 0.75.
  expect(await shown()).toEqual({ areas: '2 1', checklist: '3 0.75, 3 0.75', ticked: '1 2 4' });
  // Task 1 is left out now and so loses its tick: 1 + 1 is 2, and 2 / 4 is 0.5.
  await tick('51', '2');
  const after = { areas: '1 1', checklist: '2 0.5, 2 0.5', ticked: '2 4' };
  expect(await shown()).toEqual(after);
  // Sending the queued saves must not count them a second time.
  setSignal(server, true);
  await sendQueue();
  setSignal(server, false);
  expect(await shown()).toEqual(after);
});

it("shows an area's photo once, before its upload and after it, and never again once it is deleted", async () => {
  await addAreaPhotos('51', 'a', 'b');
  const names = async () => {
    // Joins the photos of the cached answer with those still waiting. One that stood in both would
    // show up twice, as in "a a b b".
    const rows = [
      ...(await images().getImagesForChecklistArea({ checklistAreaId: '51' })),
      ...(await store().getCachedImages('51')),
    ];
    return rows.map(({ name }) => name).join(' ');
  };
  expect(await names()).toBe('a b');
  setSignal(server, true);
  await TestBed.inject(ChecklistSyncService).sync(newRun());
  setSignal(server, false);
  expect(await names()).toBe('a b');
  // The first photo now has the server's id, by which it is removed without a signal. Both cached
  // lists, the area's and the checklist's, must then lose it.
  const [{ id }] = await images().getImagesForChecklistArea({ checklistAreaId: '51' });
  await images().remove(id);
  expect(await names()).toBe('b');
  expect(await images().getImagesForChecklist({ checklistId: '3' })).toHaveLength(1);
});

it('lets the waiting photos go with their checklist, and those of no other', async () => {
  await addAreaPhotos('51', 'a');
  await addAreaPhotos('52', 'b');
  // Area 99 isn't one of checklist 3, so its photo has to outlive the deletion.
  await addAreaPhotos('99', 'c');
  const checklists = TestBed.inject(ChecklistService);
  await checklists.deleteChecklist({ checklistId: '3' });
  await store().deleteCachedChecklist('3');
  expect(await checklists.getChecklistsByUser(checklists.asker())).toEqual([]);
  expect([...files.keys()]).toEqual(['c.txt']);
  expect(await store().getCachedImages('99')).toHaveLength(1);
});

it("shows a ticket's checklists as results from their closing on, which a sync may have sent", async () => {
  const checklists = TestBed.inject(ChecklistService);
  const kinds = async () => [
    ...(await checklists.getChecklistsByUser(checklists.asker())).map(kindOfChecklist),
    ...(await checklists.getChecklistByUserId(checklists.keyOf('3'))).map(kindOfChecklist),
  ];
  // Checklist 3 belongs to ticket 701, so closing 702 must leave both answers alone.
  await checklists.setResultForActiveChecklistsInTicket({ ticketId: '702' });
  expect(await kinds()).toEqual(['inProgress', 'inProgress']);
  setSignal(server, true);
  // `ChecklistServer` leaves `isResults` at 0 when a ticket is closed, so the new kind has to come
  // from the change applied to the cached answers.
  await checklists.closeChecklists({ ticketId: '701' });
  setSignal(server, false);
  expect(await kinds()).toEqual(['result', 'result']);
});

it('takes photos of checklists only', async () => {
  // The store registers a table for the type `Checklists` alone, and any other type is refused
  // before a photo is stored.
  await expect(store().saveImage({ name: 'a' }, 'Tickets')).rejects.toThrow('Error: No type specified.');
});
