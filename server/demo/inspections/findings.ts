import { copyFileSync, mkdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Site } from '../../site.ts';
import {
  inspect,
  inspectImage,
  inspection,
  inspectionArea,
  inspectionItem,
  ratedItem,
  ratingLevel,
} from '../../tables/inspections/tables.ts';
import { brightside } from '../account/people.ts';
import { companyDay } from '../days.ts';

type Rating = [item: string, level: keyof typeof levels, comment?: string];

const levels = {
  Good: { color: '1b7a3d', deficient: '0' },
  Fair: { color: 'e09b00', deficient: '1' },
  Poor: { color: 'b3261e', deficient: '1' },
};

const findings: Record<string, Rating[]> = {
  Entrance: [
    ['Glass doors', 'Poor', 'Fingerprints on both sides.'],
    ['Mats', 'Fair'],
    ['Trash cans', 'Good'],
  ],
  Reception: [['Counter', 'Good']],
  Restrooms: [['Mirrors', 'Fair', 'Streaks at the top edge.']],
};

const inEnglish = (column: string, text: string) => ({
  [column]: text,
  [`${column}Lang`]: 'en',
  [`${column}En`]: text,
});

/** The completed inspection that raised this ticket. */
export function addFindings(site: Site, ticketId: string) {
  const records = site.records(brightside);
  const { id: inspectionId } = records.create(inspection, {
    name: 'Quarterly walk-through',
    inspectionNumber: '200',
    customerId: '12',
    inspectionStatus: 'Completed',
    isInternal: '0',
    score: '72',
    scheduledDate: companyDay(-5),
    statusDate: companyDay(-5),
    ticketId,
  });
  for (const [name, level] of Object.entries(levels))
    records.create(ratingLevel, { ...inEnglish('name', name), ...level });

  Object.entries(findings).forEach(([areaName, ratings], at) => {
    const area = records.create(inspectionArea, {
      inspectionId,
      ...inEnglish('areaDescription', areaName),
      printOrder: at + 1,
    });
    const { id: inspectId } = records.create(inspect, {
      inspectionId,
      inspectionAreaId: area['id'],
      ...inEnglish('name', `${areaName} 1`),
      isDeficient: ratings.some(([, level]) => level !== 'Good'),
    });
    ratings.forEach(([item, level, comment], place) => {
      const { id } = records.create(ratedItem, {
        inspectId,
        itemId: records.create(inspectionItem, {
          ...inEnglish('itemDescription', item),
          printOrder: place + 1,
        })['id'],
        ratingLevelsId: records.first(ratingLevel, { name: level })?.['id'],
        ...(comment && inEnglish('comment', comment)),
      });
      if (level === 'Poor') addPhoto(site, String(id));
    });
  });
}

function addPhoto(site: Site, itemId: string) {
  const name = `1714557599-${itemId}`;
  const folder = join(site.dataDir, 'images', brightside, 'Inspects', itemId);
  mkdirSync(folder, { recursive: true });
  copyFileSync(join(import.meta.dirname, '../images/building.jpg'), join(folder, `${name}.jpg`));
  site.records(brightside).create(inspectImage, { inspectToItemId: itemId, name });
}
