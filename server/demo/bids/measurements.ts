/*
 * Gives the demo bids their rooms, stairs and window panes, and two janitorial bids their prices.
 * `measureBids` walks through `measured`, where `measureBid` pairs each list of rooms with an area
 * of the bid and `measure` writes the rooms. The bids and their parts must exist by then, since
 * areas and window floors are looked up rather than created. manyBids.ts calls `measure` directly
 * for areas it has found itself.
 */
import type { Records } from '../../store/records.ts';
import type { Row } from '../../store/table.ts';
import { areasOfBid } from '../../tables/bids/footage.ts';
import { bidPrice } from '../../tables/bids/janitorialPrice.ts';
import { countItems } from '../../tables/bids/janitorialWork.ts';
import {
  areasOf,
  janitorialProposal,
  paneLine,
  stairwell,
  windowFloor,
  type AreaTrade,
} from '../../tables/bids/partTables.ts';
import { janitorialBid } from '../../tables/bids/tables.ts';

/**
 * `length` and `width` are those of one room, and `qty` says how many such rooms there are.
 */
export type Room = [description: string, qty: number, length: number, width: number, surface: string];

const [carpet, waxed, unwaxed, wood] = ['carpet', 'hardwax', 'hardnonwax', 'wood'];

// The dental practice is measured by three trades.
const waitingRoom: Room[] = [
  ['Waiting room', 1, 30, 20, carpet],
  ['Vestibule', 1, 10, 8, unwaxed],
];
/**
 * Shared by bids 501 and 506, so a change here alters both.
 */
const examRooms: Room[] = [
  ['Operatory', 6, 12, 10, waxed],
  ['X-ray', 1, 10, 8, waxed],
];
const offices: Room[] = [['Doctor’s office', 2, 14, 12, carpet]];
const halls: Room[] = [['Main hall', 1, 60, 5, carpet]];
const restrooms: Room[] = [['Restroom', 2, 10, 8, unwaxed]];

/** The rooms of each bid, area by area in the bid's order. */
// prettier-ignore
const measured: [AreaTrade, bidId: string, ...areas: Room[][]][] = [
  ['Janitorial', '501', waitingRoom, examRooms, offices, halls, restrooms, [['Staff kitchen', 1, 16, 14, wood]]],
  ['Carpet', '504', waitingRoom, offices, halls, restrooms],
  ['Disinfect', '506', waitingRoom, examRooms, restrooms],
  ['Maid', '507',
    [['Kitchen', 1, 15, 12, unwaxed]],
    [['Full bath', 2, 9, 6, unwaxed], ['Powder room', 1, 6, 4, unwaxed]],
    [['Main bedroom', 1, 16, 13, carpet], ['Bedroom', 2, 12, 11, carpet]],
    [['Living room', 1, 20, 15, wood]],
    [['Dining area', 1, 12, 11, wood]],
    [['Entry', 1, 18, 5, waxed]]],
  ['Moving', '508',
    [['Living and bedroom', 1, 25, 20, carpet], ['Kitchen and bath', 1, 15, 12, unwaxed]],
    [['Living and bedrooms', 1, 30, 25, carpet], ['Kitchen and baths', 1, 20, 14, unwaxed]]],
  ['Construction', '509', [['Spray bays', 2, 40, 25, unwaxed]], [['Foreman’s office', 1, 15, 12, waxed]], restrooms],
  ['Tile', '510', [['Showroom', 1, 60, 40, waxed]], [['Customer lounge', 1, 20, 15, waxed]], restrooms],
  ['Janitorial', '512', [['Reception', 1, 24, 18, waxed]], [['Partner’s office', 8, 15, 14, carpet]], restrooms],
  ['Carpet', '513', [['Reception rug', 1, 12, 10, carpet]], [['Partner’s office', 8, 15, 14, carpet]]],
];

/** Under the ids of their bids. */
const prices = {
  501: {
    userhours: '2.5',
    usewages: 'd',
    wages: '17.25',
    finalprice: '1895.00',
    compensation: 'usestandard',
  },
  512: { compensation: 'Y', compensationm1: 'Billed at the end of each month as agreed.' },
};

export function measureBids(records: Records) {
  for (const [trade, bidId, ...roomsByArea] of measured) measureBid(records, trade, bidId, roomsByArea);
  const stairs = { description: 'Back stairs', qty: 2, sqft: 3, surface: unwaxed, frequencyid: 5 };
  records.create(stairwell, { reportid: '501', ...stairs });
  // The numeric keys of `prices` arrive here as strings, which is the form the bids' ids have.
  for (const [id, price] of Object.entries(prices)) {
    // `bidPrice` supplies the fields and those in `prices` replace them, so 501 ends up with a
    // final price of 1895.00 whatever was worked out.
    records.create(janitorialProposal, { ...bidPrice(records.get(janitorialBid, id)!), ...price });
  }

  // Bid 505 needs at least two window floors; with fewer, the lines of the second would be stored
  // without a floor.
  const [first, second] = records.find(windowFloor, { report_id: '505' }).map((floor) => floor['id']);
  for (const line of [
    { report_floor_id: first, windowtype_id: 1, description: 'Street side', panes: 24, screens: 8, hwd: 4 },
    { report_floor_id: first, windowtype_id: 2, description: 'Patio', panes: 4, screens: 2 },
    { report_floor_id: second, windowtype_id: 1, description: 'Offices', panes: 16, screens: 16, grids: 6 },
    { report_floor_id: second, windowtype_id: 3, description: 'Stair window', panes: 12 },
  ]) {
    // The zeros stand in for counts a line leaves out: 'Patio' keeps its 2 screens and gets 0 for
    // `grids` and `hwd`.
    records.create(paneLine, { screens: 0, grids: 0, hwd: 0, ...line });
  }
}

/**
 * Rooms and areas are matched by position alone, so the lists must follow the order of
 * `areasOfBid`. There may be fewer lists than areas: 501 asks for eight areas and has six lists.
 * One list too many would fail in `measure`, which reads the id of its area.
 */
export function measureBid(records: Records, trade: AreaTrade, bidId: string, roomsByArea: Room[][]) {
  const areas = areasOfBid(records, trade, bidId);
  roomsByArea.forEach((rooms, at) => measure(records, trade, areas[at], rooms));
}

export function measure(records: Records, trade: AreaTrade, area: Row, rooms: Room[]) {
  const isJanitorial = trade === 'Janitorial';
  for (const [description, qty, length, width, surface] of rooms) {
    // `sqft` is for a single room and leaves `qty` out: an operatory is 12 × 10 = 120, although
    // there are 6 of them.
    const room = { description, qty, length, width, sqft: length * width, surface };
    records.create(areasOf[trade].rooms, {
      bidAreaId: area['id'],
      ...room,
      density: isJanitorial ? 'average' : null,
    });
  }
  // Runs once after the loop, when the area's rooms are all in place.
  if (isJanitorial) countItems(records, area['id']);
}
