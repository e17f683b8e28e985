import type { TargetState, Transition } from '@uirouter/angular';
import type { StateName } from '@/wiring/stateName';

/** What an entry hook returns to send the user somewhere else. */
export function redirect(change: Transition, state: StateName): TargetState {
  return change.router.stateService.target(state);
}
