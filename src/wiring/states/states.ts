import type { Ng2StateDeclaration } from '@uirouter/angular';
import { moduleTree, statesOf } from '../moduleTree';
import type { AppStateName } from '../stateName';
import { stateTable } from './stateTable';

/** Every state of the app. */
export const states: Ng2StateDeclaration[] = statesOf(moduleTree).map((name) => ({
  name,
  ...stateTable[name as AppStateName],
}));
