import { ChangeDetectionStrategy, Component, input, viewChild } from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { MatMenu, MatMenuContent, MatMenuItem, MatMenuTrigger } from '@angular/material/menu';
import { Subject } from 'rxjs';
import { Icon } from '../icon/icon';
import type { IconName } from '../icon/icons';
import type { ListMenuOption } from './listMenuOption';

/**
 * The small menu of a list row or a filter bar:
 * `<sv-list-menu label="Status" [listName]="status().label" [options]="statuses" (optionClick)="filter($event)" />`
 */
@Component({
  selector: 'sv-list-menu',
  templateUrl: './listMenu.html',
  styleUrl: './listMenu.scss',
  imports: [Icon, MatMenu, MatMenuContent, MatMenuItem, MatMenuTrigger],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ListMenu<Option extends ListMenuOption<Item>, Item = unknown> {
  /** The name for screen readers. */
  readonly label = input.required<string>();
  readonly options = input.required<readonly Option[]>();
  /** The field of an entry that is its text, such as "buildingName". */
  readonly optionKey = input<keyof Option>('label');
  /** The row or object that the menu belongs to. */
  readonly listItem = input<Item>();
  /** Shown beside the arrow, such as the current filter. */
  readonly listName = input('');
  readonly icon = input<IconName>('arrow_drop_down');
  readonly disabled = input(false);
  /** A subject, because a plain output can't tell whether anybody listens. */
  private readonly picks = new Subject<Option>();
  /** When a screen listens to it, it is raised in place of the entry's `action`. */
  readonly optionClick = outputFromObservable(this.picks);

  private readonly trigger = viewChild.required(MatMenuTrigger);

  /** Not a computed signal: `show` may read plain fields, whose changes it would miss. */
  protected shown(): readonly Option[] {
    return this.options().filter((option) => option.show?.(this.listItem() as Item) ?? true);
  }

  /** Runs on mousedown and on click. The click that follows a mousedown finds the menu closed and is ignored. */
  protected pick(option: Option): void {
    if (!this.trigger().menuOpen) return;
    this.trigger().closeMenu();
    if (this.picks.observed) this.picks.next(option);
    else option.action?.(option);
  }
}
