import { sameText } from '@/common/Utils/sameText';
import type { ListMenuOption } from '@/common/Widgets/listMenu/listMenuOption';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';

export interface PlacedRow {
  customerId?: string | number | null;
  /** Empty at the customer's own address. */
  customerBuildingId?: string | number | null;
}

/** Which of a customer's places a list shows, in the form that the server is asked with. */
export interface BuildingParams {
  /** Customers whose own address counts. */
  customerId: string[];
  /** Null for every building of those customers. */
  customerBuildingId: string[] | null;
}

export interface BuildingChoice extends ListMenuOption {
  label: string;
  params: BuildingParams;
}

type Entry = Pick<CustomerBuildingEntry, 'id' | 'buildingId' | 'buildingName' | 'secondaryName'>;

export const allBuildingsOf = (customerId: string): BuildingChoice => ({
  label: 'All',
  params: { customerId: [customerId], customerBuildingId: null },
});

/** The building menu on a customer's tab. Empty when there is nothing to choose. */
export function buildingChoices(customerId: string, entries: readonly Entry[]): BuildingChoice[] {
  return entries.length > 1 ? [allBuildingsOf(customerId), ...entries.map(choiceOf)] : [];
}

function choiceOf({ id, buildingId, buildingName, secondaryName = '' }: Entry): BuildingChoice {
  return buildingId
    ? { label: secondaryName, indent: true, params: { customerId: [], customerBuildingId: [buildingId] } }
    : { label: buildingName, params: { customerId: [id], customerBuildingId: [] } };
}

/** The choice that saved filters name. Those of another customer's list name none. */
export function findChoice(
  choices: readonly BuildingChoice[],
  saved: Partial<BuildingParams>,
): BuildingChoice | undefined {
  return choices.find(
    ({ params }) =>
      sameText(params.customerId.join(), saved.customerId?.join()) &&
      sameText(params.customerBuildingId?.join(), saved.customerBuildingId?.join()),
  );
}

export function isAtBuilding(row: PlacedRow, { customerId, customerBuildingId }: BuildingParams): boolean {
  return customerBuildingId && Number(row.customerBuildingId)
    ? customerBuildingId.includes(String(row.customerBuildingId))
    : customerId.includes(String(row.customerId));
}
