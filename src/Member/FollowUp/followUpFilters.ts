import type { ListMenuOption } from '@/common/Widgets/listMenu/listMenuOption';
import { followUpGroups, followUpTitles, type FollowUpType } from '@/domain/FollowUps/followUpTitles';

export interface FollowUpOption extends ListMenuOption {
  label: string;
  /** None for "All" and for headings. */
  value?: unknown;
}

export interface FollowUpMenu {
  label: string;
  /** Where the filters keep the chosen name, and where their `filterParams` keep its value. */
  select: `${string}Select`;
  param: string;
  options: readonly FollowUpOption[];
}

/** What the user has chosen above a list. It is stored whole, so its field names are a stored format. */
export interface FollowUpFilters {
  [select: `${string}Select`]: string;
  searchValue: string;
  filterParams: Record<string, unknown>;
}

const all: FollowUpOption = { label: 'All' };

const typeOptions = (valueOf: (type: FollowUpType) => unknown): FollowUpOption[] => [
  all,
  ...followUpGroups.flatMap(({ heading, types }) => [
    { label: heading, group: true },
    ...types.map((type) => ({ label: followUpTitles[type]!, value: valueOf(type), indent: true })),
  ]),
];
const sameName = (...labels: string[]): FollowUpOption[] => [
  all,
  ...labels.map((label) => ({ label, value: label })),
];

export const scheduledMenus: readonly FollowUpMenu[] = [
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
export const sentMenus: readonly FollowUpMenu[] = [
  {
    label: 'Status',
    select: 'statusSelect',
    param: 'FUER.statusType',
    options: [
      all,
      { label: 'Not Delivered', value: ['Sent', 'Returned'] },
      { label: 'Not Opened', value: ['Delivered'] },
      { label: 'Opened', value: ['Opened'] },
    ],
  },
  {
    label: 'Type',
    select: 'submitSelect',
    param: 'FUEH.followUpType',
    options: typeOptions((type) => [type]),
  },
];

export function defaultFilters(menus: readonly FollowUpMenu[]): FollowUpFilters {
  const selects = menus.map(({ select }) => [select, all.label]);
  return { ...Object.fromEntries(selects), searchValue: '', filterParams: {} };
}

export function withOption(
  filters: FollowUpFilters,
  { select, param }: FollowUpMenu,
  { label, value }: FollowUpOption,
): FollowUpFilters {
  const { [param]: _, ...others } = filters.filterParams;
  return { ...filters, [select]: label, filterParams: value ? { ...others, [param]: value } : others };
}
