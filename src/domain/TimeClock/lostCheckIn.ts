import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { pause } from '@/common/Utils/pause';
import { sameText } from '@/common/Utils/sameText';
import {
  EmployeeTimesheetService,
  type ClosedTimesheet,
  type NewTimesheet,
} from './employeeTimesheetService';
import type { TouchedTimesheet } from './touchedTimesheet';

type CheckIn = Pick<NewTimesheet, 'employeeId' | 'taskType' | 'taskTypeId'>;
type Sheet = Pick<ClosedTimesheet, 'id' | 'taskType' | 'taskTypeId'>;

const askAgainAfter = 10_000;

/** Finds the timesheet of a check-in whose reply was lost. */
@Injectable({ providedIn: 'root' })
export class LostCheckIn {
  private readonly timesheets = inject(EmployeeTimesheetService);
  private readonly user = inject(SignedInUser);
  /** What the user's later changes of the clock have closed. */
  private closedSince?: ClosedTimesheet[];

  /** Undefined when the server has none. Fails when it can't be asked. */
  async find(checkIn: CheckIn): Promise<TouchedTimesheet | undefined> {
    return sheetOf(checkIn, await this.openSheets(checkIn));
  }

  /** Asks until the server answers, or the user has signed out. */
  async untilKnown(checkIn: CheckIn): Promise<TouchedTimesheet | undefined> {
    const { userAccessId } = this.user;
    this.closedSince = undefined;
    for (;;) {
      await pause(askAgainAfter);
      if (!this.user.is(userAccessId)) return undefined;
      const open = await this.openSheets(checkIn).catch(() => undefined);
      const sheets = this.closedSince ?? open;
      if (sheets) return sheetOf(checkIn, sheets);
    }
  }

  noteClosed(sheets: readonly ClosedTimesheet[]): void {
    this.closedSince = [...(this.closedSince ?? []), ...sheets];
  }

  /** Never from the cache, which knows nothing of a lost reply. */
  private openSheets({ employeeId }: CheckIn): Promise<Sheet[]> {
    return this.timesheets.getCurrentTimesheet.liveOnly({ employeeId });
  }
}

function sheetOf({ taskType, taskTypeId }: CheckIn, sheets: readonly Sheet[]): TouchedTimesheet | undefined {
  const sheet = sheets.find((each) => each.taskType === taskType && sameText(each.taskTypeId, taskTypeId));
  return sheet && { id: sheet.id, taskType, onCheckOut: 0 };
}
