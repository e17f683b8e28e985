import type { Type } from '@angular/core';
import type { Ng2StateDeclaration, Ng2ViewDeclaration } from '@uirouter/angular';

/**
 * A state whose screen is fetched when it is first entered, while the state itself is known from the start.
 * Load each screen from its own file: one index file that lists several puts them all into one bundle.
 */
export function lazyScreen(
  state: Ng2StateDeclaration,
  load: () => Promise<Type<unknown>>,
  slot = '$default',
): Ng2StateDeclaration {
  const view: Ng2ViewDeclaration = { component: undefined };
  const lazyLoad = async () => {
    view.component = await load();
    return {};
  };
  return { ...state, views: { [slot]: view }, lazyLoad };
}
