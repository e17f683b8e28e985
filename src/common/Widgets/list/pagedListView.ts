import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  effect,
  inject,
  Injector,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import type { PagedList } from '@/common/Lists/pagedList';
import { onChange } from '@/common/Utils/onChange';
import { LineList } from './lineList';
import { defaultRowHeight, type ListLine } from './listLine';
import { ListRow } from './listRow';

/** The next page is fetched this many rows before the end, so that scrolling doesn't have to wait. */
const rowsAhead = 12;

/**
 * A list that loads further pages while the user scrolls. It fills the height that its parent leaves it.
 *
 *     <sv-paged-list [pages]="ticketList" (rowClick)="open($event)">
 *       <sv-ticket-row *svListRow="let row of ticketList" [ticket]="row" />
 *     </sv-paged-list>
 *
 * A screen that comes back to the same place saves `topIndex()` when it leaves and hands it back as `startAt`.
 */
@Component({
  selector: 'sv-paged-list',
  template: `<sv-line-list
    [lines]="lines()"
    [row]="row()"
    [rowHeight]="rowHeight()"
    [rowClass]="rowClass()"
    (rowClick)="rowClick.emit($event)"
  />`,
  styles: `
    :host {
      display: flex;
      flex: 1 1 0;
      min-height: 0;
      height: 100%;
    }
    :host([aria-busy='true']) {
      opacity: 0.5;
    }
  `,
  host: { '[attr.aria-busy]': 'pages().isOutdated()' },
  imports: [LineList],
  // Not OnPush, for the reason given in `LineList`.
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class PagedListView<T> {
  readonly pages = input.required<PagedList<T>>();
  readonly rowHeight = input(defaultRowHeight);
  readonly rowClass = input<(row: T) => string>();
  readonly rowClick = output<T>();
  /** The row to put at the top once it has been loaded. */
  readonly startAt = input<number | null>();

  protected readonly row = contentChild.required<ListRow<T>>(ListRow);
  private readonly list = viewChild.required<LineList<T>>(LineList);
  private readonly injector = inject(Injector);
  private readonly hasStarted = signal(false);

  readonly topIndex = computed(() => this.list().window.firstInView());

  protected readonly lines = computed((): readonly ListLine<T>[] => {
    const pages = this.pages();
    if (pages.isEmpty()) return [{ kind: 'empty' }];
    const rows = pages.list().map((row) => ({ kind: 'row', row }) as const);
    if (pages.hasFailed()) return [...rows, { kind: 'failed', retry: () => void pages.loadMore() }];
    return pages.hasMorePages() ? [...rows, { kind: 'loading' }] : rows;
  });

  constructor() {
    // Pages from memory arrive before the browser lays out the emptied list, so it would keep its scroll position.
    onChange(
      () => [this.pages(), this.pages().refreshCount()],
      () => this.list().window.scrollTo(0),
    );
    effect(() => {
      const pages = this.pages();
      const wanted = Math.max(this.list().window.lastInView(), this.hasStarted() ? 0 : (this.startAt() ?? 0));
      const isNear = pages.list().length <= wanted + rowsAhead;
      if (isNear && pages.hasMorePages() && !pages.isLoading() && !pages.hasFailed()) {
        untracked(() => void pages.loadMore());
      } else if (!pages.isOutdated() && (!isNear || !pages.hasMorePages())) {
        untracked(() => this.scrollToStart());
      }
    });
  }

  private scrollToStart(): void {
    if (this.hasStarted()) return;
    this.hasStarted.set(true);
    const start = this.startAt();
    if (start) afterNextRender(() => this.list().window.scrollToLine(start), { injector: this.injector });
  }
}
