import type { Row } from '../../store/table.ts';

/**
 * No mail really goes out, so its delivery is played: "Delivered" after half a minute, "Opened" after two. Without a
 * date it stays "Sent".
 */
export function statusNow({ statusType, statusDate, emailAddress }: Row): string {
  if (statusType !== 'Sent' || !statusDate) return String(statusType);
  const seconds = (Date.now() - Date.parse(String(statusDate))) / 1000;
  if (seconds < 30) return 'Sent';
  if (String(emailAddress).includes('invalid')) return 'Returned';
  return seconds < 120 ? 'Delivered' : 'Opened';
}
