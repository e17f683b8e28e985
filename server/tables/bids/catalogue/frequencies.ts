export interface Frequency {
  id: number;
  name: string;
  visitsAWeek: number;
}

export const oneTimeId = 12;

const frequency = (id: number, name: string, visitsAWeek: number) => ({ id, name, visitsAWeek });

/** How often a janitorial crew comes. */
export const buildingFrequencies: Frequency[] = [
  frequency(1, '1 day/wk.', 1),
  ...[2, 3, 4, 5, 6, 7].map((days) => frequency(days, `${days} days/wk.`, days)),
  frequency(8, 'Every other wk.', 0.5),
  frequency(9, 'Twice per mo.', 0.46),
  frequency(10, 'Monthly', 0.23),
  // Prices are for a month, in which there is just this visit.
  frequency(oneTimeId, 'One-Time', 0.2307692),
];

/** A task may be rarer than any visit. The ids that both lists have mean the same. */
export const taskFrequencies: Frequency[] = [
  ...buildingFrequencies,
  frequency(11, 'Quarterly', 0.077),
  frequency(13, 'Twice per yr.', 0.038),
  frequency(14, 'Yearly', 0.019),
];

/** How often carpet, tile and window work is done. The app takes id 1 for a one-time job. */
export const workFrequencies = [
  { id: 1, name: 'One Time', timesAYear: 1 },
  { id: 2, name: 'Weekly', timesAYear: 52 },
  { id: 3, name: 'Every Other Week', timesAYear: 26 },
  { id: 4, name: 'Monthly', timesAYear: 12 },
  { id: 5, name: 'Every Other Month', timesAYear: 6 },
  { id: 6, name: 'Quarterly', timesAYear: 4 },
  { id: 7, name: 'Twice a Year', timesAYear: 2 },
  { id: 8, name: 'Yearly', timesAYear: 1 },
];
