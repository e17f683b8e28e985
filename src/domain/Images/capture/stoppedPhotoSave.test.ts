/*
 * Checks what becomes of photos when their save is cut short by a closed app, a lost reply, a lost
 * signal or a log-out, chiefly that each reaches the server once. `newPhone` holds a database, a
 * server and files, and passes them to each app it starts. So a test can break one app, start
 * another on the same data, run `recover` and compare `outcome` with `onceEach`. Failures are
 * steered through `server.mishap`, which gives undefined to let a call pass.
 */
import { TestBed } from '@angular/core/testing';
import { ModalService } from '@/common/Dialogs/modalService';
import { AppEvents } from '@/common/Utils/appEvents';
import { DeviceFiles } from '@/device/deviceFiles';
import { openTestSql } from '@/device/testing/openTestSql';
import { startPhone } from '@/domain/Sync/testing/recordPhone';
import { countWaiting, syncTickets, TicketServer } from '@/domain/Tickets/offline/testing/ticketPhone';
import { TicketHistoryStore } from '@/domain/Tickets/offline/ticketHistoryStore';
import { setSignal } from '@/offline/testing/fakePhone';
import { asDataUrl } from '../galleryImage';
import { ImageRemoval } from '../imageRemoval';
import { ImageService } from '../imageService';
import { PhotoCaptures } from './photoCapture';
import { PhotoRecovery } from './photoRecovery';
import { PhotoSaving } from './photoSaving';
import { UnsavedPhotos } from './unsavedPhotos';

const pictures = ['a', 'b'];
const onceEach = { entries: [pictures], unsaved: 0, waiting: 0 };

/** A phone whose database and files outlive its app. */
function newPhone() {
  const [sql, server, files] = [openTestSql(), new TicketServer(), new Map<string, string>()];
  const providers = [
    { provide: DeviceFiles, useValue: new DeviceFiles() },
    { provide: ModalService, useValue: { openSaveModal: vi.fn(), openNotificationModal: vi.fn() } },
  ];
  const unsaved = () => TestBed.inject(UnsavedPhotos).find();
  return {
    server,
    start(hasSignal: boolean, stepsToLive?: number) {
      server.mishap = () => undefined;
      const app = startPhone(sql, server, files, { stepsToLive, providers });
      setSignal(server, hasSignal);
      return app;
    },
    recover: async () => TestBed.inject(PhotoRecovery).recover(await unsaved()),
    /** After a sync: for each photo entry on the server, its pictures. */
    async outcome() {
      server.mishap = () => undefined;
      setSignal(server, true);
      await syncTickets();
      const { TicketHistory, TicketImage } = server.tables;
      // The first history row is left out. An entry without pictures gives `[]`, and a photo
      // recorded twice in one entry gives `['a', 'a', 'b']`, so neither can pass for `onceEach`.
      const entries = TicketHistory.slice(1).map(({ id }) =>
        TicketImage.filter((row) => row['ticketHistoryId'] === id)
          .map(({ name }) => server.pictures.get(`5/${String(name)}`))
          .sort(),
      );
      return { entries, unsaved: (await unsaved()).length, waiting: await countWaiting(sql) };
    },
  };
}

async function takePhotos() {
  const capture = TestBed.inject(PhotoCaptures).start({ type: 'Tickets', id: '5' });
  for (const picture of pictures) {
    vi.spyOn(TestBed.inject(ImageService), 'pickPicture').mockResolvedValue(picture);
    await capture.takePhoto();
  }
  return capture;
}

beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => undefined));

it.each([
  [true, true],
  [true, false],
  [false, true],
  [false, false],
])(
  'keeps each photo once wherever its save is stopped (signal before: %s, after: %s)',
  async (before, after) => {
    let steps = 0;
    // Each round takes a new phone and lets its app live half a step longer, until a save finishes
    // before the app dies.
    for (let isKilled = true; isKilled; steps += 0.5) {
      const phone = newPhone();
      const { death } = phone.start(before, steps);
      // `takePhotos` is awaited before the race starts, so both photos are taken in each round and
      // only the save competes with `death`.
      isKilled = (await Promise.race([death, (await takePhotos()).save()])) === 'killed';
      phone.start(after);
      await phone.recover();
      expect(await phone.outcome(), `stopped after ${steps} steps`).toEqual(onceEach);
    }
    // Guards against a loop that ends early and proves little: `steps` gets to 3.5 only after the
    // six rounds from 0 to 2.5 were all killed.
    expect(steps).toBeGreaterThan(3);
  },
  60_000,
);

it.each([
  ['the second row fails', 500],
  ['the replies to all rows are lost', 'lost reply'],
] as const)('keeps each photo once when %s, nothing can be undone, and the app is closed', async (_, how) => {
  const phone = newPhone();
  phone.start(true);
  let rows = 0;
  phone.server.mishap = (call) => {
    // Reads as `(rows++ || how !== 500) ? how : undefined`. With 500 the first row sees 0 and
    // passes, and the second fails; with a lost reply the first row is hit too.
    if (call === 'POST TicketImage') return rows++ || how !== 500 ? how : undefined;
    // Once a row was tried, the other calls fail as well, so the save can't undo what it did.
    return rows ? 500 : undefined;
  };
  expect(await (await takePhotos()).save()).toBe('recordFailed');
  phone.start(true);
  await phone.recover();
  expect(await phone.outcome()).toEqual(onceEach);
});

it('doubles no photo when the signal goes with the reply to its row, and then the app is closed', async () => {
  const phone = newPhone();
  phone.start(true);
  // The comma runs `setSignal` during the call, so the signal is gone before the save can react to
  // the lost reply.
  phone.server.mishap = (call) =>
    call === 'POST TicketImage' ? (setSignal(phone.server, false), 'lost reply') : undefined;
  expect(await (await takePhotos()).save()).toBe('recordFailed');
  phone.start(true);
  await phone.recover();
  expect(await phone.outcome()).toEqual(onceEach);
});

it.each([true, false])(
  'brings back no photo that was deleted after its row had lost its reply (signal then: %s)',
  async (hasSignal) => {
    const phone = newPhone();
    phone.start(true);
    phone.server.mishap = (call) => (call === 'POST TicketImage' ? 'lost reply' : undefined);
    const capture = await takePhotos();
    expect(await capture.save()).toBe('recordFailed');
    phone.server.mishap = () => undefined;
    setSignal(phone.server, hasSignal);
    const [deleted] = capture.images();
    await TestBed.inject(ImageRemoval).deleteImage(deleted, 'Tickets');
    // `deleteImage` doesn't touch the capture's own list; left in it, the photo would still be
    // there for the next save.
    capture.images.update((images) => images.filter((image) => image !== deleted));
    expect(await capture.save()).toBe(hasSignal ? 'saved' : 'queued');
    expect(await phone.outcome()).toEqual({ ...onceEach, entries: [pictures.slice(1)] });
  },
);

it('leaves the photos to the next sign-in when a save ends in a log-out', async () => {
  const phone = newPhone();
  phone.start(true);
  phone.server.mishap = (call) =>
    call === 'POST TicketImage' ? (TestBed.inject(AppEvents).emit('loggedOut'), 403) : undefined;
  const capture = await takePhotos();
  expect(await TestBed.inject(PhotoSaving).saveOrAsk(capture)).toBe('cancelled');
  phone.server.mishap = () => undefined;
  await phone.recover();
  // The old capture is discarded after the recovery, and that must not take back what the recovery
  // saved.
  await capture.discard();
  expect(await phone.outcome()).toEqual(onceEach);
});

it('leaves no empty entry when the signal goes with the reply to it', async () => {
  const phone = newPhone();
  phone.start(true);
  phone.server.mishap = (call) =>
    call === 'POST TicketHistory' ? (setSignal(phone.server, false), 'lost reply') : undefined;
  const capture = await takePhotos();
  // The awaits run in turn: the second save starts after the first has failed, with the signal
  // already gone.
  expect([await capture.save(), await capture.save()]).toEqual(['recordFailed', 'queued']);
  expect(await phone.outcome()).toEqual(onceEach);
});

it('shows saved photos when the signal goes before the ticket is read again', async () => {
  const phone = newPhone();
  phone.start(true);
  const history = TestBed.inject(TicketHistoryStore);
  await history.load({ id: '5' });
  await (await takePhotos()).save();
  setSignal(phone.server, false);
  // Unlike `outcome`, this doesn't sort: the entry has to be the first, with its pictures in the
  // order taken.
  expect((await history.load({ id: '5' }))[0].images?.map(({ data }) => data)).toEqual(
    pictures.map(asDataUrl),
  );
});
