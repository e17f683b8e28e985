import { LiveAnnouncer } from '@angular/cdk/a11y';
import { CdkDrag, CdkDragHandle, CdkDropList } from '@angular/cdk/drag-drop';
import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  type ElementRef,
  inject,
  Injector,
  input,
  model,
  viewChild,
} from '@angular/core';
import { MatMenu, MatMenuContent, MatMenuItem, MatMenuTrigger } from '@angular/material/menu';
import { Icon } from '../icon/icon';
import { moveRow, moveTargets, type Move } from './moveRow';
import { SortableRow } from './sortableRow';

/**
 * Rows that the user puts in order: by dragging a row's handle, by the arrow keys on it, or from the menu that a tap
 * on it opens. A drag scrolls the frame's page; any other scroller around the list needs `cdkScrollable`.
 *
 *     <sv-sortable-list label="Areas" [nameOf]="nameOf" [(rows)]="areas" (rowsChange)="saveOrder($event)">
 *       <span *svSortableRow="let area of areas; trackBy: idOf">{{ area.name }}</span>
 *     </sv-sortable-list>
 */
@Component({
  selector: 'sv-sortable-list',
  templateUrl: './sortableList.html',
  styleUrl: './sortableList.scss',
  imports: [
    CdkDrag,
    CdkDragHandle,
    CdkDropList,
    Icon,
    MatMenu,
    MatMenuContent,
    MatMenuItem,
    MatMenuTrigger,
    NgTemplateOutlet,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SortableList<T> {
  readonly label = input.required<string>();
  /** All rows, the pinned ones included. Set anew at the end of every drag, also of one that changed nothing. */
  readonly rows = model.required<readonly T[]>();
  /** A row's name, for screen readers. */
  readonly nameOf = input.required<(row: T) => string>();
  /** Those of `rows` that are shown below the others, in this order. They keep their index in `rows`. */
  readonly pinned = input<readonly T[]>([]);
  /** A row that may not move has no handle, but others can pass it. */
  readonly mayMove = input<(row: T) => boolean>(() => true);
  /** Whether a row may be put at an index among the unpinned rows. */
  readonly mayDropAt = input<(index: number) => boolean>(() => true);

  private readonly announcer = inject(LiveAnnouncer);
  private readonly injector = inject(Injector);
  private readonly list = viewChild.required<ElementRef<HTMLElement>>('list');

  protected readonly row = contentChild.required<SortableRow<T>>(SortableRow);
  protected readonly unpinned = computed(() => this.rows().filter((row) => !this.pinned().includes(row)));
  protected readonly moves: readonly { move: Move; text: string }[] = [
    { move: 'top', text: 'Move to top' },
    { move: 'up', text: 'Move up' },
    { move: 'down', text: 'Move down' },
    { move: 'bottom', text: 'Move to bottom' },
  ];
  private readonly places = computed(() => [...this.unpinned().keys()].filter((at) => this.mayDropAt()(at)));

  protected hasHandle(row: T): boolean {
    return this.unpinned().length > 1 && this.mayMove()(row);
  }

  protected keyOf(row: T): unknown {
    return this.row().svSortableRowTrackBy()(row);
  }

  protected target(row: T, move: Move): number | undefined {
    const from = this.indexOf(row);
    return from < 0 ? undefined : moveTargets(from, this.places())[move];
  }

  protected drop(from: number, to: number): void {
    const rows = this.unpinned();
    void this.announcer.announce(`${this.nameOf()(rows[from])}: ${to + 1} of ${rows.length}`);
    this.rows.set(moveRow(this.rows(), this.pinned(), from, to));
  }

  protected stepByKey(event: Event, row: T, move: Move): void {
    event.preventDefault();
    // A menu that is still fading out would get the key too, and take the focus.
    event.stopPropagation();
    this.step(row, move);
  }

  protected step(row: T, move: Move): void {
    const to = this.target(row, move);
    if (to === undefined) return;
    this.drop(this.indexOf(row), to);
    // An element loses the focus when it is moved in the DOM.
    const focus = () =>
      this.list().nativeElement.children[to]?.querySelector<HTMLElement>(':scope > .handle')?.focus();
    afterNextRender(focus, { injector: this.injector });
  }

  /** Looked up at each step: a held key can repeat before the list is drawn again. */
  private indexOf(row: T): number {
    return this.unpinned().findIndex((each) => this.keyOf(each) === this.keyOf(row));
  }
}
