/*
 * Checks that withCounts fills empty counts from the pane lines and keeps those that are there.
 */
import { withCounts } from './floorCounts';

const first = { id: '7', floorName: '1st', standard: '12.7', french: '0', screens_price: '20' };
const second = { id: '8', floorName: '2nd', standard: null, french: '' };

it('adds up the pane lines for the counts that a floor lacks', () => {
  const line = { report_floor_id: '8', windowtype_id: '1', screens: '1', grids: null, hwd: '' };
  const options = [4, 6]
    .map((panes) => ({ ...line, panes }))
    .concat({ ...line, windowtype_id: '3', panes: 2 });
  expect(withCounts({ ...second, options })).toMatchObject({
    standard: 10,
    sliding: 0,
    french: 2,
    screens: 3,
  });
  // A "0" is a count and stays, as does "12.7"; the missing kinds come from the lines, whatever
  // floor these name.
  expect(withCounts({ ...first, options })).toEqual({ ...first, sliding: 0, screens: 3, grids: 0, hwd: 0 });
});
