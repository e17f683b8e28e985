/*
 * Gathers everything the Follow-up tab shows into one BidFollowUps. read sends its requests side
 * by side, and entriesOf then joins templates and schedules into one entry for each type.
 * Templates come from three levels, the bid's, its owner's and the global ones, and templateOf
 * makes a single one of them. A failure of any request that read waits for rejects the whole read,
 * so a partial result is never returned.
 */
import { inject, Injectable } from '@angular/core';
import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import type { WallClockDate } from '@/common/Time/wallClock';
import type { LoadedBid } from '@/domain/Bids/Records/loadedBid';
import { rowsOf } from '@/domain/Bids/replies';
import { EmployeeService } from '@/domain/Employees/employeeService';
import { newSchedule, toSchedule, type FollowUp } from '@/domain/FollowUps/followUp';
import { FollowUpPrefsService, type FollowUpPrefs } from '@/domain/FollowUps/followUpPrefsService';
import { FollowUpsService } from '@/domain/FollowUps/followUpsService';
import { followUpGroups } from '@/domain/FollowUps/followUpTitles';
import type { Entry } from './entry';
import { startOfTomorrow } from './startOfTomorrow';
import { templateOf, type Sender, type TemplateLevels } from './template';

export interface BidFollowUps {
  entries: readonly Entry[];
  sender: Sender;
  dateOrder: DateOrder;
  timezone: string;
  /** The first day that can be chosen, for the signed-in user. */
  tomorrow: WallClockDate;
}

interface BidRows {
  templates: FollowUpPrefs[];
  schedules: FollowUp[];
}

/** Reads the six follow-ups of a bid. Their templates are the bid owner's, the dates the signed-in user's. */
@Injectable({ providedIn: 'root' })
export class FollowUpReader {
  private readonly templates = inject(FollowUpPrefsService);
  private readonly followUps = inject(FollowUpsService);
  private readonly users = inject(UsersService);
  private readonly calendar = inject(UserCalendarPreferencesService);
  private readonly employees = inject(EmployeeService);
  private readonly timeZones = inject(TimeZoneService);
  private readonly user = inject(SignedInUser);

  async read(bid: LoadedBid): Promise<BidFollowUps> {
    const { userAccessId } = bid;
    // The order of the names must match that of the requests. Two different users are involved:
    // userAccessId is the bid's owner, while the calendar preferences are asked for the signed-in
    // user.
    const [global, user, rows, dateOrder, { phpTimeZone }, employee] = await Promise.all([
      this.templates.getGlobalPrefs({}),
      this.userTemplates(userAccessId),
      this.readRows(bid),
      this.users.getBidsDatePref(),
      this.calendar.getUserPrefs({ userAccess_id: this.user.userAccessId }),
      this.employees.getEmployeeByUserAccessId({ userAccessId }),
    ]);
    // Mixed on purpose of these two: the company name is the signed-in user's, the employee is the
    // one belonging to the bid's owner.
    const sender = { companyName: this.user.record.companyname, employee };
    const entries = entriesOf(rows, sender, { global: rowsOf(global), user });
    // Today is taken in the signed-in user's time zone, so near midnight the first day on offer
    // can differ from that of the device.
    const tomorrow = startOfTomorrow(this.timeZones.getTodayTZ(phpTimeZone));
    return { entries, sender, dateOrder, timezone: phpTimeZone, tomorrow };
  }

  private async readRows({ id: reportId, userAccessId }: LoadedBid): Promise<BidRows> {
    const [templates, schedules] = await Promise.all([
      this.templates.getBidPrefs({ userAccessId, reportId }),
      this.followUps.getFollowUps({ reportId }),
    ]);
    return { templates: rowsOf(templates), schedules: rowsOf(schedules) };
  }

  /** The server makes them when they are first needed. Until then the standard ones do. */
  private async userTemplates(userAccessId: string): Promise<FollowUpPrefs[]> {
    const rows = rowsOf(await this.templates.getUserPrefs({ userAccessId }));
    if (rows.length) return rows;
    const { outcome } = await this.templates.createDefaultPrefs({ userAccessId });
    // The reply to the creation tells only its outcome here, so the rows are read once more. With
    // any outcome but 'saved' the list is empty, which leaves templateOf the bid's and the global
    // templates.
    return outcome === 'saved' ? rowsOf(await this.templates.getUserPrefs({ userAccessId })) : [];
  }
}

function entriesOf(
  { templates, schedules }: BidRows,
  sender: Sender,
  others: Omit<TemplateLevels, 'bid'>,
): Entry[] {
  // The groups set the order and number of the entries, not the replies. A type without a schedule
  // row still gets its entry, and a row of an unknown type is passed over.
  return followUpGroups
    .flatMap(({ types }) => types)
    .map((type) => {
      // Should a type have several rows, the first one sent is used.
      const row = schedules.find(({ followUpType }) => followUpType === type);
      const info = row ? toSchedule(row) : newSchedule;
      const template = templateOf(type, { ...others, bid: templates }, sender);
      // info and stored begin as the same object, and entries without a row even share
      // newSchedule. Edits must therefore replace info: altering it in place would change stored
      // too, and isChanged would find no difference.
      return { type, template, info, stored: info };
    });
}
