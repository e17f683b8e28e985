/*
 * Adds one very large janitorial bid and any number of empty ones, all through `addDemoBid`. The
 * large bid has to be created first, because its areas are then read back, renamed by floor and
 * measured. The small ones follow under the ids after 9000.
 */
import type { Site } from '../../site.ts';
import { areasOfType } from '../../tables/bids/catalogue/buildings.ts';
import { areasOfBid } from '../../tables/bids/footage.ts';
import { areasOf } from '../../tables/bids/partTables.ts';
import { brightside } from '../account/people.ts';
import { daysFromNow } from '../days.ts';
import { addDemoBid } from './bids.ts';
import { measure, type Room } from './measurements.ts';

const officeBid = { buildingTypeId: 1, fields: { frequencyid: 5 } };
const surfaces = ['carpet', 'hardwax', 'hardnonwax', 'wood'];

/** Janitorial bids of the owner, to feel how screens behave: 9000 has 40 areas of 10 rooms, the others none. */
export function manyBids(site: Site, count: number) {
  const records = site.records(brightside);
  const offered = areasOfType(officeBid.buildingTypeId);
  // Goes round the offered areas until there are 40, so types repeat. With 8 on offer, each would
  // come up five times.
  const areaIds = Array.from({ length: 40 }, (_, at) => offered[at % offered.length].id);
  addDemoBid(
    records,
    ['Janitorial', 'Cascade Tower', '61', '55', { ...officeBid, areaIds }],
    '9000',
    daysFromNow(0),
  );
  areasOfBid(records, 'Janitorial', '9000').forEach((area, at) => {
    // Each full round of the offered areas counts as one floor, which tells repeated areas apart:
    // with 8 on offer, area 8 begins floor 2.
    const floor = 1 + Math.floor(at / offered.length);
    records.save(areasOf.Janitorial.areas, area['id'], {
      description: `${area['description']}, floor ${floor}`,
    });
    // Lengths run from 10 to 19 at a width of 12, so the rooms of an area measure 120 to 228
    // square feet.
    const rooms = Array.from({ length: 10 }, (_, n): Room => [
      `Room ${n + 1}`,
      1,
      10 + n,
      12,
      surfaces[n % 4],
    ]);
    measure(records, 'Janitorial', area, rooms);
  });
  for (let n = 1; n <= count; n++) {
    // The empty list is what leaves these bids without areas.
    const more = { ...officeBid, areaIds: [] };
    addDemoBid(
      records,
      ['Janitorial', `Cascade suite ${n}`, '61', '55', more],
      String(9000 + n),
      daysFromNow(-n / 2),
    );
  }
}
