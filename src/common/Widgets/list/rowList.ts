import { ChangeDetectionStrategy, Component, computed, contentChild, input, output } from '@angular/core';
import { LineList } from './lineList';
import { defaultRowHeight, type ListLine } from './listLine';
import { ListRow } from './listRow';

/**
 * Rows that are all there already, however many. It fills the height that its parent leaves it.
 *
 *     <sv-row-list [rows]="bids()" (rowClick)="open($event)">
 *       <sv-bid-row *svListRow="let row of bids" [bid]="row" />
 *     </sv-row-list>
 */
@Component({
  selector: 'sv-row-list',
  template: `<sv-line-list
    [lines]="lines()"
    [row]="row()"
    [rowHeight]="rowHeight()"
    (rowClick)="rowClick.emit($event)"
  />`,
  styles: ':host { display: flex; flex: 1 1 0; min-height: 0; height: 100%; }',
  imports: [LineList],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RowList<T> {
  readonly rows = input.required<readonly T[]>();
  readonly rowHeight = input(defaultRowHeight);
  readonly rowClick = output<T>();

  protected readonly row = contentChild.required<ListRow<T>>(ListRow);
  protected readonly lines = computed((): readonly ListLine<T>[] => {
    const rows = this.rows();
    return rows.length ? rows.map((row) => ({ kind: 'row', row })) : [{ kind: 'empty' }];
  });
}
