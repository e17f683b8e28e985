import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { NetworkService } from '@/common/Utils/networkService';
import { EmployeeTimesheetService } from './employeeTimesheetService';

/** With the words for the user. */
export class ClockUnknown extends Error {
  override readonly name = 'ClockUnknown';

  constructor() {
    super("The connection was lost.<br>It isn't known yet whether you are checked in.");
  }
}

/** Whether the last change of the user's clock got no reply: the cache knows nothing of it, so it can't tell. */
@Injectable({ providedIn: 'root' })
export class UnansweredClock {
  private readonly timesheets = inject(EmployeeTimesheetService);
  private readonly network = inject(NetworkService);
  private readonly user = inject(SignedInUser);
  private changer?: string;

  /** Whose last change it was. Nobody's when it was answered. */
  note(userAccessId?: string): void {
    this.changer = userAccessId;
  }

  /** For a read about the user's clock. Throws ClockUnknown while only the cache could answer it. */
  async read<T>(ask: () => Promise<T>): Promise<T> {
    if (!this.user.is(this.changer)) return ask();
    if (this.network.isOfflineApp()) throw new ClockUnknown();
    // All that is open, since `ask` may concern one task only.
    const { employeeId } = this.user.record;
    this.timesheets.getCurrentTimesheet({ employeeId }).then(
      () => this.note(),
      () => undefined,
    );
    return ask();
  }
}
