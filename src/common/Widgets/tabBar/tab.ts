import type { StateName } from '@/wiring/stateName';

/** One tab: a screen of the app, or a page of the web site. */
export interface TabMenuTab {
  title: string;
  state?: StateName;
  /** Further states under which the tab is the current one. */
  stateList?: readonly StateName[];
  /** Path of a page below the site's root, for a tab without a state. */
  href?: string;
  /** Runs before that page opens, for what the web site must be told first. */
  beforePage?: () => Promise<unknown>;
  /** A tab without access isn't shown. */
  hasAccess: boolean;
  /** Refused in the phone app without a connection. */
  disableOffline?: boolean;
}

export function isSelectedTab({ state, stateList = [] }: TabMenuTab, current: StateName | ''): boolean {
  return state === current || stateList.some((name) => name === current);
}
