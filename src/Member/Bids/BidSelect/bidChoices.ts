import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
import type { ZoneName } from '@/common/Time/dateLibrary';
import { momentDay } from '@/common/Time/storedDay';
import type { ListedBid } from '@/domain/Bids/Records/bidRows';

export interface BidChoice {
  id: string;
  /** "12/25/23, Main Street nightly" */
  formattedDateName: string;
}

/** The rows of the drop-down, newest first. */
export function bidChoices(bids: readonly ListedBid[], order: DateOrder, zone: ZoneName): BidChoice[] {
  return [...bids].sort(newestFirst).map(({ id, datecreated, reportname, reportName }) => {
    const day = momentDay(datecreated, order, zone);
    // Without the century.
    const prefix = day && `${day.slice(0, 6)}${day.slice(8)}, `;
    return { id, formattedDateName: prefix + (reportname || reportName || '') };
  });
}

/** The server's timestamps sort as text. */
function newestFirst(a: ListedBid, b: ListedBid): number {
  const [first, second] = [a.datecreated || '', b.datecreated || ''];
  if (first === second) return Number(b.id) - Number(a.id);
  return first < second ? 1 : -1;
}
