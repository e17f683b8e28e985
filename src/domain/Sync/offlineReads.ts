import { inject, Injectable } from '@angular/core';
import { BuildingAccessService } from '@/common/Account/buildingAccessService';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import { AreaLists } from '@/domain/Bids/Areas/areaLists';
import { ItemLists } from '@/domain/Bids/Areas/itemLists';
import { RoomLists } from '@/domain/Bids/Areas/roomLists';
import { TaskLists } from '@/domain/Bids/Areas/taskLists';
import { BidRecords } from '@/domain/Bids/bidRecords';
import { PaneLists } from '@/domain/Bids/Panes/paneLists';
import { JanitorialProposals } from '@/domain/Bids/Proposals/janitorialProposals';
import { UserBids } from '@/domain/Bids/userBids';
import { WorkLists } from '@/domain/Bids/Work/workLists';
import { WindowLists } from '@/domain/Bids/Worksheets/windowLists';
import { WorksheetLists } from '@/domain/Bids/Worksheets/worksheetLists';
import { CustomerBuildingService } from '@/domain/Customers/customerBuildingService';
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
    // Their cached lists follow the writes that a sync sends only while they exist.
    inject(AreaLists);
    inject(BidRecords);
    inject(CustomerBuildingService);
    inject(ItemLists);
    inject(JanitorialProposals);
    inject(PaneLists);
    inject(RoomLists);
    inject(TaskLists);
    inject(UserBids);
    inject(WindowLists);
    inject(WorkLists);
    inject(WorksheetLists);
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
