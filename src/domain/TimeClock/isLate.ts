/** In milliseconds, from the tap on. */
const longestChange = 300_000;

/**
 * Whether a change of the clock began too long ago to go on. While a phone is locked the app stands still, its timers
 * too. Hours later, neither the moment nor the place is that of the tap.
 */
export const isLate = (since: number): boolean => Date.now() - since > longestChange;
