/*
 * Translates the follow-up menus into the form that the shared filter widget takes, where each
 * option carries its own action. The List menu's actions navigate; the others update the `filters`
 * model, and that in turn recomputes `shownMenus` with the new labels as chosen.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, model } from '@angular/core';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { HistoryService } from '@/common/Navigation/historyService';
import { FilterMenus, type FilterMenu } from '@/common/Widgets/filterMenus/filterMenus';
import type { StateName } from '@/wiring/stateName';
import { withOption, type FollowUpFilters, type FollowUpMenu } from './followUpFilters';

const lists: readonly { label: string; state: StateName }[] = [
  { label: 'Scheduled', state: 'member.followUp.scheduled' },
  { label: 'Sent', state: 'member.followUp.sent' },
];

/** The menus and the search box above a list of follow-ups. The first menu leads to the other list. */
@Component({
  selector: 'sv-follow-up-filter-bar',
  template: `<sv-filter-menus
    [menus]="shownMenus()"
    [search]="filters().searchValue"
    (searchChange)="search($event)"
  />`,
  styles: ':host { flex: none; }',
  imports: [FilterMenus],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FollowUpFilterBar {
  readonly menus = input.required<readonly FollowUpMenu[]>();
  readonly filters = model.required<FollowUpFilters>();

  private readonly history = inject(HistoryService);
  private readonly state = inject(CurrentScreen).name();

  /**
   * Built once, as the current screen is read once too; the chosen label is empty if that screen
   * is neither list.
   */
  private readonly listMenu: FilterMenu = {
    label: 'List',
    chosen: lists.find(({ state }) => state === this.state)?.label ?? '',
    options: lists.map(({ label, state }) => ({ label, action: () => this.showList(state) })),
  };
  protected readonly shownMenus = computed((): FilterMenu[] => [
    this.listMenu,
    ...this.menus().map((menu) => ({
      label: menu.label,
      chosen: this.filters()[menu.select],
      options: menu.options.map((option) => ({
        ...option,
        // Works on the filters as they are at the click. Choosing "Today" under Due sets
        // `scheduledSelect` and `filterParams.grouping` to 'Today'; "All" sets the label and drops
        // `grouping`.
        action: () => this.filters.update((filters) => withOption(filters, menu, option)),
      })),
    })),
  ]);

  private showList(state: StateName): void {
    // The list on show isn't opened again, and a switch leaves no step to go back through.
    if (state !== this.state) void this.history.goToNoHistory(state);
  }

  protected search(searchValue: string): void {
    this.filters.update((filters) => ({ ...filters, searchValue }));
  }
}
