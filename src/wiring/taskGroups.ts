/** English names, the first for January: they title the groups of tickets and inspections. */
export const monthNamesConst = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
] as const;

/** Order of the groups of tasks by their status. */
export const statusSortConst = { Open: 1, Completed: 2, Skipped: 3 } as const;
