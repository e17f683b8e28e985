/*
 * Loads a customer's bids trade by trade, joins them and shows those that pass the chosen trade,
 * building and search text. The choices are signals, so menus and list follow them without another
 * request. The building menu is fetched after the bids and may arrive later than the list.
 * Choosing a trade for a new bid happens on the same screen: the frame's header, back button and
 * tabs are swapped and later put back.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { momentDay } from '@/common/Time/storedDay';
import { escapeMarkup } from '@/common/Utils/msg';
import { runOnce } from '@/common/Utils/runOnce';
import { sameText } from '@/common/Utils/sameText';
import { FilterMenus, type FilterMenu } from '@/common/Widgets/filterMenus/filterMenus';
import { Icon } from '@/common/Widgets/icon/icon';
import { ListRow } from '@/common/Widgets/list/listRow';
import { RowList } from '@/common/Widgets/list/rowList';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { BidService } from '@/domain/Bids/bidService';
import { BidOpener } from '@/domain/Bids/Opening/bidOpener';
import type { CustomerBid } from '@/domain/Bids/Records/bidRows';
import { ActiveCustomer } from '@/domain/Customers/activeCustomer';
import { CustomerService } from '@/domain/Customers/customerService';
import { tradeOf } from '@/wiring/tradeTable';
import { screensOf } from '../customerScreens';
import { filteredBids } from './bidFilter';
import { listedTrades, tradeFilters, tradesToCreate } from './bidTrades';
import { allBuildings, buildingMenu, type BuildingEntry } from './buildingMenu';

/** All bids of one customer or prospect, whatever their trade, and the way to a new one. */
@Component({
  selector: 'sv-customer-bids',
  templateUrl: './customerBids.html',
  styleUrl: './customerBids.scss',
  imports: [FilterMenus, Icon, ListRow, LoadingCircle, PageState, RowList],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomerBidsController {
  private readonly bidService = inject(BidService);
  private readonly customers = inject(CustomerService);
  private readonly users = inject(UsersService);
  private readonly calendar = inject(UserCalendarPreferencesService);
  private readonly frame = inject(MemberFrame);
  private readonly opener = inject(BidOpener);
  private readonly user = inject(SignedInUser).record;
  /**
   * The name of the current state decides whether this is a customer's or a prospect's screen; the
   * active record, the way back and the link type of a new bid all follow from it.
   */
  private readonly screens = screensOf(inject(UIRouterGlobals).current.name);
  private readonly customer = inject(ActiveCustomer).get(this.screens.kind);

  protected readonly list = new PageLoad(() => this.load());
  /** Undefined until it is known whether there is anything to choose. */
  private readonly buildings = signal<readonly BuildingEntry[] | undefined>(undefined);

  private readonly trade = signal('All');
  private readonly building = signal(allBuildings);
  protected readonly search = signal('');
  /**
   * The building menu is left out only for an empty array. While the buildings are undefined it
   * stays, with no options yet, so a customer with several buildings doesn't see it appear late.
   */
  protected readonly menus = computed((): FilterMenu[] => {
    const buildings = this.buildings();
    const byBuilding = {
      label: 'Building',
      chosen: this.building().buildingName,
      options: (buildings ?? []).map((building) => ({
        ...building,
        label: building.buildingName,
        action: () => this.building.set(building),
      })),
    };
    return [
      {
        label: 'Trade',
        chosen: this.trade(),
        options: tradeFilters.map((label) => ({ label, action: () => this.trade.set(label) })),
      },
      ...(buildings?.length === 0 ? [] : [byBuilding]),
    ];
  });
  /**
   * Empty until the bids have been loaded. A change of trade, building or search text filters the
   * loaded bids anew.
   */
  protected readonly shown = computed(() =>
    filteredBids(this.list.value()?.bids ?? [], {
      trade: this.trade(),
      building: this.building(),
      search: this.search(),
    }),
  );

  protected readonly tradesToCreate = tradesToCreate(this.user);
  protected readonly isCreating = signal(false);

  /**
   * Without an active customer there is nothing to list, so the user is led back and the frame is
   * left as it was.
   */
  constructor() {
    if (this.customer) this.showList();
    else void inject(HistoryService).goBack();
  }

  protected readonly open = runOnce((bid: CustomerBid) =>
    this.opener.openFromCustomer(tradeOf(bid.module), bid.reportId, this.screens.kind),
  );

  protected create(trade: string): void {
    void this.opener.startNewBid(tradeOf(trade), {
      linkType: this.screens.label,
      linkId: this.customer?.id ?? '',
    });
  }

  /**
   * The user's format and time zone come with the bids; MM/DD/YYYY stands in when no format is
   * given.
   */
  protected dayOf(bid: CustomerBid): string {
    const { dateFormat = 'MM/DD/YYYY', timeZone } = this.list.value() ?? {};
    return momentDay(bid.dateCreated, dateFormat, timeZone);
  }

  protected isCombined(bid: CustomerBid): boolean {
    return sameText(bid.isCombined, '1');
  }

  private async load() {
    // The constructor is already leading back in this case.
    if (!this.customer) return undefined;
    const { userAccessId, userid } = this.user;
    const customerId = this.customer.id;
    // Ten requests run together: two for the date settings and one for each of the eight listed
    // trades. The results keep the order of the calls, so the two settings must stay in front of
    // the trades. If one request fails the whole load fails, rather than showing a list that lacks
    // a trade.
    const [{ dateFormat }, { phpTimeZone: timeZone }, ...perTrade] = await Promise.all([
      this.users.getInvoiceNumberFormatting(userid),
      this.calendar.getUserPrefs({ userAccess_id: userAccessId }),
      ...listedTrades.map(({ customerListName: moduleName }) =>
        this.bidService.getBidsForCustomerByAccessAndModule({ userAccessId, customerId, moduleName }),
      ),
    ]);
    const bids = perTrade.flat();
    // Not awaited, so the bids needn't wait for the menu. Without bids there is nothing to filter,
    // and the buildings aren't asked for.
    if (bids.length) void this.loadBuildings(bids, { customerId, userId: userid });
    return { bids, dateFormat, timeZone };
  }

  /**
   * A failed request counts as no buildings. buildingMenu then returns an empty array, as it does
   * for fewer than two entries, and the menu goes away.
   */
  private async loadBuildings(bids: readonly CustomerBid[], request: { customerId: string; userId: string }) {
    // The list is useful without this menu.
    const rows = await this.customers.getCustomerBuildingsForFilter(request).catch(() => []);
    this.buildings.set(buildingMenu(rows, bids));
  }

  /**
   * Runs at the start and again as the back button's action in showTrades. It therefore sets each
   * part of the frame that showTrades changes, including the click, which would otherwise still
   * lead here instead of to the list of customers. The plus button is offered only if the user may
   * create bids of at least one trade.
   */
  private showList(): void {
    this.isCreating.set(false);
    const add = { class: 'plusButton', innerText: '+', click: () => this.showTrades() };
    this.frame.fill({
      navigationDisplay: { displayBack: true, goBackState: this.screens.list, click: undefined },
      headerContent: { template: escapeMarkup(this.customer?.name) },
      menuOption: this.tradesToCreate.length ? add : {},
      tabSettings: { hideTabs: false },
    });
  }

  /**
   * The state of the router doesn't change here. Back must call showList rather than go to another
   * state, so goBackState is cleared and click is set; tabs and plus button make way until then.
   */
  private showTrades(): void {
    this.isCreating.set(true);
    this.frame.fill({
      navigationDisplay: { displayBack: true, goBackState: undefined, click: () => this.showList() },
      headerContent: { template: '' },
      menuOption: { class: '', innerText: '', click: undefined },
      tabSettings: { hideTabs: true },
    });
  }
}
