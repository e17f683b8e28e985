import type { HistoryEntry } from '@/wiring/storageKeys';
import type { CustomerScreens } from '../customerScreens';

/** What a screen that asked for a new customer or prospect is told about it; nothing for any other screen. */
export function returnParams(
  opener: HistoryEntry | undefined,
  id: string,
  linkType: CustomerScreens['label'],
): Record<string, unknown> | undefined {
  switch (opener?.name) {
    case 'member.tickets.ticketCreate':
      return { newCustomerId: id };
    case 'member.bids.create.create':
      return { ...opener.params, linkType, linkId: id, fromBidCreate: true };
    case 'member.bids.bid.info':
      return { linkType, linkId: id };
    default:
      return undefined;
  }
}
