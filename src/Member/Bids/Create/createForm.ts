import { computed, signal, type WritableSignal } from '@angular/core';
import { sameText } from '@/common/Utils/sameText';
import type { Fields } from '@/domain/Bids/Records/wire';
import { kindOf, type CustomerKind } from '@/domain/Customers/activeCustomer';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import { customerGroups, type CustomerGroup } from '@/domain/Customers/customerList';
import type { NewBidColumns } from '@/wiring/tradeColumns/newBidColumns';
import { BidName, generateBidName } from '../NewBid/bidName';
import type { Choice } from '../NewBid/choice';
import type { TypeChoice } from '../NewBid/newBidLists';
import { messagesWhere, tradeMessages, type TradeChoices } from '../NewBid/tradeChoices';
import { createFields } from '../NewBid/workList';

/** What the user has entered. Kept as JSON while they add a customer. */
export interface EnteredBid {
  /** For when they add none after all. */
  place?: Pick<CustomerBuildingEntry, 'id' | 'buildingId'>;
  name: string;
  isResidential: boolean;
  buildingType?: TypeChoice;
  layouts: readonly Choice[];
  choices: TradeChoices;
}

/** What the screen was opened with. */
export interface CreateStart {
  kind: CustomerKind;
  customerId?: string;
  /** Opened from that customer's own tab, so only their buildings are on offer. */
  isCustomerFixed: boolean;
  /** Whose bid it will be. */
  userAccessId: string;
  /** Before the user left the form to add a customer. */
  entered?: EnteredBid;
}

export interface CreateLists {
  existingNames: readonly string[];
  /** Customers and prospects, with their buildings. */
  places: readonly CustomerBuildingEntry[];
  buildingTypes: readonly TypeChoice[];
  choices: TradeChoices;
}

const commercialFirst: CustomerGroup[] = [
  'commercial-active',
  'residential-active',
  'commercial-inactive',
  'residential-inactive',
];
const residentialFirst: CustomerGroup[] = [
  'residential-active',
  'commercial-active',
  'residential-inactive',
  'commercial-inactive',
];

/** A new bid while it is filled in. Switching the kind or to residential changes the lists, never a choice. */
export class CreateForm {
  readonly kind: WritableSignal<CustomerKind>;
  readonly isResidential = signal(false);
  readonly place = signal<CustomerBuildingEntry | undefined>(undefined);
  readonly name = new BidName();
  readonly buildingType = signal<TypeChoice | undefined>(undefined);
  readonly layouts = signal<readonly Choice[]>([]);
  readonly choices: WritableSignal<TradeChoices>;
  /** Has no building, not even null, until a row is picked on this screen. */
  private link: { customerId?: string; buildingId?: string | null };

  private readonly places = computed(() => {
    const { isCustomerFixed, customerId } = this.start;
    const ofKind = this.lists.places.filter((row) => kindOf(row) === this.kind());
    return isCustomerFixed ? ofKind.filter((row) => sameText(row.id, customerId)) : ofKind;
  });
  /** Set when there is nothing to choose. */
  readonly onlyPlace = computed(() =>
    this.start.isCustomerFixed && this.places().length === 1 ? this.places()[0] : undefined,
  );
  readonly placeGroups = computed(() =>
    customerGroups(this.places(), this.isResidential() ? residentialFirst : commercialFirst),
  );
  readonly buildingTypes = computed(() =>
    this.lists.buildingTypes.filter(
      (type) => !this.columns.asksCommercial || type.isResidential === this.isResidential(),
    ),
  );

  constructor(
    private readonly columns: NewBidColumns,
    readonly start: CreateStart,
    private readonly lists: CreateLists,
  ) {
    this.kind = signal(start.kind);
    this.choices = signal(start.entered?.choices ?? lists.choices);
    if (start.entered) this.restore(start.entered);
    const place =
      this.onlyPlace() ?? this.places().find((row) => sameText(row.id, start.customerId) && !row.buildingId);
    this.place.set(place);
    // A user who may see only some of the customer's buildings must bid for one of those, or would lose sight of it.
    const lacksMainAddress = start.isCustomerFixed && !place && this.places().length > 0;
    this.link = lacksMainAddress ? {} : { customerId: start.customerId };
    const earlier = this.earlierPlace();
    if (earlier) this.choosePlace(earlier);
    else if (place?.buildingId) this.choosePlace(place);
    else if (place?.name) this.proposeName(place.name);
  }

  choosePlace(place: CustomerBuildingEntry): void {
    const { id, buildingId, name, secondaryName } = place;
    this.place.set(place);
    this.link = { customerId: id, buildingId: buildingId || null };
    this.proposeName(secondaryName ? `${secondaryName} (${name})` : name);
  }

  /** Each type has layouts of its own. */
  changeBuildingType(type: TypeChoice): void {
    this.buildingType.set(type);
    this.layouts.set([]);
  }

  entered(): EnteredBid {
    const place = this.place();
    return {
      place: place && { id: place.id, buildingId: place.buildingId },
      name: this.name.typed(),
      isResidential: this.isResidential(),
      buildingType: this.buildingType(),
      layouts: this.layouts(),
      choices: this.choices(),
    };
  }

  messages(): string[] {
    const { columns } = this;
    return [
      ...messagesWhere({
        'Enter a Bid Name': !this.name.text(),
        'Select Prospect or Customer': !this.link.customerId,
        'Select Type': columns.buildingTypes && !this.buildingType(),
        'Select Layouts': columns.hasLayouts && !this.layouts().length,
      }),
      ...tradeMessages(columns, this.choices()),
    ];
  }

  /** The data of the request. What a trade doesn't ask for is undefined, and so is left out of the JSON. */
  data(): Fields {
    const { head, hasLayouts, commercialField } = this.columns;
    const { buildingFrequency, beds, baths, work } = this.choices();
    const { userAccessId } = this.start;
    const named = (field: string | undefined, value: unknown) => (field ? { [field]: value } : {});
    return {
      userAccessId,
      [head.name]: this.name.text(),
      ...named(head.linkType, this.kind()),
      ...Object.fromEntries(head.customer.map((field) => [field, this.link.customerId])),
      [head.building]: this.link.buildingId,
      [head.buildingType]: this.buildingType()?.id,
      ...named(head.owner, userAccessId),
      report__frequencyid: buildingFrequency?.id,
      Report__bedrooms: beds,
      Report__bathrooms: baths?.value,
      ...Object.fromEntries(work.flatMap((list) => Object.entries(createFields(list)))),
      ...named(commercialField, Number(!this.isResidential())),
      layoutIds: hasLayouts && this.layouts().map(({ id }) => id),
    };
  }

  private restore({ name, isResidential, buildingType, layouts }: EnteredBid): void {
    this.name.type(name);
    this.isResidential.set(isResidential);
    // The row on offer itself, by which its layouts are found.
    this.buildingType.set(this.lists.buildingTypes.find(({ id }) => id === buildingType?.id));
    this.layouts.set(layouts);
  }

  private earlierPlace(): CustomerBuildingEntry | undefined {
    const { customerId, isCustomerFixed, entered } = this.start;
    const hasAdded = customerId && !isCustomerFixed;
    if (hasAdded || !entered?.place) return undefined;
    const { id, buildingId } = entered.place;
    return this.lists.places.find((row) => sameText(row.id, id) && sameText(row.buildingId, buildingId));
  }

  private proposeName(name: string): void {
    this.name.propose(generateBidName(name, this.lists.existingNames, { cut: true }));
  }
}
