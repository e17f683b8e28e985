import type { ListMenuOption } from '@/common/Widgets/listMenu/listMenuOption';
import { followUpGroups, followUpTitles, type FollowUpType } from '@/domain/FollowUps/followUpTitles';

export interface FilterOption extends ListMenuOption {
  name: string;
  /** None for "All" and for headings. */
  value?: unknown;
}

export interface FilterMenu {
  label: string;
  /** Where the filters keep the chosen name, and where their `filterParams` keep its value. */
  select: `${string}Select`;
  param: string;
  options: readonly FilterOption[];
}

/** What the user has chosen above a list. It is stored whole, so its field names are a stored format. */
export interface FollowUpFilters {
  [select: `${string}Select`]: string;
  searchValue: string;
  filterParams: Record<string, unknown>;
}

const all: FilterOption = { name: 'All' };

const typeOptions = (valueOf: (type: FollowUpType) => unknown): FilterOption[] => [
  all,
  ...followUpGroups.flatMap(({ heading, types }) => [
    { name: heading, group: true },
    ...types.map((type) => ({ name: followUpTitles[type]!, value: valueOf(type), indent: true })),
  ]),
];
const sameName = (...names: string[]): FilterOption[] => [
  all,
  ...names.map((name) => ({ name, value: name })),
];

export const scheduledMenus: readonly FilterMenu[] = [
  {
    label: 'Due',
    select: 'scheduledSelect',
    param: 'grouping',
    options: sameName('Overdue', 'Today', 'Upcoming'),
  },
  {
    label: 'Sending',
    select: 'autoSelect',
    param: 'autoSendStatus',
    options: sameName('Manual', 'Auto Send'),
  },
  { label: 'Type', select: 'typeSelect', param: 'followUpType', options: typeOptions((type) => type) },
];

/** The server takes lists of values, under its own names of the columns. */
export const sentMenus: readonly FilterMenu[] = [
  {
    label: 'Status',
    select: 'statusSelect',
    param: 'FUER.statusType',
    options: [
      all,
      { name: 'Not Delivered', value: ['Sent', 'Returned'] },
      { name: 'Not Opened', value: ['Delivered'] },
      { name: 'Opened', value: ['Opened'] },
    ],
  },
  {
    label: 'Type',
    select: 'submitSelect',
    param: 'FUEH.followUpType',
    options: typeOptions((type) => [type]),
  },
];

export function defaultFilters(menus: readonly FilterMenu[]): FollowUpFilters {
  const selects = menus.map(({ select }) => [select, all.name]);
  return { ...Object.fromEntries(selects), searchValue: '', filterParams: {} };
}

export function withOption(
  filters: FollowUpFilters,
  { select, param }: FilterMenu,
  { name, value }: FilterOption,
): FollowUpFilters {
  const { [param]: _, ...others } = filters.filterParams;
  return { ...filters, [select]: name, filterParams: value ? { ...others, [param]: value } : others };
}
