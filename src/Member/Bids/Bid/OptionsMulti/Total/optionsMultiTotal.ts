/*
 * Lists worktypes with their tasks, for the building or for one area, and lets the user edit, add
 * and delete them. `TotalStore` holds the loaded work and `WorkEdits` saves a changed row; both
 * are provided here, so each screen has its own. `edited` switches between the list and the
 * editor, and `show` keeps the tabs in step with it. A save or a deletion changes the tasks in the
 * store, then reloads the work and closes the editor.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { Field } from '@/common/Widgets/field/field';
import { GrowTextArea } from '@/common/Widgets/growTextArea/growTextArea';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { RowEditor } from '@/common/Widgets/rowEditor/rowEditor';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import type { BidWorktype, BidWorktypeTask, Frequency } from '@/domain/Bids/Records/bidWork';
import { WorkWrites } from '@/domain/Bids/Work/workWrites';
import { listHeader } from '../../Measuring/viewHeaders';
import type { TaskPickerParams, WorkPickerParams } from '../Pickers/pickerParams';
import { WorkOptions } from '../workOptions';
import { TotalStore } from './totalStore';
import { WorkEdits, type EditedRow } from './workEdits';

/** The worktypes and tasks of the whole building, or of one area. */
@Component({
  selector: 'sv-options-multi-total',
  templateUrl: './optionsMultiTotal.html',
  styleUrl: './optionsMultiTotal.scss',
  imports: [Field, FilterSelect, FormsModule, GrowTextArea, Icon, MatButton, PageState, RowEditor],
  providers: [TotalStore, WorkEdits],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OptionsMultiTotalController {
  protected readonly store = inject(TotalStore);
  private readonly options = inject(WorkOptions);
  private readonly writes = inject(WorkWrites);
  private readonly edits = inject(WorkEdits);
  private readonly history = inject(HistoryService);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);

  private readonly place = this.store.place;
  protected readonly title = this.store.area?.areaName ?? this.options.totalTitle();
  protected readonly edited = signal<EditedRow | undefined>(undefined);

  constructor() {
    // An area has a screen of its own with its name in the header, while the building's totals
    // take the shared menu. `inject` may be called here because a constructor is an injection
    // context.
    if (this.store.area) inject(MemberFrame).fill(listHeader(this.title));
    else this.options.setMenu();
  }

  protected frequencyOf({ report_frequency_id }: BidWorktype): Frequency | undefined {
    // Gives undefined while the work isn't loaded, and also when no frequency in the list has this
    // id.
    return this.store.work.value()?.frequencies?.find(({ id }) => id === report_frequency_id);
  }

  protected textOf(task: BidWorktypeTask): string {
    // An empty text of the bid's own counts as none, so the standard description shows.
    return task.report_description || task.description;
  }

  protected editWorktype(worktype: BidWorktype): void {
    // `frequency_id` decides whether there is a frequency to look up, but the lookup itself goes
    // by `report_frequency_id`.
    const frequency = worktype.frequency_id ? this.frequencyOf(worktype) : undefined;
    this.show({ worktype, text: worktype.description, frequency });
  }

  protected editTask(worktype: BidWorktype, task: BidWorktypeTask): void {
    this.show({ worktype, taskId: task.id, text: this.textOf(task) });
  }

  protected show(row: EditedRow | undefined): void {
    this.edited.set(row);
    // The tabs show only beside the building's list: an open row hides them, and so does an area.
    this.options.showsTabs.set(!row && !this.store.area);
  }

  protected addWorktype(): void {
    // The `!` makes loaded work a precondition of this method.
    const { addable, frequencies } = this.store.work.value()!;
    const params: WorkPickerParams = { worktypes: addable, frequencies, bidInfo: this.store.area };
    void this.history.go('member.bids.bid.areasOptionsMulti.work', params);
  }

  protected addTask(worktype: BidWorktype): void {
    const { area } = this.store;
    const { unusedTasks = [] } = this.store.tasksOf(worktype);
    // `area` goes along so that the picker adds the tasks to the same place. For the building it
    // is undefined.
    const params: TaskPickerParams = { selectedWork: { ...worktype, unusedTasks, area } };
    void this.history.go('member.bids.bid.areasOptionsMulti.task', params);
  }

  /**
   * An arrow function in a field keeps `this` when it is passed on as a value.
   */
  protected readonly saveTask = (row: EditedRow) => {
    // A worktype's own row has no `taskId`, so it matches no task here, and its change shows after
    // the reload.
    const reworded = (task: BidWorktypeTask) =>
      task.id === row.taskId ? { ...task, report_description: row.text } : task;
    return this.saving.run({
      // `edited()` is still the row as it was opened, since `show` clears it only on leaving.
      // `save` thus gets the old row and the new one.
      write: () => this.edits.save(this.edited()!, row),
      update: () => this.store.changeTasks(row.worktype, (tasks) => tasks.map(reworded)),
      leave: () => this.returnToList(),
    });
  };

  protected readonly deleteTask = ({ worktype, taskId }: EditedRow) =>
    this.saving.run({
      busyText: 'Deleting',
      failureText: 'This could not be deleted. Please try again.',
      // Nothing is deleted before the user has answered. A row without `taskId` stands for the
      // whole worktype, here and in the write below.
      check: () => this.modals.openOkCancelModal(taskId ? 'Delete Task?' : 'Delete Work? ').result,
      write: () =>
        taskId
          ? this.writes.deleteTask(this.place, taskId)
          : this.writes.deleteWorktype(this.place, worktype),
      // For a worktype this removes nothing, as no task has an undefined id. The reload then
      // brings the list up to date.
      update: () => this.store.changeTasks(worktype, (tasks) => tasks.filter(({ id }) => id !== taskId)),
      leave: () => this.returnToList(),
    });

  private async returnToList(): Promise<void> {
    // Awaited before the editor closes, so that the list doesn't appear with the old work first.
    await this.store.work.reload();
    this.show(undefined);
  }
}
