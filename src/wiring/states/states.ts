import type { Ng2StateDeclaration } from '@uirouter/angular';
import { appStates } from '../stateName';
import { stateTable } from './stateTable';

/** Every state of the app. */
export const states: Ng2StateDeclaration[] = appStates.map((name) => ({ name, ...stateTable[name] }));
