/*
 * Writes the proposal wording and prices of some demo bids, along with the owner's standard carpet
 * prices. Each trade has its own wording table, reached through `wordingOf`, and the column that
 * names the bid varies between `report_id`, `bidId` and `reportid`, so a block can't be copied
 * from one trade to another unchanged. The ids are written out and must match the order of the
 * list in bids.ts.
 */
import type { Records } from '../../store/records.ts';
import {
  priceDefaults,
  siteWindowFloors,
  siteWindows,
  upholstery,
  wordingOf,
} from '../../tables/bids/priceTables.ts';

/**
 * Binds a standard to user 61, who also owns many of the demo bids.
 */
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
  records.create(wordingOf.Construction, {
    report_id: '509',
    wording: 'Initial/Rough Post-Construction Cleaning Service as described in attached Work Specifications',
    price: '190',
    currency_symbol: 'major',
  });
  // Created before its floors, which need its id.
  const windows = records.create(siteWindows, { report_id: '509', condition: 4, accessibility: 2 });
  for (let floorNumber = 1; floorNumber <= 20; floorNumber++) {
    // Floors 1 and 2 get 18 and 12 panes; from floor 3 to 20 the lookup finds nothing and falls
    // back to 0, so all twenty rows exist.
    const panes = [18, 12][floorNumber - 1] ?? 0;
    records.create(siteWindowFloors, { window_cleaning_id: windows['id'], floorNumber, panes });
  }
  // The price is in the minor unit, 6.9 per square foot; the other wordings with a price use
  // 'major'.
  records.create(wordingOf.Disinfect, {
    bidId: '506',
    wording: 'Professional Disinfecting Service Using Electrostatic Sprayer',
    price: '6.9',
    currency_symbol: 'minor',
    price_unit: '/sq ft',
    unit: 'area',
  });
  records.create(wordingOf.Maid, {
    report_id: '507',
    wording: 'Maid Services as Described in the Attached Work Specifications - Bi-weekly:',
    price: '135',
    currency_symbol: 'major',
    price_unit: '/visit',
    unit: 'visit',
  });
  records.create(wordingOf.Moving, {
    report_id: '508',
    wording:
      'Complete Move In/Out Cleaning of 1 Bed / 1 Bath Apartment described in the attached Work Specifications',
    price: '95',
    currency_symbol: 'major',
    price_unit: 'per apartment',
    unit: 'none',
  });
  // No price is set here, and `currency_symbol` and `unit` are 'none' to go with that.
  records.create(wordingOf.Tile, {
    report_id: '510',
    wording: 'Complete Machine Stripping and Refinishing of the Tile - Twice a Year:',
    currency_symbol: 'none',
    unit: 'none',
  });
  records.create(wordingOf.Window, {
    report_id: '505',
    wording: 'Windows will be Professionally Cleaned In & Out - Quarterly:',
    price: '180',
    currency_symbol: 'major',
    price_unit: '/visit',
    unit: 'visit',
  });
  records.create(upholstery, { reportid: '504', position: 3, qty: 8, protect: 1, deodorize: 0 });
}
