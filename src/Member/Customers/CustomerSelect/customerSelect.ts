/*
 * Shows the customers or prospects to choose from and leads on to an existing one or to a new one.
 * The router state decides the kind, and with it the filter, texts and target pages. Rows flow
 * from the load, or until then from the service's last read, through `shown` into `groups`.
 * Creating the screen clears the active record of that kind, and `open` sets it again before the
 * info page follows.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { afterPaint } from '@/common/Utils/afterPaint';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { ActiveCustomer } from '@/domain/Customers/activeCustomer';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import { customerGroups } from '@/domain/Customers/customerList';
import { CustomerService } from '@/domain/Customers/customerService';
import { screensOf } from '../customerScreens';

/**
 * Active groups come before inactive ones, and commercial before residential within each.
 */
const groupOrder = [
  'commercial-active',
  'residential-active',
  'commercial-inactive',
  'residential-inactive',
] as const;

/** Where a customer or prospect is found or begun. */
@Component({
  selector: 'sv-customer-select',
  templateUrl: './customerSelect.html',
  styleUrl: './customerSelect.scss',
  imports: [FilterSelect, Icon, MatButton, PageState],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomerSelectCtrl {
  private readonly customers = inject(CustomerService);
  private readonly active = inject(ActiveCustomer);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);
  private readonly online = inject(OnlineGuard);

  protected readonly screens = screensOf(inject(UIRouterGlobals).current.name);
  protected readonly mayCreate = !inject(SignedInUser).isLimitedToBuildings;

  /**
   * Has to stay below `screens`, as fields are initialised in order and this one reads it. The
   * load and `lastRead` share this filter, so the rows shown in the meantime answer the same
   * question.
   */
  private readonly wanted = { buildingId: null, isProspect: this.screens.kind === 'prospect' ? 1 : 0 };
  protected readonly rows = new PageLoad(async () => {
    // What the phone has comes first.
    await afterPaint();
    return this.customers.getCustomerBuildingsByAccessAndFilters(this.wanted, 'withCustomers', {
      withUnsent: true,
    });
  });
  /**
   * Only a missing value falls back to the earlier rows. A load that brings an empty list counts
   * as an answer and replaces them.
   */
  protected readonly shown = computed(
    () => this.rows.value() ?? this.customers.lastRead(this.wanted, 'withCustomers', { withUnsent: true }),
  );
  protected readonly groups = computed(() => customerGroups(this.shown() ?? [], groupOrder));

  constructor() {
    const { kind, label } = this.screens;
    inject(MemberFrame).fill({
      navigationDisplay: { displayNav: true, selectedTab: `${kind}s` },
      headerContent: { template: `${label}s` },
    });
    // Nothing waits for the session's part, so the screen is drawn while it may still be under
    // way.
    this.active.unset(kind);
    void this.active.unsetSession(kind);
  }

  /**
   * More than a plain check: for an unsent row it also opens the message, so it belongs to a
   * user's choice and not to drawing the list. As an arrow function it keeps `this` when handed on
   * as a callback.
   */
  protected readonly mayOpen = (row: CustomerBuildingEntry): boolean => {
    if (row.isUnsent)
      this.modals.openErrorModal(`This ${this.screens.kind} can be opened after the next sync`);
    return !row.isUnsent;
  };

  protected open(row: CustomerBuildingEntry): Promise<void> {
    // The row is made active in the first step and the page changes in the second. Screens behind
    // it, such as the review tab, read the active customer as they are created and would otherwise
    // find none.
    return this.saving.leaveAfter(
      () => this.active.makeActive(row),
      () => this.history.go(this.screens.info),
    );
  }

  protected create(): void {
    if (this.online.onlineOrNotice()) void this.history.go(this.screens.create);
  }
}
