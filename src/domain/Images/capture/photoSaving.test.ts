/*
 * Drives the saving and the recovery of photos taken on a checklist's blueprint, from the first
 * question to the rows left for the sync. `start` builds one gallery per test, with a scripted
 * user and a stubbed copy. The tests then read three things: what `saveOrAsk` returned, how many
 * photos are still unsaved, and which area the local rows name. A photo moves from unsaved to a
 * row only after the copy has succeeded.
 */
import { TestBed } from '@angular/core/testing';
import { ModalService } from '@/common/Dialogs/modalService';
import { Resource, type Id } from '@/common/Requests/resource';
import type { LiveOptions } from '@/common/Requests/serverClient';
import { ChecklistOfflineDBService } from '@/domain/Checklists/offline/checklistOfflineDBService';
import { areaImageTable } from '@/domain/Checklists/offline/checklistTables';
import { LocalRows } from '@/offline/localRows';
import { newRun, setSignal } from '@/offline/testing/fakePhone';
import { ImageKinds } from '../imageKinds';
import { checklistImageRecords } from '../imageRecords';
import type { ChecklistData } from '../imageScreens';
import { ImageService } from '../imageService';
import { startPhotoPhone } from '../testing/photoPhone';
import { PhotoCaptures } from './photoCapture';
import { PhotoRecovery } from './photoRecovery';
import { PhotoSaving } from './photoSaving';
import { PutOffPhotos } from './putOffPhotos';
import { UnsavedPhotos } from './unsavedPhotos';

class AreaImages extends Resource<{ name: string; checklistAreaId: string }> {
  constructor() {
    super('Janitorial/AreaImage', ['name', 'checklistAreaId']);
  }

  /**
   * The owner's id goes unused because the row already names its area in `checklistAreaId`.
   */
  readonly createFor = (_: Id, row: object, options?: LiveOptions) => this.liveOnly.create(row, options);
}

/** A gallery of a blueprint's area. The user gives these answers, each a button's label. */
async function start(...answers: string[]) {
  // The copy has a `ticketId` on its checklist, so the capture stops being a blueprint once it
  // takes this over. Its area is 51 where the blueprint's is 5, which shows where a row ended up.
  const copyBlueprint = vi.fn(async () => ({ checklist: { id: '31', ticketId: '701' }, area: { id: '51' } }));
  const of = () => ({
    records: checklistImageRecords,
    images: new AreaImages(),
    store: TestBed.inject(ChecklistOfflineDBService),
    copyBlueprint,
  });
  const openMessage = vi.fn((_, { buttons }: { buttons: { label: string; value: number }[] }) => {
    // Answers are used up in order. A question beyond the last one finds no button and throws, so
    // an unexpected dialog fails the test.
    const answer = answers.shift();
    return { result: Promise.resolve(buttons.find(({ label }) => label === answer)!.value) };
  });
  const server = startPhotoPhone([
    { provide: ImageKinds, useValue: { of } },
    { provide: ModalService, useValue: { openMessage, openNotificationModal: vi.fn() } },
  ]);
  vi.spyOn(TestBed.inject(ImageService), 'pickPicture').mockResolvedValue('a');
  // A ticket around a checklist that has no `ticketId` itself is what makes `isBlueprint` true.
  const typeData = { checklist: { id: '3' }, area: { id: '5' }, ticketId: '701' } as ChecklistData;
  const capture = TestBed.inject(PhotoCaptures).start({ type: 'Checklists', id: '5', typeData });
  /** Of the photos that the sync sends. */
  const areas = async () =>
    (await TestBed.inject(LocalRows).find(areaImageTable)).map((row) => row['checklistAreaId']);
  const unsaved = async () => (await TestBed.inject(UnsavedPhotos).find()).length;
  const save = () => TestBed.inject(PhotoSaving).saveOrAsk(capture);
  return { server, capture, copyBlueprint, openMessage, areas, unsaved, save };
}

it("sends a blueprint's photos with the next sync when they were put off without a signal", async () => {
  const { server, capture, copyBlueprint, areas, unsaved, save } = await start('Send Later');
  await capture.takePhoto();
  setSignal(server, false);
  expect(await save()).toBe('later');
  TestBed.inject(PhotoRecovery).recoverLater(capture);
  // Those of a gallery that is open are its own business.
  await TestBed.inject(UnsavedPhotos).keep({ ...capture.target, entryKey: 'open' }, 'b');

  const putOff = TestBed.inject(PutOffPhotos);
  expect(putOff.countOf(capture.target)).toBe(1);
  // Same visit but another record: nothing is handed out, and the capture stays put off for the
  // `take` that follows.
  expect(putOff.take({ ...capture.target, id: '6' })).toBeUndefined();
  // Their gallery shows them again, and is left again.
  expect(putOff.take(capture.target)).toBe(capture);
  expect(putOff.countOf(capture.target)).toBe(0);
  TestBed.inject(PhotoRecovery).recoverLater(capture);

  const sync = () => TestBed.inject(PhotoRecovery).recoverPutOff(newRun());
  // Still without a signal, so the recovery doesn't try the copy and puts the photos off again.
  await sync();
  expect(copyBlueprint).not.toHaveBeenCalled();
  setSignal(server, true);
  // The first call takes the put-off visits before it awaits anything, so the second finds none
  // and a single copy is made.
  await Promise.all([sync(), sync()]);
  // One row, on the copied area 51. The photo still unsaved is the one kept under the entry key
  // `open`, which was never put off.
  expect([await areas(), await unsaved()]).toEqual([['51'], 1]);
  expect(copyBlueprint).toHaveBeenCalledOnce();
});

it('asks after a failed copy, tries again, and gives the photos up when told to', async () => {
  const { capture, copyBlueprint, areas, unsaved, save } = await start('Retry', 'Cancel', 'Discard');
  await capture.takePhoto();
  copyBlueprint.mockRejectedValue(new Error('The ticket is gone'));
  // The first save uses up two answers: the copy fails, Retry runs it again, it fails again, and
  // Cancel keeps the photo's file.
  expect([await save(), await unsaved()]).toEqual(['cancelled', 1]);
  expect([await save(), await unsaved()]).toEqual(['discarded', 0]);
  expect(await areas()).toEqual([]);
});

it('lets go whoever only looked at the photos of a blueprint without a signal', async () => {
  const { server, capture, openMessage, save } = await start();
  // Without `isNew` the picture counts as stored, so there is nothing to lose by leaving.
  capture.images.set([{ imageName: 'old', data: 'old', status: 'UPLOADED' }]);
  setSignal(server, false);
  expect(await save()).toBe('saved');
  expect(openMessage).not.toHaveBeenCalled();
});
