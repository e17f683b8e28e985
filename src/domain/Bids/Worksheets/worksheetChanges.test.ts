/*
 * Checks that queued changes to a moving layout give the same rows in either order, by running
 * them through both functions that getLayouts applies.
 */
import type { Change } from '@/common/Requests/changes';
import { areasOf, moduleLookupConst } from '@/wiring/tradeTable';
import { areasWithChange } from '../Areas/areaChanges';
import type { LayoutLine } from '../Records/priceRows';
import { rowsWithChange } from './worksheetChanges';

const action = (target: string, fields: Change['fields']): Change => ({
  kind: 'action',
  table: '',
  key: '',
  target,
  fields,
});

const columns = areasOf(moduleLookupConst.moving);
const studio: LayoutLine = { id: '1', description: 'Studio', printOrder: '2.00', sqft: '400', panes: '0' };
const flat: LayoutLine = { ...studio, id: '2', description: 'Flat', printOrder: '1.00' };

it('keeps a saved price and a new name of the same layout, whichever came first', () => {
  // This save still carries the name "Studio" and the order "2.00". rowsWithChange drops both, or
  // a price that comes last would undo the other two changes.
  const price = action('updateLayouts', { layouts: [{ ...studio, sqft: '450.0', panes: true }] });
  const rename = action('renameArea', { id: '1', desc: 'Loft' });
  // At 0.50 the studio comes before the flat's 1.00, so the expected rows have switched places.
  const order = action('updateAreaOrder', { areas: [{ id: '1', printOrder: '0.50' }] });
  const after = (...changes: Change[]) =>
    changes.reduce(
      (rows, change) =>
        areasWithChange(rowsWithChange(rows, change, 'updateLayouts', 'layouts'), change, columns),
      [flat, studio],
    );
  const both = [{ ...studio, description: 'Loft', printOrder: '0.50', sqft: '450.0', panes: true }, flat];
  expect(after(price, rename, order)).toEqual(both);
  expect(after(rename, order, price)).toEqual(both);
});
