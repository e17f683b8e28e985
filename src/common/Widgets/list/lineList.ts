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
import { drawnBlocks } from './drawnBlocks';
import { keepFocus } from './keepFocus';
import { LineWindow } from './lineWindow';
import { defaultRowHeight, lineHeight, type ListLine } from './listLine';
import type { ListRow } from './listRow';

/** Material's check box and radio button take taps on a padding around their input, too. */
const controls =
  'a[href], button, input, label, select, textarea, [contenteditable], [tabindex], mat-checkbox, mat-radio-button';

/** Virtual scrolling: draws the lines that are in view. Screens use it through the row, paged and grouped lists. */
@Component({
  selector: 'sv-line-list',
  templateUrl: './lineList.html',
  styleUrl: './lineList.scss',
  imports: [Icon, MatButton, NgTemplateOutlet],
  // Checked whenever the screen is, like the row template, so that a row changed in place gets its new `rowClass`.
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class LineList<T> {
  readonly lines = input<readonly ListLine<T>[]>([]);
  readonly row = input.required<ListRow<T>>();
  readonly rowHeight = input(defaultRowHeight);
  readonly rowClass = input<(row: T) => string>();
  readonly scrollerId = input('');
  readonly rowClick = output<T>();

  private readonly scroller = viewChild<ElementRef<HTMLElement>>('scroller');
  readonly window = new LineWindow(
    this.lines,
    (line, isNarrow) => lineHeight(line, this.rowHeight(), isNarrow),
    this.scroller,
  );
  protected readonly blocks = computed(() => drawnBlocks(this.window.drawn(), this.row().svListRowTrackBy()));
  /** A loading line below the view only waits to be scrolled to. */
  protected readonly busy = computed(() =>
    this.lines()
      .slice(this.window.firstInView(), this.window.lastInView() + 1)
      .some(({ kind }) => kind === 'loading' || kind === 'waiting'),
  );

  constructor() {
    keepFocus(this.scroller, this.blocks);
  }

  /** A tap on a control inside the row belongs to that control. */
  protected tap(event: Event, row: T): void {
    const tapped = event
      .composedPath()
      .find((target) => target instanceof Element && target.matches(controls));
    if (tapped === event.currentTarget) this.rowClick.emit(row);
  }

  /** A key pressed on a control inside the row belongs to that control. */
  protected tapByKey(event: Event, row: T): void {
    if (event.target !== event.currentTarget) return;
    event.preventDefault();
    this.rowClick.emit(row);
  }
}
