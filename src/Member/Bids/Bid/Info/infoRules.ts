/*
 * Holds rules and texts of the Info tab as plain functions without state, so the same input gives
 * the same answer wherever they are called.
 */
import { msg } from '@/common/Utils/msg';
import { sameText } from '@/common/Utils/sameText';
import type { Bid } from '@/domain/Bids/Records/bid';
import type { Customer, CustomerBuilding } from '@/domain/Customers/customer';
import type { SessionUser } from '@/wiring/sessionUser';
import type { TradeModule } from '@/wiring/tradeTable';

/** A row of the Building drop-down. It has no customer id, which could be mistaken for a building's. */
export interface BuildingChoice {
  buildingId: string | null;
  buildingname: string;
  displayName: string;
}

export function buildingChoices(
  customer: Pick<Customer, 'name'>,
  buildings: readonly Pick<CustomerBuilding, 'id' | 'buildingname'>[],
): BuildingChoice[] {
  // The customer's own address comes first with the id null, so the list is never empty. The other
  // ids become text, since the tab compares them strictly with the id in the bid's link.
  return [
    { buildingId: null, buildingname: customer.name, displayName: customer.name },
    ...buildings.map(({ id, buildingname }) => ({
      buildingId: String(id),
      buildingname,
      displayName: `- ${buildingname}`,
    })),
  ];
}

/** The record may hold it as a decimal, such as "5.0". */
export const frequencyIdOf = ({ frequencyid }: Bid) => String(Number(frequencyid));

export interface Assignee {
  id: string;
  userAccessId: string;
  displayName: string;
}

export function mayDelete(user: SessionUser, { accessKey }: TradeModule, assignee?: Assignee): boolean {
  const isResponsible = user.role === 'master' || sameText(user.userAccessId, assignee?.id);
  // Being a master or the assignee isn't enough: for the key 'construction' the user's
  // access_construction must be 1 as well, and the text '1' will do.
  return isResponsible && sameText(user[`access_${accessKey}`], 1);
}

export function assignQuestion(name: string, bid: { isBase: boolean; hasFollowUps: boolean }): string {
  // Only the name passes through msg, which turns "<b>Al" into "&lt;b&gt;Al". The fixed parts
  // contain markup of their own and have to stay outside it.
  return [
    bid.hasFollowUps ? 'Will Remove Scheduled Follow-ups<br>From Today and Later<br><br>' : '',
    msg`Assign to ${name}?`,
    bid.isBase ? '<br/>(Will change all bids in linked Combined Bid)' : '',
  ].join('');
}
