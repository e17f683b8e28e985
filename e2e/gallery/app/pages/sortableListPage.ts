/*
 * Holds two lists that can be reordered, one limited by callbacks and one with a pinned row. Each
 * list writes its new order back into its signal, and the outputs join that order into text for a
 * test to read.
 */
import { CdkScrollable } from '@angular/cdk/scrolling';
import { Component, signal } from '@angular/core';
import { SortableList } from '@/common/Widgets/sortableList/sortableList';
import { SortableRow } from '@/common/Widgets/sortableList/sortableRow';

/** Inside a scroller, as in the frame. */
@Component({
  template: `
    <div cdkScrollable class="scroller">
      <div class="svPage">
        <h2 class="svSectionTitle">The first two places are refused</h2>
        <sv-sortable-list
          label="Sections"
          [nameOf]="nameOf"
          [mayMove]="mayMove"
          [mayDropAt]="mayDropAt"
          [(rows)]="sections"
        >
          <span *svSortableRow="let section of sections">{{ section }}</span>
        </sv-sortable-list>

        <h2 class="svSectionTitle">One row is pinned below the others</h2>
        <sv-sortable-list label="Areas" [nameOf]="nameOf" [pinned]="['Day Porter']" [(rows)]="areas">
          <span *svSortableRow="let area of areas">{{ area }}</span>
        </sv-sortable-list>
        <p>
          <output id="sections">{{ sections().join(', ') }}</output>
        </p>
        <p>
          <output id="areas">{{ areas().join(', ') }}</output>
        </p>
      </div>
    </div>
  `,
  styles: `
    .scroller {
      margin-block: var(--sv-header-height);
      overflow: auto;
    }
  `,
  imports: [CdkScrollable, SortableList, SortableRow],
})
export class SortableListPage {
  protected readonly sections = signal<readonly string[]>(['Cover', 'Letter', 'Scope', 'Prices', 'Terms']);
  /**
   * Sixteen rows, with the pinned "Day Porter" second in the data and not last.
   */
  protected readonly areas = signal<readonly string[]>([
    'Lobby',
    'Day Porter',
    ...Array.from({ length: 14 }, (_, index) => `Office ${index + 1}`),
  ]);

  /**
   * These three are arrow functions in fields because the template hands them over as values.
   */
  protected readonly nameOf = (name: string) => name;
  /**
   * Works together with `mayDropAt`: this one keeps "Cover" and "Letter" from being moved, the
   * other keeps the remaining rows from landing at index 0 or 1 and pushing them down.
   */
  protected readonly mayMove = (name: string) => !['Cover', 'Letter'].includes(name);
  protected readonly mayDropAt = (index: number) => index >= 2;
}
