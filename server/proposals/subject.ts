import type { UserRecords } from '../rights/userRecords.ts';
import type { SignedIn } from '../session/signedIn.ts';
import type { Row } from '../store/table.ts';
import { currency, userAccess } from '../tables/account/tables.ts';
import { requireBid } from '../tables/bids/bids.ts';
import type { Trade } from '../tables/bids/trades.ts';
import { customer, customerBuilding } from '../tables/customers/tables.ts';
import { employee } from '../tables/employees/tables.ts';
import { zoneOf } from '../tables/scheduling/taskDays.ts';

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
  /** The day on which the proposal is written, from which on it holds. */
  date: string;
  /** The account's symbols for whole amounts and for cents. */
  currency: Record<'major' | 'minor', string>;
}

export function subjectOf(records: UserRecords, user: SignedIn, trade: Trade, bidId: unknown): Subject {
  const bid = requireBid(records, trade.moduleName, bidId);
  const client = records.get(customer, bid[trade.columns.customer]) ?? customer.empty;
  const further = records.get(customerBuilding, bid['customerBuildingId']);
  const symbols = records.first(currency);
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
    date: new Date().toLocaleDateString('en-US', {
      dateStyle: 'long',
      timeZone: zoneOf({ records, user }),
    }),
    currency: { major: decoded(symbols?.['xml1']), minor: decoded(symbols?.['xml2']) },
  };
}

/** Symbols are stored as character references, such as "R&#36;". */
const decoded = (symbol: unknown) =>
  String(symbol ?? '').replace(/&#(\d+);/g, (_, code) => String.fromCodePoint(Number(code)));

export const addressOf = ({ address, city, state, zip }: Row) =>
  [address, city, [state, zip].filter(Boolean).join(' ')].filter(Boolean).join(', ');

export const fullName = (person?: Row) =>
  [person?.['firstName'], person?.['lastName']].filter(Boolean).join(' ');
