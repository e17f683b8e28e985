import type { Site } from '../../site.ts';
import { inspection, inspectionPrefs } from '../../tables/inspections/tables.ts';
import { brightside } from '../account/people.ts';
import { daysFromNow } from '../days.ts';

export function demoInspections(site: Site) {
  const records = site.records(brightside);
  records.create(inspectionPrefs, { scoreGoal: '85', useAutoTicketCreation: '1', historyCount: '4' });
  records.create(inspection, {
    name: 'Monthly walk-through',
    inspectionNumber: '201',
    customerId: '12',
    inspectionStatus: 'Open',
    isInternal: '0',
    scheduledDate: daysFromNow(2),
  });
}
