import { sameText } from '@/common/Utils/sameText';
import type { ListMenuOption } from '@/common/Widgets/listMenu/listMenuOption';
import type { CustomerBid } from '@/domain/Bids/Records/bidRows';
import type { BuildingChoice } from './bidFilter';

export interface BuildingEntry extends ListMenuOption, BuildingChoice {
  buildingName: string;
}

export const allBuildings: BuildingEntry = { buildingName: 'All' };

/**
 * The customer's address, its buildings and the names that only older bids know. Nothing for a customer without
 * further buildings, where there is nothing to choose.
 */
export function buildingMenu(
  buildings: readonly BuildingEntry[],
  bids: readonly CustomerBid[],
): BuildingEntry[] {
  if (buildings.length < 2) return [];
  const known = new Set([allBuildings, ...buildings].map(({ buildingName }) => buildingName));
  const saved = new Set(
    bids.flatMap(({ isOldBid, reportBuildingName: name }) =>
      sameText(isOldBid, '1') && name && !known.has(name) ? [name] : [],
    ),
  );
  return [
    allBuildings,
    ...buildings.map((building) => ({ ...building, indent: Boolean(building.customerBuildingId) })),
    ...[...saved].map((name) => ({ buildingName: name, savedName: name, indent: true })),
  ];
}
