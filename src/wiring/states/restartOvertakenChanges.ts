import type { Transition, UIRouter } from '@uirouter/angular';

/** After every other hook before the start, but before the router's own test for a change that leads nowhere. */
const lastBeforeStart = -9000;

/**
 * A change that waits for its screen's code isn't superseded by another one, and would go on from the screen that was
 * on show at its tap. The screen that came meanwhile would then never be removed. So the later tap wins, afresh.
 */
export function restartOvertakenChanges({ transitionService, stateService, globals }: UIRouter): void {
  const askedAt = (change: Transition) => change.originalTransition().$id;
  let stayedAt = -1;
  transitionService.onBefore(
    {},
    (change) => {
      // A tap for the screen on show takes back the one before it.
      if (change.ignored() && change.to() === globals.current) stayedAt = askedAt(change);
      if (askedAt(change) < stayedAt) return false;
      const shown = globals.successfulTransitions.peekTail() as Transition | undefined;
      if (!shown || change.treeChanges('from') === shown.treeChanges('to')) return true;
      if (askedAt(change) < askedAt(shown)) return false;
      const { custom, reload } = change.options() as { custom: unknown; reload: boolean };
      const refuse = () => false;
      return stateService.transitionTo(change.to(), change.params(), { custom, reload }).then(refuse, refuse);
    },
    { priority: lastBeforeStart },
  );
}
