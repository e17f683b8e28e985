/*
 * Lists the tasks of an area or a layout in one common draft shape and edits one at a time. The
 * rows derive from the shared AreaOptions, and TaskWrites changes that data as its writes are
 * taken, so the list follows without a step here. ScreenSave runs the check, the write and the
 * closing of the editor.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { Field } from '@/common/Widgets/field/field';
import { GrowTextArea } from '@/common/Widgets/growTextArea/growTextArea';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { RowEditor } from '@/common/Widgets/rowEditor/rowEditor';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { hasAll } from '../hasAll';
import { timeLimits, timeOf } from '../taskRules';
import { TaskTimeFields } from '../taskTimeFields';
import { AreaOptions } from '../View/areaOptions';
import { fixedScopeOf, TaskWrites, type TaskDraft } from './taskWrites';

/** The tasks of a janitorial area or of a layout. */
@Component({
  selector: 'sv-options-jan-tasks',
  templateUrl: './optionsJanTasks.html',
  styleUrl: '../../AreaList/_optionLists.scss',
  imports: [
    Field,
    FilterSelect,
    FormsModule,
    GrowTextArea,
    Icon,
    MatButton,
    PageState,
    RowEditor,
    TaskTimeFields,
  ],
  providers: [TaskWrites],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OptionsJanTasksController {
  protected readonly options = inject(AreaOptions);
  private readonly writes = inject(TaskWrites);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);

  protected readonly area = this.options.area;
  protected readonly selectedTask = signal<TaskDraft | undefined>(undefined);
  protected readonly rows = computed((): TaskDraft[] => {
    const { tasks = [], layoutTasks = [] } = this.options.data() ?? {};
    // A layout's task has only a text, so its draft carries no frequency or time.
    if (!this.area.isJanitorial) return layoutTasks.map(({ id, description }) => ({ id, text: description }));
    // A time is given only where fixedScopeOf returns a scope. Outside stairwells, a taskid of 0
    // gives "this" and so a time; a taskid of 12 gives undefined and no time.
    return tasks.map((task) => ({
      id: task.id,
      text: task.taskdesc,
      frequency: this.options.getFrequencyItem(task),
      time: fixedScopeOf(task) && timeOf(task.minutes),
    }));
  });

  constructor() {
    this.options.setMenu();
  }

  protected edit(id: string): Promise<void> {
    // The row is searched after the wait, when the area's own wordings have replaced the standard
    // ones.
    return this.options.whenComplete(() => this.show(this.rows().find((row) => row.id === id)));
  }

  protected show(task: TaskDraft | undefined): void {
    this.selectedTask.set(task);
    // Holds back the reload after a sync while a draft is open.
    this.options.isEditing.set(!!task);
  }

  protected readonly save = (draft: TaskDraft) =>
    this.saving.run({
      // The time limits join in only when the draft has a time, and a layout passes the frequency
      // check without one.
      check: () =>
        hasAll(this.modals, {
          'Enter Task': draft.text.trim(),
          ...(draft.time && timeLimits(draft.time)),
          'Select Frequency': !this.area.isJanitorial || draft.frequency,
        }),
      write: () => this.writes.save(draft),
      leave: () => this.show(undefined),
    });

  protected readonly remove = ({ id }: TaskDraft) =>
    this.saving.run({
      check: () => this.modals.openOkCancelModal('Delete task?').result,
      // TaskWrites picks the table and the list by the kind of area, so the id is enough here.
      write: () => this.writes.remove(id),
      leave: () => this.show(undefined),
      busyText: 'Deleting',
      failureText: 'The task could not be deleted. Please try again.',
    });
}
