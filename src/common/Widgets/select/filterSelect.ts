import { createGlobalPositionStrategy, createOverlayRef } from '@angular/cdk/overlay';
import { TemplatePortal } from '@angular/cdk/portal';
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  type ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  output,
  type TemplateRef,
  untracked,
  viewChild,
  ViewContainerRef,
} from '@angular/core';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { Icon } from '@/common/Widgets/icon/icon';
import { OpenSelect } from './openSelect';
import type { SelectChange, SelectColumns, SelectGroup } from './selectGroup';
import { prepareLines, type SelectLine } from './selectLine';
import { SelectPanel } from './selectPanel';

/**
 * The app's drop-down: a button with the choice, and a list that can be searched.
 *
 *     <sv-filter-select label="Customer" [items]="customers()" displayKey="name" matchKey="id" [(value)]="customer" />
 *
 * Rows are records or plain values. For a stored position in a list of texts bind `[(position)]`:
 *
 *     <sv-filter-select label="Phone type" [items]="phoneNumberConst.phone1Options" [(position)]="phone1Type" />
 *
 * The button shows the bound value: a pick appears only once the screen has taken it over.
 * In a form it goes inside `sv-field`, like any input.
 */
@Component({
  selector: 'sv-filter-select',
  templateUrl: './filterSelect.html',
  styleUrl: './filterSelect.scss',
  imports: [Icon, SelectPanel],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterSelect<T> {
  /** The name for screen readers. */
  readonly label = input.required<string>();
  readonly items = input<readonly T[]>([]);
  /** Rows under headings, in place of `items`. */
  readonly groups = input<readonly SelectGroup<T>[]>();
  readonly value = input<T | null>();
  /** The user has picked another row than the current one. */
  readonly valueChange = output<T>();
  /** The chosen row's index in `items`, for a choice that is stored as a number. */
  readonly position = input<number | string | null>();
  readonly positionChange = output<number>();

  /** The field shown; plain values need none. */
  readonly displayKey = input<keyof T & string>();
  /** Shown on the button in place of `displayKey`, where the row has it. */
  readonly selectText = input<keyof T & string>();
  /** The fields that identify a row; without them rows are compared by reference. */
  readonly matchKey = input<(keyof T & string) | readonly (keyof T & string)[]>();
  /** The fields searched, when it isn't the one shown. */
  readonly searchKeys = input<readonly (keyof T & string)[]>();
  readonly placeholder = input('Select...');
  readonly hideSearch = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  /** For `sv-multi-column-select`. */
  readonly columns = input<SelectColumns<T>>();
  /** The rows are still loading. */
  readonly loading = input(false, { transform: booleanAttribute });

  /** Text of a first row that closes the list and picks nothing. */
  readonly addSelectText = input('');
  /** Text of a first row such as "+ New Building", which raises `addNew`. */
  readonly addNewText = input('');
  readonly addNew = output<void>();

  /** Asks about unsaved changes before a pick counts. */
  readonly useCheckChanges = input(false, { transform: booleanAttribute });
  /** Asked before a pick counts, for instance with a dialog. On false the button and the value stay as they are. */
  readonly mayPick = input<(row: T) => boolean | Promise<boolean>>();
  /** The user has picked a row, the current one included. Raised before `valueChange`. */
  readonly changeSelected = output<SelectChange<T>>();

  private readonly opened = inject(OpenSelect).current;
  private readonly injector = inject(Injector);
  private readonly viewContainer = inject(ViewContainerRef);
  private readonly ends = inject(DestroyRef);
  private readonly panel = viewChild.required<TemplateRef<unknown>>('panel');
  private readonly button = viewChild.required<ElementRef<HTMLButtonElement>>('button');

  protected readonly isOpen = computed(() => this.opened() === this);
  protected readonly hasSearch = computed(() => !this.hideSearch() && !!this.displayKey());

  private readonly bound = computed(() => {
    const position = this.position();
    return position == null || position === '' ? this.value() : this.items()[Number(position)];
  });
  /** Differs from the bound value only after `reset()`. */
  private readonly current = linkedSignal(this.bound);
  private lastPick?: SelectChange<T>;
  protected readonly text = computed(() => {
    const current = this.current();
    if (!current) return '';
    const buttonKey = this.selectText();
    return (buttonKey && String(current[buttonKey] ?? '')) || this.textOf(current);
  });

  protected readonly isCurrent = computed(() => {
    const current = this.current();
    const keys = [this.matchKey() ?? []].flat() as (keyof T)[];
    if (current == null) return () => false;
    if (!keys.length) return (row: T) => row === current;
    return (row: T) => keys.every((key) => row[key] === current[key]);
  });

  protected readonly linesFor = computed(() => {
    const displayKey = this.displayKey();
    return prepareLines<T>({
      fixed: this.fixedLines(),
      groups: this.groups() ?? [{ name: '', items: this.items() }],
      textOf: (row) => this.textOf(row),
      searchKeys: this.searchKeys() ?? (displayKey ? [displayKey] : []),
    });
  });

  constructor() {
    effect((onCleanup) => {
      // Attaching renders the panel. Tracked, new rows would rebuild it and empty its search.
      if (this.isOpen()) onCleanup(untracked(() => this.showPanel()));
    });
    this.ends.onDestroy(() => this.close());
  }

  protected open(): void {
    this.opened.set(this);
  }

  close(): void {
    if (this.isOpen()) this.opened.set(undefined);
  }

  /**
   * Shows the value from before the last pick again, unless the screen has bound another one since.
   * It raises no event: the screen sets its own value back.
   */
  reset(): void {
    const { lastPick } = this;
    if (lastPick && this.isCurrent()(lastPick.newItem)) this.current.set(lastPick.oldItem);
  }

  protected async pick(row: T): Promise<void> {
    this.close();
    const changes = this.useCheckChanges() ? this.injector.get(CheckChangesService) : undefined;
    // The row that is chosen already leads nowhere.
    if (changes && row !== this.current() && !(await changes.mayLeave())) return;
    const mayPick = this.mayPick();
    if (mayPick && !(await mayPick(row))) return;

    const oldItem = this.current();
    this.lastPick = { newItem: row, oldItem };
    this.changeSelected.emit(this.lastPick);
    if (row === oldItem) return;
    // Undoes a `reset()`: if the picked row is still the bound value, the input would not change.
    this.current.set(this.bound());
    this.valueChange.emit(row);
    // A pick may close the dialog around it.
    if (!this.ends.destroyed) this.positionChange.emit(this.items().indexOf(row));
  }

  private textOf(row: T): string {
    const key = this.displayKey();
    return String((key ? row[key] : row) ?? '');
  }

  private fixedLines(): SelectLine<T>[] {
    const lines: SelectLine<T>[] = [];
    if (this.loading()) lines.push({ kind: 'loading' });
    if (this.addSelectText()) lines.push({ kind: 'select', text: this.addSelectText() });
    if (this.addNewText()) lines.push({ kind: 'addNew', text: this.addNewText() });
    return lines;
  }

  private showPanel(): () => void {
    const overlay = createOverlayRef(this.injector, {
      hasBackdrop: true,
      backdropClass: 'cdk-overlay-transparent-backdrop',
      positionStrategy: createGlobalPositionStrategy(this.injector),
    });
    overlay.attach(new TemplatePortal(this.panel(), this.viewContainer));
    overlay.backdropClick().subscribe(() => this.close());
    return () => {
      overlay.dispose();
      this.button().nativeElement.focus({ preventScroll: true });
    };
  }
}
