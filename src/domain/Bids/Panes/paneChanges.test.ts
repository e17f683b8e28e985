/*
 * Applies one write at a time to the same two lines and compares the whole list, so a change that
 * hits the wrong line fails as well.
 */
import type { Change } from '@/common/Requests/changes';
import type { PaneLine } from '../Records/windowRows';
import { linesWithChange } from './paneChanges';

/**
 * Has no id and holds numbers where the stored line holds strings. The comparison turns both into
 * text, 4 and '4' alike, so this line counts as a twin of the stored one.
 */
const fresh: PaneLine = { report_floor_id: '1', windowtype_id: 1, panes: 4, screens: '', grids: '', hwd: '' };
const stored: PaneLine = { ...fresh, id: '7', windowtype_id: '1', panes: '4', screens: null };
/**
 * Differs from the stored line in id and floor, so writes aimed at either one have a neighbour to
 * leave alone.
 */
const upstairs: PaneLine = { ...stored, id: '8', report_floor_id: '2' };
const change = (target: string, fields: Change['fields'], more: Partial<Change> = {}): Change => ({
  kind: 'action',
  table: '',
  key: 'k',
  target,
  fields,
  ...more,
});
/**
 * Without saved or mayBeSaved the line is added even beside its twin; either flag lets the twin
 * stand for it.
 */
const create = (more?: Partial<Change>) => change('savePaneCount', { paneInfo: fresh }, more);

// prettier-ignore
it.each<[string, Change, PaneLine[]]>([
  ['a count', change('saveCount?id=8', { id: '8', field: 'hwd', value: 2 }), [stored, { ...upstairs, hwd: 2 }]],
  ['a moved line', change('savePaneCount', { paneInfo: { ...stored, report_floor_id: '2' } }), [{ ...stored, report_floor_id: '2' }, upstairs]],
  ['a deleted line', change('delete?id=7', { id: '7' }), [upstairs]],
  ['an emptied floor', change('deleteByReportFloorIds', { rf_ids: ['2'] }), [stored]],
  ['a waiting line, beside one just like it', create(), [stored, upstairs, fresh]],
  ['a saved line, whose reply names none', change('savePaneCount', { paneInfo: { ...fresh, panes: 5 } }, { saved: { data: '8' } }), [stored, upstairs, { ...fresh, panes: 5 }]],
  ['no second copy of a saved line', create({ saved: { data: true } }), [stored, upstairs]],
  ['nor of a waiting line whose reply was lost', create({ mayBeSaved: true }), [stored, upstairs]],
])('the lines show %s', (_, write, expected) => {
  expect(linesWithChange([stored, upstairs], write)).toEqual(expected);
});
