import { ChangeDetectionStrategy, Component, computed, input, output, viewChild } from '@angular/core';
import { MatMenu, MatMenuItem, MatMenuTrigger } from '@angular/material/menu';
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
  imports: [Icon, MatMenu, MatMenuItem, MatMenuTrigger],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ListMenu<Option extends ListMenuOption<Item>, Item = unknown> {
  /** What the menu is for, to those who can't see where it stands. */
  readonly label = input.required<string>();
  readonly options = input.required<readonly Option[]>();
  /** The field of an entry that is its text, such as "buildingName". */
  readonly optionKey = input<keyof Option>('label');
  /** The row or object that the menu belongs to. */
  readonly listItem = input<Item>();
  /** Shown beside the arrow, such as the filter in force. */
  readonly listName = input('');
  readonly icon = input<IconName>('arrow_drop_down');
  readonly disabled = input(false);
  /** For entries without an action of their own. */
  readonly optionClick = output<Option>();

  private readonly trigger = viewChild.required(MatMenuTrigger);
  protected readonly shown = computed(() =>
    this.options().filter((option) => option.show?.(this.listItem() as Item) ?? true),
  );

  /** At the press of a mouse, or at a tap or key. The click that follows a press finds the menu closed. */
  protected pick(option: Option): void {
    if (!this.trigger().menuOpen) return;
    this.trigger().closeMenu();
    option.action?.(option);
    this.optionClick.emit(option);
  }
}
