import { inject, Injectable } from '@angular/core';
import { BuildingAccessService } from '@/common/Account/buildingAccessService';
import type { CustomerKind } from '@/common/Customers/activeCustomer';
import type { CustomerBuildingEntry } from '@/common/Customers/customer';
import { grantedRows, isLimitedToBuildings } from '@/common/Customers/customerList';
import { CustomerService } from '@/common/Customers/customerService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { userConst } from '@/wiring/storageKeys';

/** Reads one customer or prospect from the account's list, which is there offline too. */
@Injectable({ providedIn: 'root' })
export class ShownCustomer {
  private readonly customers = inject(CustomerService);
  private readonly access = inject(BuildingAccessService);
  private readonly storage = inject(LocalStorageService);

  /** The record's own row, and those of its buildings that the user may see, in the list's order. */
  async rowsOf(id: string, kind: CustomerKind): Promise<CustomerBuildingEntry[]> {
    const isProspect = kind === 'prospect' ? '1' : '0';
    const rows = await this.customers.getCustomerBuildingsByAccessAndFilters({ id, isProspect });
    const user = this.storage.get(userConst);
    if (!user || !isLimitedToBuildings(user)) return rows;
    const grants = await this.access.getBuildingsForUser({ userAccessId: user.userAccessId });
    const granted = grantedRows(rows, grants, false);
    return rows.filter((row) => !row.buildingId || granted.includes(row));
  }
}
