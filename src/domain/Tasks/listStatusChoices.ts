import type { ListGrouping } from './listGrouping';

/** An entry of the status menu of a task list. */
export interface ListStatusChoice {
  name: string;
  /** Empty for all. */
  status: '' | 'Open' | 'Completed' | 'Skipped';
  /** Only the one header of that name is on show. */
  single?: boolean;
  /** Only month headers may be added. */
  datesOnly?: boolean;
}

export const listStatusChoices: readonly ListStatusChoice[] = [
  { name: 'Open', status: 'Open' },
  { name: 'Overdue', status: 'Open', single: true },
  { name: 'Unscheduled', status: 'Open', single: true },
  { name: 'Today', status: 'Open', single: true },
  { name: 'Upcoming', status: 'Open', datesOnly: true },
  { name: 'Completed', status: 'Completed' },
  { name: 'Skipped', status: 'Skipped' },
  { name: 'All', status: '' },
];

/** Those of `getOpenHeaders` that a choice shows. */
export function headersOnShow<Header extends ListGrouping>(
  headers: Readonly<Record<string, Header>>,
  { name, status, single, datesOnly }: ListStatusChoice,
): Header[] {
  return Object.values(headers).filter((header) =>
    single || datesOnly ? header.grouping === name : !status || header.status === status,
  );
}
