import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { anyRecord } from '@/common/Requests/subject';
import type { ChangedItem, TemplateStart } from '@/domain/Tasks/task';
import { budgetHours } from './budgetHours';

const templateFields = [
  'id',
  'bidId',
  'userId',
  'buildingTypeId',
  'name',
  'templateNumber',
  'nextScheduledTemplate',
  'isInternal',
  'customerId',
  'customerBuildingId',
  'dateCreated',
  'scheduled',
  'startDate',
  'endDate',
  'startTime',
  'endTime',
  'budgetHours',
  'frequency',
  'frequencyDays',
  'daysOfWeek',
  'lastOfMonth',
  'notes',
  'internal',
  'unscheduleNotes',
  'monthlyDayType',
] as const;

/** What inspections are made from, by hand or by the server's scheduler. */
export type InspectionTemplate = Record<(typeof templateFields)[number], string | number | null>;

/** The budget as it is typed. */
interface TypedBudget {
  timeHrs?: string | number | null;
  timeMin?: string | number | null;
}

export interface InspectionTemplateFromBid {
  bidId: string;
  buildingTypeId: string;
  customerId: string;
  customerBuildingId: string | null;
  name: string;
}

/** A row of the list that a new inspection is made from. */
export interface InspectionTemplateRow {
  id: string;
  name: string;
  isInternal: string | null;
  scheduled: string | null;
  /** The recurrence as text. */
  frequency: string | null;
}

/** The server expects this path for most of the actions, though the table is in "Janitorial". */
const elsewhere = (action: string) => `/Davudorer/InspectionTemplates/${action}`;

@Injectable({ providedIn: 'root' })
export class InspectionTemplateService extends Resource<InspectionTemplate> {
  constructor() {
    super('Janitorial/InspectionTemplates', templateFields);
  }

  /** The budget is always the typed one; null without it. */
  override createFrom(template: Partial<InspectionTemplate> & TypedBudget): Partial<InspectionTemplate> {
    return super.createFrom({ ...template, budgetHours: budgetHours(template) ?? null });
  }

  /** A page of those at a customer's own address, or at the further building that `id` then names. */
  readonly getInspectionTemplatesByCustomerAndRowNum = this.read<
    { id: string; isSecondaryBuilding: boolean; start: number; total: number },
    InspectionTemplateRow[]
  >(elsewhere('getInspectionTemplatesByCustomerAndRowNum'));
  /** Gives the new template's id. */
  readonly createTemplate = this.live<
    { data: InspectionTemplateFromBid; userId: string; userAccessId: string },
    string
  >(elsewhere('createTemplate'));
  readonly getInspectionTemplateNamesForBid = this.read<{ bidId: string }, { id: string; name: string }[]>(
    elsewhere('getInspectionTemplateNamesForBid'),
  );
  readonly updateTemplateByItem = this.live<ChangedItem, TemplateStart>(elsewhere('updateTemplateByItem'));

  // No screen calls what follows.
  readonly getInspectionTemplatePreviewData = this.read<object, unknown>(
    elsewhere('getInspectionTemplatePreviewData'),
  );
  readonly checkIfScheduled = this.read<object, unknown>(elsewhere('checkIfScheduled'));
  readonly getValuesForInspectionCreation = this.read<object, unknown>(
    elsewhere('getValuesForInspectionCreation'),
  );
  readonly getLateAlerts = this.read<object, unknown>(elsewhere('getLateAlerts'));
  readonly updateLateAlerts = this.write<object>(elsewhere('updateLateAlerts'), anyRecord);
  readonly createCopy = this.live<object>(elsewhere('createCopy'));
  readonly getInspectionTemplatesByUserByRowNum = this.read<object, unknown>(
    'getInspectionTemplatesByUserByRowNum',
  );
  readonly getInspectionsTemplatesByUserCount = this.read<object, unknown>(
    'getInspectionsTemplatesByUserCount',
  );
  readonly getTemplate = this.read<object, unknown>('getTemplate');
  readonly getInspectionTemplatesByCustomer = this.read<object, unknown>('getInspectionTemplatesByCustomer');
  readonly deleteInspectionTemplateAndAreas = this.live<object>('deleteInspectionTemplateAndAreas');
}
