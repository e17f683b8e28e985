/*
 * Runs the window worksheet against a made-up server whose handlers answer by request name. The
 * handlers close over plain arrays and objects, so a test plays a colleague or a sync by changing
 * these between two steps. Each test opens the sheet, changes inputs through the store, saves, and
 * then looks at what was sent or stored. Many of them turn on what the sheet knew when it was
 * opened and what it reads again just before it writes.
 */
import { TestBed } from '@angular/core/testing';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { AppEvents } from '@/common/Utils/appEvents';
import { NetworkService } from '@/common/Utils/networkService';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import type { Fields } from '@/domain/Bids/Records/wire';
import { press, shownDialog } from '@/testing/dialogs';
import { openPrice, type PriceServer } from '../testing/openPrice';
import { worksheetProviders } from '../Worksheet/worksheetProviders';
import { WindowWorksheet } from './windowWorksheet';

// The imports settle first, so that a dialog still being loaded is open by the time all are
// dismissed and can't turn up in the next test.
afterEach(async () => {
  await vi.dynamicImportSettled();
  TestBed.inject(DialogOpener).dismissAll();
});

/**
 * The handlers run anew for each request, so what a test puts in their arrays later shows in the
 * next read.
 */
const openWindow = (server: PriceServer) =>
  openPrice('window', WindowWorksheet, server, worksheetProviders(WindowWorksheet));

/**
 * The standard panes are counted here, ten of them, while the screens have neither a price each
 * nor a total.
 */
const floor = { id: '7', floorName: '1st', standard: '10', screens_range: null, screens_price: null };
const cleaningType = { id: '1', name: 'In & Out' };

// The handler adds row 77 while the first save is being written. That save can't name an id yet,
// but the second one must, or the server would get a second price for the same bid.
it('changes the row that a sync has made of its first price', async () => {
  const rows: Fields[] = [];
  const { store, sent } = await openWindow({
    getProposal_forReport: ({ report_id }) => (report_id === '5' ? rows : []),
    updateProposalForPrice: () => rows.push({ id: '77', report_id: '5' }),
  });
  const save = async (wage: string) => {
    store.wage.set(wage);
    await store.save();
    return sent()['updateProposalForPrice']['data'];
  };
  expect(await save('20.00')).not.toHaveProperty('id');
  expect(await save('21.00')).toMatchObject({ id: '77', wages: '21.00' });
});

/** Keeps the rows of a first price as the server does: one for each place. */
function storing(rows: Fields[], member: string, places: readonly string[]) {
  // Changes the given array in place, so a test can look at its own `gutters` or `floors` after a
  // save to see what the server would hold.
  return (body: Fields) => {
    for (const saved of body[member] as Fields[]) {
      // Compared as text, because the sheet sends floor 1 as a number where a stored row may have
      // "1".
      const stored = rows.find((row) => places.every((name) => String(row[name]) === String(saved[name])));
      // A stored row keeps its own id whatever was sent. A new one is numbered by its place: with
      // one row there already, the next gets "2".
      if (stored) Object.assign(stored, saved, { id: stored['id'] });
      else rows.push({ ...saved, id: String(rows.length + 1) });
    }
  };
}

// The sheet opens while nothing is stored for bid 5, so it makes new rows of its own and takes the
// wage of 13.00 from the other report. The colleague's rows come after that, and the save has to
// find them by floor and cleaning type.
it('adds its first price to that of a colleague, and later ones too', async () => {
  const proposals: Fields[] = [];
  const gutters: Fields[] = [];
  const floors: Fields[] = [];
  const { store } = await openWindow({
    getProposal_forReport: ({ report_id }) => (report_id === '5' ? proposals : [{ id: '1', wages: '13.00' }]),
    getFloors: () => [floor],
    viewList: () => [cleaningType],
    // Cloned, as `storing` changes its rows in place and would otherwise change the very objects
    // that the sheet holds.
    getGutterInfo: () => structuredClone(gutters),
    getProposalFloors: () => structuredClone(floors),
    updateGutterInfo: storing(gutters, 'gutters', ['floor']),
    updateProposalFloors: storing(floors, 'floors', ['floor', 'cleaningtype_id']),
  });
  const colleague = {
    gutter: { floor: '1', accessibility: '5', gutter: '40', gutter_range: '2', gutter_price: '80' },
    floor: { floor: '1', cleaningtype_id: '1', standard_range: '6', standard_price: '60' },
  };
  // Added after the opening and before the save, so the sheet can learn of them just from the read
  // that goes before the write.
  proposals.push({ id: '77', report_id: '5', wages: '20.00', pricegen_condition: '1' });
  gutters.push({ id: '1', ...colleague.gutter });
  floors.push({ id: '1', ...colleague.floor });

  store.setRating('condition', '4');
  await store.save();
  // Matching an array also checks its length. The colleague's gutter of 40 on floor 1 is
  // untouched, and the sheet adds floor 2, which was still missing.
  expect(gutters).toMatchObject([colleague.gutter, { floor: 2 }]);
  // One floor and one cleaning type make a single place, which the colleague has filled, so no row
  // is added.
  expect(floors).toMatchObject([colleague.floor]);
  expect(store.wage()).toBe(20);

  // Changed on the server alone. The save of a rating must not put the older length back.
  gutters[1]['gutter'] = '25';
  store.setRating('condition', '5');
  await store.save();
  expect(gutters[1]).toMatchObject({ gutter: '25' });

  // Nothing is waiting to be saved by now, so the sync may replace the wage on the sheet.
  proposals[0]['wages'] = '21.00';
  TestBed.inject(AppEvents).emit('quietSyncComplete');
  await vi.waitFor(() => expect(store.wage()).toBe(21));
});

// Without a signal the handler answers with no gutters although two are stored. Were the sheet to
// take that for the truth, it would make both rows again and send them as new.
it('leaves the rows of its first price alone when the signal goes right after it', async () => {
  const gutters: Fields[] = [];
  const isOnline = () => TestBed.inject(NetworkService).isOnline();
  const { store, sent } = await openWindow({
    getGutterInfo: () => (isOnline() ? structuredClone(gutters) : []),
    updateGutterInfo: storing(gutters, 'gutters', ['floor']),
  });
  store.setSize(store.shownRows()[0], '40');
  await store.save();
  // Both gutters go with a first price, also the one that was left at zero.
  expect(sent()).toMatchObject({ updateGutterInfo: { gutters: [{ gutter: 40 }, { gutter: 0 }] } });
  TestBed.inject(NetworkService).setOnline(false);
  store.setRating('condition', '4');
  await store.save();
  // The rating is all that changed, so the gutters stay out of the second save.
  expect(Object.keys(sent())).toEqual(['updateProposalForPrice']);
});

// Two floors and one cleaning type give two gutter rows and two proposal floors. Bid 5 has no
// price yet, so its wage of 20 comes from the other report.
it('sends a first price whole, with and without a signal', async () => {
  const floors = [floor, { ...floor, id: '8', floorName: '2nd' }];
  const proposals: Fields[] = [];
  const { store, sent } = await openWindow({
    getProposal_forReport: ({ report_id }) => (report_id === '5' ? proposals : [{ id: '1', wages: '20.00' }]),
    updateProposalForPrice: () => proposals.push({ id: '77' }),
    getFloors: () => floors,
    viewList: () => [cleaningType],
  });
  TestBed.inject(NetworkService).setOnline(false);
  const gutters = store.shownRows().filter(({ kind }) => kind === 'gutters');
  store.setRating('condition', '4');
  store.setSize(gutters[1], '25');
  await store.save();
  const ofBid = { report_id: '5', userAccess_id: '12' };
  const { updateProposalForPrice, updateGutterInfo, updateProposalFloors } = sent();
  // Compared in full, so a choice that is left out or added fails the test. Besides the rating
  // that was set, these are the values the sheet starts with: gutters out of the total, the other
  // kinds in it.
  expect(updateProposalForPrice).toEqual({
    ...ofBid,
    data: {
      ...ofBid,
      wages: 20,
      pricegen_accessibility: '1',
      pricegen_condition: '4',
      pricegen_incStandard: '1',
      pricegen_incSliding: '1',
      pricegen_incFrench: '1',
      pricegen_incScreens: '1',
      pricegen_incGrids: '1',
      pricegen_incHWD: '1',
      pricegen_incGutters: '0',
    },
  });
  // The 77 is the id that the handler gives to the row of the choices. It can be in the gutters
  // only if they are written after that row.
  const noPrice = {
    gutter_range: 0,
    gutter_price: 0,
    accessibility: 3,
    report_id: '5',
    userProposal_id: '77',
  };
  expect(updateGutterInfo['gutters']).toEqual([
    { ...noPrice, floor: 1, gutter: 0 },
    { ...noPrice, floor: 2, gutter: 25 },
  ]);
  expect(updateProposalFloors['floors']).toMatchObject([
    { cleaningtype_id: '1', floor: 1, standard: 0, standard_range: 0, french_price: 0 },
    { cleaningtype_id: '1', floor: 2 },
  ]);
});

// The gutters name proposal 77, yet no proposal comes back for this bid. They have ids, so they
// must be changed under these and keep the 77.
it('changes the gutters of a bid whose new owner has no price of their own', async () => {
  const gutters = [1, 2].map((at) => ({ id: `${at}`, floor: `${at}`, gutter: '40', userProposal_id: '77' }));
  const { store, sent } = await openWindow({
    getProposal_forReport: () => [],
    getGutterInfo: () => gutters,
  });
  store.setSize(
    store.shownRows().find(({ kind }) => kind === 'gutters')!,
    '50',
  );
  await store.save();
  expect(sent()['updateGutterInfo']).toMatchObject({
    gutters: [
      { id: '1', gutter: 50, userProposal_id: '77' },
      { id: '2', userProposal_id: '77' },
    ],
  });
});

// The total of 80 leads and the price each is left empty, so 80 has to be saved as it was typed.
// The row is fetched before its size is set, and is still found afterwards by its key.
it('stores what is entered after a first price that had waited for a signal', async () => {
  // Such a row has only what was entered then.
  const gutters: Fields[] = [1, 2].map((at) => ({
    id: `${at}`,
    floor: `${at}`,
    gutter: null,
    gutter_price: null,
  }));
  const { store, sent } = await openWindow({ getFloors: () => [floor], getGutterInfo: () => gutters });
  const row = store.shownRows().find(({ kind }) => kind === 'gutters')!;
  store.setSize(row, '40');
  store.setOwnPrices(row, { each: '', total: '80', lead: 'total' });
  await store.save();
  expect(sent()['updateGutterInfo']).toMatchObject({
    gutters: [{ id: '1', gutter: 40, gutter_price: 80 }, { id: '2' }],
  });
});

// The stored floor has no count, so the sheet takes it from the panes: 24 at first and 30 later.
// The handler goes on answering null, which makes the count due again at the second save. Lengths
// and prices such as "40.0" and "80.00" must not pass for changes because of how they are written.
it('sends counts that the server lacks as the panes are by then, and nothing that only a sync has brought', async () => {
  const panes = { id: '4', report_floor_id: '7', windowtype_id: '1', panes: '24' };
  const gutters = [1, 2].map((at) => ({
    id: `${at}`,
    floor: `${at}`,
    gutter: '40.0',
    gutter_price: '80.00',
  }));
  const proposal = { id: '77', wages: '15.00' };
  const { store, sent } = await openWindow({
    getProposal_forReport: () => [proposal],
    getFloors: () => [{ ...floor, standard: null }],
    getFloorServiceTypesForBid: () => [panes],
    getGutterInfo: () => gutters,
  });
  const save = async (condition: string) => {
    store.setRating('condition', condition);
    await store.save();
    return sent();
  };
  expect((await save('5'))['updateFloors']).toMatchObject({ floors: [{ id: '7', standard: 24 }] });

  proposal.wages = '16.00';
  TestBed.inject(AppEvents).emit('quietSyncComplete');
  await vi.waitFor(() => expect(store.wage()).toBe(16));
  TestBed.inject(NetworkService).setOnline(false);
  panes.panes = '30';
  const { updateProposalForPrice, updateFloors, ...others } = await save('4');
  // The wage is the one the sync brought, and the condition is the one set here.
  expect(updateProposalForPrice).toMatchObject({ data: { wages: '16.00', pricegen_condition: '4' } });
  expect(updateFloors).toMatchObject({ floors: [{ id: '7', standard: 30 }] });
  // No request for gutters or proposal floors may go out.
  expect(others).toEqual({});
});

// The dialog opens on the older ticks, and the sync swaps two other kinds while it is still open.
// Sending back the whole set of ticks would undo that swap.
it('changes only the kinds in the total that were ticked or unticked, though a sync has renewed others', async () => {
  const proposal = { id: '77', wages: '15.00', pricegen_incHWD: '1', pricegen_incGutters: '0' };
  const { store, sent } = await openWindow({ getProposal_forReport: () => [proposal] });
  const choosing = store.chooseIncluded();
  const [standard] = (await shownDialog('Gutters')).querySelectorAll('input');
  await vi.waitFor(() => expect(standard.checked).toBe(true));
  Object.assign(proposal, { wages: '16.00', pricegen_incHWD: '0', pricegen_incGutters: '1' });
  TestBed.inject(AppEvents).emit('quietSyncComplete');
  await vi.waitFor(() => expect(store.wage()).toBe(16));
  standard.click();
  await press('Update');
  await choosing;
  expect(TestBed.inject(CheckChangesService).getCheckChanges()).toBe(true);
  await store.save();
  const { data } = sent()['updateProposalForPrice'];
  expect(data).toMatchObject({ pricegen_incStandard: '0', pricegen_incHWD: '0', pricegen_incGutters: '1' });

  // Confirming the dialog without a change must not mark the sheet as changed.
  const choosingNothing = store.chooseIncluded();
  await shownDialog('Gutters');
  await press('Update');
  await choosingNothing;
  expect(TestBed.inject(CheckChangesService).getCheckChanges()).toBe(false);
});

// Ten screens at 2.5 come to 25, and thirty at the same price to 75. The save in between reads the
// floors anew, so the test also shows that the price each still leads after its row was replaced.
it('has an own price follow the one that was typed when the panes are counted anew', async () => {
  const stored = [{ ...floor, screens: '10' }];
  const { store, sent } = await openWindow({
    getFloors: () => structuredClone(stored),
    updateFloors: storing(stored, 'floors', ['id']),
  });
  // Looked up each time, since pricing and reading put new row objects in place of the old.
  const screens = () => store.shownRows().find(({ kind }) => kind === 'screens')!;
  const save = async () => {
    await store.calculateAll(0);
    await store.save();
    return sent()['updateFloors'];
  };
  store.setOwnPrices(screens(), { each: '2.5', total: '', lead: 'each' });
  expect(await save()).toMatchObject({ floors: [{ screens_range: 2.5, screens_price: 25 }] });
  store.setSize(screens(), '30');
  expect(await save()).toMatchObject({ floors: [{ screens_range: 2.5, screens_price: 75 }] });
});
