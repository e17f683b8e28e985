/** One entry of a list menu. Screens add fields of their own, such as the value that an entry filters by. */
export interface ListMenuOption<Item = unknown> {
  /** Plain text, or the field that the menu's `optionKey` names. */
  label?: string;
  /** Not run in a menu whose `optionClick` the screen listens to. */
  action?: (entry: ListMenuOption<Item>) => unknown;
  /** Called with the menu's `listItem` each time the menu opens; the entry is listed when it returns true. */
  show?: (item: Item) => boolean;
  /** A heading, which can't be chosen. */
  group?: unknown;
  /** Listed under a heading. */
  groupBy?: unknown;
  indent?: boolean;
}
