import { isLimitedToBuildings } from '@/common/Account/rights';
import type { SessionUser } from '@/wiring/sessionUser';

/** What a user may do with a building's alarm text, which tells how to get in. */
export function alarmAccess(user: SessionUser): 'none' | 'read' | 'edit' {
  if (user.access_alarms_full === '1') return isLimitedToBuildings(user) ? 'read' : 'edit';
  return user.access_alarms_read_only === '1' ? 'read' : 'none';
}
