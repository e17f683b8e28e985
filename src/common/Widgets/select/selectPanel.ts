import { MediaMatcher } from '@angular/cdk/layout';
import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { Icon } from '@/common/Widgets/icon/icon';
import { LineWindow } from '@/common/Widgets/list/lineWindow';
import { textScale } from '@/common/Widgets/list/textScale';
import { moveActive, nearest } from './moveActive';
import { placeList } from './placeList';
import type { SelectColumns } from './selectGroup';
import { isPickable, type SelectLine, selectLineHeight } from './selectLine';
import { visibleViewport } from './visibleViewport';

const maxHeight = 480;
/** Counter for unique element ids. */
let panels = 0;

/** The open list of a drop-down. It lives as long as the list is open, so each opening starts without a search. */
@Component({
  selector: 'sv-select-panel',
  templateUrl: './selectPanel.html',
  styleUrl: './selectPanel.scss',
  imports: [Icon, NgTemplateOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelectPanel<T> {
  readonly label = input.required<string>();
  readonly button = input.required<HTMLElement>();
  readonly linesFor = input.required<(search: string) => readonly SelectLine<T>[]>();
  readonly isCurrent = input.required<(row: T) => boolean>();
  readonly hasSearch = input(true);
  readonly columns = input<SelectColumns<T>>();
  readonly closed = output<void>();
  readonly picked = output<T>();
  readonly addNew = output<void>();

  protected readonly id = `svSelect${++panels}`;
  protected readonly search = signal('');
  protected readonly lines = computed(() => this.linesFor()(this.search()));
  protected readonly status = computed(() => {
    const [first, last] = [this.lines()[0], this.lines().at(-1)];
    if (first?.kind === 'loading') return 'Loading...';
    return last?.kind === 'empty' ? last.text : '';
  });

  private readonly media = inject(MediaMatcher);
  private readonly searchBox = viewChild<ElementRef<HTMLInputElement>>('searchBox');
  private readonly scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');
  private readonly scale = textScale();
  protected readonly window = new LineWindow(this.lines, selectLineHeight, this.scroller);

  /** Of the search or the headings, which take two lines when the text is large. */
  protected readonly topBarHeight = Math.max(56, 44.8 * this.scale);
  /** The height of all rows, so that the list keeps its size while a search narrows it. */
  private readonly fullHeight = computed(() =>
    this.linesFor()('').reduce((sum, line) => sum + selectLineHeight(line) * this.scale, 0),
  );
  private readonly view = visibleViewport();
  protected readonly place = computed(() => {
    const height = this.fullHeight() + (this.hasSearch() || this.columns() ? this.topBarHeight : 0);
    const view = this.view();
    return placeList({
      button: this.button().getBoundingClientRect(),
      view,
      height: Math.min(height, maxHeight),
    });
  });

  /** The line that Enter picks: the current row, after a search the first one found. */
  protected readonly active = linkedSignal(() => {
    const lines = this.lines();
    if (this.search()) return lines.findIndex((line) => line.kind === 'row');
    const current = lines.findIndex((line) => this.isChosen(line));
    return current >= 0 ? current : (nearest(lines, 0, 1) ?? -1);
  });
  protected readonly activeId = computed(() => (this.active() < 0 ? null : `${this.id}-${this.active()}`));

  constructor() {
    afterNextRender(() => {
      // On a phone, focusing the search box would open the on-screen keyboard over half of the rows.
      const hasKeyboard = this.media.matchMedia('(pointer: fine)').matches;
      const searchBox = hasKeyboard ? this.searchBox() : undefined;
      (searchBox ?? this.scroller()).nativeElement.focus({ preventScroll: true });
      // Two rows stay visible above it, to show that the list goes on upwards.
      this.window.scrollToLine(Math.max(this.active() - 2, 0));
    });
  }

  protected searchFor(text: string): void {
    this.search.set(text);
    this.window.scrollTo(0);
  }

  protected isChosen(line: SelectLine<T>): boolean {
    return line.kind === 'row' && this.isCurrent()(line.row);
  }

  protected choose(line: SelectLine<T> | undefined): void {
    if (!line || !isPickable(line)) return;
    if (line.kind === 'row') this.picked.emit(line.row);
    else if (line.kind === 'addNew') this.addNew.emit();
    else this.closed.emit();
  }

  protected onKey(event: KeyboardEvent): void {
    if (event.key === 'Escape' || event.key === 'Tab') {
      // The focus goes back to the button, and a dialog around it stays open.
      event.preventDefault();
      event.stopPropagation();
      this.closed.emit();
      return;
    }
    if (event.key === 'Enter' || (event.key === ' ' && event.target === this.scroller().nativeElement)) {
      event.preventDefault();
      this.choose(this.lines()[this.active()]);
      return;
    }
    // In the search box these two move the cursor.
    if (this.search() && (event.key === 'Home' || event.key === 'End')) return;
    const active = moveActive(this.lines(), this.active(), event.key);
    if (active === undefined) return;
    event.preventDefault();
    this.active.set(active);
    this.window.bringIntoView(active);
  }
}
