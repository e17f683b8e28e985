/** The demo company's days are told from the day on which its data was made, so that "next week" is ahead. */
export const daysFromNow = (days: number) => new Date(Date.now() + days * 24 * 3600_000).toISOString();
