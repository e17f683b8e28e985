import { inject, Injectable } from '@angular/core';
import { BuildingAccessService } from '@/common/Account/buildingAccessService';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import { RoomLists } from '@/domain/Bids/Areas/roomLists';
import { PaneLists } from '@/domain/Bids/Panes/paneLists';
import { CustomerService } from '@/domain/Customers/customerService';
import { EmployeeTimePrefsService } from '@/domain/TimeClock/employeeTimePrefsService';

/** What every screen needs offline, whatever was opened before the signal was lost. */
@Injectable({ providedIn: 'root' })
export class OfflineReads {
  private readonly user = inject(SignedInUser);
  private readonly customers = inject(CustomerService);
  private readonly access = inject(BuildingAccessService);
  private readonly calendar = inject(UserCalendarPreferencesService);
  private readonly users = inject(UsersService);
  private readonly timePrefs = inject(EmployeeTimePrefsService);

  constructor() {
    // They know in which answer a new row is whose id a sync has to fetch.
    inject(PaneLists);
    inject(RoomLists);
  }

  /** The answers are kept by themselves; one that fails leaves its older answer. */
  async refill(): Promise<void> {
    const user = this.user.find();
    if (!user) return;
    const { userid: userId, userAccessId } = user;
    await Promise.allSettled([
      this.customers.getCustomerBuildingsByAccessAndFilters({}, 'own'),
      this.access.getBuildingsForUser({ userAccessId }),
      this.calendar.getUserPrefs({ userAccess_id: userAccessId }),
      this.users.getOtherDatePreference({ userId }),
      this.timePrefs.getWorkday({ userId, userAccessId }),
    ]);
  }
}
