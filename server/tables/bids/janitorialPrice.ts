import type { Fields, Row } from '../../store/table.ts';
import { ownerOf } from './tables.ts';

// Three rows make up a janitorial price: the site's, the account's and the bid's. Only the bid's is stored.

/** The "c" leaves a figure to the row before, or to the app's own suggestion. */
const suggested = {
  usewages: 'c',
  usetaxes: 'c',
  useoverhead: 'c',
  useother: 'c',
  useprofit: 'c',
  useminprofit: 'c',
};

export const standardPrice: Fields = {
  userAccess_id: '0',
  reportid: '0',
  wages: '16.50',
  taxes: '11.5',
  overhead: '45.0',
  otherexpenses: '0.00',
  profit: '14.0',
  minprofit: '150',
};

/** Of bids for a single visit. */
export const standardPriceOnce: Fields = { ...standardPrice, reportid: '1', wages: '19.00', minprofit: '60' };

export const accountPrice: Fields = { ...suggested, reportid: '0' };

/** What the row of a bid starts with. */
export const bidPrice = (bid: Row): Fields => ({
  ...suggested,
  reportid: bid['id'],
  userAccess_id: ownerOf(bid),
});
