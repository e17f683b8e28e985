/*
 * Gives the app its requests about ticket templates, built by the helpers of `Resource` for the
 * address 'Tickets/TicketTemplate'. One list of field names serves both the base class at run time
 * and the `TicketTemplate` type, so the two can't drift apart. Templates can be started from a
 * bid, from a ticket or by hand, and the last of these has its own conversion, which doesn't go
 * through the list.
 */
import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { adds, anyRecord } from '@/common/Requests/subject';
import type { ChangedItem, TemplateStart } from '@/domain/Tasks/task';

/**
 * `as const` keeps each name as a literal type. Without it the names would widen to `string`, and
 * `TicketTemplate` would accept any key. A name added here is at once a required key of the type.
 */
const templateFields = [
  'id',
  'userid',
  'templateName',
  'templateNumber',
  'buildingName',
  'customerId',
  'customerBuildingId',
  'categoryId',
  'scheduled',
  'frequency',
  'frequencyDays',
  'daysOfWeek',
  'reportId',
  'address',
  'city',
  'state',
  'zip',
  'description',
  'officeNotes',
  'directions',
  'dateCreated',
  'moduleName',
  'extendedData',
  'startDate',
  'endDate',
  'lastOfMonth',
  'startTime',
  'endTime',
  'hours',
  'unscheduleNotes',
  'monthlyDayType',
  'descriptionLang',
  'descriptionEn',
] as const;

/** A recurring ticket, from which the server's scheduler generates tickets. */
export type TicketTemplate = Record<(typeof templateFields)[number], string | null>;

export interface TemplateFromBid {
  /**
   * Both user ids stand here and once more beside `data` in the body of `createFromBid`.
   */
  userId: string;
  userAccessId: string;
  reportId: string;
  moduleName: string;
  name: string;
  customerId: string;
  customerBuildingId: string | null;
  categoryId: string | null;
  isTemplate: 1;
  /**
   * Text, so an object has to be serialised before it is put here.
   */
  extendedData: string;
  /** From Sunday on: each chosen day's mask, and an empty text for any other. */
  days: (number | '')[];
}

@Injectable({ providedIn: 'root' })
export class TicketTemplateService extends Resource<TicketTemplate> {
  constructor() {
    super('Tickets/TicketTemplate', templateFields);
  }

  /** The body of `createManualTemplate`: unlike `createFrom` it keeps every field, as JSON has it. */
  createManualFrom(template: object): Record<string, unknown> {
    // The round trip gives a deep copy: a key that is undefined disappears, a null stays, and a
    // `Date` becomes ISO text. So `{ hours: undefined, endDate: null }` turns into `{ endDate:
    // null }`.
    return JSON.parse(JSON.stringify(template)) as Record<string, unknown>;
  }

  /** Gives the new template's id. */
  readonly createFromBid = this.live<{ data: TemplateFromBid; userId: string; userAccessId: string }, string>(
    'createFromBid',
  );
  /**
   * Without `moduleName` the request names the bid alone.
   */
  readonly getTemplateNamesForBid = this.read<
    { reportId: string; moduleName?: string },
    { id: string; templateName: string }[]
  >('getTemplateNamesForBid');
  readonly updateTemplateByItem = this.live<ChangedItem, TemplateStart>('updateTemplateByItem');
  /** Gives the new template's id. */
  readonly createFromTicket = this.live<{ id: string; name: string }, string | null>('createFromTicket');

  // No screen calls these.
  readonly getTemplate = this.read<object, unknown>('getTemplate');
  /**
   * `TicketService` has a request of the same name; the address given to `super` keeps the two
   * apart.
   */
  readonly checkCategoryUsage = this.read<object, unknown>('checkCategoryUsage');
  readonly getTemplates_byCustomerAndBuilding = this.read<object, unknown>(
    'getTemplates_byCustomerAndBuilding',
  );
  readonly checkIfScheduled = this.read<object, unknown>('checkIfScheduled');
  readonly searchListData = this.read<object, unknown>('searchListData');
  readonly getTicketTemplatesByUserByRowNum = this.read<object, unknown>('getTicketTemplatesByUserByRowNum');
  readonly getLateAlerts = this.read<object, unknown>('getLateAlerts');
  readonly updateLateAlerts = this.write<object>('updateLateAlerts', anyRecord);
  /**
   * Here a write, whereas `createCopy` of `TicketService` is a live call typed to give the copy's
   * id.
   */
  readonly createCopy = this.write<object>('createCopy', adds);
  readonly createManualTemplate = this.write<object>('createManualTemplate', adds);
  readonly getNewTemplateNumber = this.live<object>('getNewTemplateNumber');
}
