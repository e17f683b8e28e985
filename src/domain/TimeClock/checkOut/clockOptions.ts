import type { SessionUser } from '@/wiring/sessionUser';
import type { TaskType } from '../touchedTimesheet';

export type ClockOption = 'General' | 'Travel' | 'Off';

type Rights = Pick<SessionUser, 'access_checkIn_general' | 'access_checkIn_travel'>;

/** What the user may change the clock to, given what they are working on. */
export function clockOptions(user: Rights, current: TaskType | undefined): ClockOption[] {
  const isOffered: Record<ClockOption, boolean> = {
    General: user.access_checkIn_general === '1' && current !== 'General',
    Travel: user.access_checkIn_travel === '1' && current !== 'Travel',
    Off: !!current,
  };
  return (['General', 'Travel', 'Off'] as const).filter((option) => isOffered[option]);
}
