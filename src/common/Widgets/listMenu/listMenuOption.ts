/** One entry of a list menu. Screens add fields of their own, such as the value that an entry filters by. */
export interface ListMenuOption<Item = unknown> {
  /** Plain text, or the field that the menu's `optionKey` names. */
  label?: string;
  action?: (entry: ListMenuOption<Item>) => unknown;
  /** Asked with the menu's `listItem`; the entry is listed when it answers true. */
  show?: (item: Item) => boolean;
  /** A heading, which can't be chosen. */
  group?: unknown;
  /** Listed under a heading. */
  groupBy?: unknown;
  indent?: boolean;
}
