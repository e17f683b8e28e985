/*
 * Builds the menus above a task list from the filters that the injected TaskListScreen holds, and
 * turns a pick or a typed search into an update of those same filters. The bar and its list thus
 * share one state and need no event between them. A building pick is the exception: it goes out as
 * an event, and the list that listens applies it.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { FilterMenus, type FilterMenu } from '@/common/Widgets/filterMenus/filterMenus';
import type { ListStatusChoice } from '../listStatusChoices';
import type { BuildingChoice } from './buildingFilter';
import { withChoice, withStatus } from './listFilters';
import { TaskListScreen } from './taskListScreen';

/** The menus and the search box above a list of tasks. */
@Component({
  selector: 'sv-filter-bar',
  template: `<sv-filter-menus
    [menus]="menus()"
    [search]="filters().searchValue"
    (searchChange)="search($event)"
  />`,
  styles: ':host { flex: none; }',
  imports: [FilterMenus],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterBar {
  readonly statuses = input.required<readonly ListStatusChoice[]>();
  readonly buildings = input<readonly BuildingChoice[]>([]);
  readonly buildingPicked = output<BuildingChoice>();

  private readonly screen = inject(TaskListScreen);
  protected readonly filters = this.screen.filters;

  /**
   * The filters and both inputs are read as signals, so a change in one of them builds the menus
   * anew, with the label now chosen.
   */
  protected readonly menus = computed((): FilterMenu[] => {
    const { menu } = this.screen.kind;
    const filters = this.filters();
    const buildings = this.buildings().map((choice) => ({
      ...choice,
      action: () => this.buildingPicked.emit(choice),
    }));
    return [
      {
        label: menu.label,
        chosen: filters[menu.displayKey],
        options: this.screen.choices().map((choice) => ({
          ...choice,
          // Starts from the filters at the moment of the click, so a status or search set before
          // is carried over.
          action: () => this.filters.update((now) => withChoice(now, menu, choice)),
        })),
      },
      {
        label: 'Status',
        chosen: filters['statusDisplay'],
        options: this.statuses().map((choice) => ({
          label: choice.name,
          action: () => this.filters.update((now) => withStatus(now, choice)),
        })),
      },
      ...(buildings.length
        ? [{ label: 'Building', chosen: filters['selectedBuildingDisplay'], options: buildings }]
        : []),
    ];
  });

  protected search(searchValue: string): void {
    this.filters.update((filters) => ({ ...filters, searchValue }));
  }
}
