import { Refusal } from '../../refusal.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Records } from '../../store/records.ts';
import type { Fields, Table } from '../../store/table.ts';
import { inspection, inspectionHistory, inspectionTemplate } from '../inspections/tables.ts';
import { copyTemplateAreas, removeInspectionParts } from '../inspections/templateAreas.ts';
import { takeTicketNumber } from '../tickets/actions.ts';
import { ticket, ticketHistory, ticketTemplate } from '../tickets/tables.ts';
import { copyTemplateLines, removeTicketLines } from '../tickets/workLines.ts';

/** What differs between tickets and inspections for their schedules. */
export interface TaskKind {
  /** As timesheets and assignments name it. */
  type: 'Ticket' | 'Inspection';
  tasks: Table;
  templates: Table;
  history: Table;
  columns: { template: string; status: string; number: string; historyTask: string; historyType: string };
  /** The columns of a template that its tasks take over, beside the times. */
  inherited: string[];
  /** Where the task has another name for one of them. */
  renamed: Partial<Record<string, string>>;
  /** The number, and whatever else a new task gets. */
  newFields(records: UserRecords, all: Records): Fields;
  /** The rows below a task that say what is to be done. */
  work?: {
    copy(all: Records, templateId: unknown, taskId: unknown): void;
    remove(all: Records, taskId: unknown): void;
  };
}

const common = ['customerId', 'customerBuildingId', 'lateAlert', 'lateAlertMin'];

export const ticketKind: TaskKind = {
  type: 'Ticket',
  tasks: ticket,
  templates: ticketTemplate,
  history: ticketHistory,
  columns: {
    template: 'ticketTemplateId',
    status: 'status',
    number: 'ticketNumber',
    historyTask: 'ticketId',
    historyType: 'type',
  },
  inherited: [
    ...common,
    'templateName',
    'categoryId',
    'reportId',
    'moduleName',
    'extendedData',
    'hours',
    'officeNotes',
    'directions',
    'description',
    'descriptionLang',
    'descriptionEn',
  ],
  renamed: { templateName: 'name' },
  newFields: (records) => ({
    ticketNumber: takeTicketNumber(records),
    dateCreated: new Date().toISOString(),
  }),
  work: { copy: copyTemplateLines, remove: removeTicketLines },
};

export const inspectionKind: TaskKind = {
  type: 'Inspection',
  tasks: inspection,
  templates: inspectionTemplate,
  history: inspectionHistory,
  columns: {
    template: 'inspectionTemplateId',
    status: 'inspectionStatus',
    number: 'inspectionNumber',
    historyTask: 'inspectionId',
    historyType: 'historyType',
  },
  inherited: [...common, 'name', 'isInternal', 'budgetHours', 'notes'],
  renamed: {},
  newFields: (_records, all) => ({
    inspectionNumber:
      all.find(inspection).reduce((last, row) => Math.max(last, Number(row['inspectionNumber'])), 0) + 1,
  }),
  work: { copy: copyTemplateAreas, remove: removeInspectionParts },
};

export function kindNamed(type: unknown): TaskKind {
  const kind = [ticketKind, inspectionKind].find(
    (each) => each.type.toLowerCase() === String(type).toLowerCase(),
  );
  if (!kind) throw new Refusal(400, `"${String(type)}" is no kind of task`);
  return kind;
}
