import type { Type } from '@angular/core';
import { UIView, type Ng2StateDeclaration, type Ng2ViewDeclaration } from '@uirouter/angular';
import type { StateName } from '../stateName';

/** A state without its name, which is its key in the table. */
export type ScreenState = Omit<Ng2StateDeclaration, 'name'>;

export type StateTable = Partial<Record<StateName, ScreenState>>;
export type LoadScreen = () => Promise<Type<unknown>>;

/**
 * A screen that is fetched when it is first entered, while its state is known from the start. Load each
 * screen from its own file: one index file that lists several puts them all into one bundle.
 */
export function screen(
  url: string | undefined,
  load: LoadScreen,
  more: ScreenState = {},
  slot = '$default',
): ScreenState {
  const view: Ng2ViewDeclaration = { component: undefined };
  const lazyLoad = async () => {
    view.component = await load();
    return {};
  };
  return { url, ...more, views: { [slot]: view }, lazyLoad };
}

/** Holds its children and has no page of its own. One with a page is a `screen` that is `abstract`. */
export function frame(url?: string, more: ScreenState = {}): ScreenState {
  return { url, abstract: true, component: UIView, ...more };
}

/** Parameters without a place in the URL that are null unless given. */
export const blank = (...names: string[]): Record<string, unknown> =>
  Object.fromEntries(names.map((name) => [name, null]));
