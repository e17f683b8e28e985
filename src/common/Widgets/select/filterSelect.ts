import { booleanAttribute, ChangeDetectionStrategy, Component, input, model, output } from '@angular/core';
import type { SelectChange, SelectGroup } from './selectGroup';

/**
 * The app's drop-down: a button with the choice, and a list that can be searched.
 *
 * `<sv-filter-select label="Customer" [items]="customers()" displayKey="name" matchKey="id" [(value)]="customer" />`
 *
 * Rows are records or plain values. For a stored position in a list of texts bind `[(position)]`.
 */
@Component({
  selector: 'sv-filter-select',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterSelect<T> {
  /** What is chosen here, for those who hear the page and as the title of the list. */
  readonly label = input.required<string>();
  readonly items = input<readonly T[]>([]);
  /** Rows under headings, in place of `items`. */
  readonly groups = input<readonly SelectGroup<T>[]>();
  readonly value = model<T | null>();
  /** The chosen row's place in `items`, for what is stored as a number. */
  readonly position = model<number | string | null>();

  /** The field shown; plain values need none. */
  readonly displayKey = input<keyof T & string>();
  /** Shown on the button in place of `displayKey`, where the row has it. */
  readonly selectText = input<keyof T & string>();
  /** The fields that tell which row is the chosen one. */
  readonly matchKey = input<(keyof T & string) | readonly (keyof T & string)[]>();
  readonly searchKeys = input<readonly (keyof T & string)[]>();
  readonly placeholder = input('Select...');
  readonly hideSearch = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  /** The rows are on their way. */
  readonly loading = input(false, { transform: booleanAttribute });

  /** Text of a first row such as "+ New Building", which raises `addNew`. */
  readonly addNewText = input('');
  readonly addNew = output<void>();
  /** Asked before a pick counts, such as "Move to this building?". */
  readonly mayPick = input<(row: T) => boolean | Promise<boolean>>();
  /** A person has picked a row, the current one included. */
  readonly changeSelected = output<SelectChange<T>>();
}
