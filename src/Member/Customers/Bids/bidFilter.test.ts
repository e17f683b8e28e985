/*
 * Checks which bids pass the filters and in what order, and which names the building menu offers.
 * Both read the same six bids, whose dates, building ids and names are chosen to collide where a
 * careless comparison would go wrong.
 */
import type { CustomerBid } from '@/domain/Bids/Records/bidRows';
import { filteredBids, type BidFilters } from './bidFilter';
import { buildingMenu } from './buildingMenu';

const bid = (reportName: string, dateCreated: string, more: Partial<CustomerBid> = {}): CustomerBid => ({
  reportId: '1',
  reportName,
  dateCreated,
  module: 'Janitorial',
  isCombined: '0',
  isOldBid: '0',
  buildingName: 'Acme',
  reportBuildingName: null,
  customerBuildingId: null,
  ...more,
});
/**
 * An older bid is told by its flag and found by its saved name, not by a building id.
 */
const savedAs = (name: string) => ({ isOldBid: '1', buildingName: name, reportBuildingName: name }) as const;
const bids = [
  bid('Main Street', '2024-05-01T08:00:00Z', { customerBuildingId: '0', isCombined: '1' }),
  bid('Floors', '2024-05-01T17:00:00Z', { module: 'Tile', customerBuildingId: '12', isCombined: '1' }),
  bid('Yard', '2024-03-01T08:00:00Z', { customerBuildingId: '112', buildingName: 'Maintenance Depot' }),
  bid('attic', '2024-03-01T08:00:00Z', savedAs('Annex')),
  bid('Cellar', '2023-01-01T08:00:00Z', { ...savedAs('Annex'), module: 'Tile' }),
  bid('Shed', '2022-01-01T08:00:00Z', savedAs('North')),
];

// Floors leads Main Street by its later hour; attic and Yard share a time, so the name decides,
// whatever its case. Id 12 must not find 112, and "main" finds Yard through Maintenance Depot.
it.each<[Partial<BidFilters>, string]>([
  [{}, 'Floors, Main Street, attic, Yard, Cellar, Shed'],
  [{ trade: 'Tile' }, 'Floors, Cellar'],
  [{ trade: 'Combined' }, 'Floors, Main Street'],
  [{ building: { customerId: '7' } }, 'Main Street'],
  [{ building: { customerBuildingId: '12' } }, 'Floors'],
  [{ building: { savedName: 'Annex' } }, 'attic, Cellar'],
  [{ building: { savedName: 'Annex' }, trade: 'Tile' }, 'Cellar'],
  [{ search: 'main' }, 'Main Street, Yard'],
])('lists with %j the bids %s', (filters, expected) => {
  const shown = filteredBids(bids, { trade: 'All', building: {}, search: '', ...filters });
  expect(shown.map(({ reportName }) => reportName).join(', ')).toBe(expected);
});

it('offers each name that only older bids know once, and no menu without a further building', () => {
  const own = { buildingName: 'Acme', customerId: '7' };
  const menu = buildingMenu([own, { buildingName: 'North', customerBuildingId: '12' }], bids);
  // Annex stands on two bids but appears once; North is already a building, so its saved name adds
  // nothing.
  expect(menu.map(({ buildingName }) => buildingName)).toEqual(['All', 'Acme', 'North', 'Annex']);
  expect(buildingMenu([own], bids)).toEqual([]);
});
