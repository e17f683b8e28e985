/**
 * The order of the hooks that run after a change of screen: `transitions.onSuccess({}, …, { priority })`.
 * The new screen itself starts at 0, so whatever it sets comes after all of these. The history comes before the
 * router takes over the new parameters, since it records the old ones.
 */
export const screenChangeOrder = { history: 10_001, startBlock: 3000, frame: 2000, banner: 1000 } as const;
