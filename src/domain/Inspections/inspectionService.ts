/*
 * Holds the requests that screens, reports and the sync make about inspections, on top of what
 * tasks have in common. Three of the readers are followed by the cached lists: the single record,
 * the user's list and an employee's day. A change to the inspections table is worked into their
 * cached answers, each by its own rule, while the other readers are plain requests. The bodies
 * that name the asking user come from asker and keyOf, and createFrom settles the budget before a
 * record is made.
 */
import { inject, Injectable } from '@angular/core';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import type { Id } from '@/common/Requests/resource';
import { anyRecord } from '@/common/Requests/subject';
import { EmailService } from '@/domain/Email/emailService';
import type { IncludeResult } from '@/domain/Email/reviewInclude/reviewInclude';
import type { GroupQuery, PageQuery } from '@/domain/Tasks/lists/taskListKind';
import { scheduleWithChange, type DayScheduleQuery, type ScheduleEntry } from '@/domain/Tasks/scheduleEntry';
import type { Asker } from '@/domain/Tasks/task';
import { TaskResource } from '@/domain/Tasks/taskResource';
import { CachedLists } from '@/offline/cachedLists';
import { budgetHours } from './budgetHours';
import { inspectionListWithChange, inspectionWithChange } from './editedInspection';
import {
  inspectionFields,
  type Inspection,
  type InspectionListRow,
  type ShownInspection,
} from './inspection';

/** What is needed to offer the completion of an inspection that isn't on screen. Flags are 0 or 1. */
export interface InspectionToMark extends Pick<
  Inspection,
  'id' | 'name' | 'inspectionNumber' | 'inspectionStatus' | 'customerId' | 'customerBuildingId'
> {
  isStarted: string | number | null;
  isDeficient: string | number | null;
  /** Of its customer. */
  autoTicketCreation: string | number | null;
}

/** A completed inspection whose performance a customer may be shown. */
export interface InspectionToReview extends Pick<
  Inspection,
  'id' | 'inspectionNumber' | 'score' | 'statusDate' | 'customerId' | 'customerBuildingId'
> {
  /** The name of its building, or the customer's for its main one. */
  building: string | null;
}

/**
 * The part of a body that names the inspection. Some requests send nothing else, and the score
 * history adds its own fields to it.
 */
interface OfInspection {
  inspectionId: string;
}

/** An area as the report of a completed inspection prints it. */
export interface ReportedArea {
  areaDescription: string | null;
  /**
   * A text, so it needs converting before areas are sorted: as texts, "10" comes before "9".
   */
  printOrder: string | null;
  inspects: { name: string | null; items: ReportedItem[] }[];
}

export interface ReportedItem {
  id: string;
  printOrder?: string | null;
  itemDescription: string | null;
  comment: string | null;
  selectedLevelName: string | null;
  selectedLevelColor: string | null;
  /** A flag, or a list whose first entry is one. */
  hasImages: boolean | unknown[];
}

@Injectable({ providedIn: 'root' })
export class InspectionService extends TaskResource<ShownInspection> {
  /**
   * Angular allows inject only while the service is being constructed, so the dependencies are
   * taken here as fields. The same call inside a method run later would throw.
   */
  private readonly user = inject(SignedInUser);
  private readonly calendar = inject(UserCalendarPreferencesService);
  private readonly emails = inject(EmailService);
  private readonly year = new Date().getFullYear();

  constructor() {
    // The names of the table's own fields. What only the screen reads, such as timeHrs and
    // timeMin, isn't among them.
    super('Janitorial/Inspections', inspectionFields);
  }

  /** With the budget as it was typed, where the record has one. */
  override createFrom(inspection: Partial<ShownInspection>): Partial<Inspection> {
    // The budget stands after the spread, so it replaces the one in the record. Because of ??, a
    // computed budget of 0 is kept, and only null or undefined falls back to the record's own.
    return super.createFrom({
      ...inspection,
      budgetHours: budgetHours(inspection) ?? inspection.budgetHours,
    });
  }

  /** The body of `getInspectionById`. */
  keyOf(id: Id): Asker & { id: string } {
    // The id may come as a number but the body wants text, so 12 and "12" give the same body.
    return { id: String(id), ...this.asker() };
  }

  /** The body of `getInspectionsByUser` and `getHeadersForStatus`. */
  asker(): Asker {
    // Read from the signed-in user at each call and not kept, so the body names whoever is signed
    // in at that moment.
    return { userId: this.user.userId, userAccessId: this.user.userAccessId };
  }

  /** Null for an inspection that is gone, or that the user may not see. */
  readonly getInspectionById = inject(CachedLists).follow(
    this.record<Asker & { id: string }, ShownInspection>('getInspectionById'),
    {
      tables: [this.address],
      apply: inspectionWithChange,
    },
  );
  readonly getInspectionsByUser = inject(CachedLists).follow(
    this.read<Asker, InspectionListRow[]>('getInspectionsByUser'),
    {
      tables: [this.address],
      // The time zone is read when a change is applied, not when this field is set up, so the rule
      // works with the zone last known by then.
      apply: (rows, change) => inspectionListWithChange(rows, change, this.calendar.lastTimeZone),
    },
  );
  /**
   * Not followed by the cached lists, unlike getInspectionsByUser, so a change isn't worked into
   * its pages here.
   */
  readonly getInspectionsByUserByRowNum = this.read<
    PageQuery & { internalFilter: number | null },
    InspectionListRow[]
  >('getInspectionsByUserByRowNum');
  readonly getHeadersForStatus = this.read<Asker, unknown>('getHeadersForStatus');
  readonly getInspectionsForGroup = this.read<GroupQuery, InspectionListRow[]>('getInspectionsForGroup');
  /** Gives the new inspection's id. `accessLimited` is the user's `access_inspections_mobile`. */
  readonly createInspectionFromTemplate = this.live<
    Asker & { templateId: string; name: string; employeeId: string; accessLimited: string },
    string
  >('createInspectionFromTemplate');
  /**
   * The rule for schedules is shared with other tasks, so it is told which field holds the status
   * of an inspection.
   */
  readonly getInspectionScheduleForEmployee = inject(CachedLists).follow(
    this.read<DayScheduleQuery, ScheduleEntry[]>('getInspectionScheduleForEmployee'),
    { tables: [this.address], apply: scheduleWithChange('inspectionStatus') },
  );
  readonly getInspectionToMark = this.record<{ id: string }, InspectionToMark>('getInspectionToMark');
  /** Links the ticket that was made from the inspection. */
  readonly updateTicketId = this.write<{ userId: string; inspectionId: string; ticketId: string }>(
    'updateTicketId',
    ['inspectionId'],
  );
  /** The same for the sync. */
  readonly linkTicket = this.live<{ userId: string; inspectionId: string; ticketId: string }>(
    'updateTicketId',
  );
  /** Unlinks a deleted ticket from the inspection that raised it. */
  readonly removeTicketId = this.write<{ userId: string; ticketId: string }>('removeTicketId', ['ticketId']);
  /**
   * The request itself doesn't look for a linked ticket. InspectionDeletion asks
   * checkInspectionHasTicket first, and another caller has to do the same to keep that rule.
   */
  readonly deleteInspection = this.write<{ userId: string; inspectionId: string }>('deleteInspection', [
    'inspectionId',
  ]);
  /** For the sync: null once it is deleted. */
  readonly getInspectionForSync = this.record<OfInspection, Inspection>('getInspectionForSync');
  /**
   * The answer is a list although one id is asked for, so a caller has to allow for an empty one.
   */
  readonly getInspectionCustomerIds = this.read<
    { id: string; userId: string },
    Pick<Inspection, 'customerId' | 'customerBuildingId'>[]
  >('getInspectionCustomerIds');
  /**
   * InspectionDeletion takes the answer apart at once, so an inspection without a ticket has to
   * come as an object whose ticketId is null, not as null itself.
   */
  readonly checkInspectionHasTicket = this.read<
    OfInspection,
    { ticketId: string | null; ticketName: string | null }
  >('checkInspectionHasTicket');

  // For the performance review and the reports.
  readonly getDataForCompletedInspectionPDF = this.read<OfInspection, { [areaId: string]: ReportedArea }>(
    'getDataForCompletedInspectionPDF',
  );
  readonly getInspectionCompletedDate = this.read<
    OfInspection,
    // The same day twice, the second time as reviews have it: "M-D-YY".
    Pick<Inspection, 'statusDate'> & { reviewDate: string | null }
  >('getInspectionCompletedDate');
  /**
   * The scores arrive as texts and need converting before any sum: "90" + "80" gives "9080", not
   * 170.
   */
  readonly getScoreHistoryForBuilding = this.read<
    OfInspection & {
      completedDate: string;
      customerId: string;
      customerBuildingId: string | null;
      scoreHistoryCount: number;
    },
    { score: string; completedDate: string }[]
  >('getScoreHistoryForBuilding');
  readonly getCompletedStandardInspectionsForReview = this.read<
    { userId: string; customerId: string },
    InspectionToReview[]
  >('getCompletedStandardInspectionsForReview');

  // No screen calls what follows.
  readonly getCompletedInspections = this.read<{ startDate: string; endDate: string }, unknown>(
    'getCompletedInspectionsForSummary',
  );
  /**
   * Typed as object and unknown, like most readers below, so the compiler checks neither the body
   * nor the answer. Whoever starts to use one has to give it real types first.
   */
  readonly getCompletedInspectionsByCustomerId = this.read<object, unknown>(
    'getCompletedInspectionsByCustomerId',
  );
  readonly getCompletedInspectionsByUser = this.read<object, unknown>('getCompletedInspectionsByUser');
  readonly getSecondaryBuildingCompletedInspectionsByUser = this.read<object, unknown>(
    'getSecondaryBuildingCompletedInspectionsByUser',
  );
  readonly getInspectionForList = this.read<object, unknown>('getInspectionForList');
  readonly getInspectionIdByTicketId = this.read<object, unknown>('getInspectionIdByTicketId');
  readonly getInspectionTemplateHistory = this.read<object, unknown>('getInspectionTemplateHistory');
  readonly getLateAlerts = this.read<object, unknown>('getLateAlerts');
  readonly getHeadersForInspectionsAndTickets = this.read<object, unknown>(
    'getHeadersForInspectionsAndTickets',
  );
  readonly getInspectionsAndTicketsForDate = this.read<object, unknown>('getInspectionsAndTicketsForDate');
  readonly getInspectionsAndTicketsByUserByRowNum = this.read<object, unknown>(
    'getInspectionsAndTicketsByUserByRowNum',
  );
  readonly getForSchedule = this.read<object, unknown>('getForSchedule');
  readonly getAllScheduleInspections = this.read<object, unknown>('getAllScheduleInspections');
  readonly getScheduleInspections = this.read<object, unknown>('getScheduleInspections');
  readonly getUnscheduledInspections = this.read<object, unknown>('getUnscheduledInspections');
  readonly getForScheduleList = this.read<object, unknown>('getForScheduleList');
  readonly getDataForSummary = this.read<object, unknown>('getDataForSummary');
  readonly hasInspects = this.read<object, unknown>('hasInspects');
  readonly getTopInspection = this.read<object, unknown>('getTopInspection');
  readonly getInspectionsForDashboard = this.read<object, unknown>('getInspectionsForDashboard');
  /**
   * The body has no declared fields, so there is none to name as the record it changes, and
   * anyRecord stands in that place.
   */
  readonly updateTemplateName = this.write<object>('updateTemplateName', anyRecord);
  readonly updateLateAlerts = this.write<object>('updateLateAlerts', anyRecord);
  readonly updateScheduleInfo = this.write<object>('updateScheduleInfo', anyRecord);

  /** Of last year and this one, unless the dates are given. */
  getCompletedInspectionsForSummary(dates: { startDate?: string; endDate?: string } = {}): Promise<unknown> {
    // Each date has its own default, used when it is left out or undefined. With the year at 2025,
    // only an endDate of 2025/03/31 gives the span from 2024/01/01 to 2025/03/31.
    const { startDate = `${this.year - 1}/01/01`, endDate = `${this.year}/12/31` } = dates;
    // The two dates come after the spread, because an undefined one in `dates` would otherwise
    // overwrite its default.
    return this.getCompletedInspections({ ...dates, startDate, endDate });
  }

  /**
   * Returns the handle of the open dialog and not the choice, so the caller has to wait for its
   * result before printing.
   */
  showPrintOptionsModal(): DialogHandle<IncludeResult> {
    return this.emails.openIncludeModal(['Include notes and images?']);
  }
}
