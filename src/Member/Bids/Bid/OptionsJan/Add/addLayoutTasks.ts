/*
 * Offers the tasks that a layout can still get and adds the ticked ones, or a single task from the
 * text field. Both ways end in `AddToArea.run`, which checks, writes and leaves. Ticked tasks go
 * through one `WriteBatch`, and each that is taken disappears from the ticks and the offers, so
 * the screen shows what is left after a partial failure.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { Autofocus } from '@/common/Widgets/autofocus/autofocus';
import { Field } from '@/common/Widgets/field/field';
import { GrowTextArea } from '@/common/Widgets/growTextArea/growTextArea';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { AreaTaskService } from '@/domain/Bids/Areas/areaTaskService';
import { layoutTaskTable, TaskLists } from '@/domain/Bids/Areas/taskLists';
import { WriteBatch } from '../../Measuring/writeBatch';
import { sortedBy } from '../taskRules';
import { whenTaken } from '../whenTaken';
import { AddToArea } from './addToArea';

/** Adds any number of the catalogue's tasks to a layout, or one that the user writes. */
@Component({
  selector: 'sv-add-layout-tasks',
  templateUrl: './addLayoutTasks.html',
  styleUrl: './addLayoutTasks.scss',
  imports: [Autofocus, Field, FormsModule, GrowTextArea, MatButton, MatCheckbox, PageState],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddLayoutTasks {
  private readonly adding = inject(AddToArea);
  private readonly service = inject(AreaTaskService);
  private readonly taskLists = inject(TaskLists);

  private readonly reportLayoutId = this.adding.area.id;
  /**
   * Lives as long as the screen, because it remembers what earlier attempts have sent. A new batch
   * for each attempt would forget that.
   */
  private readonly batch = new WriteBatch();
  protected readonly offers = new PageLoad(async () => {
    const tasks = await this.taskLists.getLayoutOffers({ reportLayoutId: this.reportLayoutId });
    return { tasks: sortedBy(tasks, 'taskcode') };
  });
  protected readonly ticked = signal<readonly string[]>([]);
  protected readonly isNewTask = signal(false);
  protected readonly text = signal('');

  constructor() {
    // While a task is being written, cancel only returns to the list; from the list it leaves the
    // screen.
    const cancel = () => (this.isNewTask() ? this.isNewTask.set(false) : this.adding.goBack());
    this.adding.showCancelHeader(() => this.add(), cancel);
  }

  protected toggle(id: string): void {
    // Makes a new array, since a signal does not report a change inside the same one.
    this.ticked.update((ids) => (ids.includes(id) ? ids.filter((each) => each !== id) : [...ids, id]));
  }

  protected async add(): Promise<void> {
    // The written task wins: ticks are kept but not sent with it.
    if (this.isNewTask()) {
      const task = {
        ...layoutTaskTable,
        reportLayoutId: this.reportLayoutId,
        description: this.text().trim(),
      };
      await this.adding.run({ 'Enter Task': task.description }, () => this.service.insertCustomTask(task));
    } else if (this.ticked().length) {
      // The task's id is the key, so a repeated attempt is recognised. The list is fixed before
      // sending starts, so unticking tasks on the way does not disturb it.
      const writes = this.ticked().map((key) => ({ key, send: () => this.insert(key) }));
      await this.adding.run({}, () => this.batch.send(writes));
    }
  }

  /** A task that was added leaves the offers, so that only the rest is tried again after a failure. */
  private insert(taskId: string) {
    const ids = { reportId: this.adding.area.bidId, reportLayoutId: this.reportLayoutId, taskId };
    return whenTaken(this.service.insertTask({ ...layoutTaskTable, ...ids }), () => {
      // The task is ticked at this point, so toggling unticks it. With A and B ticked and only A
      // taken, B alone stays ticked and offered.
      this.toggle(taskId);
      // Stays undefined if no offers are loaded.
      this.offers.value.update((now) => now && { tasks: now.tasks.filter(({ id }) => id !== taskId) });
    });
  }
}
