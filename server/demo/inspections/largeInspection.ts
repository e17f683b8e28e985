/*
 * Writes one very large open inspection straight into the store, without going through rate: the
 * scores are fixed values, not computed from the levels. Each floor is an area with the same
 * items, and each of its inspects rates all of them again. The items and levels of addScales must
 * be there first.
 */
import type { Site } from '../../site.ts';
import {
  inspect,
  inspection,
  inspectionArea,
  inspectionItem,
  itemOfArea,
  ratedItem,
  ratingLevel,
} from '../../tables/inspections/tables.ts';
import { brightside } from '../account/people.ts';
import { companyDay } from '../days.ts';
import { inEnglish } from './areas.ts';

const id = '9000';
const [areas, inspectsOfArea, itemsOfInspect] = [30, 10, 10];

/** Inspection 9000, to feel how rating behaves: 30 areas with 300 inspects and 3,000 rated items. */
export function largeInspection(site: Site) {
  const records = site.records(brightside);
  records.create(
    inspection,
    {
      name: 'Cascade Tower, all floors',
      inspectionNumber: '9000',
      inspectionStatus: 'Open',
      customerId: '12',
      isInternal: '0',
      score: '92',
      scheduledDate: companyDay(0),
    },
    id,
  );
  // The same few items serve every floor. With fewer than ten in the store, each floor and inspect
  // shrinks accordingly.
  const items = records.find(inspectionItem).slice(0, itemsOfInspect);
  // No sort is given, so this relies on the order in which addScales creates the levels:
  // Excellent, then Good.
  const [excellent, good] = records.find(ratingLevel, { ratingId: '1' });

  for (let floor = 1; floor <= areas; floor++) {
    const { id: inspectionAreaId } = records.create(inspectionArea, {
      inspectionId: id,
      isTemplate: '0',
      printOrder: floor,
      ...inEnglish('areaDescription', `Floor ${floor}`),
    });
    items.forEach((item, at) =>
      records.create(itemOfArea, {
        inspectionAreaId,
        inspectionItemId: item['id'],
        ratingId: '1',
        printOrder: at + 1,
        itemWeight: '1',
      }),
    );
    for (let pass = 1; pass <= inspectsOfArea; pass++) {
      const { id: inspectId } = records.create(inspect, {
        inspectionId: id,
        inspectionAreaId,
        areaScore: '92',
        isDeficient: '0',
        ...inEnglish('name', `Floor ${floor} ${pass}`),
      });
      // Items at even places get Excellent and those at odd places Good, so five of ten each.
      items.forEach((item, at) =>
        records.create(ratedItem, {
          inspectId,
          itemId: item['id'],
          ratingsId: '1',
          ratingLevelsId: (at % 2 ? good : excellent)['id'],
        }),
      );
    }
  }
}
