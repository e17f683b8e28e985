import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { sortRows } from '@/common/Lists/rowOrder';
import { formatDate } from '@/common/Time/dateLibrary';
import type { WallClockDate } from '@/common/Time/wallClock';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import type { DayScheduleQuery, ScheduleEntry } from '@/domain/Tasks/scheduleEntry';
import { TicketService } from '@/domain/Tickets/ticketService';
import type { ScheduleFilters, ScheduleSelection } from './scheduleSelection';

export interface DaySchedule {
  scheduleList: readonly ScheduleEntry[];
  /** Tasks that match the selection and have no day. */
  noScheduleList: readonly ScheduleEntry[];
}

/** The tickets and inspections of a day. */
@Injectable({ providedIn: 'root' })
export class DaySchedules {
  private readonly user = inject(SignedInUser);
  private readonly tickets = inject(TicketService);
  private readonly inspections = inject(InspectionService);

  async read(selection: ScheduleSelection, day: WallClockDate): Promise<DaySchedule> {
    const bodyFor = (table: string) => this.queryOf(selection, day, table);
    const answers = await Promise.all([
      this.tickets.getTicketScheduleForEmployee(bodyFor('t')),
      this.inspections.getInspectionScheduleForEmployee(bodyFor('i')),
    ]);
    const entries = sortEntries(answers.flat());
    return {
      scheduleList: entries.filter(({ scheduledDate }) => scheduledDate),
      noScheduleList: entries.filter(({ scheduledDate }) => !scheduledDate),
    };
  }

  private queryOf(
    { filters, customFilters }: ScheduleSelection,
    day: WallClockDate,
    table: string,
  ): DayScheduleQuery {
    const { userid: userId, userAccessId, hasBuildingRestrictions } = this.user.record;
    return {
      userId,
      userAccessId,
      selectedDate: formatDate(day, 'YYYY-MM-DD'),
      filters: columnFilters(filters, table),
      getTimesheetCount: false,
      employeeFilter: customFilters?.employeeFilter ?? null,
      statusSelect: customFilters?.statusSelect ?? null,
      hasBuildingRestrictions,
    };
  }
}

function columnFilters({ employeeId, customerId, customerBuildingId }: ScheduleFilters, table: string) {
  return {
    ...(employeeId && { 'ea.employeeId': employeeId }),
    ...(customerId && { [`${table}.customerId`]: customerId }),
    ...(customerBuildingId && { [`${table}.customerBuildingId`]: customerBuildingId }),
  };
}

/** By time; whatever may be done at any time comes last. */
export function sortEntries(entries: readonly ScheduleEntry[]): readonly ScheduleEntry[] {
  const timed = entries.map((entry) => ({ ...entry, startTime: entry.startTime || null }));
  return sortRows(timed, ['startTime', 'customer', 'building', 'name']);
}
