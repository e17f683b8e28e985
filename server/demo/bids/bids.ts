/*
 * Creates the demo account's bids across the trades, then has them measured, priced, combined and
 * followed up. Each entry of `bids` goes through `addDemoBid`, which writes a row in the trade's
 * own table and lets `fillBid` add the parts. An entry's place in the list decides its id, and the
 * follow-ups, `combine`, measurements.ts and prices.ts name bids by those ids, so a new entry
 * belongs at the end. The bids must exist before `measureBids` runs, because it looks up their
 * areas and window floors.
 */
import type { Site } from '../../site.ts';
import type { Records } from '../../store/records.ts';
import { bidRecord, fillBid, type BidPlan } from '../../tables/bids/bids.ts';
import { bidsOf, combinedBid, combinedMember } from '../../tables/bids/tables.ts';
import { tradeOf, type TradeName } from '../../tables/bids/trades.ts';
import { customer } from '../../tables/customers/tables.ts';
import { followUps } from '../../tables/followUps/tables.ts';
import { brightside } from '../account/people.ts';
import { calendarDay, daysFromNow } from '../days.ts';
import { measureBids } from './measurements.ts';
import { priceBids } from './prices.ts';

const [master, admin, custom] = ['61', '62', '63'];
const [office, clinic, school, restaurant, garage, house, apartment] = [1, 2, 3, 7, 8, 21, 22];
/**
 * Ids for the `frequencyId` of a single piece of work. The `frequencyid` under `fields` is
 * numbered differently: in lookUps.ts, 1 is one day a week and 12 is one-time, so the two must not
 * be mixed.
 */
const [oneTime, monthly, quarterly, twiceAYear] = [1, 4, 6, 7];

const work = (...ids: number[]) => ids.map((id) => ({ id }));
/**
 * Gives several pieces of work the same frequency: `every(oneTime, 38, 40)` is `[{ id: 38,
 * frequencyId: 1 }, { id: 40, frequencyId: 1 }]`.
 */
const every = (frequencyId: number, ...ids: number[]) => ids.map((id) => ({ id, frequencyId }));

/**
 * `more` leaves out the name, owner and customer because `addDemoBid` fills them in from the
 * tuple, turning the customer's id into its row.
 */
export type DemoBid = [
  trade: TradeName,
  name: string,
  owner: string,
  customerId: string,
  more: Omit<BidPlan, 'name' | 'owner' | 'customer'>,
];

/** Numbered from 501 on, across the trades. */
// prettier-ignore
const bids: DemoBid[] = [
  ['Janitorial', 'Main Street nightly', master, '12', { buildingTypeId: clinic, fields: { frequencyid: 5 }, areaIds: [11, 12, 3, 5, 6, 7, 13, 15] }],
  ['Janitorial', 'North Clinic weekly', admin, '12', { buildingId: '12', buildingTypeId: clinic, fields: { frequencyid: 1 } }],
  ['Janitorial', 'Old annex', master, '12', { buildingTypeId: office, fields: { frequencyid: 12, bulidingname: 'Annex (torn down)' }, areaIds: [2, 6] }],
  ['Carpet', 'Waiting rooms', custom, '12', { buildingTypeId: clinic, work: [...every(twiceAYear, 11), ...every(monthly, 14)], areaIds: [11, 3, 5, 6] }],
  ['Window', 'Glass front', master, '12', { buildingId: '13', fields: { isCommercial: 1 }, work: every(quarterly, 1), services: every(twiceAYear, 1) }],
  ['Disinfect', 'Treatment rooms', master, '12', { buildingTypeId: clinic, fields: { wages: '21.50' }, work: work(1, 2), areaIds: [11, 12, 6] }],
  ['Maid', 'House B turnover', admin, '112', { buildingId: '14', buildingTypeId: house, fields: { bedrooms: 3, bathrooms: 2.5 }, work: work(40, 44, 45, 41) }],
  ['Moving', 'House C move-out', master, '112', { buildingId: '15', buildingTypeId: apartment, areaIds: [2, 5] }],
  ['Construction', 'Paint shop rebuild', master, '120', { buildingId: '16', buildingTypeId: garage, work: work(2, 3), areaIds: [30, 3, 6] }],
  ['Tile', 'Showroom tiles', admin, '120', { buildingTypeId: garage, work: [...every(twiceAYear, 34), ...every(oneTime, 38, 40)], areaIds: [29, 11, 6] }],
  ['Janitorial', 'Brewery floors', custom, '131', { buildingTypeId: restaurant, fields: { frequencyid: 3 } }],
  // 512 to 514 are one combined bid.
  ['Janitorial', 'Westgate full service', master, '49', { buildingTypeId: office, fields: { frequencyid: 3 }, areaIds: [1, 3, 6] }],
  ['Carpet', 'Westgate carpets', master, '49', { buildingTypeId: office, work: every(quarterly, 12), areaIds: [1, 3] }],
  ['Window', 'Westgate windows', master, '49', { fields: { isCommercial: 1 }, work: every(monthly, 2) }],
  ['Maid', 'Caretaker’s flat', master, '51', { buildingTypeId: apartment, fields: { bedrooms: 1, bathrooms: 1 }, work: work(40, 44) }],
  ['Tile', 'School corridors', master, '51', { buildingTypeId: school, work: every(twiceAYear, 35), areaIds: [1, 5, 18] }],
  ['Moving', 'Staff apartment', master, '51', { buildingTypeId: apartment, areaIds: [1] }],
  ['Construction', 'New classroom wing', master, '51', { buildingTypeId: school, work: work(3), areaIds: [17, 5, 6] }],
  ['Disinfect', 'Flu season', master, '51', { buildingTypeId: school, fields: { confirmedCase: 1 }, work: work(2), areaIds: [17, 6, 18] }],
];

export function demoBids(site: Site) {
  const records = site.records(brightside);
  // Bids are created three days apart: 501 is dated 60 days back, 511 is 30 days back and 519, the
  // last, 6 days back.
  bids.forEach((bid, at) => addDemoBid(records, bid, String(501 + at), daysFromNow(-60 + at * 3)));
  measureBids(records);
  priceBids(records);
  combine(records);
  const followUp = { selected: '1', autoSend: '1', followUpType: 'first', useSecondaryBuilding: '0' };
  records.create(followUps, { ...followUp, reportId: '501', sendDate: calendarDay(5) });
  records.create(followUps, {
    ...followUp,
    reportId: '502',
    sendDate: calendarDay(7),
    useSecondaryBuilding: '1',
  });
}

/**
 * The customer must be on record already. One plan serves both steps, so the bid's row and its
 * parts agree.
 */
export function addDemoBid(records: Records, bid: DemoBid, id: string, created: string) {
  const [trade, name, owner, customerId, more] = bid;
  const plan = { name, owner, customer: records.get(customer, customerId)!, ...more };
  // The column for the creation date differs by trade, hence the computed key. It comes after the
  // spread so that the demo's date replaces one that `bidRecord` may have set.
  records.create(bidsOf[trade], { ...bidRecord(trade, plan), [tradeOf[trade].columns.created]: created }, id);
  // Comes after the row is created, as the parts are added under the bid's id.
  fillBid(records, trade, id, plan);
}

function combine(records: Records) {
  // The ids and modules must match the entries in `bids`: 512 is Janitorial, 513 Carpet and 514
  // Window. The janitorial member sets `jobspecs`, the other two `workspecs`.
  const members = [
    { reportId: '512', module: 'janitorial', jobspecs: '1' },
    { reportId: '513', module: 'carpet', workspecs: '1', taskView: 'B' },
    { reportId: '514', module: 'window', workspecs: '1' },
  ];
  // The combined bid carries the report and module of its first member as well, so a change of the
  // first member has to be made in both places.
  const { id } = records.create(combinedBid, { reportId: '512', module: 'janitorial' }, '71');
  // Positions count from 1 in the order of the list.
  members.forEach((member, at) =>
    records.create(combinedMember, { ...member, combinedBidId: id, position: at + 1, proposal: '1' }),
  );
}
