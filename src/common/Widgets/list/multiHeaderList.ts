import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  DestroyRef,
  effect,
  inject,
  Injector,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { type ListHeader, mHLIncreaseLimitConst, multiHeaderListLimitConst } from '@/common/Lists/listHeader';
import type { RowFilters } from '@/common/Lists/rowFilter';
import { resetBoxes } from '@/common/Lists/tickedRows';
import type { SearchKey } from '@/common/Lists/rowSearch';
import { onChange } from '@/common/Utils/onChange';
import type { SavedListState } from '@/wiring/storageKeys';
import { HeaderRows } from './headerRows';
import { LineList } from './lineList';
import { defaultRowHeight, type ListLine } from './listLine';
import { ListRow } from './listRow';
import { nextStep, toSections } from './listSections';
import { listPosition, type ListPosition, savedHeaders } from './listPosition';

/** How long the rows stay hidden after a change of filters, so that the user notices the change. */
const resetTime = 500;

/**
 * Rows in groups, each group fetched when it scrolls into view. It fills the height that its parent leaves it.
 *
 *     <sv-multi-header-list [headers]="headers()" [queryList]="queryList" [searchKeys]="['name', 'ticketNumber']"
 *                           [search]="search()" [filters]="filters()" (rowClick)="open($event)">
 *       <sv-ticket-row *svListRow="let row of headers()" [ticket]="row" />
 *     </sv-multi-header-list>
 *
 * A screen that comes back to the same place saves `position()` when it leaves and hands it back as `startAt`.
 */
@Component({
  selector: 'sv-multi-header-list',
  template: `<sv-line-list
    scrollerId="multiHeaderList"
    [lines]="lines()"
    [row]="row()"
    [rowHeight]="rowHeight()"
    [rowClass]="rowClass()"
    (rowClick)="rowClick.emit($event)"
  />`,
  styles: ':host { display: flex; flex: 1 1 0; min-height: 0; height: 100%; }',
  imports: [LineList],
  // Not OnPush, for the reason given in `LineList`.
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class MultiHeaderList<T extends object> {
  readonly headers = input.required<readonly ListHeader<T>[]>();
  /** Fetches all rows of one header. Called for one header at a time; a failure shows with a way to try again. */
  readonly queryList = input.required<(header: ListHeader<T>) => Promise<readonly T[]>>();
  /** Order of the headers, where it isn't the order given. */
  readonly headerSort = input<(a: ListHeader<T>, b: ListHeader<T>) => number>();
  /** Appends the next page of headers, where they come in pages. Called when the last one's end is in view. */
  readonly headerQuery = input<() => Promise<unknown>>();
  /** The screen is busy, for instance with its first headers: nothing is fetched meanwhile. */
  readonly wait = input(false);

  readonly searchKeys = input<readonly SearchKey<T>[]>([]);
  readonly search = input('');
  /** Changing the filters, or clearing the search, scrolls to the top and unticks every row. */
  readonly filters = input<RowFilters<T> | null>();

  readonly rowHeight = input(defaultRowHeight);
  readonly rowClass = input<(row: T) => string>();
  readonly rowClick = output<T>();
  readonly startAt = input<Partial<SavedListState> | null>();

  protected readonly row = contentChild.required<ListRow<T>>(ListRow);
  private readonly list = viewChild.required<LineList<T>>(LineList);
  private readonly isResetting = signal(false);
  private readonly moreHeaders = signal<'loading' | 'failed' | undefined>(undefined);
  private readonly isRestored = signal(false);
  private readonly isRestoring = computed(
    () => !this.isRestored() && savedHeaders(this.startAt()).length > 0,
  );
  private readonly rowsOf = new WeakMap<ListHeader<T>, HeaderRows<T>>();
  private readonly injector = inject(Injector);
  private readonly ends = inject(DestroyRef);
  private resetTimer?: ReturnType<typeof setTimeout>;
  private askedAfter?: ListHeader<T>;

  private readonly sections = computed(() => {
    const sort = this.headerSort();
    const headers = sort ? [...this.headers()].sort(sort) : this.headers();
    return toSections(
      headers.map((header) => this.rowsFor(header)),
      { isResetting: this.isResetting(), retry: (rows) => void this.load(rows.header) },
    );
  });

  protected readonly lines = computed((): readonly ListLine<T>[] => {
    const lines = this.sections().flatMap((section) => section.lines);
    if (this.moreHeaders() === 'loading') return [...lines, { kind: 'loading' }];
    if (this.moreHeaders() === 'failed')
      return [...lines, { kind: 'failed', retry: () => void this.askForHeaders() }];
    if (lines.length) return lines;
    return [{ kind: this.wait() || this.isResetting() ? 'loading' : 'empty' }];
  });

  constructor() {
    effect(() => {
      if (this.wait() || this.isResetting() || this.isRestoring()) return;
      const { firstInView, lastInView } = this.list().window;
      const step = nextStep(this.sections(), { first: firstInView(), last: lastInView() });
      untracked(() => {
        if (step?.kind === 'load') void this.load(step.rows.header);
        if (step?.kind === 'grow') step.rows.header.limit.update((limit) => limit + mHLIncreaseLimitConst);
        // Only once per last header: if it is still the last one afterwards, there are no more pages.
        if (step?.kind === 'askForHeaders' && this.headers().at(-1) !== this.askedAfter)
          void this.askForHeaders();
      });
    });
    onChange(
      () => JSON.stringify(this.filters() ?? {}),
      () => this.startOver(),
    );
    onChange(this.search, (text) => (text ? this.scrollToTop() : this.startOver()));
    // Added headers keep the scroll position; a new list of headers starts at the top.
    onChange(
      () => this.headers()[0],
      (_, before) => {
        if (this.headers().includes(before)) return;
        this.scrollToTop();
        this.moreHeaders.set(undefined);
      },
    );
    const restoring = effect(() => {
      if (!this.isRestoring() || !this.headers().length) return;
      restoring.destroy();
      untracked(() => void this.restore());
    });
    this.ends.onDestroy(() => clearTimeout(this.resetTimer));
  }

  position(): ListPosition {
    return listPosition(this.headers(), this.list().window.position);
  }

  /**
   * Fetches the rows that are there once more, and leaves the view where it is. After a failure the old ones stay, and
   * it gives false.
   */
  async readAgain(): Promise<boolean> {
    let isDone = true;
    for (const header of this.headers()) {
      if (header.eventFailed()) await this.load(header);
      else if (header.eventComplete()) {
        const rows = await this.queryList()(header).catch(() => undefined);
        if (rows) header.items.set(rows);
        else isDone = false;
      }
    }
    return isDone;
  }

  private scrollToTop(): void {
    this.list().window.scrollTo(0);
  }

  private startOver(): void {
    if (this.isRestoring()) return;
    this.scrollToTop();
    for (const header of this.headers()) header.limit.set(multiHeaderListLimitConst);
    resetBoxes(this.headers());
    this.isResetting.set(true);
    clearTimeout(this.resetTimer);
    this.resetTimer = setTimeout(() => this.isResetting.set(false), resetTime);
  }

  private rowsFor(header: ListHeader<T>): HeaderRows<T> {
    const known = this.rowsOf.get(header) ?? new HeaderRows(header, this);
    this.rowsOf.set(header, known);
    return known;
  }

  private async load(header: ListHeader<T>): Promise<void> {
    header.eventFailed.set(false);
    header.eventInProgress.set(true);
    try {
      header.items.set(await this.queryList()(header));
      header.eventComplete.set(true);
    } catch {
      header.eventFailed.set(true);
    } finally {
      header.eventInProgress.set(false);
    }
  }

  /** Loads what was loaded when the screen was left, then restores the scroll position. */
  private async restore(): Promise<void> {
    for (const { name, limit } of savedHeaders(this.startAt())) {
      const header = this.headers().find((known) => known.name === name);
      if (!header) continue;
      header.limit.set(limit);
      await this.load(header);
      if (this.ends.destroyed) return;
    }
    await new Promise<void>((done) => afterNextRender(() => done(), { injector: this.injector }));
    this.list().window.scrollTo(this.startAt()?.scrollTop ?? 0);
    this.isRestored.set(true);
  }

  private async askForHeaders(): Promise<void> {
    const query = this.headerQuery();
    if (!query) return;
    this.askedAfter = this.headers().at(-1);
    this.moreHeaders.set('loading');
    try {
      await query();
      this.moreHeaders.set(undefined);
    } catch {
      this.moreHeaders.set('failed');
    }
  }
}
