/*
 * Turns the route's parameters into a starting point, loads the lists a new bid needs and builds
 * the `CreateForm` from both. When the user is done, `create` takes the form's data and messages
 * to `NewBidFlow`, with steps to run after creation and after activation. The starting point is
 * read once, when the screen is made.
 */
import { inject, Injectable } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { SessionService } from '@/common/Account/sessionService';
import { AreaContext } from '@/common/Frame/areaContext';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { CustomerService } from '@/domain/Customers/customerService';
import { NewBidFlow } from '../NewBid/newBidFlow';
import { NewBidLists } from '../NewBid/newBidLists';
import { ViewedUser } from '../NewBid/viewedUser';
import { CreateForm, type CreateStart, type EnteredBid } from './createForm';

interface CreateParams {
  linkType?: 'Customer' | 'Prospect' | null;
  /**
   * A missing value counts as a prospect, as does anything but 'Customer'.
   */
  linkId?: string | null;
  /** Back from making a customer or prospect for this bid. */
  fromBidCreate?: boolean;
  /**
   * What the form held when the user left it to add a customer; it is stored by
   * `addNewCustomerProspect`.
   */
  entered?: EnteredBid | null;
}

/** Loads the form of a new bid, and creates the bid from it. For the `providers` of its screen. */
@Injectable()
export class BidCreator {
  private readonly flow = inject(NewBidFlow);
  private readonly lists = inject(NewBidLists);
  private readonly customers = inject(CustomerService);
  private readonly session = inject(SessionService);
  private readonly context = inject(AreaContext);
  private readonly viewed = inject(ViewedUser);

  readonly trade = this.flow.trade;
  /**
   * Must stay below `context` and `viewed`: fields are set in order, and `startOf` reads both.
   */
  private readonly start = this.startOf(inject(UIRouterGlobals).params as CreateParams);
  readonly form = new PageLoad(() => this.load());

  create(form: CreateForm): Promise<void> {
    // Taken before the flow starts, so later edits of the form don't reach the request.
    const data = form.data();
    return this.flow.run({
      name: form.name.text(),
      nameCheckDb: this.trade.newBid.namesDb,
      messages: form.messages(),
      errorClass: 'createBidErrorModal',
      send: (requests) => requests.create(this.trade, data),
      afterCreate: () => this.viewed.showOwnBids(),
      afterActivation: () => this.rememberOrigin(),
    });
  }

  private startOf({ linkType, linkId, fromBidCreate, entered }: CreateParams): CreateStart {
    // A `linkId` alone means the bid was started from that customer, who can't be changed. With
    // `fromBidCreate` the same id is only preselected.
    const isCustomerFixed = !!linkId && !fromBidCreate;
    return {
      kind: linkType === 'Customer' ? 'customer' : 'prospect',
      customerId: linkId || undefined,
      isCustomerFixed,
      userAccessId: isCustomerFixed ? this.context.user.userAccessId : this.viewed.selectedUser,
      entered: entered ?? undefined,
    };
  }

  private async load(): Promise<CreateForm> {
    const { trade, start } = this;
    const existingNames = await this.lists.existingNames(trade);
    // These three don't depend on each other and run together. One failure rejects the whole load,
    // so no form appears with a list missing.
    const [places, buildingTypes, choices] = await Promise.all([
      this.customers.getCustomerBuildingsByAccessAndFilters({}, 'own'),
      this.lists.buildingTypes(trade),
      this.lists.tradeChoices(trade, start.userAccessId),
    ]);
    return new CreateForm(trade.newBid, start, { existingNames, places, buildingTypes, choices });
  }

  /** The bid's pages on the web site lead back to the customer or prospect. */
  private rememberOrigin(): void {
    const keys = ['fromProspect', 'fromCustomer'] as const;
    // The first match wins: if both are set, `fromProspect` is kept and `fromCustomer` is unset.
    // With neither, both are unset, so no origin of an earlier bid lingers in the session.
    const origin = keys.find((key) => this.context[key]);
    for (const key of keys)
      void (key === origin ? this.session.setSession({ [key]: true }) : this.session.unsetSessionKey(key));
  }
}
