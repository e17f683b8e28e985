/**
 * A moment before the start of the work day belongs to the day before. The date's own fields are compared, so it
 * has to show the time on the account's wall clock.
 */
export function isBeforeWorkday(date: Date | null | undefined, start: string | null | undefined): boolean {
  if (!date || !start) return false;
  const [hours, minutes, seconds] = start.split(':').map(Number);
  const boundary = new Date(date);
  boundary.setHours(hours, minutes, seconds);
  return date < boundary;
}
