import type { CustomerInHand } from '@/wiring/storageKeys';
import type { ChecklistCategory, TicketOfChecklists } from '@/domain/Checklists/checklist';
import type { BuildingChoice, BuildingParams } from '@/domain/Tasks/lists/buildingFilter';

/** Whose checklists are listed. With neither they are the account's. */
export interface ChecklistPlace {
  customer?: CustomerInHand;
  ticket?: TicketOfChecklists;
}

interface CategoryChoice extends Pick<ChecklistCategory, 'categoryName'> {
  /** Null for all. */
  id: string | null;
}

interface PercentChoice {
  /** The most that may be done, from 0 to 1. */
  value: number;
  label: string;
}

/** What the user has chosen above a list. It is stored whole, so its field names are a stored format. */
export interface ChecklistListFilters extends BuildingParams {
  selectedBuildingDisplay: string;
  category: CategoryChoice;
  percentCompletion: PercentChoice;
  searchValue: string;
}

export const percentCompletionOptions: readonly PercentChoice[] = [1, 0.75, 0.5, 0.25].map((value) => ({
  value,
  label: `≤ ${value * 100}%`,
}));

export const allCategories: CategoryChoice = { id: null, categoryName: 'All' };

export const defaultChecklistFilters: ChecklistListFilters = {
  selectedBuildingDisplay: 'All',
  customerId: [],
  customerBuildingId: [],
  category: allCategories,
  percentCompletion: percentCompletionOptions[0],
  searchValue: '',
};

export const withBuilding = (
  filters: ChecklistListFilters,
  { label, params }: BuildingChoice,
): ChecklistListFilters => ({ ...filters, selectedBuildingDisplay: label, ...params });
