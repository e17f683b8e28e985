import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { ListMenu } from '@/common/Widgets/listMenu/listMenu';
import { ListSearch } from '@/common/Widgets/listSearch/listSearch';
import type { ListStatusChoice } from '../listStatusChoices';
import type { BuildingChoice } from './buildingFilter';
import { withChoice, withStatus } from './listFilters';
import type { MenuChoice } from './taskListKind';
import { TaskListScreen } from './taskListScreen';

/** The menus and the search box above a list of tasks. */
@Component({
  selector: 'sv-filter-bar',
  templateUrl: './filterBar.html',
  styleUrl: './filterBar.scss',
  imports: [ListMenu, ListSearch],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterBar {
  readonly statuses = input.required<readonly ListStatusChoice[]>();
  readonly buildings = input<readonly BuildingChoice[]>([]);
  readonly buildingPicked = output<BuildingChoice>();

  protected readonly screen = inject(TaskListScreen);
  protected readonly menu = this.screen.kind.menu;
  protected readonly filters = this.screen.filters;
  protected readonly isSearching = signal(!!this.filters().searchValue);
  protected readonly statusOptions = computed(() =>
    this.statuses().map((choice) => ({ label: choice.name, choice })),
  );

  protected choose(choice: MenuChoice): void {
    this.filters.update((filters) => withChoice(filters, this.menu, choice));
  }

  protected setStatus(status: ListStatusChoice): void {
    this.filters.update((filters) => withStatus(filters, status));
  }

  protected search(searchValue: string): void {
    this.filters.update((filters) => ({ ...filters, searchValue }));
  }
}
