import type { Ng2StateDeclaration } from '@uirouter/angular';
import { moduleTree, statesOf } from './moduleTree';
import { stateTable, type StateName } from './stateTable';

/** Every state of the app. */
export const states: Ng2StateDeclaration[] = statesOf(moduleTree).map((name) => ({
  name,
  ...stateTable[name as StateName],
}));
