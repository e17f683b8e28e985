import { TestBed } from '@angular/core/testing';
import { ModalService } from '@/common/Dialogs/modalService';
import { AppEvents } from '@/common/Utils/appEvents';
import { PhotoRecovery } from '@/domain/Images/capture/photoRecovery';
import { UnsavedPhotos } from '@/domain/Images/capture/unsavedPhotos';
import { startPhotoPhone, type PhotoServer } from '@/domain/Images/testing/photoPhone';
import { setSignal } from '@/offline/testing/fakePhone';
import { PlacePhotos } from './placePhotos';

const harbor = { type: 'Customers', id: '12' } as const;

let server: PhotoServer;
let photos: PlacePhotos;
/** What the user is told. */
let told: string[];
beforeEach(() => {
  server = startPhotoPhone();
  photos = TestBed.inject(PlacePhotos);
  told = [];
  const modals = TestBed.inject(ModalService);
  vi.spyOn(modals, 'openSaveModal').mockImplementation((outcome = 'saved') => void told.push(outcome));
  vi.spyOn(modals, 'openErrorModal').mockImplementation((text) => (told.push(text), undefined!));
});

const onServer = () => [...server.pictures.values()];
const files = async () => (await TestBed.inject(UnsavedPhotos).find()).map(({ data }) => data);

it('keeps and shows a photo when the signal went while it was taken, and sends it with the next sync', async () => {
  setSignal(server, false);
  expect(await photos.uploadPromised(harbor, 'first')).toBe(true);
  expect(await photos.upload(harbor, 'second')).toBe(true);
  expect([photos.isWaiting(harbor), await photos.fetch(harbor)]).toEqual([
    true,
    'data:image/jpeg;base64,second',
  ]);
  expect([told, await files()]).toEqual([['queued', 'queued'], ['data:image/jpeg;base64,second']]);

  setSignal(server, true);
  TestBed.inject(AppEvents).emit('syncComplete');
  await vi.waitFor(async () => expect(await files()).toEqual([]));
  expect(onServer()).toEqual(['second']);
});

it('says so when a photo could not be sent, and sends none that was replaced', async () => {
  server.fault = (call) => (call === 'POST saveImage.php' ? 'fail' : undefined);
  expect(await photos.upload(harbor, 'refused')).toBe(false);
  expect([told, await files()]).toEqual([['Failed to upload file'], []]);

  server.fault = () => undefined;
  setSignal(server, false);
  await photos.upload(harbor, 'older');
  setSignal(server, true);
  await photos.upload(harbor, 'newer');
  TestBed.inject(AppEvents).emit('syncComplete');
  expect([onServer(), await files()]).toEqual([['newer'], []]);
});

it('sends one that a closed app has left with the next sync, unless it was replaced meanwhile', async () => {
  const recover = async () =>
    TestBed.inject(PhotoRecovery).recover(await TestBed.inject(UnsavedPhotos).find());
  for (const [newer, sent] of [
    [undefined, 'left'],
    ['newer', 'newer'],
  ]) {
    setSignal(server, false);
    await TestBed.inject(UnsavedPhotos).keep(harbor, 'data:image/jpeg;base64,left');
    await recover();
    expect(await photos.fetch(harbor)).toBe('data:image/jpeg;base64,left');
    setSignal(server, true);
    if (newer) await photos.upload(harbor, newer);
    TestBed.inject(AppEvents).emit('syncComplete');
    await vi.waitFor(async () => expect(await files()).toEqual([]));
    expect(onServer()).toEqual([sent]);
  }
});
