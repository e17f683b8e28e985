/*
 * Checks how the shared state of an open inspection behaves while its loads fail, repeat or stay
 * unanswered. Each test hands its own fakes for the ratings and the history or signatures to one
 * helper, which starts the app and returns it with an open() that creates the state. What the
 * state reads while it is being created must therefore be in place before open(). After that a
 * test drives it by a sync event, the clock or the e-mail action, and waits for what it shows or
 * asks for.
 */
import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { AppEvents } from '@/common/Utils/appEvents';
import { EmailService } from '@/domain/Email/emailService';
import { ImageViewService, type ImageRequest } from '@/domain/Images/imageViewService';
import { InspectionHistoryService } from '@/domain/Inspections/inspectionHistoryService';
import { InspectionImageService } from '@/domain/Inspections/inspectionImageService';
import { InspectionHistoryStore } from '@/domain/Inspections/offline/inspectionHistoryStore';
import { InspectStore } from '@/domain/Inspections/offline/inspectStore';
import { SignatureStore } from '@/domain/Inspections/signatures/signatureStore';
import { mobileAppConst } from '@/wiring/storageKeys';
import { LOADED_INSPECTION } from './inspectionLoader';
import { InspectionMail } from './inspectionMail';
import { InspectionScreenState } from './inspectionScreenState';
import { InspectionSelection } from './inspectionSelection';

/** An open inspection whose ratings and history come from these. */
async function openInspection(inspects: object, history: Provider[]) {
  TestBed.configureTestingModule({
    providers: [
      MemberFrame,
      InspectionMail,
      InspectionScreenState,
      InspectionSelection,
      { provide: LOADED_INSPECTION, useValue: { id: '57', inspectionStatus: 'Open' } },
      { provide: InspectStore, useValue: inspects },
      ...history,
    ],
  });
  const app = await startApp();
  // A function rather than the state itself, so that a test can still set storage or spies between
  // the start of the app and the creation of the state.
  return { ...app, open: () => TestBed.inject(InspectionScreenState) };
}

it('goes on showing its ratings and notes when they cannot be read again after a sync', async () => {
  const readAreas = vi.fn().mockResolvedValue([{ id: '1', name: 'Lobby', inspects: [] }]);
  const readEntries = vi.fn().mockResolvedValue([{ id: '2', historyType: 'started' }]);
  const { open } = await openInspection({ load: readAreas }, [
    { provide: InspectionHistoryStore, useValue: { load: readEntries } },
  ]);
  const { areas, entries } = open();
  // Busy is asked first, so that 'filled' also means that no read is still running.
  const states = () => [areas, entries].map((load) => (load.busy() ? 'busy' : load.state()));
  await vi.waitFor(() => expect(states()).toEqual(['filled', 'filled']));

  // Only after both loads are filled, so that the first read succeeds and the one after the sync
  // fails.
  for (const read of [readAreas, readEntries]) read.mockRejectedValue(new Error('No answer'));
  TestBed.inject(AppEvents).emit('syncComplete');
  // Two calls are the one on opening and the one after the sync. Without this wait the next check
  // could pass on the first result, before the failing reads have begun.
  await vi.waitFor(() =>
    expect([readAreas.mock.calls.length, readEntries.mock.calls.length]).toEqual([2, 2]),
  );
  await vi.waitFor(() => expect(states()).toEqual(['filled', 'filled']));
});

it('fetches each photo of its history once at a desk, though it reads the history again every minute', async () => {
  // Only the interval is faked: the test decides when a minute has passed, while setTimeout and
  // Date stay real.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const entry = { id: '3', historyType: 'images added', date: '2026-12-28T17:00:00Z' };
  // Gives the photo rows the ids 40 and 41, both belonging to history entry 3.
  const rows = ['a', 'b'].map((name, at) => ({ id: `4${at}`, inspectionHistoryId: '3', name }));
  const notes = [{ id: '5', historyType: 'comment', date: '2026-12-28T18:00:00Z', comment: 'Dusty' }];
  // Spreads the notes anew at each call, so what the test adds to or removes from that array
  // appears in the next read.
  const getHistoryByInspectionId = vi.fn(async () => [entry, ...notes]);
  const asked: string[] = [];
  const missing = new Set(['b']);
  const getImage = async ({ imageName }: ImageRequest) => {
    asked.push(imageName!);
    if (missing.has(imageName!)) throw new Error('No answer');
    return `data:${imageName}`;
  };
  const { storage, open } = await openInspection({ load: async () => [] }, [
    { provide: InspectionHistoryService, useValue: { getHistoryByInspectionId } },
    { provide: InspectionImageService, useValue: { getImagesForInspection: async () => rows } },
    { provide: ImageViewService, useValue: { getImage } },
  ]);
  // Comes before open(), since the constructor asks just once whether this is the offline app, and
  // starts the minute's timer only if it isn't.
  storage.set(mobileAppConst, 'N');
  vi.spyOn(console, 'warn').mockReturnValue();
  const { entries } = open();
  // An entry with images stands as the list of their data, one without as its id.
  const shown = () => entries.value()?.map(({ id, images }) => images?.map(({ data }) => data) ?? id);
  const expectShown = (rows: unknown[]) => vi.waitFor(() => expect(shown()).toEqual(rows));
  await vi.waitFor(() => expect(entries.busy()).toBe(false));
  // Newest first: the comment of 18:00 comes before the photos of 17:00. Both photos were asked
  // for, though b failed.
  expect([shown(), asked]).toEqual([
    ['5', ['data:a', '']],
    ['a', 'b'],
  ]);

  // One that couldn't be had is asked for again.
  missing.clear();
  // A new note makes the awaited list differ from the one before, so the wait can't end before the
  // second read is shown.
  notes.push({ id: '6', historyType: 'comment', date: '2026-12-28T19:00:00Z', comment: 'Clean' });
  vi.advanceTimersByTime(60_000);
  await expectShown(['6', '5', ['data:a', 'data:b']]);
  notes.length = 0;
  vi.advanceTimersByTime(60_000);
  await expectShown([['data:a', 'data:b']]);
  // Three reads of the history, but a was fetched once and b twice: once in vain, once after it
  // could be had. The third read fetched neither.
  expect(asked).toEqual(['a', 'b', 'b']);

  // A slow line isn't asked again before it has answered.
  getHistoryByInspectionId.mockClear().mockReturnValue(new Promise(() => undefined));
  // Three ticks pass while the first read never answers, so the two later ones must not start
  // another.
  vi.advanceTimersByTime(180_000);
  await Promise.resolve();
  expect(getHistoryByInspectionId).toHaveBeenCalledTimes(1);
  vi.useRealTimers();
});

it('covers the inspection from "Email" on, and asks nothing more once that is left', async () => {
  // Set when the areas are read, so the test itself decides when the ratings arrive.
  let showAreas!: (areas: []) => void;
  const load = () => new Promise<[]>((resolve) => (showAreas = resolve));
  const signatures = { provide: SignatureStore, useValue: { load: async () => ({}) } };
  const { open, http, router } = await openInspection({ load }, [signatures]);
  const ask = vi.spyOn(TestBed.inject(EmailService), 'openIncludeSelectModal');
  ask.mockReturnValue({ result: Promise.resolve(0) } as never);
  const { emailInspection } = open();
  const saving = TestBed.inject(ScreenSave);
  const mailed = emailInspection();
  await vi.waitFor(() => expect(showAreas).toBeDefined());
  // The e-mail first waits for the areas, to learn whether ratings are still unsent. The screen is
  // already covered then, but the dialog hasn't been opened.
  expect([saving.busy(), ask.mock.calls.length]).toEqual([true, 0]);

  // No areas means no unsent ratings, so the e-mail goes on to its dialog.
  showAreas([]);
  const stored = await sent(http, '/getInspectionById');
  expect([saving.busy(), ask.mock.calls.length]).toEqual([true, 1]);
  // Leaves while the inspection's request is still open, so its answer below arrives after the
  // screen has gone.
  await router.go('member.review');
  stored.flush('{"data":{"id":"57","customerId":"12"}}');
  await mailed;
  // The answer names customer 12, but nobody is there to need it: neither a request for that
  // customer nor a dialog may follow.
  http.expectNone(({ url }) => url.endsWith('/Customer/12'));
  expect(document.querySelector('.svDialog')).toBeNull();
});
