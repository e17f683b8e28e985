import type { Change } from '@/common/Requests/changes';
import { msg } from '@/common/Utils/msg';
import { sameText } from '@/common/Utils/sameText';
import type { Bid } from '@/domain/Bids/Records/bid';
import type { Customer, CustomerBuilding } from '@/domain/Customers/customer';
import type { SessionUser } from '@/wiring/sessionUser';
import type { TradeModule } from '@/wiring/tradeTable';

/** Where a bid's work is done. Without a building it is the customer's own address. */
export interface PlaceLink {
  customerId: string;
  buildingId: string | null;
}

export function linkOf({ record }: TradeModule, bid: Bid): PlaceLink {
  const buildingId = String(bid.customerBuildingId ?? '');
  return {
    customerId: String(bid[record.customerField] ?? ''),
    buildingId: buildingId === '' || buildingId === '0' ? null : buildingId,
  };
}

export const isSameLink = (a: PlaceLink, b: PlaceLink) =>
  a.customerId === b.customerId && a.buildingId === b.buildingId;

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
  return isResponsible && sameText(user[`access_${accessKey}`], 1);
}

export function assignQuestion(name: string, bid: { isBase: boolean; hasFollowUps: boolean }): string {
  return [
    bid.hasFollowUps ? 'Will Remove Scheduled Follow-ups<br>From Today and Later<br><br>' : '',
    msg`Assign to ${name}?`,
    bid.isBase ? '<br/>(Will change all bids in linked Combined Bid)' : '',
  ].join('');
}

/** The record with the saves that wait in the queue. Saved whole from its cached state, it would undo them. */
export function withWaitingSaves<T extends object>(record: T, id: string, waiting: readonly Change[]): T {
  const own = waiting.filter(({ kind, target }) => kind === 'save' && sameText(target, id));
  return Object.assign({}, record, ...own.map(({ fields }) => fields)) as T;
}

/** A reassignment is an action, but changes the bid as a save of its owner would. */
export function assignmentAsSave({ record }: TradeModule, change: Change): Change {
  if (change.target !== 'changeAssignedUser') return change;
  const { reportId, userAccessId } = change.fields;
  return { ...change, kind: 'save', target: String(reportId), fields: { [record.ownerField]: userAccessId } };
}
