import type { UserRecords } from '../rights/userRecords.ts';
import type { SignedIn } from '../session/signedIn.ts';
import type { Row } from '../store/table.ts';
import { userAccess } from '../tables/account/tables.ts';
import { requireBid } from '../tables/bids/bids.ts';
import type { Trade } from '../tables/bids/trades.ts';
import { customer, customerBuilding } from '../tables/customers/tables.ts';
import { employee } from '../tables/employees/tables.ts';

/** The bid that a proposal is about, and the two sides of it. */
export interface Subject {
  records: UserRecords;
  trade: Trade;
  bid: Row;
  name: string;
  company: Row;
  customer: Row;
  /** Where the work is: the customer's own building or a further one. */
  building: { name: string; address: string };
  /** Of the estimator. */
  author: string;
}

export function subjectOf(records: UserRecords, user: SignedIn, trade: Trade, bidId: unknown): Subject {
  const bid = requireBid(records, trade.moduleName, bidId);
  const client = records.get(customer, bid[trade.columns.customer]) ?? customer.empty;
  const further = records.get(customerBuilding, bid['customerBuildingId']);
  const owner = records.get(userAccess, bid[trade.columns.owner]);
  return {
    records,
    trade,
    bid,
    name: String(bid[trade.columns.name] ?? ''),
    company: user.company,
    customer: client,
    building: {
      name: String(further?.['buildingname'] ?? client['name'] ?? ''),
      address: addressOf(further ?? client),
    },
    author: fullName(records.get(employee, owner?.['employeeId'])),
  };
}

export const addressOf = ({ address, city, state, zip }: Row) =>
  [address, city, [state, zip].filter(Boolean).join(' ')].filter(Boolean).join(', ');

export const fullName = (person?: Row) =>
  [person?.['firstName'], person?.['lastName']].filter(Boolean).join(' ');
