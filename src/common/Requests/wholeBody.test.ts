/*
 * Checks how `wholeBody` merges three versions of a request body: a changed value wins over a
 * stored one, and a stored one over what was shown. A table gives the three versions, the names
 * that tell rows apart and the expected result. A separate test covers the failure when no changed
 * row is stored any more.
 */
import { wholeBody } from './wholeBody';

const ofLines = ['worktype.id'];
/**
 * `report_id` names the body itself, so rows of `floors` are matched by `id` and `floor`. A new
 * row has no `id` yet and is matched by `floor` alone: 1 equals '1', since values are compared as
 * text.
 */
const ofFloors = ['report_id', 'floors.id', 'floors.floor'];

it.each<[string, object, object, object, readonly string[], object]>([
  [
    'a record: what was changed here, else what a colleague has stored, else what was shown',
    { data: { reportid: '8', area: 'Y' } },
    { data: { area: 'N', job: 'Y', note: null } },
    { data: { reportid: '8', area: 'Y', job: 'N', note: 'old', system: '0' } },
    ['data.reportid'],
    { data: { reportid: '8', area: 'Y', job: 'Y', note: null, system: '0' } },
  ],
  [
    'all lines, without one that a colleague has deleted',
    { worktype: [{ id: 1, prices: { low: 5 } }, { id: '3' }] },
    {
      worktype: [
        { id: '1', sqft: '900', prices: { low: 1, high: 2 } },
        { id: '2', sqft: '800' },
      ],
    },
    { worktype: [{ id: '2', sqft: '700', prices: { low: 7 } }, { id: '3' }] },
    ofLines,
    {
      worktype: [
        { id: 1, sqft: '900', prices: { low: 5 } },
        { id: '2', sqft: '800', prices: { low: 7 } },
      ],
    },
  ],
  [
    'a new row that a colleague has added meanwhile too',
    { report_id: '8', floors: [{ floor: 1, panes: 4 }] },
    { floors: [{ id: '5', floor: '1', panes: '9', price: '20' }] },
    { floors: [{ floor: 1, panes: 4, price: 0 }] },
    ofFloors,
    { report_id: '8', floors: [{ id: '5', floor: 1, panes: 4, price: '20' }] },
  ],
  [
    'a record that nothing names, but no list, and no value of several parts',
    { userId: '7', data: { city: 'Bend', price: { visit: 9 } }, days: [{ day: 2 }] },
    { data: { city: 'Salem', zip: '97', price: { visit: 8, sqft: 1 } }, days: [{ day: 1, hours: 8 }] },
    { data: { city: 'Salem', notes: 'Key' } },
    ['userId'],
    { userId: '7', data: { city: 'Bend', zip: '97', notes: 'Key', price: { visit: 9 } }, days: [{ day: 2 }] },
  ],
  [
    'a first one as shown',
    { db: 'Moving' },
    {},
    { wage: 15, unitsPerMonth: '1' },
    ['report_id'],
    { db: 'Moving', wage: 15, unitsPerMonth: '1' },
  ],
])('makes a body whole: %s', (_, changed, stored, shown, names, whole) => {
  const [changes, now, before] = [changed, stored, shown] as Record<string, unknown>[];
  expect(wholeBody(changes, now, before, names)).toEqual(whole);
});

// A changed row '1' finds no partner among the stored rows, which hold only '2', so the merge
// throws.
it('fails when every row that was changed is gone, or hidden from the user at present', () => {
  const stored = { worktype: [{ id: '2' }] };
  expect(() => wholeBody({ worktype: [{ id: '1' }] }, stored, {}, ofLines)).toThrow('deleted');
  // An empty list of changes is no failure: the stored rows come back as they are.
  expect(wholeBody({ worktype: [] }, stored, {}, ofLines)).toEqual(stored);
});
