/*
 * Works out from the way the user arrived which places to offer and which one to preselect, then
 * collects a place and a name. `choice` is the root of the derived signals: groups, label, the
 * right to add a customer and the initial place all follow from it. The stage ends by emitting
 * `continued`, and it emits only when both values are there.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ErrorService } from '@/common/Dialogs/errorService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { HistoryService } from '@/common/Navigation/historyService';
import { Field } from '@/common/Widgets/field/field';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { ActiveCustomer } from '@/domain/Customers/activeCustomer';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import { customerGroups } from '@/domain/Customers/customerList';
import { placeChoice, type Arrival } from './placeChoice';

const groupOrder = [
  'commercial-active',
  'commercial-inactive',
  'residential-active',
  'residential-inactive',
] as const;

export interface Selection {
  name: string;
  place: CustomerBuildingEntry;
}

/** The first stage of a new ticket: where the work is, and what it is called. */
@Component({
  selector: 'sv-selection-stage',
  templateUrl: './selectionStage.html',
  styleUrl: './stage.scss',
  imports: [Field, FilterSelect, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelectionStage {
  readonly places = input.required<CustomerBuildingEntry[]>();
  readonly continued = output<Selection>();

  private readonly errors = inject(ErrorService);
  private readonly online = inject(OnlineGuard);
  private readonly history = inject(HistoryService);
  private readonly isLimited = inject(SignedInUser).isLimitedToBuildings;
  /**
   * Read once at construction, so a customer who becomes active later doesn't change what this
   * stage offers.
   */
  private readonly arrival: Arrival = {
    activeCustomerId: inject(ActiveCustomer).get('customer')?.id,
    hasNewCustomer: !!inject(UIRouterGlobals).params['newCustomerId'],
    fromTicketList: this.history.getHistory()[0]?.name === 'member.tickets.list',
  };

  protected readonly choice = computed(() => placeChoice(this.places(), this.arrival));
  protected readonly groups = computed(() => customerGroups(this.choice().rows, groupOrder));
  protected readonly label = computed(() => (this.choice().kind === 'Buildings' ? 'Building' : 'Customer'));
  protected readonly mayAddCustomer = computed(
    () => !this.isLimited && this.choice().kind === 'CustomersAndBuildings',
  );
  /**
   * The user's pick replaces the preselection until `choice` is computed anew, as when `places`
   * changes. For the kind "Customer" it is already set, so the name alone is enough to continue.
   */
  protected readonly place = linkedSignal(() => this.choice().preselected);
  protected readonly name = signal('');

  protected addCustomer(): void {
    if (this.online.onlineOrNotice()) void this.history.go('member.customers.create');
  }

  protected continue(): void {
    // A name of mere blanks counts as missing. If both are missing, the message asks for the
    // customer first.
    const [place, name] = [this.place(), this.name().trim()];
    if (place && name) this.continued.emit({ place, name });
    else void this.errors.openErrorModal(place ? 'Enter a Ticket Name' : 'Select Customer');
  }
}
