/*
 * Puts menus and a search box above a follow-up list and reports each choice through the two-way
 * `filters` model, which the surrounding list owns. The List menu navigates instead of filtering.
 * Opening the search hides the menus, but the choices made in them stay in `filters`.
 */
import { ChangeDetectionStrategy, Component, inject, input, model, signal, type OnInit } from '@angular/core';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { HistoryService } from '@/common/Navigation/historyService';
import { ListMenu } from '@/common/Widgets/listMenu/listMenu';
import { ListSearch } from '@/common/Widgets/listSearch/listSearch';
import type { StateName } from '@/wiring/stateName';
import { withOption, type FilterMenu, type FilterOption, type FollowUpFilters } from './followUpFilters';

/**
 * The label is what the menu displays and the state is where the choice leads.
 */
const stateOptions: readonly { label: string; state: StateName }[] = [
  { label: 'Scheduled', state: 'member.followUp.scheduled' },
  { label: 'Sent', state: 'member.followUp.sent' },
];

/** The menus and the search box above a list of follow-ups. The first menu leads to the other list. */
@Component({
  selector: 'sv-follow-up-filter-bar',
  template: `
    @if (!isSearching()) {
      <div class="filters">
        <div class="filter">
          <span class="svQuiet" aria-hidden="true">List</span>
          <sv-list-menu
            label="List"
            [listName]="selectedState"
            [options]="stateOptions"
            (optionClick)="showList($event.state)"
          />
        </div>
        @for (menu of menus(); track menu.param) {
          <div class="filter">
            <span class="svQuiet" aria-hidden="true">{{ menu.label }}</span>
            <sv-list-menu
              optionKey="name"
              [label]="menu.label"
              [listName]="filters()[menu.select]"
              [options]="menu.options"
              (optionClick)="choose(menu, $event)"
            />
          </div>
        }
      </div>
    }
    <sv-list-search
      [search]="filters().searchValue"
      (searchChange)="search($event)"
      [(isSearching)]="isSearching"
    />
  `,
  styles: `
    :host {
      flex: none;
    }

    .filters {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      column-gap: var(--sv-space-2);
      padding: 0 var(--sv-space-2) 0 var(--sv-space-4);
      background: var(--sv-surface);
    }

    .filter {
      display: flex;
      align-items: center;
      min-width: 0;
    }

    sv-list-menu {
      min-width: 0;
      font-weight: 600;
    }
  `,
  imports: [ListMenu, ListSearch],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FollowUpFilterBar implements OnInit {
  readonly menus = input.required<readonly FilterMenu[]>();
  /**
   * Each change replaces the object instead of altering it, since a signal compares by identity
   * and wouldn't announce a change made in place.
   */
  readonly filters = model.required<FollowUpFilters>();

  private readonly history = inject(HistoryService);
  /**
   * Read once on creation; the selected label and the check in `showList` both rest on it.
   */
  private readonly state = inject(CurrentScreen).name();

  protected readonly stateOptions = stateOptions;
  /**
   * Empty when the current screen is neither of the two lists.
   */
  protected readonly selectedState = stateOptions.find(({ state }) => state === this.state)?.label ?? '';
  protected readonly isSearching = signal(false);

  /** A list that is opened again with its search text goes on searching. */
  ngOnInit(): void {
    // This waits for `ngOnInit` because a required input has no value yet in the constructor.
    this.isSearching.set(!!this.filters().searchValue);
  }

  protected showList(state: StateName): void {
    // Choosing the list already on show does nothing. The other one opens without a step in the
    // history, so going back doesn't lead through the lists switched between.
    if (state !== this.state) void this.history.goToNoHistory(state);
  }

  protected choose(menu: FilterMenu, option: FilterOption): void {
    // Stores the label for display and the value for the query. An option without a value, such as
    // "All", removes the menu's parameter altogether.
    this.filters.update((filters) => withOption(filters, menu, option));
  }

  protected search(searchValue: string): void {
    // The menus' parameters are kept, so search text and menu choices apply together.
    this.filters.update((filters) => ({ ...filters, searchValue }));
  }
}
