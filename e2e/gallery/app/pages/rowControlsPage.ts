/*
 * Shows a long list whose rows carry controls of their own: a check box, a button and a menu. A
 * row's click opens it, and the controls change the `rows` signal or the rows in it. Read rows are
 * marked in two different ways, in place and by copy, so the list has to keep up with both.
 */
import { Component, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { ListRow } from '@/common/Widgets/list/listRow';
import { RowList } from '@/common/Widgets/list/rowList';
import { ListMenu } from '@/common/Widgets/listMenu/listMenu';
import type { ListMenuOption } from '@/common/Widgets/listMenu/listMenuOption';
import { type SampleRow, sampleRows } from '../sampleRows';

/**
 * A missing `isRead` counts as unread, both for the row's class and for the menu.
 */
interface Message extends SampleRow {
  isRead?: boolean;
}

@Component({
  template: `
    <button matButton (click)="markAllRead()">Mark all read</button>
    <sv-row-list [rows]="rows()" [rowClass]="rowClass" (rowClick)="told.set('opened ' + $event.id)">
      <div *svListRow="let row of rows; trackBy: idOf; hasControls: true" class="message">
        <mat-checkbox [aria-label]="'Tick ' + row.id" />
        <div>
          <p class="name">{{ row.name }}</p>
          <p class="svQuiet">{{ row.city }}</p>
        </div>
        <button matButton (click)="remove(row)">Remove</button>
        <sv-list-menu
          label="Options"
          [options]="options"
          [listItem]="row"
          (optionClick)="setRead(row, $event.isRead)"
        />
      </div>
    </sv-row-list>
    <output>{{ told() }}</output>
  `,
  styles: `
    .message {
      display: grid;
      grid-template-columns: var(--sv-touch) minmax(0, 1fr) auto auto;
      align-items: center;
    }

    .name {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }

    :host ::ng-deep .unreadRow .name {
      font-weight: 600;
    }
  `,
  imports: [ListMenu, ListRow, MatButton, MatCheckbox, RowList],
})
export class RowControlsPage {
  protected readonly rows = signal<readonly Message[]>(sampleRows(200));
  protected readonly told = signal('');
  /**
   * Rows are tracked by id, so a copy made by `setRead` still counts as the same row.
   */
  protected readonly idOf = (row: Message) => row.id;
  protected readonly rowClass = (row: Message) => (row.isRead ? '' : 'unreadRow');
  /**
   * Each option carries the value it sets, which the template passes on to `setRead`. The `show`
   * conditions are opposites, so a row offers one of the two; `!!` turns a missing value into
   * false.
   */
  protected readonly options: (ListMenuOption<Message> & { isRead: boolean })[] = [
    { label: 'Mark read', isRead: true, show: (row) => !row.isRead },
    { label: 'Mark unread', isRead: false, show: (row) => !!row.isRead },
  ];

  /** Changes the rows in place. */
  protected markAllRead(): void {
    // The array stays the same and the signal is not set, so nothing computed from `rows` is told
    // of the change. The new look depends on `rowClass` being called again for the rows.
    for (const row of this.rows()) row.isRead = true;
  }

  /** Replaces the row with a copy. */
  protected setRead(row: Message, isRead: boolean): void {
    // Finds the row by identity, so it needs the object now in the list; one that was already
    // replaced matches nothing. The other rows keep their objects.
    this.rows.update((rows) => rows.map((each) => (each === row ? { ...row, isRead } : each)));
  }

  /**
   * Also compares by identity, and sets a new array, so the signal reports the change.
   */
  protected remove(row: Message): void {
    this.rows.update((rows) => rows.filter((each) => each !== row));
  }
}
