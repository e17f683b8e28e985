/*
 * Plays through saves on a phone that loses its signal, with a test database and a fake server, to
 * see what the server's row looks like once the waiting saves have been sent. The row is a plain
 * object that both sides change: a save that reaches the server is copied into it, and a test
 * assigns to it directly to act as someone at a desk. The order matters: the price is loaded with
 * a signal, saved without one, the desk's change follows, and only then does the signal return.
 */
import { importProvidersFrom } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UIRouterModule } from '@uirouter/angular';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { openTestSql } from '@/device/testing/openTestSql';
import type { Proposal } from '@/domain/Bids/Proposals/proposal';
import { JanReportService } from '@/domain/Bids/Trades/janReportService';
import { FakeServer, sendQueue, setSignal, startApp, type Trouble } from '@/offline/testing/fakePhone';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { BidShell } from '../../bidShell';
import { PriceTab } from '../priceTab';
import { JanitorialStore, type PriceField } from './janitorialStore';

/**
 * The id is also the last part of the address that a save goes to, by which the server below
 * recognizes one.
 */
const keys: Proposal = { id: '3', userAccess_id: '12', reportid: '5' };
/**
 * A consistent price: 8.0 hours at 5 visits a week are 173.3 a month, and 1895.00 / 173.3 is the
 * hourly rate of 10.93.
 */
const priced: Proposal = {
  ...keys,
  userhours: '8.0',
  usewages: 'd',
  wages: '15.00',
  taxes: '12.0',
  useoverhead: 'c',
  overhead: '30.0',
  useother: 'c',
  otherexpenses: '0.00',
  profit: '12.0',
  finalprice: '1895.00',
  hourly_rate: '10.93',
};
/** As the server makes it. */
const unpriced: Proposal = {
  ...Object.fromEntries(Object.keys(priced).map((name) => [name, '0.00'])),
  ...keys,
  usewages: 'c',
  useoverhead: 'c',
  useother: 'c',
};
/**
 * Its wage and taxes differ from those of the priced row, so a result shows which of the two a
 * figure came from.
 */
const standard = {
  id: '1',
  userAccess_id: '0',
  reportid: '0',
  wages: '10.00',
  taxes: '11.0',
  minprofit: '90',
};

/** The price of a bid of five visits a week, loaded on a phone. `row` is the bid's, as the server has it. */
async function openPrice(row: Proposal) {
  const server = new FakeServer();
  // Named after the last part of the address that asks for them. They are turned into JSON at each
  // request, so a read gets the row as it is at that moment.
  const answers: Record<string, unknown> = {
    getCurrencyForUser: [{ xml1: '$' }],
    proposalExistsForBid: '1',
    getReportDataForMobile: { reportid: '5', userAccessId: '12', frequencyid: '5' },
    viewList: [
      { bfrequencyid: '5', bfrequency: '5.0' },
      { bfrequencyid: '3', bfrequency: '3.0' },
      { bfrequencyid: '12', bfrequency: '0.2307692' },
    ],
    buildingHoursSummaryByReport: [{ dailyAvgHoursStandard: '4', dailyAvgHoursCustom: '0' }],
    getProposalSet: [standard, row],
    getProposalSetOneTime: [{ ...standard, minprofit: '70' }, row],
  };
  // While this is undefined, saves go through to the server as usual.
  let endOfSignal: Trouble;
  server.trouble = (n) => {
    const name = server.addresses[n].split('/').at(-1)!;
    // Every request but a save is answered from the table, and one that isn't listed gets an empty
    // list.
    if (name !== '3') return { reply: JSON.stringify({ data: answers[name] ?? [] }) };
    // The signal is gone from this save on, so whatever the phone tries next fails too, until
    // `findSignal`.
    if (endOfSignal) setSignal(server, false);
    return endOfSignal;
  };
  // Bound before the method is replaced, or the replacement would call itself.
  const answer = server.answer.bind(server);
  // Emptying the list applies each save just once. If they stayed in it, an old save would
  // overwrite the desk's change at the next request.
  const change = () => server.made.splice(0).forEach((body) => Object.assign(row, JSON.parse(body)));
  // Runs after failed answers as well: with a lost reply the server has made the change, although
  // the phone hears of an error.
  server.answer = (request) => answer(request).finally(change);
  const bid = { id: '5', userAccessId: '12' };
  const shell = { trade: moduleLookupConst.janitorial, bid: () => bid };
  startApp(openTestSql(), server, {
    providers: [
      importProvidersFrom(UIRouterModule.forRoot({ states: [] })),
      MemberFrame,
      PriceTab,
      JanitorialStore,
      { provide: BidShell, useValue: shell },
    ],
  });
  setSignal(server, true);
  const store = TestBed.inject(JanitorialStore);
  // Everything the tests need without a signal has to reach the phone during this load.
  await vi.waitFor(() => expect(store.load.state()).toBe('filled'));
  const loseSignalAtSave = (how: Trouble) => (endOfSignal = how);
  const findSignal = () => {
    endOfSignal = undefined;
    setSignal(server, true);
    // Sends what was waiting and lets the test wait until that is done.
    return sendQueue();
  };
  return { store, server, loseSignalAtSave, findSignal };
}

afterEach(async () => {
  await vi.dynamicImportSettled();
  TestBed.inject(DialogOpener).dismissAll();
});

/**
 * Taxes of zero need their 'd', or they would look like a figure that nobody filled in. The
 * percentages are marked with 'Y' as typed.
 */
const typedPercentages = {
  taxes: '0.0',
  usetaxes: 'd',
  overhead: '40.0',
  overheadchange: 'Y',
  profit: '20.0',
  profitchange: 'Y',
};
/** The figures that nobody typed. Only the wage is chosen by that. */
const firstPrice = { wages: '10.00', usewages: 'd', taxes: '11.0', otherexpenses: '0.00', useother: 'c' };

/**
 * What is typed before one save. An empty object is a save without any change.
 */
type Typed = Partial<Record<PriceField, string>>;

// In each case a member that was typed on the phone wins over the desk, and the others keep what
// the desk has set. The hourly rate belongs to neither side and has to fit the row that results:
// 3.0 hours from the phone are 65.0 a month, so a price of 2100.00 from the desk makes 32.31. With
// hours of 0 the 4 recommended ones count, and 2100.00 / 86.7 makes 24.22.
it.each<{ title: string; stored?: Proposal; saves: Typed[]; desk: Proposal; then: Proposal }>([
  {
    title: 'hours, and a price and a wage at a desk',
    saves: [{ hours: '3' }],
    desk: { finalprice: '2100.00', wages: '20.00', hourly_rate: '12.12' },
    then: { userhours: '3.0', finalprice: '2100.00', wages: '20.00', hourly_rate: '32.31' },
  },
  {
    title: 'recommended hours again, and a price at a desk',
    saves: [{ hours: '0' }],
    desk: { finalprice: '2100.00' },
    then: { userhours: '0.0', finalprice: '2100.00', hourly_rate: '24.22' },
  },
  {
    title: 'a price, and hours at a desk',
    saves: [{ finalPrice: '1500' }],
    desk: { userhours: '3.0' },
    then: { userhours: '3.0', finalprice: '1500.00', hourly_rate: '23.08' },
  },
  {
    title: 'hours, then a price',
    saves: [{ hours: '3' }, { finalPrice: '1500' }],
    desk: { finalprice: '2100.00', wages: '20.00' },
    then: { userhours: '3.0', finalprice: '1500.00', wages: '20.00', hourly_rate: '23.08' },
  },
  {
    title: 'hours that were put back, and other ones at a desk',
    saves: [{ hours: '3' }, { hours: '8' }],
    desk: { userhours: '5.0', taxes: '9.0' },
    then: { userhours: '8.0', taxes: '9.0' },
  },
  {
    title: 'hours that suggest another overhead, and one that was typed at a desk',
    saves: [{ hours: '3' }],
    desk: { overhead: '35.0', overheadchange: 'Y' },
    then: { overhead: '35.0', overheadchange: 'Y' },
  },
  {
    title: 'other expenses, and none at a desk',
    saves: [{ otherExpenses: '40' }],
    desk: { otherexpenses: '0.00', useother: 'd' },
    then: { otherexpenses: '40.00', useother: 'd' },
  },
  {
    title: 'typed percentages, and a price at a desk',
    saves: [{ taxes: '0', overhead: '40' }, { profit: '20' }],
    desk: { finalprice: '2100.00' },
    then: { ...typedPercentages, finalprice: '2100.00', useother: 'c' },
  },
  {
    title: 'a save without a change, and a price at a desk',
    saves: [{}],
    desk: { ...priced, finalprice: '2100.00', hourly_rate: '12.12' },
    then: { ...priced, finalprice: '2100.00', hourly_rate: '12.12' },
  },
  {
    title: 'hours, in a price without taxes',
    stored: { ...priced, taxes: null },
    saves: [{ hours: '3' }],
    desk: { finalprice: '2100.00' },
    then: { userhours: '3.0', taxes: '11.0', finalprice: '2100.00' },
  },
  {
    title: 'hours alone, when the server has the price under another id by then',
    saves: [{ hours: '3' }],
    desk: { id: '8', finalprice: '2100.00', wages: '20.00' },
    then: { userhours: '3.0', finalprice: '2100.00', wages: '20.00' },
  },
  {
    title: 'a first price, changed once more',
    stored: unpriced,
    saves: [{ hours: '3' }, { finalPrice: '1500' }],
    desk: {},
    then: { ...firstPrice, userhours: '3.0', finalprice: '1500.00', hourly_rate: '23.08' },
  },
  {
    title: 'a first price, and one at a desk',
    stored: unpriced,
    saves: [{ hours: '3' }],
    desk: { ...priced, finalprice: '2100.00', wages: '20.00' },
    then: { ...priced, finalprice: '2100.00', wages: '20.00', userhours: '3.0', hourly_rate: '32.31' },
  },
])('keeps, of a phone without a signal, $title', async ({ stored = priced, saves, desk, then }) => {
  // Copied, since the saves and the desk change the row in place and the constants are shared by
  // all cases.
  const row = { ...stored };
  const { store, server, findSignal } = await openPrice(row);
  setSignal(server, false);
  // Each save has to wait on its own turn, so a later one must add to those already waiting and
  // not replace them.
  for (const typed of saves) {
    for (const [field, value] of Object.entries(typed)) store.change(field as PriceField, value);
    await store.save();
  }
  // Whoever leaves the screen and comes back sees the same price.
  const reopened = TestBed.runInInjectionContext(() => new JanitorialStore());
  const { hours, pricePerMonth, finalRate } = store.worksheet();
  await vi.waitFor(() => expect(reopened.worksheet()).toMatchObject({ hours, pricePerMonth, finalRate }));
  // Comes after the saves but before they are sent, so the phone has never seen these values.
  Object.assign(row, desk);
  await findSignal();
  expect(row).toMatchObject(then);
});

// The two ends look the same to the phone but not to the server. If the save never arrived, it is
// still to be made, and 2100.00 / 65.0 gives 32.31. If only the reply was lost, the hours had
// already been stored and then changed at the desk, so making the save again would undo the later
// 5.0.
it.each<{ title: string; end: Trouble; then: Proposal }>([
  { title: 'before the save arrives', end: 'down', then: { userhours: '3.0', hourly_rate: '32.31' } },
  { title: 'before the reply', end: 'lost reply', then: { userhours: '5.0', hourly_rate: '19.38' } },
])('leaves what a desk changes alone when the signal goes $title', async ({ end, then }) => {
  const row = { ...priced };
  const { store, loseSignalAtSave, findSignal } = await openPrice(row);
  loseSignalAtSave(end);
  store.change('hours', '3');
  await store.save();
  // Happens while the phone has no signal. After a lost reply the row already holds the phone's
  // 3.0 hours, which this replaces.
  Object.assign(row, { userhours: '5.0', finalprice: '2100.00', hourly_rate: '19.38' });
  await findSignal();
  expect(row).toMatchObject({ ...then, finalprice: '2100.00' });
});

// A save that waits carries only what was typed. This makes sure that the next one with a signal
// goes back to the full record, even though it changes nothing but the profit.
it('sends all figures with a signal, also right after a price that had to wait', async () => {
  const { store, server } = await openPrice({ ...priced, overheadchange: 'N', profitchange: 'N' });
  setSignal(server, false);
  store.change('hours', '3');
  await store.save();
  setSignal(server, true);
  store.change('profit', '20');
  await store.save();
  const [last] = server.records.values();
  // The members are counted, as a record cut down to the typed ones would still contain the right
  // profit.
  expect(Object.keys(JSON.parse(last) as Proposal)).toHaveLength(14);
});

// 8.0 hours at 3 visits a week are 8 × 3 × 52 / 12 = 104.0 a month. The single visit is stored as
// 0.2307692 visits a week, which comes to one a month, and so to 8.0 hours.
it.each([
  { title: 'fewer visits', frequencyid: '3', then: { hoursPerMonth: '104.0' } },
  { title: 'a single visit', frequencyid: '12', then: { hoursPerMonth: '8.0' } },
])('opens without a signal once $title were chosen there', async ({ frequencyid, then }) => {
  const { server } = await openPrice({ ...priced });
  setSignal(server, false);
  // Saved through the report's service and not the store, so the price has to pick up a frequency
  // that only the phone knows so far.
  await TestBed.inject(JanReportService).save('5', { frequencyid });
  const reopened = TestBed.runInInjectionContext(() => new JanitorialStore());
  await vi.waitFor(() => expect(reopened.load.state()).toBe('filled'));
  expect(reopened.worksheet()).toMatchObject(then);
});
