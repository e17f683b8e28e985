import { inject, Injectable, signal } from '@angular/core';
import { CustomerService } from '@/domain/Customers/customerService';
import {
  allBuildingsOf,
  buildingChoices,
  findChoice,
  type BuildingChoice,
  type BuildingParams,
} from './buildingFilter';

/** The building menu above a list on a customer's tab. Provided by the list. */
@Injectable()
export class BuildingMenu {
  private readonly customers = inject(CustomerService);

  /** Empty when there is nothing to choose. */
  readonly choices = signal<readonly BuildingChoice[]>([]);

  /**
   * Gives the choice to start with. Saved filters may come from another customer's tab, so their building counts
   * only if it is in the menu.
   */
  async start(customerId: string, saved: Partial<BuildingParams>): Promise<BuildingChoice> {
    const choices = this.load(customerId);
    const restored = saved.customerBuildingId ? findChoice(await choices, saved) : undefined;
    return restored ?? allBuildingsOf(customerId);
  }

  private async load(id: string): Promise<readonly BuildingChoice[]> {
    // The list is useful without this menu.
    const entries = await this.customers
      .getCustomerBuildingsByAccessAndFilters({ id, isProspect: 0 }, 'own')
      .catch(() => []);
    this.choices.set(buildingChoices(id, entries));
    return this.choices();
  }
}
