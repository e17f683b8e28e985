import { inject, Injectable } from '@angular/core';
import { changedNames, withPartners } from '@/common/Forms/changedFields';
import { UnclearFields } from '@/common/Forms/unclearFields';
import type { SaveResult } from '@/common/Requests/saveResult';
import type { BidWorktype, Frequency } from '@/domain/Bids/Records/bidWork';
import { WorkWrites, type WorkChanges } from '@/domain/Bids/Work/workWrites';
import { TotalStore } from './totalStore';

/** What the editor works on: a worktype, or with `taskId` one of its tasks. */
export interface EditedRow {
  worktype: BidWorktype;
  taskId?: string;
  text: string;
  frequency?: Frequency;
}

const fieldsOf = ({ text, frequency }: EditedRow): WorkChanges => ({
  description: text,
  report_frequency_id: frequency?.id,
});

/** Saves what the user has changed of a worktype or a task: a colleague may have changed the rest. */
@Injectable()
export class WorkEdits {
  private readonly writes = inject(WorkWrites);
  private readonly place = inject(TotalStore).place;
  private readonly unclear = new UnclearFields();

  save(before: EditedRow, row: EditedRow): Promise<SaveResult> {
    const key = row.taskId ? `task ${row.taskId}` : row.worktype.id;
    const now = fieldsOf(row);
    const changes = withPartners(now, [...changedNames(now, fieldsOf(before)), ...this.unclear.of(key)]);
    return this.unclear.follow(key, changes, this.send(row, changes));
  }

  private async send({ worktype, taskId }: EditedRow, changes: WorkChanges): Promise<SaveResult> {
    const { description } = changes;
    if (!taskId) return this.writes.saveWorktype(this.place, worktype, changes);
    if (description === undefined) return { outcome: 'saved', data: undefined };
    return this.writes.saveTask(this.place, taskId, description);
  }
}
