/*
 * Plays through what becomes of a customer's one photo when the signal, the session or the server
 * changes at an awkward moment. `PlacePhotos` runs against a fake phone and server: `server.fault`
 * decides how a call is answered, while `setSignal` and `signIn` change the conditions around it.
 * Results are read at both ends, from the server's pictures and rows and from the files still
 * waiting on the phone. The picture and its `hasPhoto` flag travel as two requests, so some tests
 * step in between them.
 */
import { TestBed } from '@angular/core/testing';
import { LogoutService } from '@/common/Account/logoutService';
import { ModalService } from '@/common/Dialogs/modalService';
import { NetworkService } from '@/common/Utils/networkService';
import { UnsavedPhotos } from '@/domain/Images/capture/unsavedPhotos';
import { startPhotoPhone, type PhotoServer } from '@/domain/Images/testing/photoPhone';
import { newRun, setSignal, signIn } from '@/offline/testing/fakePhone';
import { PlacePhotos, type PlaceId } from './placePhotos';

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
  // Both dialogs are replaced by notes in `told`, so a test can check the messages and their
  // order.
  vi.spyOn(modals, 'openSaveModal').mockImplementation((outcome = 'saved') => void told.push(outcome));
  vi.spyOn(modals, 'openErrorModal').mockImplementation((text) => (told.push(text), undefined!));
});

const onServer = () => [...server.pictures.values()];
const sync = () => photos.sync(newRun());
/**
 * Finds the files of whoever is signed in, so an empty list after `signIn('8')` doesn't mean that
 * user 7's photo is gone.
 */
const files = async () => (await TestBed.inject(UnsavedPhotos).find()).map(({ data }) => data);

it('keeps and shows a photo when the signal went while it was taken, and sends it with the next sync', async () => {
  setSignal(server, false);
  expect(await photos.uploadPromised(harbor, 'first')).toBe(true);
  expect(await photos.upload(harbor, 'second')).toBe(true);
  expect([await photos.isWaiting(harbor), await photos.fetch(harbor)]).toEqual([
    true,
    'data:image/jpeg;base64,second',
  ]);
  // Two messages but one file: the second photo has taken the place of the first.
  expect([told, await files()]).toEqual([['queued', 'queued'], ['data:image/jpeg;base64,second']]);

  setSignal(server, true);
  await sync();
  expect([onServer(), await files()]).toEqual([['second'], []]);
  // The flag must end as 1, although `uploadPromised` saved a 0 when the first photo stayed
  // behind.
  expect(server.tables['12'].at(-1)).toMatchObject({ hasPhoto: '1' });
});

it('says so when a photo could not be sent, and sends none that was replaced', async () => {
  server.fault = (call) => (call === 'POST saveImage.php' ? 'fail' : undefined);
  expect(await photos.upload(harbor, 'refused')).toBe(false);
  expect([told, await files()]).toEqual([['Failed to upload file'], []]);

  server.fault = () => undefined;
  setSignal(server, false);
  // `older` is left as a file. The upload of `newer` drops that file before it sends, so the sync
  // finds nothing to do.
  await photos.upload(harbor, 'older');
  setSignal(server, true);
  await photos.upload(harbor, 'newer');
  await sync();
  expect([onServer(), await files()]).toEqual([['newer'], []]);
});

it.each([
  [undefined, 'left'],
  ['newer', 'newer'],
])(
  'sends one that a closed app has left with the next sync, unless it was replaced by %s',
  async (newer, sent) => {
    // A file that no upload is working on is just what a closed app leaves behind.
    await TestBed.inject(UnsavedPhotos).keep(harbor, 'data:image/jpeg;base64,left');
    expect(await photos.fetch(harbor)).toBe('data:image/jpeg;base64,left');
    if (newer) await photos.upload(harbor, newer);
    await sync();
    expect([onServer(), await files()]).toEqual([[sent], []]);
  },
);

it('ends the session when its user is refused a photo', async () => {
  server.fault = (call) => (call === 'POST saveImage.php' ? 'refused' : undefined);
  await photos.upload(harbor, 'mine');
  expect(TestBed.inject(LogoutService).forceLogout).toHaveBeenCalled();
});

it('leaves it to its author when somebody else signs in before it has arrived', async () => {
  // Signs in user 8 in the middle of the call and then lets it fail. With the author gone, `store`
  // doesn't try again and no flag is saved, hence the single call below.
  server.fault = (call) => (call === 'POST saveImage.php' ? (signIn('8'), 'fail') : undefined);
  expect(await photos.uploadPromised(harbor, 'mine')).toBe(true);
  server.fault = () => undefined;
  await sync();
  expect([server.calls, await files()]).toEqual([['POST saveImage.php'], []]);

  signIn('7');
  await sync();
  expect(onServer()).toEqual(['mine']);
});

it('sends nothing under the name of somebody who signs in while a sync sends it', async () => {
  await TestBed.inject(UnsavedPhotos).keep(harbor, 'data:image/jpeg;base64,mine');
  // Here the picture does arrive, but its author is gone before the flag can follow.
  server.fault = (call) => (call === 'POST saveImage.php' ? (signIn('8'), undefined) : undefined);
  await sync();
  // `POST 12` is the save of `hasPhoto`, which would otherwise go out in user 8's session.
  expect(server.calls).not.toContain('POST 12');

  server.fault = () => undefined;
  signIn('7');
  await sync();
  expect([server.tables['12'].at(-1), await files()]).toMatchObject([{ hasPhoto: '1' }, []]);
});

it('leaves one to a quiet retry that its user is still sending as a sync passes', async () => {
  const network = TestBed.inject(NetworkService);
  let answer: (() => void) | undefined;
  // The picture fails as the signal goes, so the photo is left to wait. The next call, which takes
  // the flag back, hangs until `answer` is called, and so the upload still counts as under way
  // when the sync passes.
  server.fault = (call) => {
    if (call === 'POST saveImage.php') return (network.setOnline(false), 'fail');
    return new Promise((resolve) => (answer = () => resolve(undefined)));
  };
  const upload = photos.uploadPromised(harbor, 'late');
  await vi.waitFor(() => expect(answer).toBeDefined());
  network.setOnline(true);
  const run = newRun();
  await photos.sync(run);
  // Answered only after the sync: earlier, the upload could have ended and the sync would have
  // sent the file itself.
  answer!();
  await upload;
  expect([run.needsRetry, await files()]).toEqual([true, ['data:image/jpeg;base64,late']]);
});

it.each([
  ['replaced', (place: PlaceId) => photos.upload(place, 'newer'), { picture: 'newer', hasPhoto: '1' }],
  ['deleted', (place: PlaceId) => photos.archive(place), { picture: 'older', hasPhoto: '0' }],
])('puts no older photo back that is %s while a sync sends it slowly', async (_, change, stored) => {
  await TestBed.inject(UnsavedPhotos).keep(harbor, 'data:image/jpeg;base64,older');
  let arrive: (() => void) | undefined;
  // Only the first call hangs, the sync's picture; once `arrive` is set, later calls are answered
  // at once.
  server.fault = () => (arrive ? undefined : new Promise((resolve) => (arrive = () => resolve(undefined))));
  const syncing = sync();
  await vi.waitFor(() => expect(arrive).toBeDefined());
  const changing = change(harbor);
  // Gives the change time to overtake the sync if it didn't wait its turn; without the pause a
  // wrong order could go unnoticed.
  await new Promise((done) => setTimeout(done, 50));
  arrive!();
  await Promise.all([syncing, changing]);
  const { hasPhoto } = server.tables['12'].at(-1)!;
  expect([{ picture: server.pictures.get('12/12'), hasPhoto }, await files()]).toEqual([stored, []]);
});

it('deletes none under the name of somebody who signs in while a sync sends it slowly', async () => {
  await TestBed.inject(UnsavedPhotos).keep(harbor, 'data:image/jpeg;base64,mine');
  let arrive: (() => void) | undefined;
  server.fault = () => (arrive ? undefined : new Promise((resolve) => (arrive = () => resolve(undefined))));
  const syncing = sync();
  await vi.waitFor(() => expect(arrive).toBeDefined());
  // The expectation is attached before the sync is let go, so that the rejection already has a
  // handler when it comes.
  const deleting = expect(photos.archive(harbor)).rejects.toThrow('logged out');
  signIn('8');
  arrive!();
  await Promise.all([syncing, deleting]);
  // The one call is the sync's picture; a deletion that went ahead would have added a second.
  expect(server.calls.filter((call) => call === 'POST saveImage.php')).toHaveLength(1);
});
