/*
 * Reads and deletes ticket photos through the real services, against a `PhotoServer` that keeps
 * pictures and rows in memory. Before each test a new server gets two image rows of one history
 * entry, and a picture for the first row alone. The tests then change the signal, the server's
 * faults or the files on the device, and compare what is shown with what is left in the files and
 * tables.
 */
import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { setSignal } from '@/offline/testing/fakePhone';
import { mobileAppConst } from '@/wiring/storageKeys';
import { ImageFiles } from './deviceTextStore';
import { asDataUrl, toGalleryImage, type ImageRow } from './galleryImage';
import { ImageRemoval } from './imageRemoval';
import { ImageService } from './imageService';
import { startPhotoPhone, type PhotoServer } from './testing/photoPhone';

/**
 * As the callback of `map` it gets the index as `at`, so '1-0' has the id '40' and '1-1' the id
 * '41'.
 */
const rowOf = (name: string, at = 0) => ({ id: `4${at}`, ticketHistoryId: '9', name });
const rows = ['1-0', '1-1'].map(rowOf);
/**
 * Sixteen characters are the fewest that `toDataUrl` takes for base64.
 */
const picture = 'A'.repeat(16);
const read = (wanted: ImageRow[] = rows, id = '701') =>
  TestBed.inject(ImageService).getImageData(id, wanted, 'Tickets');
const files = () => TestBed.inject(ImageFiles).names();

let server: PhotoServer;
beforeEach(() => {
  server = startPhotoPhone();
  // '1-1' gets no picture, which makes it the photo that is nowhere.
  server.pictures.set('701/1-0', picture);
  server.tables['TicketHistory'] = [{ id: '9' }];
  server.tables['TicketImage'] = [...rows];
});

it('fetches a photo once, has it offline, and leaves out one that is nowhere', async () => {
  const found = [{ imageName: '1-0', data: asDataUrl(picture), status: null, imageId: '40', historyId: '9' }];
  expect(await read()).toEqual(found);
  expect(await read([rows[0]])).toEqual(found);
  setSignal(server, false);
  expect(await read()).toEqual(found);
  // The server notes a call only once it has found itself reachable, so an attempt without a
  // signal would not show in this count.
  expect(server.calls).toHaveLength(2);
});

it('shows each ticket its own photo where two have the same name', async () => {
  const [first, second, waiting] = ['B', 'C', 'D'].map((letter) => letter.repeat(16));
  server.pictures.set('701/1-0', first).set('702/1-0', second);
  // From an app that kept its copies by the photo's name alone.
  await TestBed.inject(ImageFiles).write('1-0', waiting);
  // The second round has only the device to read from. It passes because the copies are named
  // 'Tickets-701-1-0' and 'Tickets-702-1-0', while the waiting photo goes by '1-0' alone.
  for (const hasSignal of [true, false]) {
    setSignal(server, hasSignal);
    const shown = [
      ...(await read([rows[0]], '701')),
      ...(await read([rows[0]], '702')),
      ...(await read([{ name: '1-0', localImageId: 3 }], '702')),
    ];
    expect(shown.map(({ data }) => data)).toEqual([first, second, waiting].map(asDataUrl));
  }
});

it('shows a sent photo whole when the app was closed while its copy was written', async () => {
  const photos = TestBed.inject(ImageFiles);
  await photos.write('1-0', picture);
  // A copy cut off after one character, next to the whole photo of the same name.
  await photos.writeCopy('1-0', 'A');
  expect(await read([{ name: '1-0', localImageId: 3 }])).toMatchObject([{ data: asDataUrl(picture) }]);
});

it('keeps no file on the web site', async () => {
  TestBed.inject(LocalStorageService).set(mobileAppConst, 'N');
  expect([(await read()).length, await files()]).toEqual([1, []]);
});

// Each of these would lead out of the folder or into another one if it were used as a file name.
it.each(['../PDFs/x', '..', 'a\\b'])(
  'shows a photo named %s, but lets its name near no file',
  async (name) => {
    server.pictures.set(`701/${name}`, picture);
    expect([(await read([rowOf(name)])).length, await files()]).toEqual([1, []]);
  },
);

// The copy may go only when the server has confirmed the delete. Until then the photo still exists
// there, and is still shown.
it.each([
  ['saved', []],
  ['failed', ['Tickets-701-1-0']],
  ['queued', ['Tickets-701-1-0']],
])('after a delete that is %s, keeps the files %j', async (outcome, left) => {
  // This read puts the copy on the device, so it has to come before the fault and the loss of
  // signal.
  const [image] = await read();
  server.fault = () => (outcome === 'failed' ? 'fail' : undefined);
  setSignal(server, outcome !== 'queued');
  expect((await TestBed.inject(ImageRemoval).deleteImage(image, 'Tickets', '701')).outcome).toBe(outcome);
  expect(await files()).toEqual(left);
});

it('deletes an entry with its last photo, but not while it has one that was never shown', async () => {
  const images = rows.map((row) => toGalleryImage(row, 'Tickets', ''));
  const leaveAfter = (deleted: typeof images) =>
    TestBed.inject(ImageRemoval).deleteEmptiedEntry({ id: '9' }, deleted, { type: 'Tickets', itemId: '701' });
  // The entry still has the row '1-1' on the server, which is not among the deleted photos, so the
  // entry must stay.
  await leaveAfter(images.slice(0, 1));
  expect(server.tables['TicketHistory']).toHaveLength(1);
  // Now the list covers both rows of the entry, and nothing would be left in it.
  await leaveAfter(images);
  expect(server.tables['TicketHistory']).toEqual([]);
});
