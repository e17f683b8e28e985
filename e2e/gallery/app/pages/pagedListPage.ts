/*
 * Shows a list that loads its rows in pages and logs each request as a range. The `PagedList`
 * belongs to the page, not to the view, so it outlives the view when `leave` takes that away. The
 * two check boxes change how `fetchPage` answers from then on, slowly, at once or with an error.
 */
import { Component, signal, viewChild } from '@angular/core';
import { MatCheckbox } from '@angular/material/checkbox';
import { PagedList } from '@/common/Lists/pagedList';
import { pause } from '@/common/Utils/pause';
import { ListRow } from '@/common/Widgets/list/listRow';
import { PagedListView } from '@/common/Widgets/list/pagedListView';
import { type SampleRow, sampleRows } from '../sampleRows';

@Component({
  template: `
    <div>
      <mat-checkbox (change)="fails = $event.checked">Server fails</mat-checkbox>
      <mat-checkbox (change)="isInMemory = $event.checked">From memory</mat-checkbox>
      <button (click)="pages.refresh()">Refresh</button>
      <button (click)="leave(list()?.topIndex())">{{ isAway() ? 'Come back' : 'Leave' }}</button>
    </div>
    @if (!isAway()) {
      <sv-paged-list [pages]="pages" [startAt]="startAt()">
        <div *svListRow="let row of pages">{{ row.name }}</div>
      </sv-paged-list>
    }
    <output>{{ asked().join(' ') }}</output>
  `,
  imports: [ListRow, MatCheckbox, PagedListView],
})
export class PagedListPage {
  private readonly rows = sampleRows(110);
  protected readonly list = viewChild(PagedListView);
  protected readonly asked = signal<string[]>([]);
  protected readonly isAway = signal(false);
  protected readonly startAt = signal<number | undefined>(undefined);
  protected fails = false;
  protected isInMemory = false;

  /**
   * `start` and `end` count from 1 and both are included, while `slice` counts from 0 and stops
   * before its end: 1 to 50 becomes `slice(0, 50)`, which is 50 rows. A range that runs past the
   * last row gives a shorter page, or an empty one.
   */
  protected readonly pages = new PagedList<SampleRow>({
    fetchPage: async (start, end) => {
      this.asked.update((asked) => [...asked, `${start}-${end}`]);
      if (!this.isInMemory) await pause(50);
      if (this.fails) throw new Error('Not reached');
      return this.rows.slice(start - 1, end);
    },
  });

  /**
   * The template reads the top index at the click, while the list is still there. On coming back
   * there is no list, so the argument is undefined and the early return keeps the stored index.
   * The refresh happens while the view is away.
   */
  protected leave(topIndex: number | undefined): void {
    this.isAway.update((isAway) => !isAway);
    if (!this.isAway()) return;
    this.startAt.set(topIndex);
    void this.pages.refresh();
  }
}
