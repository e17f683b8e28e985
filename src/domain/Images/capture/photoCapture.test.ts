/*
 * Takes photos into a capture, saves them, and compares what the server and the device hold
 * afterwards. Most tests set `server.fault` or the signal to break one step, then save again or
 * discard, and expect each photo once and no stray rows. The pictures are single letters or short
 * words, so that the results read as lists. The last tests close the app in the middle and leave
 * the rest to PhotoRecovery. All of them share `server`, which is new for each test.
 */
import { TestBed } from '@angular/core/testing';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { uploadTimeLimit } from '@/common/Requests/requestContext';
import { Resource, type Id } from '@/common/Requests/resource';
import type { LiveOptions } from '@/common/Requests/serverClient';
import { LocalRows } from '@/offline/localRows';
import { setSignal, signIn } from '@/offline/testing/fakePhone';
import { ChecklistOfflineDBService } from '@/domain/Checklists/offline/checklistOfflineDBService';
import { areaImageTable } from '@/domain/Checklists/offline/checklistTables';
import { TicketOfflineDBService } from '@/domain/Tickets/offline/ticketOfflineDBService';
import { historyTable, imageTable, ticketTable } from '@/domain/Tickets/offline/ticketTables';
import type { ShownTicket } from '@/domain/Tickets/ticket';
import { ImageFiles } from '../deviceTextStore';
import { ImageKinds } from '../imageKinds';
import { checklistImageRecords } from '../imageRecords';
import type { ChecklistData } from '../imageScreens';
import { startPhotoPhone, type PhotoServer } from '../testing/photoPhone';
import { PhotoCaptures } from './photoCapture';
import { PhotoRecovery } from './photoRecovery';
import { UnsavedPhotos, type GalleryTarget } from './unsavedPhotos';

let server: PhotoServer;
beforeEach(() => void (server = startPhotoPhone()));
afterEach(() => void vi.useRealTimers());

const ticket: GalleryTarget = { type: 'Tickets', id: '701' };
const upload = 'POST saveImage.php';

function captureOf(pictures: string[], target = ticket) {
  const capture = TestBed.inject(PhotoCaptures).start(target);
  for (const picture of pictures) capture.addToGallery(picture, `1-${picture}`);
  return capture;
}

/** By entry, its type and the pictures that its rows lead to. */
function onServer() {
  // Goes from the entry through its image rows to the uploaded pictures, so a row whose picture is
  // missing shows up as undefined. They are sorted because uploads run side by side.
  const { TicketHistory, TicketImage } = server.tables;
  return TicketHistory.map(({ id, type, ticketId }) => [
    type,
    ...TicketImage.filter((row) => row['ticketHistoryId'] === id)
      .map(({ name }) => server.pictures.get(`${ticketId}/${name}`))
      .sort(),
  ]);
}

async function onDevice() {
  const rows = TestBed.inject(LocalRows);
  const files = (await rows.find(imageTable)).map(({ name }) =>
    TestBed.inject(ImageFiles).read(String(name)),
  );
  return { entries: (await rows.find(historyTable)).length, pictures: await Promise.all(files) };
}

/** The n-th such calls suffer, counted from 1. */
function failAt(call: string, numbers: number[], how: 'fail' | 'lost' = 'fail') {
  let count = 0;
  // The count goes up only for the named call, as `&&` stops before it for others. With [2] the
  // first passes, the second suffers and later ones pass, so a repeated save can succeed.
  server.fault = (made) => (made === call && numbers.includes(++count) ? how : undefined);
}

class AreaImages extends Resource<{ name: string; checklistAreaId: string }> {
  constructor() {
    super('Janitorial/AreaImage', ['name', 'checklistAreaId']);
  }

  /**
   * The row already names its area, so the id in front is ignored; it is there for the shape that
   * callers expect.
   */
  readonly createFor = (_: Id, row: object, options?: LiveOptions) => this.liveOnly.create(row, options);
}
/** A kind without a history. */
const areaPhotos = () => ({ records: checklistImageRecords, images: new AreaImages() });

it('finds the photos of a user whose id was a number when they were taken', async () => {
  const userAccessId = Number(TestBed.inject(SignedInUser).userAccessId);
  const unsaved = TestBed.inject(UnsavedPhotos);
  // Written as raw text, since the test needs a number in the file where the signed-in user's id
  // may be a text.
  await unsaved.write('1-a', JSON.stringify({ userAccessId, target: ticket, data: 'a' }));
  expect(await unsaved.find()).toMatchObject([{ target: ticket, data: 'a' }]);
});

it('uploads three photos at a time, and records them once however often it is asked', async () => {
  const held: (() => void)[] = [];
  // Each upload hangs until the test releases it, which makes the number running at once visible.
  server.fault = (call) =>
    call === upload ? new Promise((resolve) => held.push(() => resolve(undefined))) : undefined;
  const capture = captureOf(['a', 'b', 'c', 'd', 'e']);
  const saves = Promise.all([capture.save(), capture.save()]);
  // Three start by themselves, and each release lets in one more: 3, 4, 5. The last two are
  // released after the loop; releasing one again does nothing.
  for (const started of [3, 4, 5]) {
    await vi.waitFor(() => expect(held).toHaveLength(started));
    held[started - 3]();
  }
  held.forEach((release) => release());
  expect([...(await saves), await capture.save()]).toEqual(['saved', 'saved', 'saved']);
  expect(onServer()).toEqual([['images added', 'a', 'b', 'c', 'd', 'e']]);
});

it('keeps apart the photos that two phones save to one ticket in the same second', async () => {
  // Only the clock stands still, so both phones build their names from the same second while
  // timers go on. Equal names would make one picture overwrite the other on the server.
  vi.useFakeTimers({ toFake: ['Date'] });
  expect(await captureOf(['a', 'b']).save()).toBe('saved');
  // A second phone with its own storage, on the same server.
  startPhotoPhone([], server);
  expect(await captureOf(['c', 'd']).save()).toBe('saved');
  expect(onServer()).toEqual([
    ['images added', 'a', 'b'],
    ['images added', 'c', 'd'],
  ]);
});

it('names photos so that they sort in the order taken', async () => {
  // More than ten, because as text "10" sorts before "2" unless the numbers in the names are made
  // to sort.
  const pictures = Array.from({ length: 12 }, (_, n) => `picture ${n}`);
  const capture = captureOf(pictures);
  await capture.save();
  const names = capture.images().map(({ imageName }) => imageName);
  expect(names.toSorted()).toEqual(names);
  expect(names[0]).toMatch(/^\d{10}-\d+$/);
});

it('tries an upload twice, and then repeats only the failed one', async () => {
  server.fault = (call, { imageData }) => (call === upload && imageData === 'b' ? 'fail' : undefined);
  const capture = captureOf(['a', 'b']);
  expect(await capture.save()).toBe('uploadFailed');
  expect(capture.images().map(({ status }) => status)).toEqual(['UPLOADED', 'FAILED']);
  // One upload for "a" and two for "b". No entry was asked for, since rows wait until all pictures
  // are stored.
  expect(server.calls).toEqual([upload, upload, upload]);

  // Replaces the fault that hit "b" each time. Now its first upload fails and the second passes,
  // which makes 3 + 2 = 5; "a" isn't sent again.
  failAt(upload, [1]);
  expect(await capture.save()).toBe('saved');
  expect(server.calls.filter((call) => call === upload)).toHaveLength(5);
  expect(onServer()).toEqual([['images added', 'a', 'b']]);
  // None is left of the failed try, which nothing would ever delete.
  expect(await TestBed.inject(ImageFiles).names()).toHaveLength(2);
});

it('asks its user once an upload has timed out, in place of waiting for ten', async () => {
  server.fault = (call) => (call === upload ? new Promise(() => undefined) : undefined);
  const capture = captureOf([...'abcdefghij']);
  // Has to come before the save, so that the time limit and the clock that measures the upload
  // both follow the test.
  vi.useFakeTimers();
  const outcome = capture.save();
  await vi.advanceTimersByTimeAsync(uploadTimeLimit);
  // The three uploads in the slots time out and mark the pass as hung. The other seven and the
  // second tries see that mark and send nothing.
  expect([await outcome, server.calls.length]).toEqual(['uploadFailed', 3]);
  server.fault = () => undefined;
  expect(await capture.save()).toBe('saved');
  expect(onServer()).toEqual([['images added', ...'abcdefghij']]);
});

it.each([upload, 'POST TicketHistory'])('tells a deleted ticket from a failure at %s', async (call) => {
  server.fault = (made) => (made === call ? 'gone' : undefined);
  const capture = captureOf(['a']);
  expect(await capture.save()).toBe('recordGone');
  // The photo stays in the capture, so its user can still do something with it.
  expect(capture.newPhotos()).toHaveLength(1);
});

describe.each([
  ['POST TicketHistory', 1, 'fail'],
  ['POST TicketHistory', 1, 'lost'],
  ['POST TicketImage', 2, 'fail'],
  ['POST TicketImage', 2, 'lost'],
] as const)('after %s number %i (%s)', (call, number, how) => {
  it('a second try leaves each photo once under one entry', async () => {
    failAt(call, [number], how);
    const capture = captureOf(['a', 'b']);
    // After "fail" the server has no row; after "lost" it has one that the phone doesn't know of.
    // The second save has to end with the same result for both.
    expect([await capture.save(), await capture.save()]).toEqual(['recordFailed', 'saved']);
    expect(onServer()).toEqual([['images added', 'a', 'b']]);
  });
});

it('makes no second row for a photo when only the look-up of the first has failed', async () => {
  failAt('POST getImagesForTicket', [1]);
  // The row did arrive, so the second save may repeat the look-up but must not post the row again.
  const capture = captureOf(['a']);
  expect([await capture.save(), await capture.save()]).toEqual(['recordFailed', 'saved']);
  // Not every server knows a request that comes again.
  expect(server.calls.filter((call) => call === 'POST TicketImage')).toHaveLength(1);
});

it('leaves no entry behind when the photos are discarded after a failed row', async () => {
  failAt('POST TicketImage', [2]);
  const capture = captureOf(['a', 'b']);
  await capture.save();
  // By now the server has the entry and the row of "a", and both must go.
  await capture.discard();
  expect(server.tables).toEqual({ TicketHistory: [], TicketImage: [] });
});

it('keeps all photos for the sync when the signal goes between two uploads', async () => {
  // Photo "a" is on the server by then, but "b" gets no second try without a signal and stays on
  // the device. The whole save then goes to the queue, so that both end up under one entry.
  server.fault = (_, { imageData }) => {
    if (imageData !== 'b') return undefined;
    setSignal(server, false);
    return 'fail';
  };
  expect(await captureOf(['a', 'b']).save()).toBe('queued');
  expect([onServer(), await onDevice()]).toEqual([[], { entries: 1, pictures: ['a', 'b'] }]);
});

it('fails a photo that a full phone has no room for offline', async () => {
  setSignal(server, false);
  // Offline the copy on the device is the only one, so a failed write fails the photo, and no row
  // may point to a file that isn't there.
  vi.spyOn(TestBed.inject(ImageFiles), 'write').mockRejectedValueOnce(new Error('Full'));
  expect(await captureOf(['a']).save()).toBe('uploadFailed');
  expect(await onDevice()).toEqual({ entries: 0, pictures: [] });
});

it('uploads photos that only the device has before it makes server rows for them', async () => {
  setSignal(server, false);
  // The files are written, but their rows fail. Both photos then count as "UPLOADED" though the
  // server has neither.
  vi.spyOn(TestBed.inject(TicketOfflineDBService), 'saveImages').mockRejectedValueOnce(new Error('Locked'));
  const capture = captureOf(['a', 'b']);
  expect(await capture.save()).toBe('recordFailed');
  setSignal(server, true);
  // The status alone would skip the uploads here and give the server rows without pictures;
  // `isOnServer` tells that they are still due.
  expect(await capture.save()).toBe('saved');
  expect([onServer(), await onDevice()]).toEqual([
    [['images added', 'a', 'b']],
    { entries: 0, pictures: [] },
  ]);
});

it('records on the device for a ticket that the server lacks, and on the server once it has it', async () => {
  const rows = TestBed.inject(LocalRows);
  const localId = await TestBed.inject(TicketOfflineDBService).saveTicket({} as ShownTicket, {});
  expect(await captureOf(['a'], { type: 'Tickets', localId }).save()).toBe('queued');
  expect([server.calls, await onDevice()]).toEqual([[], { entries: 1, pictures: ['a'] }]);

  // Started while the ticket has only its local id. The hand-over below gives it the id 800, which
  // the save has to look up for itself.
  const capture = captureOf(['b'], { type: 'Tickets', localId });
  await rows.handOver(ticketTable, (await rows.find(ticketTable))[0], '800', 1);
  expect(await capture.save()).toBe('saved');
  expect(server.tables['TicketHistory']).toMatchObject([{ ticketId: '800' }]);
  // Within the same second, yet the waiting photo keeps its file.
  expect([onServer(), await onDevice()]).toEqual([[['image added', 'b']], { entries: 1, pictures: ['a'] }]);
});

it('discards only the rows of the failed attempt for a kind without a history', async () => {
  server = startPhotoPhone([{ provide: ImageKinds, useValue: { of: areaPhotos } }]);
  const old = { id: 'old', checklistAreaId: '5' };
  server.tables['AreaImage'] = [old];
  // The second row is stored but its reply gets lost, so the server has the old row and two new
  // ones, 3 in all.
  failAt('POST AreaImage', [2], 'lost');
  const capture = captureOf(['a', 'b'], { type: 'Checklists', id: '5' });
  expect(await capture.save()).toBe('recordFailed');
  expect(server.tables['AreaImage']).toHaveLength(3);
  // Also has to remove the row whose reply never came, without touching the old one of the same
  // area.
  await capture.discard();
  expect(server.tables['AreaImage']).toEqual([old]);
});

it('saves what a closed app left unsaved to the right tickets, for its author only', async () => {
  const unsaved = TestBed.inject(UnsavedPhotos);
  await unsaved.keep({ type: 'Tickets', id: '702' }, 'other');
  await unsaved.keep(ticket, 'before');
  // The camera never returns to this run of the app.
  await new Promise<void>((isOpen) => void unsaved.whileTakingFor(ticket, () => new Promise(() => isOpen())));
  signIn('8');
  // The picture comes back while user 8 is signed in, but belongs to the one who opened the
  // camera, so user 8 finds nothing.
  await unsaved.keepRestored('restored');
  expect(await unsaved.find()).toEqual([]);

  signIn('7');
  // A real notice is loaded lazily, and would open after the test has ended.
  const notice = vi.spyOn(TestBed.inject(ModalService), 'openNotificationModal').mockImplementation(vi.fn());
  await TestBed.inject(PhotoRecovery).recover(await unsaved.find());
  // Three photos for two tickets give two notices.
  expect(notice).toHaveBeenCalledTimes(2);
  const rows = TestBed.inject(LocalRows);
  const left = (await rows.find(historyTable)).map(async ({ id, ticketId }) => {
    const images = await rows.find(imageTable, { localHistoryId: id });
    const pictures = images.map(({ name }) => TestBed.inject(ImageFiles).read(String(name)));
    return [ticketId, ...(await Promise.all(pictures)).sort()];
  });
  expect((await Promise.all(left)).sort()).toEqual([
    ['701', 'before', 'restored'],
    ['702', 'other'],
  ]);
  expect(await unsaved.find()).toEqual([]);
});

// The second value is a function because the spy needs the services of the running test, which
// don't exist yet when this table is read.
it.each([
  ['after its files have named the copy', () => vi.spyOn(TestBed.inject(ImageFiles), 'write')],
  ['while they do', () => vi.spyOn(TestBed.inject(UnsavedPhotos), 'remove')],
])("copies a closed app's blueprint once for its photos, when it is closed again %s", async (_, nextStep) => {
  const copyBlueprint = vi.fn(async () => ({ checklist: { id: '31', ticketId: '701' }, area: { id: '51' } }));
  const of = () => ({ ...areaPhotos(), store: TestBed.inject(ChecklistOfflineDBService), copyBlueprint });
  server = startPhotoPhone([{ provide: ImageKinds, useValue: { of } }]);
  vi.spyOn(TestBed.inject(ModalService), 'openNotificationModal').mockImplementation(vi.fn());
  const unsaved = TestBed.inject(UnsavedPhotos);
  const typeData = { checklist: { id: '3' }, area: { id: '5' }, ticketId: '701' } as ChecklistData;
  for (const picture of ['a', 'b']) {
    await unsaved.keep({ type: 'Checklists', id: '5', typeData, entryKey: 'visit' }, picture);
    // Their files are sorted by the millisecond.
    await new Promise((resolve) => setTimeout(resolve, 2));
  }
  const recover = async () => TestBed.inject(PhotoRecovery).recover(await unsaved.find());

  setSignal(server, false);
  // Copying a blueprint takes the server, so without a signal the photos stay unsaved for a later
  // run.
  await recover();
  expect(copyBlueprint).not.toHaveBeenCalled();
  setSignal(server, true);
  const step = nextStep();
  const stopped = new Promise<void>((resolve) => {
    // The step reports that it was reached and then never ends, which stands for the app being
    // closed there.
    step.mockImplementation(() => new Promise<never>(() => resolve()));
  });
  // Not awaited, since this run never finishes.
  void recover();
  await stopped;
  step.mockRestore();
  await recover();
  // Counts both runs: the second must find the copy named in the files of the first, even if only
  // some of them name it. Both photos then belong to area 51.
  expect(copyBlueprint).toHaveBeenCalledOnce();
  const rows = await TestBed.inject(LocalRows).find(areaImageTable);
  expect(rows.map((row) => row['checklistAreaId'])).toEqual(['51', '51']);
  expect(await unsaved.find()).toEqual([]);
});
