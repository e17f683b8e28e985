/*
 * Holds what the three lists share: the place they belong to, the current tab, the filters and the
 * menus that change them. The place is found once, from the router state in which the component is
 * created, and the tab follows the frame's state name. Menus and search write to the filters
 * signal, from which the list inside the ui-view builds its query. That list should wait for ready
 * before it uses the filters, since a customer's building is filled in later.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  linkedSignal,
  signal,
} from '@angular/core';
import { UIRouterGlobals, UIView } from '@uirouter/angular';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { isInside } from '@/common/Navigation/isInside';
import { msg } from '@/common/Utils/msg';
import type { TicketOfChecklists } from '@/domain/Checklists/checklist';
import { ChecklistUserMainCategoryService } from '@/domain/Checklists/checklistCatalogue';
import { ActiveCustomer } from '@/domain/Customers/activeCustomer';
import { allBuildingsOf } from '@/domain/Tasks/lists/buildingFilter';
import { BuildingMenu } from '@/domain/Tasks/lists/buildingMenu';
import { FilterMenus, type FilterMenu } from '@/common/Widgets/filterMenus/filterMenus';
import { SavedList } from '@/domain/Tasks/lists/savedList';
import { ChecklistsCtrl } from '../checklists';
import {
  allCategories,
  defaultChecklistFilters,
  percentCompletionOptions,
  withBuilding,
  type ChecklistListFilters,
  type ChecklistPlace,
} from './checklistListFilters';
import { checklistTabs, tabOf, type ChecklistTab } from './checklistTabs';

/** Around the three lists of checklists: their filters, and the menu that changes between them. */
@Component({
  selector: 'sv-checklists-list-main',
  template: `
    <sv-filter-menus
      [menus]="menus()"
      [hasSearch]="!place.ticket"
      [search]="filters().searchValue"
      (searchChange)="change({ searchValue: $event })"
    />
    <ui-view />
  `,
  styleUrl: '../../../domain/Tasks/lists/taskList.scss',
  imports: [FilterMenus, UIView],
  providers: [BuildingMenu],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChecklistsListMainCtrl {
  private readonly frame = inject(MemberFrame);
  private readonly history = inject(HistoryService);
  private readonly globals = inject(UIRouterGlobals);
  private readonly buildings = inject(BuildingMenu);
  private readonly userId = inject(ChecklistsCtrl).userId;

  /**
   * Field order matters from here on: defaults, saved, filters and ready each read fields above
   * them while the component is being built. findPlace also calls inject, which works only during
   * that time.
   */
  readonly place = this.findPlace();
  readonly tab = computed(() => tabOf(this.frame.state()));
  private readonly categories = signal([allCategories]);

  /**
   * In a customer's lists even the defaults are tied to that customer, so changing tabs can't
   * widen them to the whole account.
   */
  private readonly defaults = this.place.customer
    ? withBuilding(defaultChecklistFilters, allBuildingsOf(this.place.customer.id))
    : defaultChecklistFilters;
  /**
   * A ticket's lists neither restore saved filters nor take them out of the store.
   */
  private readonly saved = this.place.ticket
    ? undefined
    : inject(SavedList).take<ChecklistListFilters>('checklist')?.filters;
  /** Each tab starts afresh, except after the way back from a checklist. */
  readonly filters = linkedSignal<ChecklistTab, ChecklistListFilters>({
    source: this.tab,
    // There is no earlier value on the first run, so only then are the saved filters laid over the
    // defaults. When the tab changes later there is one, and the defaults alone apply.
    computation: (_, before) => (before ? this.defaults : { ...this.defaults, ...this.saved }),
  });
  /** Settles when the filters may be used. */
  readonly ready = this.loadBuildings();

  /**
   * On a ticket the category is offered for blueprints only and the percentage not at all.
   * Buildings are loaded just for a customer, and their menu appears once there are choices.
   */
  protected readonly menus = computed(() => {
    const { kind } = this.tab();
    const menus = [this.statusMenu()];
    if (!this.place.ticket || kind === 'blueprint') menus.push(this.categoryMenu());
    if (this.buildings.choices().length) menus.push(this.buildingMenu());
    if (!this.place.ticket && kind === 'result') menus.push(this.percentMenu());
    return menus;
  });

  constructor() {
    // Until the categories arrive, or if they fail to, the menu offers only "All".
    inject(ChecklistUserMainCategoryService)
      .getCategoriesByUserId({ userId: this.userId })
      .then((categories) => this.categories.set([allCategories, ...categories]))
      // The lists are useful without this menu.
      .catch(() => undefined);
    // A search that goes on after the way back hides the header, and with it the main menu.
    if (!this.place.customer && !this.place.ticket)
      afterNextRender(() => this.frame.fill({ menuSettings: { display: true } }));
  }

  /** The header, which each list needs anew. */
  initMenu(): void {
    const { customer, ticket } = this.place;
    // With a customer or a ticket the header has a way back and shows the customer's name or the
    // ticket's number, in place of the main navigation.
    if (customer || ticket) {
      this.frame.fill({
        navigationDisplay: {
          displayBack: true,
          goBackState: customer ? 'member.customers.select' : undefined,
        },
        headerContent: { template: msg`${customer?.name ?? ticket?.ticketNumber ?? ''}` },
      });
      return;
    }
    this.frame.fill({
      navigationDisplay: { displayNav: true, selectedTab: 'checklists' },
      headerContent: { template: 'Checklists', class: 'basicTitle' },
    });
  }

  protected change(fields: Partial<ChecklistListFilters>): void {
    // Makes a new object, because a signal set to the same object again would not tell the list
    // that anything changed.
    this.filters.update((filters) => ({ ...filters, ...fields }));
  }

  private findPlace(): ChecklistPlace {
    const { name } = this.globals.current;
    // The ticket comes with the router's parameters and is not fetched here.
    if (isInside(name, 'member.tickets'))
      return { ticket: this.globals.params['ticketData'] as TicketOfChecklists };
    if (!isInside(name, 'member.customers')) return {};
    const customer = inject(ActiveCustomer).get('customer');
    // The customer's lists can't be shown without a customer, so the user is sent back.
    if (!customer) void this.history.goBack();
    return { customer: customer ?? undefined };
  }

  private async loadBuildings(): Promise<void> {
    // Elsewhere there is nothing to load, and ready settles at once.
    if (!this.place.customer) return;
    // The saved filters hold the building ids chosen before, from which the menu can pick up that
    // choice.
    const choice = await this.buildings.start(this.place.customer.id, this.saved ?? {});
    // Merged into the filters as they are by now, so a search typed during the wait is kept.
    this.filters.update((filters) => withBuilding(filters, choice));
  }

  private statusMenu(): FilterMenu {
    const options = checklistTabs.map((tab) => ({ label: tab.label, action: () => this.show(tab) }));
    return { label: 'Status', chosen: this.tab().label, options };
  }

  private show(tab: ChecklistTab): void {
    // Choosing the current tab again leaves its filters alone.
    if (tab === this.tab()) return;
    const { customer, ticket } = this.place;
    // The same three states exist under each place: on a ticket, the tab in progress is
    // 'member.tickets.checklists.list.inProgress'. tabOf recognises the tab by that last part.
    const area = customer ? 'member.customers.customer' : ticket ? 'member.tickets' : 'member';
    void this.history.goToNoHistory(`${area}.checklists.list.${tab.state}`);
  }

  private categoryMenu(): FilterMenu {
    return {
      label: 'Category',
      chosen: this.filters().category.categoryName ?? '',
      options: this.categories().map(({ id, categoryName }) => ({
        label: categoryName ?? '',
        // Only the id and the name are taken from the category, as the filters are stored whole.
        action: () => this.change({ category: { id, categoryName } }),
      })),
    };
  }

  private buildingMenu(): FilterMenu {
    const options = this.buildings.choices().map((choice) => ({
      ...choice,
      // withBuilding replaces the label and both id lists together, so the menu can't name one
      // building while the list shows another.
      action: () => this.filters.update((filters) => withBuilding(filters, choice)),
    }));
    return { label: 'Building', chosen: this.filters().selectedBuildingDisplay, options };
  }

  private percentMenu(): FilterMenu {
    const options = percentCompletionOptions.map((choice) => ({
      label: choice.label,
      // The whole choice is stored: the query uses its value, such as 0.75, and the menu its
      // label, "≤ 75%".
      action: () => this.change({ percentCompletion: choice }),
    }));
    return { label: 'Done', chosen: this.filters().percentCompletion.label, options };
  }
}
