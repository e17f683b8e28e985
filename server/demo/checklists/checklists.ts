import type { Site } from '../../site.ts';
import { checklist } from '../../tables/checklists/tables.ts';
import { brightside } from '../account/people.ts';

export function demoChecklists(site: Site) {
  const records = site.records(brightside);
  records.create(checklist, { checklistName: 'Evening round', customerId: '112', isResults: '0' });
}
