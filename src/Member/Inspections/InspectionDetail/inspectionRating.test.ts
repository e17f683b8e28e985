/*
 * Tests how InspectionSelection and InspectionRating together keep unsaved levels, save them and
 * let go of them. The stores and the screen state are mocked, while the drafts go through the
 * selection's real code. A test starts the app, waits until the selection is restored, makes a
 * draft and then looks at what a save, a failure or a new visit leaves of it.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { sam, startApp } from '@/common/Account/testing/signedInApp';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { InspectionHistoryStore } from '@/domain/Inspections/offline/inspectionHistoryStore';
import { InspectStore } from '@/domain/Inspections/offline/inspectStore';
import { TotalScore } from '@/domain/Inspections/offline/totalScore';
import type { ShownArea, ShownInspect, ShownItem } from '@/domain/Inspections/rating';
import { userConst } from '@/wiring/storageKeys';
import { LOADED_INSPECTION } from './inspectionLoader';
import { InspectionRating } from './inspectionRating';
import { InspectionScreenState } from './inspectionScreenState';
import { InspectionSelection } from './inspectionSelection';

/**
 * It has a localId and no id yet, like an inspect that the server doesn't know.
 */
const made = {
  localId: 3,
  inspectionAreaId: '1',
  name: 'Lobby',
  inspectItems: [] as ShownItem[],
} as ShownInspect;
/**
 * In the same area, told apart from the first by its localId alone.
 */
const other = { ...made, localId: 4 };
const reloadAreas = vi.fn();
let store: Record<'locateInspect' | 'save' | 'remove', ReturnType<typeof vi.fn>>;
let storeScore: ReturnType<typeof vi.fn>;

beforeEach(() => {
  store = {
    locateInspect: vi.fn(),
    save: vi.fn(),
    remove: vi.fn(),
  };
  // updateScore() reloads the areas if this score differs from the one calculated from the shown
  // areas, so the value bears on how many reloads a test sees.
  storeScore = vi.fn().mockResolvedValue({ outcome: 'saved', data: 0 });
  const state = {
    areas: {
      value: signal([{ id: '1', inspects: [made, other] } as unknown as ShownArea]),
      // With 'failed' here, saveAll() would end in a failure before it stores the score.
      state: () => 'filled',
      reload: () => Promise.resolve(),
    },
    inspection: signal({ id: '57' }),
    // Stays the first inspect whatever a test selects, so remove() works on that one.
    selectedInspect: () => made,
    // Runs the work at once, without waiting for earlier work.
    inTurn: (work: () => unknown) => work(),
    reloadAreas,
  };
  TestBed.configureTestingModule({
    providers: [
      MemberFrame,
      InspectionRating,
      InspectionSelection,
      { provide: InspectStore, useValue: store },
      { provide: TotalScore, useValue: { store: storeScore } },
      { provide: InspectionHistoryStore, useValue: {} },
      { provide: InspectionScreenState, useValue: state },
      { provide: LOADED_INSPECTION, useValue: { id: '57' } },
    ],
  });
});

async function openInspection(): Promise<InspectionSelection> {
  const selection = TestBed.inject(InspectionSelection);
  await selection.isRestored;
  return selection;
}

/** As on the next visit to the inspection, or after the app was closed. */
async function openAgain(): Promise<InspectionSelection> {
  // Made by hand, since TestBed would hand out the same instance again, with its drafts still in
  // memory. Only a new one shows what was really stored.
  const selection = TestBed.runInInjectionContext(() => new InspectionSelection());
  await selection.isRestored;
  return selection;
}

it('keeps a level that is chosen while a sync hands over the server’s ids', async () => {
  await startApp();
  const selection = await openInspection();
  selection.selected.set({ areaId: '1', inspect: made });
  selection.rate('mats', '2');
  // The second level is chosen inside the lookup, after followUploads() has begun and before it
  // has the new id.
  store.locateInspect.mockImplementation(() => {
    selection.rate('doors', '4');
    return Promise.resolve({ id: 77 });
  });
  await selection.followUploads();
  // The draft has moved to the server's id, 77 as a string, with the level from before the lookup
  // and the one from during it.
  expect(selection.draft()).toEqual({ inspect: { id: '77' }, levels: { mats: '2', doors: '4' } });
});

it('keeps unsaved levels for their author until they are saved', async () => {
  const { storage } = await startApp();
  const first = await openInspection();
  first.selected.set({ areaId: '1', inspect: made });
  first.rate('mats', '2');
  storage.clearOnLoad();
  expect((await openAgain()).draftOf(made)?.levels).toEqual({ mats: '2' });

  // A user with another userAccessId finds no draft.
  storage.set(userConst, { ...sam, userAccessId: '13' });
  expect((await openAgain()).draftOf(made)).toBeUndefined();
  storage.set(userConst, sam);
  // One instance forgets the draft and the next one doesn't find it, so forget() has to reach the
  // stored draft too.
  await (await openAgain()).forget(made);
  expect((await openAgain()).draftOf(made)).toBeUndefined();
});

it('brings no level back that was saved, though a kill has undone the last seconds of local storage', async () => {
  await startApp();
  const selection = await openInspection();
  selection.selected.set({ areaId: '1', inspect: made });
  selection.rate('mats', '2');
  // Copied after the level was chosen and before it is saved. Written back later, it puts the
  // unsaved draft into local storage again.
  const secondsAgo = { ...localStorage };
  store.save.mockImplementation((data: ShownInspect) => Promise.resolve({ outcome: 'saved', data }));
  await TestBed.inject(InspectionRating).saveAll();
  Object.assign(localStorage, secondsAgo);
  expect((await openAgain()).draftOf(made)).toBeUndefined();
});

it('has something to save after a failed deletion, whose score is stored already', async () => {
  await startApp();
  const selection = await openInspection();
  selection.selected.set({ areaId: '1', inspect: made });
  store.remove.mockResolvedValue({ outcome: 'failed' });
  // remove() stores the score without the inspect before it tries the deletion. When that fails,
  // it records an empty change, so that there is a draft and a save can correct the score.
  await TestBed.inject(InspectionRating).remove();
  expect(storeScore).toHaveBeenCalledWith('57', made);
  expect(selection.draft()).toBeDefined();
});

it('saves what is left in any inspect, and keeps what could not be saved', async () => {
  await startApp();
  const selection = await openInspection();
  for (const inspect of [made, other]) {
    selection.selected.set({ areaId: '1', inspect });
    // A blank name is a change, so both inspects count as unsaved, but saveAll() doesn't pass it
    // on.
    selection.change({ name: ' ' });
  }
  // Answers the first call only. The second inspect gets the failure that is set up below.
  store.save.mockImplementationOnce((data: ShownInspect) => Promise.resolve({ outcome: 'saved', data }));
  // Somebody else has deleted it.
  const failure = new RequestFailure('refused', 404, 'Not found');
  store.save.mockResolvedValue({ outcome: 'failed', failure });
  const rating = TestBed.inject(InspectionRating);
  expect(await rating.saveAll()).toMatchObject({ outcome: 'failed' });
  // Both arguments are equal: the blank name was left out, and the inspect went to the store as
  // "Lobby".
  expect(store.save).toHaveBeenCalledWith(made, made);
  // The first draft was forgotten after its save. For the second, write() returns before it gets
  // that far.
  expect(rating.unsaved()).toEqual([other]);
  // This is the reload that write() asks for after a final failure. saveAll() stops there and
  // doesn't reach its own.
  expect(reloadAreas).toHaveBeenCalledOnce();
});
