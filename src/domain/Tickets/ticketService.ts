/*
 * Gives the app its requests about tickets, each a field built by a helper of the base class for
 * the address 'Tickets/Ticket'. Three of the reads also pass through `CachedLists.follow`,
 * together with the tables they depend on and a function that works a change into an answer
 * already read. `asker` supplies the signed-in user's two ids, and `keyOf` adds a ticket's id to
 * them, for the reads that are asked per user. `createFrom` settles the hours before the base
 * class turns a ticket into what is sent.
 */
import { inject, Injectable } from '@angular/core';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { Id } from '@/common/Requests/resource';
import { adds, anyRecord } from '@/common/Requests/subject';
import { scheduleWithChange, type DayScheduleQuery, type ScheduleEntry } from '@/domain/Tasks/scheduleEntry';
import type { Asker, TaskStatus } from '@/domain/Tasks/task';
import { TaskResource } from '@/domain/Tasks/taskResource';
import { customerTables } from '@/domain/Customers/editedCustomerList';
import { CachedLists } from '@/offline/cachedLists';
import { ticketWithChange } from './ticketWithChange';
import { ticketListWithChange } from './ticketListWithChange';
import { hoursOf, ticketFields, type ShownTicket, type Ticket, type TicketListRow } from './ticket';

/**
 * The user's ids are part of the question, because the same ticket may be visible to one user and
 * not to another.
 */
type TicketKey = Asker & { ticketId: string };

/**
 * Shared by the paged and the grouped list. `hasBuildingRestrictions` is text or null, not a
 * boolean.
 */
interface ListFilters extends Asker {
  customerFilter: unknown;
  buildingFilter: unknown;
  employeeFilter: unknown;
  hasBuildingRestrictions: string | null;
}

export interface TicketPageQuery extends ListFilters {
  /** Rows count from 1. */
  start: number;
  end: number;
  sortValues: unknown;
  searchValue: string | null;
  statusSelect: string;
  dateSelect: unknown;
  categoryFilter: unknown;
}

export interface TicketGroupQuery extends ListFilters {
  status: string;
  grouping: unknown;
  filters: unknown;
  dateFilter: unknown;
  simplified: unknown;
}

/**
 * One status and one `statusDate` hold for all of `ticketIds`; tickets that need different dates
 * take separate calls.
 */
interface BulkStatus {
  ticketIds: string[];
  status: TaskStatus;
  statusDate: string | null;
  userAccessId: string;
  /** Of the history entries, in Unix seconds. */
  date: number;
}

@Injectable({ providedIn: 'root' })
export class TicketService extends TaskResource<ShownTicket> {
  private readonly user = inject(SignedInUser);
  private readonly calendar = inject(UserCalendarPreferencesService);

  constructor() {
    // Has to come first: a subclass's fields are set once `super` returns, and those below use
    // `this.address` and the base class's helpers.
    super('Tickets/Ticket', ticketFields);
  }

  override createFrom(ticket: Partial<ShownTicket>): Partial<Ticket> {
    // `hours` stands after the spread, so the computed value wins over the ticket's own: `hours` 1
    // with 2 hours and 30 minutes is sent as 2.5. The caller's ticket isn't changed, since the
    // spread makes a new object.
    return super.createFrom({ ...ticket, hours: hoursOf(ticket) });
  }

  /** The body of `getTicket` and `getTicketWorkday`. */
  keyOf(ticketId: Id): TicketKey {
    // Made text, so that 7 and '7' give the same body.
    return { ticketId: String(ticketId), ...this.asker() };
  }

  /** The body of `getTicketsByUser` and `getHeadersForStatus`. */
  asker(): Asker {
    // Read at each call and not kept, so the ids are those that `user` holds at that moment.
    return { userId: this.user.userId, userAccessId: this.user.userAccessId };
  }

  /** Null for a ticket that is gone, or that the user may not see. */
  readonly getTicket = inject(CachedLists).follow(this.record<TicketKey, ShownTicket>('getTicket'), {
    tables: [this.address],
    apply: ticketWithChange,
  });
  /** Ask right before a ticket's first save: a number is never handed out twice. */
  readonly getNewTicketNumber = this.live<{ userId: string }, { ticketNumber: string }>('getNewTicketNumber');
  /**
   * Watches the customer tables as well as the tickets, unlike `getTicket`, so a write to a
   * customer also reaches `ticketListWithChange`.
   */
  readonly getTicketsByUser = inject(CachedLists).follow(
    this.read<Asker, TicketListRow[]>('getTicketsByUser'),
    {
      tables: [this.address, ...customerTables],
      // The time zone is looked up when a change is applied, not when this field is set. Passing
      // its value in directly would fix it at the start.
      apply: (rows, change) => ticketListWithChange(rows, change, this.calendar.lastTimeZone),
    },
  );
  /**
   * A page isn't followed, so no change is worked into its rows here; the same goes for the groups
   * below.
   */
  readonly getTicketsByUserByRowNum = this.read<TicketPageQuery, TicketListRow[]>('getTicketsByUserByRowNum');
  readonly getHeadersForStatus = this.read<Asker, unknown>('getHeadersForStatus');
  readonly getTicketsForGroup = this.read<TicketGroupQuery, TicketListRow[]>('getTicketsForGroup');
  readonly updateStatusInBulk = this.live<BulkStatus>('updateStatusInBulk');
  readonly getTicketWorkday = this.read<TicketKey, string | null>('getTicketWorkday');
  readonly getTicketScheduleForEmployee = inject(CachedLists).follow(
    this.read<DayScheduleQuery, ScheduleEntry[]>('getTicketScheduleForEmployee'),
    { tables: [this.address], apply: scheduleWithChange('status') },
  );
  readonly createInspectionTicket = this.live<{ ticketData: object }>('createInspectionTicket');
  /**
   * Asks by ticket id alone, without the user's ids, and isn't followed, unlike `getTicket`.
   */
  readonly getTicketForSync = this.record<{ ticketId: string }, Ticket>('getTicketForSync');
  readonly removeTemplateId = this.write<{ ticketTemplateId: string }>('removeTemplateId', [
    'ticketTemplateId',
  ]);
  /**
   * Doesn't stand alone when a ticket is deleted: the work lines that a trade keeps in its own
   * database go with a request of their own.
   */
  readonly deleteTicketCascade = this.write<{ ticketId: string }>('deleteTicketCascade', ['ticketId']);
  /** Gives the copy's id. */
  readonly createCopy = this.live<{ id: string; name: string }, string | null>('createCopy');

  // No screen calls these.
  readonly checkCategoryUsage = this.read<object, unknown>('checkCategoryUsage');
  /**
   * Typed as `object` and `unknown`, so the compiler checks neither the body nor the answer.
   * Whoever starts using one of these should give it real types first.
   */
  readonly getTicketsByTemplate = this.read<object, unknown>('getTicketsByTemplate');
  readonly getLateAlerts = this.read<object, unknown>('getLateAlerts');
  readonly getAllScheduleTickets = this.read<object, unknown>('getAllScheduleTickets');
  readonly getScheduleTickets = this.read<object, unknown>('getScheduleTickets');
  readonly getUnscheduledTickets = this.read<object, unknown>('getUnscheduledTickets');
  readonly getDataForSummary = this.read<object, unknown>('getDataForSummary');
  readonly getForScheduleList = this.read<object, unknown>('getForScheduleList');
  readonly getForSchedule = this.read<object, unknown>('getForSchedule');
  readonly getTopTicket = this.read<object, unknown>('getTopTicket');
  readonly getTicketsForDashboard = this.read<object, unknown>('getTicketsForDashboard');
  readonly createTicketFromTemplate = this.write<object>('createTicketFromTemplate', adds);
  readonly updateTemplateName = this.write<object>('updateTemplateName', anyRecord);
  readonly updateStatusDate = this.write<object>('updateStatusDate', anyRecord);
  readonly deleteTicketsInBulk = this.write<object>('deleteTicketsInBulk', anyRecord);
  readonly updateLateAlerts = this.write<object>('updateLateAlerts', anyRecord);
  readonly updateScheduleInfo = this.write<object>('updateScheduleInfo', anyRecord);
  readonly createManualTicket = this.write<object>('createManualTicket', adds);
  readonly createFromBid = this.write<object>('createFromBid', adds);
}
