import { parseList } from '@/common/Requests/answer';
import { RequestFailure } from '@/common/Requests/requestFailure';
import type { SitePages } from '@/common/Requests/sitePages';

/** The lists of countries and time zones that the sign-up offers come from one page, a list for each field. */
export async function readSignUpList<Row>(
  pages: SitePages,
  field: 'timezone' | 'country' | 'timezoneToCountry',
): Promise<Row[]> {
  const reply = await pages.ask('/member/countryAndTimezone.php', { [field]: true });
  const rows = parseList(reply);
  if (!rows) throw new RequestFailure('notAnAnswer', 200, 'Unexpected reply', reply);
  return rows as Row[];
}
