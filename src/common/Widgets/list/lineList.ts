import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  input,
  output,
  viewChild,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Icon } from '@/common/Widgets/icon/icon';
import { LineWindow } from './lineWindow';
import { defaultRowHeight, lineHeight, type ListLine } from './listLine';
import type { ListRow } from './listRow';

/** Draws the lines of a list that are in view. Screens use it through the row, paged and grouped lists. */
@Component({
  selector: 'sv-line-list',
  templateUrl: './lineList.html',
  styleUrl: './lineList.scss',
  imports: [Icon, MatButton, NgTemplateOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LineList<T> {
  readonly lines = input<readonly ListLine<T>[]>([]);
  readonly row = input.required<ListRow<T>>();
  readonly rowHeight = input(defaultRowHeight);
  readonly rowClass = input<(row: T) => string>();
  readonly scrollerId = input('');
  readonly rowClick = output<T>();

  private readonly scroller = viewChild<ElementRef<HTMLElement>>('scroller');
  readonly window = new LineWindow(this.lines, (line) => lineHeight(line, this.rowHeight()), this.scroller);
  protected readonly busy = computed(() => this.lines().some((line) => line.kind === 'loading'));

  /** A key pressed on a control inside the row belongs to that control. */
  protected tapByKey(event: Event, row: T): void {
    if (event.target !== event.currentTarget) return;
    event.preventDefault();
    this.rowClick.emit(row);
  }
}
