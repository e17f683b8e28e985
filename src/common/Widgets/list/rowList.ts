import {
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  input,
  output,
  viewChild,
} from '@angular/core';
import { onChange } from '@/common/Utils/onChange';
import { LineList } from './lineList';
import { defaultRowHeight, type ListLine } from './listLine';
import { ListRow } from './listRow';

/**
 * A list of rows that are already loaded, however many. It fills the height that its parent leaves it.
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
    [rowClass]="rowClass()"
    (rowClick)="rowClick.emit($event)"
  />`,
  styles: ':host { display: flex; flex: 1 1 0; min-height: 0; height: 100%; }',
  imports: [LineList],
  // Not OnPush, for the reason given in `LineList`.
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class RowList<T> {
  readonly rows = input.required<readonly T[]>();
  readonly rowHeight = input(defaultRowHeight);
  readonly rowClass = input<(row: T) => string>();
  readonly rowClick = output<T>();

  protected readonly row = contentChild.required<ListRow<T>>(ListRow);
  private readonly list = viewChild.required<LineList<T>>(LineList);
  protected readonly lines = computed((): readonly ListLine<T>[] => {
    const rows = this.rows();
    return rows.length ? rows.map((row) => ({ kind: 'row', row })) : [{ kind: 'empty' }];
  });

  constructor() {
    // After a search or a filter the best hits are at the top; changing, adding or removing one row doesn't scroll.
    onChange(this.rows, (rows, before) => {
      const { window } = this.list();
      const inView = [window.firstInView(), window.lastInView()];
      const keyOf = this.row().svListRowTrackBy();
      const shift = rows.length - before.length;
      const isSame = (now?: T, then?: T) =>
        now !== undefined && then !== undefined && keyOf(now) === keyOf(then);
      const hasStayed = (index: number) =>
        isSame(rows[index], before[index]) ||
        (Math.abs(shift) === 1 && isSame(rows[index + shift], before[index]));
      if (!inView.some(hasStayed)) window.scrollTo(0);
    });
  }
}
