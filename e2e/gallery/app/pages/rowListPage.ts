/*
 * Shows 10,000 generated rows under a search field. The typed text flows through the `search`
 * signal into the computed `rows`, which the list draws, and a clicked row leaves its name in the
 * output.
 */
import { Component, computed, signal } from '@angular/core';
import { prepareSearch } from '@/common/Lists/rowSearch';
import { ListRow } from '@/common/Widgets/list/listRow';
import { RowList } from '@/common/Widgets/list/rowList';
import { ListSearch } from '@/common/Widgets/listSearch/listSearch';
import { sampleRows } from '../sampleRows';

@Component({
  template: `
    <sv-list-search [(search)]="search" />
    <sv-row-list [rows]="rows()" (rowClick)="tapped.set($event.name)">
      <div *svListRow="let row of rows">
        {{ row.name }}
        <p class="svQuiet">{{ row.city }}</p>
      </div>
    </sv-row-list>
    <output>{{ tapped() }}</output>
  `,
  imports: [ListRow, ListSearch, RowList],
})
export class RowListPage {
  /**
   * Prepared once per page, so a changed search text reruns just the function returned here.
   */
  private readonly find = prepareSearch(sampleRows(10_000), ['name', 'city']);
  protected readonly search = signal('');
  protected readonly rows = computed(() => this.find(this.search()));
  protected readonly tapped = signal('');
}
