import { isAppRestricted } from '@/common/Account/rights';
import type { SessionUser } from '@/wiring/sessionUser';

// What a user may do with tickets and inspections alike.

type Rights = Partial<SessionUser>;

export const mayChangeSchedules = (user: Rights) => user.access_schedules_full === '1';

export const mayEditSchedule = (user: Rights) => mayChangeSchedules(user) && !isAppRestricted(user);

export const maySeeAlarm = (user: Rights) =>
  user.access_alarms_full === '1' || user.access_alarms_read_only === '1';
