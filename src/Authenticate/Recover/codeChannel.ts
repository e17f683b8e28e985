import type { FoundUser } from '@/common/Account/authenticateService';
import { formatPhone } from '@/common/Widgets/phone/phoneFilter';

export type CodeChannel = 'phone' | 'email';

/**
 * How a found user gets the code: by the address they were found by, by the only one they have, or as they
 * choose. Nothing when there is no way.
 */
export function channelFor(user: FoundUser): CodeChannel | 'choice' | undefined {
  const { email, phone } = user;
  const emailMatch = Boolean(Number(user.emailMatch));
  const mobileMatch = Boolean(Number(user.mobileMatch));
  if (email && phone && !emailMatch && !mobileMatch) return 'choice';
  if (emailMatch || (email && !phone)) return 'email';
  if (mobileMatch || (phone && !email)) return 'phone';
  return undefined;
}

/** The ways on which a code can reach the user. */
export function channelsOf(user: FoundUser | undefined) {
  const channels = [
    { name: 'phone', label: 'Text code to:', address: formatPhone(user?.phone) },
    { name: 'email', label: 'Email code to:', address: user?.email },
  ] as const;
  return channels.filter(({ address }) => address);
}
