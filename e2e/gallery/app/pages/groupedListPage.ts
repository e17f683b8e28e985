/*
 * Shows a list grouped under headers, where headers arrive a page at a time and the rows of a
 * header come from a query of their own. The list widget is handed two functions, `queryList` for
 * rows and `moreHeaders` for further headers, and the page logs the row queries in `asked`.
 * `leave` removes the list and later builds it again at the remembered position, while search and
 * filters stay in the page.
 */
import { Component, signal, viewChild } from '@angular/core';
import { MatCheckbox } from '@angular/material/checkbox';
import { ListHeader } from '@/common/Lists/listHeader';
import type { RowFilters } from '@/common/Lists/rowFilter';
import { pause } from '@/common/Utils/pause';
import type { ListPosition } from '@/common/Widgets/list/listPosition';
import { ListRow } from '@/common/Widgets/list/listRow';
import { MultiHeaderList } from '@/common/Widgets/list/multiHeaderList';
import { ListSearch } from '@/common/Widgets/listSearch/listSearch';
import { type SampleRow, sampleRows } from '../sampleRows';

/**
 * The order of the keys is the order of the headers. "Unscheduled" is empty on purpose of the
 * sample: its query succeeds with no rows.
 */
const groups: Record<string, SampleRow[]> = {
  Overdue: sampleRows(2),
  Unscheduled: [],
  Today: sampleRows(45, 101),
  Upcoming: sampleRows(30, 201),
  Completed: sampleRows(30, 301),
  Skipped: sampleRows(3, 401),
};
/**
 * With six groups, the first page holds "Overdue" to "Upcoming" and the second "Completed" and
 * "Skipped"; a further call finds no names and adds nothing.
 */
const headersAPage = 4;

@Component({
  template: `
    <div>
      <mat-checkbox (change)="fails = $event.checked">Server fails</mat-checkbox>
      <button (click)="filters.set({ city: 'salem' })">Salem only</button>
      <button (click)="leave()">{{ isAway() ? 'Come back' : 'Leave' }}</button>
    </div>
    <sv-list-search [(search)]="search" />
    @if (!isAway()) {
      <sv-multi-header-list
        [headers]="headers()"
        [queryList]="queryList"
        [headerQuery]="moreHeaders"
        [searchKeys]="['name']"
        [search]="search()"
        [filters]="filters()"
        [startAt]="startAt()"
      >
        <div *svListRow="let row of headers()">
          {{ row.name }}
          <p class="svQuiet">{{ row.city }}</p>
        </div>
      </sv-multi-header-list>
    }
    <output class="svQuiet">{{ asked().join(' ') }}</output>
  `,
  imports: [ListRow, ListSearch, MatCheckbox, MultiHeaderList],
})
export class GroupedListPage {
  protected readonly list = viewChild(MultiHeaderList);
  protected readonly headers = signal(headersFrom(0));
  protected readonly search = signal('');
  protected readonly filters = signal<RowFilters<SampleRow>>({});
  protected readonly isAway = signal(false);
  protected readonly startAt = signal<ListPosition | undefined>(undefined);
  /** Each query as it starts, and a full stop as it ends. */
  protected readonly asked = signal<string[]>([]);
  /**
   * No signal is needed, as the template only writes it and `queryList` reads it.
   */
  protected fails = false;

  /**
   * An arrow function, so `this` still means the page when the list calls it. Two queries that
   * overlap read "Overdue Today . .", two in sequence "Overdue . Today .". The stop is logged
   * before the possible error, so failed queries end with one too, and `fails` counts as it stands
   * after the pause.
   */
  protected readonly queryList = async ({ name }: ListHeader<SampleRow>) => {
    this.asked.update((asked) => [...asked, name]);
    await pause(50);
    this.asked.update((asked) => [...asked, '.']);
    if (this.fails) throw new Error('Not reached');
    return groups[name];
  };

  /**
   * Takes the length after the pause, inside `update`, so the next page starts behind the headers
   * present at that moment.
   */
  protected readonly moreHeaders = async () => {
    await pause(50);
    this.headers.update((headers) => [...headers, ...headersFrom(headers.length)]);
  };

  /**
   * On leaving, the list is still rendered while this runs, so its position can be read before the
   * template removes it. Coming back stops at the early return and uses the stored position. The
   * headers shrink to the first page, so the new list may have to ask for more to reach its old
   * place.
   */
  protected leave(): void {
    this.isAway.update((isAway) => !isAway);
    if (!this.isAway()) return;
    this.startAt.set(this.list()?.position());
    this.headers.set(headersFrom(0));
  }
}

/**
 * Creates new header objects on every call, so after `leave` the list does not get the old ones
 * back.
 */
function headersFrom(start: number): ListHeader<SampleRow>[] {
  const names = Object.keys(groups).slice(start, start + headersAPage);
  return names.map((name) => new ListHeader<SampleRow>({ name, propertyName: ['id'] }));
}
