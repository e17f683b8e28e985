/*
 * Creates the completed inspection numbered 200 for a ticket, gives it three areas and rates them.
 * The order matters: addAreas looks up the items that addScales creates, and rate reads the new
 * areas back before it saves the score on the inspection.
 */
import type { Site } from '../../site.ts';
import { inspection } from '../../tables/inspections/tables.ts';
import { brightside } from '../account/people.ts';
import { companyDay } from '../days.ts';
import { addAreas } from './areas.ts';
import { areasToRate, rate, type Findings } from './ratings.ts';

const findings: Findings = {
  Entrance: {
    'Glass doors': ['Poor', 'Fingerprints on both sides.', 'building', 'wetFloor'],
    Mats: ['Fair'],
  },
  Restrooms: { Mirrors: ['Fair', 'Streaks at the top edge.'] },
};

/** The completed inspection that raised this ticket. */
export function addFindings(site: Site, ticketId: string) {
  const records = site.records(brightside);
  const { id } = records.create(inspection, {
    name: 'Quarterly walk-through',
    inspectionNumber: '200',
    customerId: '12',
    inspectionStatus: 'Completed',
    isInternal: '0',
    scheduledDate: companyDay(-5),
    statusDate: companyDay(-5),
    ticketId,
  });
  addAreas(records, { inspectionId: id, isTemplate: '0' }, ['Entrance', 'Reception', 'Restrooms']);
  // Reception has no entry in the findings, so rate picks the levels of its items itself.
  rate(site, id, areasToRate(records, id), findings);
}
