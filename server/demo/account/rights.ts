import type { Site } from '../../site.ts';
import { crossUserAccess, userBuildingAccess } from '../../tables/account/tables.ts';
import { brightside } from './people.ts';

export function rights(site: Site) {
  const records = site.records(brightside);
  // "limited" sees customer 12's own building and, of customer 112, House B alone.
  records.create(userBuildingAccess, { userAccessId: '65', customerId: '12' });
  records.create(userBuildingAccess, { userAccessId: '65', customerId: '112', customerBuildingId: '14' });
  // "custom" may open two colleagues' janitorial bids, of whom one has none.
  records.create(crossUserAccess, { userAccessId: '63', userToAccessId: '62', page: 'Janitorial' });
  records.create(crossUserAccess, { userAccessId: '63', userToAccessId: '65', page: 'Janitorial' });
}
