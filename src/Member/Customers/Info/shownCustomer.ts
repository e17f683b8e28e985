import { inject, Injectable } from '@angular/core';
import { BuildingAccessService } from '@/common/Account/buildingAccessService';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { CustomerKind } from '@/domain/Customers/activeCustomer';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import { grantedRows } from '@/domain/Customers/customerList';
import { CustomerService } from '@/domain/Customers/customerService';

/** Reads one customer or prospect from the account's list, which is there offline too. */
@Injectable({ providedIn: 'root' })
export class ShownCustomer {
  private readonly customers = inject(CustomerService);
  private readonly access = inject(BuildingAccessService);
  private readonly user = inject(SignedInUser);

  /** The same as the user's last picker or sync has read it, to be shown while the list is read anew. */
  lastRowsOf(id: string, kind: CustomerKind): CustomerBuildingEntry[] {
    const values = { id, isProspect: kind === 'prospect' ? '1' : '0' };
    return this.customers.lastRead(values, 'withCustomers', { withUnsent: true }) ?? [];
  }

  /** The record's own row, and those of its buildings that the user may see, in the list's order. */
  async rowsOf(id: string, kind: CustomerKind): Promise<CustomerBuildingEntry[]> {
    const isProspect = kind === 'prospect' ? '1' : '0';
    const rows = await this.customers.getCustomerBuildingsByAccessAndFilters(
      { id, isProspect },
      'everything',
      { withUnsent: true },
    );
    if (!this.user.isLimitedToBuildings) return rows;
    const grants = await this.access.getBuildingsForUser({ userAccessId: this.user.userAccessId });
    const granted = grantedRows(rows, grants, false);
    return rows.filter((row) => !row.buildingId || granted.includes(row));
  }
}
