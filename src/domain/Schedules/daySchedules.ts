/*
 * Puts together the tickets and inspections of a day for a selection of employee, customer or
 * building. Both lists are asked for at the same time, ticket statuses are replaced by those on
 * the phone, and the sorted whole is split by whether an entry has a date. Reading ahead runs the
 * same read for the coming days and drops the result, as what counts is that the answers are kept
 * for later. One field remembers the last such run, so that frequent calls don't repeat it.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { sortRows } from '@/common/Lists/sortRows';
import { formatDate } from '@/common/Time/dateLibrary';
import { addDays, type WallClockDate } from '@/common/Time/wallClock';
import { BrowserService } from '@/common/Utils/browserService';
import { NetworkService } from '@/common/Utils/networkService';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import type { DayScheduleQuery, ScheduleEntry } from '@/domain/Tasks/scheduleEntry';
import { TicketOfflineDBService } from '@/domain/Tickets/offline/ticketOfflineDBService';
import type { TicketListRow } from '@/domain/Tickets/ticket';
import { TicketService } from '@/domain/Tickets/ticketService';
import type { ScheduleFilters, ScheduleSelection } from './scheduleSelection';

export interface DaySchedule {
  scheduleList: readonly ScheduleEntry[];
  /** Tasks that match the selection and have no day. */
  noScheduleList: readonly ScheduleEntry[];
}

/** Enough for a weekend. */
const daysAhead = [1, 2, 3];
/** The office may move a job at any time, and whoever looks in the evening goes by that without a signal in the morning. */
const readAgainAfter = 15 * 60_000;

/** The tickets and inspections of a day. */
@Injectable({ providedIn: 'root' })
export class DaySchedules {
  private readonly user = inject(SignedInUser);
  private readonly tickets = inject(TicketService);
  private readonly inspections = inject(InspectionService);
  private readonly local = inject(TicketOfflineDBService);
  private readonly browser = inject(BrowserService);
  private readonly network = inject(NetworkService);
  /**
   * Whose work day was last read ahead and when. Unset before the first run and after a failed
   * one.
   */
  private ahead?: { wanted: string; readAt: number };

  /**
   * Fails when either list can't be had; a phone database that fails merely leaves the server's
   * statuses.
   */
  async read(selection: ScheduleSelection, day: WallClockDate): Promise<DaySchedule> {
    const bodyFor = (table: string) => this.queryOf(selection, day, table);
    const [tickets, inspections, onPhone] = await Promise.all([
      this.tickets.getTicketScheduleForEmployee(bodyFor('t')),
      this.inspections.getInspectionScheduleForEmployee(bodyFor('i')),
      this.ticketsOnPhone(),
    ]);
    const entries = sortEntries([...withStatusOf(tickets, onPhone), ...inspections]);
    return {
      scheduleList: entries.filter(({ scheduledDate }) => scheduledDate),
      noScheduleList: entries.filter(({ scheduledDate }) => !scheduledDate),
    };
  }

  /** So that the phone also knows the next work days without a signal. The answers are kept by themselves. */
  async readAhead(selection: ScheduleSelection, workday: WallClockDate): Promise<void> {
    // Another user or work day gives another key and is read at once, however recent the last run.
    const wanted = `${this.user.userAccessId} ${workday.toDateString()}`;
    const isKnown = this.ahead?.wanted === wanted && Date.now() - this.ahead.readAt < readAgainAfter;
    if (isKnown || !this.browser.isMobileApp() || !this.network.isOnline()) return;
    // Set before anything is awaited, so that a call made meanwhile finds it and returns.
    const ahead = (this.ahead = { wanted, readAt: Date.now() });
    // For a work day of the 11th this reads the 12th, 13th and 14th.
    const days = daysAhead.map((days) => this.read(selection, addDays(workday, days)));
    // Waits for all three, so one failed day neither stops the others nor makes the caller fail.
    const hasFailed = (await Promise.allSettled(days)).some(({ status }) => status === 'rejected');
    // Forgetting the run lets the next call try again. A later run may have taken its place
    // meanwhile, and its mark must stay.
    if (hasFailed && this.ahead === ahead) this.ahead = undefined;
  }

  /** Those that were changed without a signal wait there for the next sync. */
  private async ticketsOnPhone(): Promise<TicketListRow[]> {
    return this.browser.isMobileApp() ? this.local.getLocalTickets().catch(() => []) : [];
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

function withStatusOf(entries: ScheduleEntry[], tickets: readonly TicketListRow[]): ScheduleEntry[] {
  // Ids are compared as text, so 5 and '5' are the same ticket.
  const statuses = new Map(tickets.map(({ id, status }) => [String(id), status]));
  return entries.map((entry) => ({ ...entry, status: statuses.get(String(entry.id)) ?? entry.status }));
}

/**
 * The keys are column names with the prefix of their table: 't' gives 't.customerId', 'i' gives
 * 'i.customerId'. An empty filter adds no key.
 */
function columnFilters({ employeeId, customerId, customerBuildingId }: ScheduleFilters, table: string) {
  return {
    ...(employeeId && { 'ea.employeeId': employeeId }),
    ...(customerId && { [`${table}.customerId`]: customerId }),
    ...(customerBuildingId && { [`${table}.customerBuildingId`]: customerBuildingId }),
  };
}

/** By time; whatever may be done at any time comes last. */
export function sortEntries(entries: readonly ScheduleEntry[]): readonly ScheduleEntry[] {
  // An empty start time becomes null, so that both ways of having no time sort alike. The entries
  // are copied, which leaves the caller's untouched.
  const timed = entries.map((entry) => ({ ...entry, startTime: entry.startTime || null }));
  return sortRows(timed, ['startTime', 'customer', 'building', 'name']);
}
