/*
 * Turns bid rows into drop-down choices: it sorts them by time of creation, then puts the day in
 * the user's order and zone before the name.
 */
import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
import { timeOf, type ZoneName } from '@/common/Time/dateLibrary';
import { momentDay } from '@/common/Time/storedDay';
import type { ListedBid } from '@/domain/Bids/Records/bidRows';

export interface BidChoice {
  id: string;
  /** "12/25/23, Main Street nightly" */
  formattedDateName: string;
}

/** The rows of the drop-down, newest first. */
export function bidChoices(bids: readonly ListedBid[], order: DateOrder, zone: ZoneName): BidChoice[] {
  // The copies keep the in-place sort away from the caller's array.
  const dated = bids.map((bid) => ({ ...bid, time: timeOf(bid.datecreated) }));
  dated.sort((a, b) => b.time - a.time || Number(b.id) - Number(a.id));
  return dated.map(({ id, datecreated, reportname, reportName }) => {
    // "12/25/2023" is cut to "12/25/" and "23"; an empty day leaves the name without a prefix.
    const day = momentDay(datecreated, order, zone);
    // Without the century.
    const prefix = day && `${day.slice(0, 6)}${day.slice(8)}, `;
    return { id, formattedDateName: prefix + (reportname || reportName || '') };
  });
}
