/*
 * Checks the figures and rows that summarize() makes for a janitorial trade and for one with
 * layouts.
 */
import { expect, it } from 'vitest';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { Units } from '../Measuring/units';
import { summarize } from './areaSummary';

const { janitorial, moving } = moduleLookupConst;
const feet = new Units(false);
const carpeted = (area__id: string, sqft: string | null) => ({
  area: { area__id, area__areadesc: `Area ${area__id}` },
  footage: { total: sqft, carpet: sqft, hardwax: null, hardnonwax: '0', wood: '' },
});
const stairs = { area: { area__id: '13', area__areadesc: 'Stairs' }, flights: '12' };

// 900.3 and 100.4 make 1000.7, which rounds to a total of 1001 and is cut to 1000 for carpet. In
// square metres both come to about 93, and 900.3 sq ft to about 84.
it.each([
  [feet, 1001, 1000, '900 sq ft'],
  [new Units(true), 93, 93, '84 m²'],
])('counts unlisted areas, rounds the total and cuts the surfaces (%#)', (units, total, carpet, size) => {
  const areas = [
    carpeted('1', '900.3'),
    carpeted('15', '100.4'),
    carpeted('171', null),
    carpeted('2', null),
    stairs,
  ];
  const summary = summarize(janitorial, areas, units);
  expect(summary).toMatchObject({ isMeasured: true, total, surfaces: { carpet, hardwax: 0, wood: 0 } });
  // Five areas leave three rows. Area 15 isn't among them, although its 100.4 is in the total.
  expect(summary.rows.map((row) => row.size)).toEqual([size, '', '12 flights']);
});

it('flights are no footage, and layouts are always listed', () => {
  expect(summarize(janitorial, [stairs], feet).isMeasured).toBe(false);
  // The id 15 keeps its row here, though a janitorial area with that id has none.
  expect(summarize(moving, [{ area: { layout_id: '15' } }], feet).rows).toHaveLength(1);
});
