import type { CustomerBuilding, CustomerBuildingEntry } from '@/domain/Customers/customer';
import type { PlaceId } from '@/domain/Customers/placePhotos';

/**
 * A building's row of the list, a building's or a customer's record, or just the `customerId` for a new building.
 * `id` is the customer's in all of them, and a building's own is `buildingId`.
 */
export type GivenBuilding = Partial<CustomerBuildingEntry & CustomerBuilding> & {
  customerBuildingId?: string;
};

/** What the building screen is opened with. */
export interface BuildingParams {
  type: 'Add' | 'Save';
  /** The customer's name. */
  title: string | null;
  building: GivenBuilding | null;
  /** What was typed before the user left for the photo viewer. */
  edits: GivenBuilding | null;
  /** The trade of the bid that the user came from. */
  fromModule: string | null;
}

/** The stored record that is edited; nothing for a new building. */
export function placeOf({ id, buildingId, customerBuildingId }: GivenBuilding): PlaceId | undefined {
  if (buildingId) return { type: 'CustomerBuildings', id: String(customerBuildingId || buildingId) };
  return id ? { type: 'Customers', id: String(id) } : undefined;
}

export function nameOf(given: GivenBuilding): string {
  const place = placeOf(given);
  if (!place) return '';
  if (place.type === 'Customers') return given.name || given.buildingName || '';
  return given.secondaryName || given.buildingname || given.buildingName || '';
}
