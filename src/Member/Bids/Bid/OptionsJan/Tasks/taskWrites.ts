import { inject, Injectable } from '@angular/core';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { UnclearFields } from '@/common/Forms/unclearFields';
import { together, type SaveResult } from '@/common/Requests/saveResult';
import { sameText } from '@/common/Utils/sameText';
import { AreaTaskService } from '@/domain/Bids/Areas/areaTaskService';
import { itemTable } from '@/domain/Bids/Areas/itemLists';
import { layoutTaskTable } from '@/domain/Bids/Areas/taskLists';
import { catalogueIds } from '@/domain/Bids/Records/bidArea';
import type { AreaTask, Frequency } from '@/domain/Bids/Records/bidWork';
import type { TaskScope } from '../../modals/janTaskModal/janTaskModal';
import { timeOf, totalMinutes, type TaskTime } from '../taskRules';
import { AreaOptions } from '../View/areaOptions';
import { whenTaken } from '../whenTaken';

/** A task in the editor. That of a layout has only its text. */
export interface TaskDraft {
  id: string;
  text: string;
  frequency?: Frequency;
  /** Only for a task whose time the user sets. */
  time?: TaskTime;
}

const linkTable = 'Users_taskstoarea';

/** Where the wording of a stairwell's task, or of one that the user wrote, applies without a question. */
export function fixedScopeOf({ areaid, taskid }: AreaTask): TaskScope {
  if (sameText(areaid, catalogueIds.stairwells)) return 'all';
  return Number(taskid) === 0 ? 'this' : undefined;
}

/** Saves and deletes the tasks of the open area or layout. Its list shows only what went through. */
@Injectable()
export class TaskWrites {
  private readonly options = inject(AreaOptions);
  private readonly service = inject(AreaTaskService);
  private readonly dialogs = inject(DialogOpener);

  private readonly area = this.options.area;
  private readonly unclear = new UnclearFields();

  save(draft: TaskDraft): Promise<SaveResult> {
    const task = this.options.rowOf('tasks', draft.id);
    return task ? this.saveAreaTask(task, draft) : this.saveLayoutTask(draft);
  }

  remove(id: string): Promise<SaveResult> {
    const { isJanitorial } = this.area;
    return whenTaken(this.service.deleteTask({ ...(isJanitorial ? itemTable : layoutTaskTable), id }), () =>
      this.options.removeRow(isJanitorial ? 'tasks' : 'layoutTasks', id),
    );
  }

  private async saveLayoutTask({ id, text: description }: TaskDraft): Promise<SaveResult> {
    const isReworded = description !== this.options.rowOf('layoutTasks', id)?.description;
    if (!isReworded && !this.unclear.of(id).length) return { outcome: 'saved', data: undefined };
    const write = this.service.updateTaskDescription({ ...layoutTaskTable, description, id });
    return whenTaken(this.unclear.follow(id, { description }, write), () =>
      this.options.changeRow('layoutTasks', id, { description }),
    );
  }

  /** Sends what has changed. The frequency goes out at once, whatever the user answers about the wording. */
  private async saveAreaTask(task: AreaTask, { text, frequency, time }: TaskDraft): Promise<SaveResult> {
    const { id, usertaskid } = task;
    const reportId = this.area.bidId;
    const writes: Promise<SaveResult>[] = [];
    const unclear = this.unclear.of(id);
    const send = (write: Promise<SaveResult>, fields: Partial<AreaTask>) => {
      const followed = this.unclear.follow(id, fields, write);
      writes.push(whenTaken(followed, () => this.options.changeRow('tasks', id, fields)));
    };

    const chosen = { userfrequencyid: frequency?.frequencyid };
    const hasNewFrequency = frequency?.frequencyid !== this.options.getFrequencyItem(task)?.frequencyid;
    if (hasNewFrequency || unclear.includes('userfrequencyid')) {
      send(
        this.service.updateFrequency({ db: itemTable.db, table: linkTable, id, ...chosen, reportId }),
        chosen,
      );
    }
    const minutes = time && totalMinutes(time);
    const hasNewMinutes = minutes !== totalMinutes(timeOf(task.minutes));
    if (minutes !== undefined && (hasNewMinutes || unclear.includes('minutes'))) {
      send(this.service.updateMinutes({ ...itemTable, id: usertaskid, minutes, reportId }), { minutes });
    }

    const isReworded = text !== task.taskdesc || unclear.includes('taskdesc');
    const fixedScope = fixedScopeOf(task);
    // Who has changed only the frequency isn't asked: "All Areas" would overwrite the other areas' own wording.
    const scope = fixedScope ?? (isReworded || !hasNewFrequency ? await this.askScope() : undefined);
    const wording = { table: linkTable, taskDesc: text };
    if (scope === 'this' && isReworded)
      send(this.service.setTaskDesc({ ...wording, id }), { taskdesc: text });
    // Who answers "All Areas" may want the other areas to have this area's old wording.
    if (scope === 'all' && (isReworded || !fixedScope)) {
      send(this.service.setAllTaskDesc({ ...wording, reportId, userTaskId: usertaskid }), { taskdesc: text });
    }
    return together(writes);
  }

  private askScope(): Promise<TaskScope> {
    const load = async () => (await import('../../modals/janTaskModal/janTaskModal')).JanTaskModalController;
    return this.dialogs.open<TaskScope>(load, { windowClass: 'janTaskModal' }).result.catch(() => undefined);
  }
}
