import { inject, Injectable, signal } from '@angular/core';
import { BuildingAccessService, type UserBuildingAccess } from '@/common/Account/buildingAccessService';
import { isLimitedToBuildings } from '@/common/Account/rights';
import { SignedInUser } from '@/common/Account/signedInUser';
import { Changes } from '@/common/Requests/changes';
import { Resource } from '@/common/Requests/resource';
import { AppEvents } from '@/common/Utils/appEvents';
import { CachedLists } from '@/offline/cachedLists';
import { customerFields, type Customer, type CustomerBuildingEntry } from './customer';
import { grantedRows, matchingRows, type FieldValues } from './customerList';
import { CustomerOfflineDBService } from './customerOfflineDBService';
import { customerTables, withChange } from './editedCustomerList';

/** `own`: only what the user was granted; `withCustomers`: and the customers of granted buildings. */
export type Visibility = 'everything' | 'own' | 'withCustomers';

interface ListOptions {
  /** Also the rows whose creation is still queued. Never for a picker: no record can refer to them yet. */
  withUnsent?: boolean;
}

interface AccountList {
  rows: CustomerBuildingEntry[];
  grants: UserBuildingAccess[];
}

function narrowed(
  { rows, grants }: AccountList,
  values: FieldValues,
  visibility: Visibility,
  { withUnsent }: ListOptions,
) {
  const matching = matchingRows(grantedRows(rows, grants, visibility === 'withCustomers'), values);
  return withUnsent ? matching : matching.filter((row) => !row.isUnsent);
}

/** Customers and prospects, and the account's one list from which every module picks. */
@Injectable({ providedIn: 'root' })
export class CustomerService extends Resource<Customer> {
  private readonly user = inject(SignedInUser);
  private readonly access = inject(BuildingAccessService);
  private readonly offline = inject(CustomerOfflineDBService);
  private readonly lists = inject(CachedLists);
  private readonly last = signal<(AccountList & { userAccessId: string }) | undefined>(undefined);

  constructor() {
    super('Janitorial/Customer', customerFields);
    inject(AppEvents).on('loggedOut', () => this.last.set(undefined));
    inject(Changes).listen(customerTables, (change) => {
      this.last.update((last) => last && { ...last, rows: withChange(last.rows, change) });
      return this.offline.updateTicketBuildings(change);
    });
  }

  readonly getCustomerName = this.read<{ id: string }, string>('getCustomerName');
  readonly getCustomerBuildingsForUser = this.lists.follow(
    this.read<{ user_id: string }, CustomerBuildingEntry[]>('getCustomerBuildingsForUser'),
    { tables: customerTables, apply: withChange },
  );
  /** The other record that bears the name; nothing when it is free. `id` is "0" for a new record. */
  readonly checkCustomerNameWithDetails = this.read<
    { name: string; id: string; userid: string },
    Pick<Customer, 'id' | 'name' | 'isProspect'> | null
  >('checkCustomerNameWithDetails');
  /** Whether bids, tickets, invoices, timesheets or inspections refer to the customer. */
  readonly isCustomerLinked = this.read<{ customerId: string }, boolean>('isCustomerLinked');
  /** Makes the bids that refer to the record follow it from customer to prospect or back. */
  readonly updateLinkReferences = this.write<{ linkId: string }>('updateLinkReferences', ['linkId']);
  readonly getCustomerBuildingsForFilter = this.read<
    { customerId: string; userId: string },
    { buildingName: string; customerId?: string; customerBuildingId?: string }[]
  >('getCustomerBuildingsForFilter');
  readonly getCustomerBuildingsByBuildingAccess = this.read<
    { userAccessId: string; isProspect: string | null; customerId: string | null },
    CustomerBuildingEntry[]
  >('getCustomerBuildingsByBuildingAccess');
  readonly getCompanyInfo = this.read<{ customerId: string }, Record<string, string | null>>(
    'getCompanyInfo',
  );
  readonly getImageStatus = this.read<{ customerId: string }, Pick<Customer, 'hasPhoto'>[]>('getImageStatus');

  // No screen calls these.
  readonly getCustomers = this.read<object, unknown>('getCustomers');
  readonly getProspects = this.read<object, unknown>('getProspects');
  readonly getCustomerBuildings = this.read<object, unknown>('getCustomerBuildings');
  readonly checkCustomerName = this.read<object, unknown>('checkCustomerName');
  readonly getPrimaryBuilding = this.read<object, unknown>('getPrimaryBuilding');
  readonly getCustomerBuildingsInUse = this.read<object, unknown>('getCustomerBuildingsInUse');
  readonly getCustomersByBuildingAccess = this.read<object, unknown>('getCustomersByBuildingAccess');
  readonly getCustomerProspectNamesForSelect = this.read<object, unknown>(
    'getCustomerProspectNamesForSelect',
  );
  readonly getBuildingList = this.read<object, unknown>('getBuildingList');

  /** Nothing for a record that names no customer, or one that is gone. */
  async find(id: string): Promise<Customer | undefined> {
    const customer = Number(id) ? await this.get(id) : undefined;
    return customer?.id ? customer : undefined;
  }

  /**
   * The account's list, read whole and narrowed here, so that one cached answer serves every picker offline.
   */
  async getCustomerBuildingsByAccessAndFilters(
    values: FieldValues = {},
    visibility: Visibility = 'everything',
    options: ListOptions = {},
  ): Promise<CustomerBuildingEntry[]> {
    const user = this.user.find();
    if (!user) return [];
    const rows = await this.getCustomerBuildingsForUser({ user_id: user.userid });
    const isLimited = visibility !== 'everything' && isLimitedToBuildings(user);
    const grants = isLimited
      ? await this.access.getBuildingsForUser({ userAccessId: user.userAccessId })
      : [];
    if (visibility !== 'everything') this.last.set({ userAccessId: user.userAccessId, rows, grants });
    return narrowed({ rows, grants }, values, visibility, options);
  }

  /** Gives `lastRead` what the phone has, so that the first picker after a start needn't wait for the server. */
  async readAhead(): Promise<void> {
    const user = this.user.find();
    if (!user || this.last()) return;
    const { userid: user_id, userAccessId } = user;
    const [rows, grants] = await Promise.all([
      this.lists.readCached(this.getCustomerBuildingsForUser, { user_id }),
      isLimitedToBuildings(user)
        ? this.lists.readCached(this.access.getBuildingsForUser, { userAccessId })
        : [],
    ]);
    // A picker may have read the list anew meanwhile.
    if (this.user.is(userAccessId)) this.last.update((last) => last ?? { userAccessId, rows, grants });
  }

  /**
   * The same from what this user's last picker or sync read. A large account's list weighs megabytes; with these
   * rows a picker can be searched while it is read anew.
   */
  lastRead(
    values: FieldValues,
    visibility: Exclude<Visibility, 'everything'>,
    options: ListOptions = {},
  ): CustomerBuildingEntry[] | undefined {
    const last = this.last();
    const isOwn = last && this.user.is(last.userAccessId);
    return isOwn ? narrowed(last, values, visibility, options) : undefined;
  }
}
