import type { Records } from '../../store/records.ts';
import { priceDefaults, upholstery, wordingOf } from '../../tables/bids/priceTables.ts';

const standardOf = (trade: string, fields: object) => ({ trade, userAccess_id: '61', ...fields });

/** What some bids' proposals say already, and the standards of the account's owner. */
export function priceBids(records: Records) {
  records.create(
    priceDefaults,
    standardOf('Carpet', { wages: '12.50', res_wages: '14.50', useminprice: 'u', minprice: '120' }),
  );
  records.create(wordingOf.Carpet, {
    report_id: '504',
    wording: 'Complete Cleaning of Carpet using Hot Water Extraction method - Twice a Year:',
    price: '420',
    currency_symbol: 'major',
    price_unit: '/visit',
    unit: 'visit',
  });
  records.create(upholstery, { reportid: '504', position: 3, qty: 8, protect: 1, deodorize: 0 });
}
