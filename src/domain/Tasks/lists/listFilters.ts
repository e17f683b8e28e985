/*
 * Makes a new ListFilters for a pick in a menu and leaves the old object as it was. That is more
 * than style: the paged list keeps its offline rows for as long as the filters are the same
 * object. A pick sets the label on show together with the value behind it, so the two stay in
 * step.
 */
import { listStatusChoices, type ListStatusChoice } from '../listStatusChoices';
import type { BuildingChoice, BuildingParams } from './buildingFilter';
import type { KindMenu, MenuChoice } from './taskListKind';

type Menu = Pick<KindMenu<never>, 'displayKey' | 'param'>;

/** What the user has chosen above a list. It is stored whole, so its field names are a stored format. */
export interface ListFilters {
  statusSelect: ListStatusChoice;
  /** The label of each menu: `statusDisplay`, `selectedBuildingDisplay` and the kind's own. */
  [label: `${string}Display`]: string;
  searchValue: string;
  sortValues: string[] | null;
  filterParams: Partial<BuildingParams> & Record<string, unknown>;
}

const labelAt = (key: Menu['displayKey'], label: string): Record<typeof key, string> => ({ [key]: label });

export const defaultFilters = ({ displayKey }: Menu): ListFilters => ({
  statusSelect: listStatusChoices[0],
  statusDisplay: listStatusChoices[0].name,
  ...labelAt(displayKey, 'All'),
  selectedBuildingDisplay: 'All',
  searchValue: '',
  sortValues: null,
  filterParams: {},
});

export function withStatus(filters: ListFilters, choice: ListStatusChoice): ListFilters {
  const isClosed = choice.status === 'Completed' || choice.status === 'Skipped';
  // Closed tasks run from the latest date down. Any other choice resets the order, so it does not
  // outlast a return to 'Open'.
  const sortValues = isClosed ? ['displayDate DESC'] : null;
  return { ...filters, statusSelect: { ...choice }, statusDisplay: choice.name, sortValues };
}

export function withChoice(filters: ListFilters, menu: Menu, { label, value }: MenuChoice): ListFilters {
  const filterParams = { ...filters.filterParams, [menu.param]: value };
  return { ...filters, ...labelAt(menu.displayKey, label), filterParams };
}

/**
 * Both building fields are overwritten at once, so the null of 'All' replaces an earlier ['5']
 * instead of leaving it in force.
 */
export function withBuilding(filters: ListFilters, { label, params }: BuildingChoice): ListFilters {
  return { ...filters, selectedBuildingDisplay: label, filterParams: { ...filters.filterParams, ...params } };
}

export const chosenIn = ({ filterParams }: ListFilters, { param }: Menu) =>
  filterParams[param] as string | undefined;
