/** From Sunday on, each with its bit in a mask of days. */
export const weekdays = [
  { name: 'Sunday', letter: 'S', mask: 64 },
  { name: 'Monday', letter: 'M', mask: 32 },
  { name: 'Tuesday', letter: 'T', mask: 16 },
  { name: 'Wednesday', letter: 'W', mask: 8 },
  { name: 'Thursday', letter: 'R', mask: 4 },
  { name: 'Friday', letter: 'F', mask: 2 },
  { name: 'Saturday', letter: 'S', mask: 1 },
] as const;

const everyDay = 7;

/** The frequencies 1 to 6 are that many days a week, which the user picks. */
export const picksDays = (frequencyId: string) => Number(frequencyId) < everyDay;

/** The days of the work as the server takes them: each chosen one as its mask, any other as an empty text. */
export function serviceDays(frequencyId: string, picked: number) {
  const chosen = Number(frequencyId) === everyDay ? 127 : picksDays(frequencyId) ? picked : 0;
  const days = weekdays.map(({ mask }) => (chosen & mask ? mask : ''));
  return { days, extendedData: JSON.stringify({ scheduledDays: chosen, frequencyid: frequencyId }) };
}

export function daysProblem(frequencyId: string, picked: number): string | undefined {
  const count = weekdays.filter(({ mask }) => picked & mask).length;
  return picksDays(frequencyId) && count !== Number(frequencyId) ? daysHint(frequencyId) : undefined;
}

export const daysHint = (frequencyId: string) => `Select (${Math.trunc(Number(frequencyId))}) days`;
