import type { moduleTree } from './moduleTree';

type StatesIn<M> = M extends readonly (infer Name)[] ? Name : { [K in keyof M]: StatesIn<M[K]> }[keyof M];

/**
 * Taken from the module tree and not from the state table, which names every screen: whoever imported a type of
 * that table would have the whole app compiled along.
 */
export type AppStateName = StatesIn<typeof moduleTree>;

/** The web site's sign-up is a bundle of its own. */
export type SignUpStateName =
  'registration' | `registration.${'account' | 'agreement' | 'returning' | 'setup' | 'summary' | 'welcome'}`;

export type StateName = AppStateName | SignUpStateName;
