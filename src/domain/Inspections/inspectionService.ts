import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { Id } from '@/common/Requests/resource';
import { scheduleWithChange, type DayScheduleQuery, type ScheduleEntry } from '@/domain/Tasks/scheduleEntry';
import type { Asker } from '@/domain/Tasks/task';
import { TaskResource } from '@/domain/Tasks/taskResource';
import { CachedLists } from '@/offline/cachedLists';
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

@Injectable({ providedIn: 'root' })
export class InspectionService extends TaskResource<ShownInspection> {
  private readonly user = inject(SignedInUser);

  constructor() {
    super('Janitorial/Inspections', inspectionFields);
  }

  /** With the budget as it was typed, where the record has one. */
  override createFrom(inspection: Partial<ShownInspection>): Partial<Inspection> {
    return super.createFrom({ ...inspection, budgetHours: budgetOf(inspection) });
  }

  /** The body of `getInspectionById`. */
  keyOf(id: Id): Asker & { id: string } {
    return { id: String(id), ...this.asker() };
  }

  /** The body of `getInspectionsByUser` and `getHeadersForStatus`. */
  asker(): Asker {
    return { userId: this.user.userId, userAccessId: this.user.userAccessId };
  }

  /** Null for an inspection that is gone, or that the user may not see. */
  readonly getInspectionById = inject(CachedLists).follow(
    this.read<Asker & { id: string }, ShownInspection | null>('getInspectionById'),
    {
      tables: [this.address],
      apply: inspectionWithChange,
      concerns: ({ kind, target, fields }) => {
        if (target === 'removeTicketId') return 'all';
        const id = kind === 'save' ? target : fields['inspectionId'];
        return id ? this.keyOf(id as Id) : 'none';
      },
    },
  );
  readonly getInspectionsByUser = inject(CachedLists).follow(
    this.read<Asker, InspectionListRow[]>('getInspectionsByUser'),
    { tables: [this.address], apply: inspectionListWithChange },
  );
  readonly getInspectionScheduleForEmployee = inject(CachedLists).follow(
    this.read<DayScheduleQuery, ScheduleEntry[]>('getInspectionScheduleForEmployee'),
    { tables: [this.address], apply: scheduleWithChange('inspectionStatus') },
  );
  readonly getInspectionToMark = this.read<{ id: string }, InspectionToMark | null>('getInspectionToMark');
  /** For the sync: null once it is deleted. */
  readonly getInspectionForSync = this.read<{ inspectionId: string }, Inspection | null>(
    'getInspectionForSync',
  );
  /** Links the ticket that was made from the inspection. */
  readonly updateTicketId = this.write<{ userId: string; inspectionId: string; ticketId: string }>(
    'updateTicketId',
  );
  /** Unlinks a deleted ticket from the inspection that raised it. */
  readonly removeTicketId = this.write<{ userId: string; ticketId: string }>('removeTicketId');
}

/** In hours, to the hundredth. An empty part counts as 0. */
function budgetOf({ budgetHours, timeHrs, timeMin }: Partial<ShownInspection>) {
  if (timeHrs === undefined || timeMin === undefined) return budgetHours;
  return Math.round((Number(timeHrs) + Number(timeMin) / 60) * 100) / 100;
}
