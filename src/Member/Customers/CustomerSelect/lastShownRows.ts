import { inject, Injectable } from '@angular/core';
import type { CustomerKind } from '@/common/Customers/activeCustomer';
import type { CustomerBuildingEntry } from '@/common/Customers/customer';
import { AppEvents } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { userConst } from '@/wiring/storageKeys';

/**
 * What the lists showed last. A large account's list weighs megabytes; whoever comes back from a customer can
 * search on while it is read anew.
 */
@Injectable({ providedIn: 'root' })
export class LastShownRows {
  private readonly storage = inject(LocalStorageService);
  private readonly lists = new Map<string, CustomerBuildingEntry[]>();

  constructor() {
    inject(AppEvents).on('loggedOut', () => this.lists.clear());
  }

  get(kind: CustomerKind): CustomerBuildingEntry[] | undefined {
    return this.lists.get(this.keyOf(kind));
  }

  /** Keeps the rows for the user who asked, whoever is signed in when they arrive. */
  async keep(kind: CustomerKind, read: Promise<CustomerBuildingEntry[]>): Promise<CustomerBuildingEntry[]> {
    const key = this.keyOf(kind);
    const rows = await read;
    this.lists.set(key, rows);
    return rows;
  }

  private keyOf(kind: CustomerKind): string {
    return `${this.storage.get(userConst)?.userAccessId} ${kind}`;
  }
}
