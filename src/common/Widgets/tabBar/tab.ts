/** One tab: a screen of the app, or a page of the web site. */
export interface TabMenuTab {
  title: string;
  state?: string;
  /** Further states under which the tab is the current one. */
  stateList?: readonly string[];
  /** Path of a page below the site's root, for a tab without a state. */
  href?: string;
  /** A tab without access isn't shown. */
  hasAccess: boolean;
  /** Refused in the phone app without a connection. */
  disableOffline?: boolean;
}

export function isSelectedTab({ state, stateList = [] }: TabMenuTab, current: string): boolean {
  return state === current || stateList.includes(current);
}
