/*
 * Checks the pure functions of the members: which ticks survive without measurements, what a
 * secondary bid may carry, and when a package can be printed. Rows in the server's string form go
 * through `readMember` or `readSecondary` first, so the reading is tested along with the rules
 * built on it. The last table hands such members to `canPrint`, one case for each reason to allow
 * or bar it.
 */
import type { CombinedMember } from '@/domain/Bids/Combined/combinedBid';
import { canPrint, readMember, readSecondary, withoutMeasured } from './member';

const all = Object.fromEntries(
  ['proposal', 'jobspecs', 'areahours', 'workspecs', 'buildingmeasurement', 'layoutmeasurement']
    .concat(['includeTicket', 'includeInspection', 'jobPromo'])
    .map((field) => [field, '1']),
);
/**
 * The `reportId` is what gives the member a trade; without it `withoutMeasured` would return
 * early.
 */
const row = (module: string, more: CombinedMember = all): CombinedMember => ({
  id: '3',
  reportId: '9',
  combinedBidId: '1',
  module,
  position: '2',
  taskView: 'A',
  ...more,
});
/**
 * Compares with `true` strictly, so strings and nested values such as `taskView` or `badge` don't
 * count as ticks.
 */
const ticked = (member: object) =>
  Object.entries(member)
    .filter(([, value]) => value === true)
    .map(([key]) => key);

it.each([
  ['janitorial', ['proposal', 'workspecs', 'load'], 'A'],
  ['carpet', ['proposal', 'job', 'area', 'workspecs', 'load', 'includeTicket', 'includeInspection'], 'B'],
  ['window', ['proposal', 'job', 'area', 'workspecs', 'load', 'includeTicket', 'includeInspection'], 'A'],
  ['moving', ['proposal', 'job', 'area', 'load', 'includeTicket', 'includeInspection'], 'A'],
])('a %s bid without measurements keeps %j', (module, kept, scope) => {
  const member = readMember(row(module));
  // Unset isn't false: until the server has answered, the very same object comes back and nothing
  // is cleared.
  expect(withoutMeasured(member)).toBe(member);
  const unmeasured = withoutMeasured({ ...member, hasMeasurements: false });
  expect(new Set(ticked(unmeasured))).toEqual(new Set(kept));
  // The row asks for 'A'. Carpet falls back to 'B' because its trade has a task view; the others
  // keep what they had.
  expect(unmeasured.taskView).toEqual({ value: scope });
});

it('takes highlights and samples from the base alone', () => {
  const jobs = { ...all, badgeData: '{"checked":true,"order":2}' } as CombinedMember;
  expect(readMember(row('janitorial', jobs))).toMatchObject({ load: true, badge: { checked: true } });
  const secondary = readSecondary(row('janitorial', jobs));
  expect([secondary.load, secondary.includeTicket, secondary.badge?.checked]).toEqual([
    undefined,
    undefined,
    false,
  ]);
});

/**
 * Spreading `more` last lets a case blank the name with `reportname: undefined`, which makes the
 * bid hidden.
 */
const bid = (more: CombinedMember = { proposal: '1' }) =>
  readSecondary(row('carpet', { reportname: 'Halls', ...more }));
/**
 * Without a `reportId` it is neither hidden nor printable: alone it bars printing, among several
 * it is skipped.
 */
const slot = readSecondary({ id: '4', position: '3' });

it.each([
  ['one bid with a section', bid(), [bid()], true],
  ['a base with a highlight only', readMember(row('janitorial', { jobPromo: '1' })), [bid()], true],
  ['an empty base', bid({}), [bid()], false],
  ['one bid with nothing', bid(), [bid({})], false],
  ['one empty slot', bid(), [slot], false],
  ['an empty slot among bids', bid(), [bid(), slot], true],
  [
    "a colleague's bid that isn't shown",
    bid(),
    [bid(), bid({ proposal: '1', reportname: undefined })],
    false,
  ],
  [
    'a bid of another customer',
    bid({ proposal: '1', linkId: '3' }),
    [bid({ proposal: '1', linkId: '4' })],
    false,
  ],
  ['bids without a customer', bid(), [{ ...bid(), customerId: '0' }], true],
  [
    'a bid that has lost its customer',
    bid({ proposal: '1', linkId: '3' }),
    [{ ...bid(), customerId: '0' }],
    false,
  ],
  ['one of two bids with nothing', bid(), [bid(), bid({})], false],
  ['no other bid', bid(), [], false],
])('can be printed with %s: %s', (_, base, secondaries, expected) => {
  expect(canPrint(base, secondaries)).toBe(expected);
});
