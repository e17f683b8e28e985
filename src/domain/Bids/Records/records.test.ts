/*
 * Pins the sizes of the field lists for bids and proposals, then checks that loaded bids of three
 * trades come out under shared names. A list that loses or gains a name fails by its count, so a
 * change of a server table has to be made here too.
 */
import { tradeKeys } from '@/wiring/tradeColumns/tradeKey';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { proposalFieldsOf } from '../Proposals/proposal';
import * as fields from './bid';
import { toLoadedBid } from './loadedBid';

/**
 * The Set drops repeats, so a name that two groups both bring in counts once, as one column.
 */
const count = (names: readonly string[]) => new Set(names).size;

// The lists are put together from groups, and a member that is missing is silently left out of a save.
it('every record has as many members as its table on the server', () => {
  const bids = ['janitorial', 'maid', 'common', 'construction', 'window', 'moving', 'disinfect'] as const;
  expect(bids.map((kind) => count(fields[`${kind}BidFields`]))).toEqual([61, 42, 37, 37, 38, 36, 19]);
  expect(Object.fromEntries(tradeKeys.map((key) => [key, count(proposalFieldsOf(key))]))).toEqual({
    janitorial: 215,
    maid: 197,
    carpet: 204,
    construction: 206,
    tile: 194,
    window: 236,
    moving: 199,
    disinfecting: 184,
  });
});

it.each([
  ['janitorial', { reportid: '5', reportname: 'Hall', linkId: '2', userAccess_id: '3', buildingtypeid: '4' }],
  ['tile', { id: '5', reportName: 'Hall', linkId: '2', userAccess_id: '3', buildingType_id: '4' }],
  ['disinfecting', { id: '5', bidName: 'Hall', customerId: '2', userAccessId: '3', buildingTypeId: '4' }],
] as const)('a %s bid is read under the same names as any other', (key, record) => {
  // Spread last, so the shared names win, while the trade's own spellings stay beside them.
  const same = { id: '5', name: 'Hall', customerId: '2', userAccessId: '3', buildingTypeId: '4' };
  expect(toLoadedBid(moduleLookupConst[key], record)).toEqual({ ...record, ...same });
});
