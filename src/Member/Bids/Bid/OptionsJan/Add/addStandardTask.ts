/*
 * Adds one catalogue task with a frequency to the open area. The tasks and frequencies are loaded
 * together, the user's choices land in two signals, and `add` builds the request from them.
 * `AddToArea` supplies the area and the header, and runs the check and the write.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Field } from '@/common/Widgets/field/field';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { AreaTaskService } from '@/domain/Bids/Areas/areaTaskService';
import { TaskLists } from '@/domain/Bids/Areas/taskLists';
import type { Frequency, NewTask } from '@/domain/Bids/Records/bidWork';
import { sortedBy } from '../taskRules';
import { AddToArea } from './addToArea';
import { TaskSourceSwitch } from './taskSourceSwitch';

/** Adds a task of the catalogue to a janitorial area. */
@Component({
  selector: 'sv-add-standard-task',
  templateUrl: './addStandardTask.html',
  styleUrl: './_addScreen.scss',
  imports: [Field, FilterSelect, MatButton, PageState, TaskSourceSwitch],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddStandardTask {
  /**
   * This component does not provide it, so an injector above has to.
   */
  private readonly adding = inject(AddToArea);
  private readonly service = inject(AreaTaskService);
  private readonly taskLists = inject(TaskLists);

  private readonly area = this.adding.area;
  protected readonly lists = new PageLoad(async () => {
    // The requests name the same ids differently: the area's own id is `ua2b_id`, and its
    // catalogue id is `areaid`.
    const { id: ua2b_id, bidId: reportid, catalogueId: areaid } = this.area;
    // Neither list depends on the other, so they load at once. If one fails, the whole load fails.
    const [tasks, frequencies] = await Promise.all([
      this.taskLists.getStandardOffers({ ua2b_id, reportid, areaid }),
      this.adding.getFrequencies(),
    ]);
    return { tasks: sortedBy(tasks, 'taskcode'), frequencies };
  });
  protected readonly task = signal<NewTask | undefined>(undefined);
  protected readonly frequency = signal<Frequency | undefined>(undefined);

  constructor() {
    this.adding.showCancelHeader(() => this.add());
  }

  protected add(): Promise<void> {
    // Read once, so that the check and the request see the same choice.
    const [task, frequency] = [this.task(), this.frequency()];
    // Put together before the check runs, hence the `?.` for a task or frequency that is still
    // undefined.
    const data = {
      user_tasks__reportid: this.area.bidId,
      user_tasks__taskid: task?.taskid,
      task_userid: task?.user_taskid,
      areaid: this.area.catalogueId,
      userfrequencyid: frequency?.frequencyid,
      u_a2b__id: this.area.id,
    };
    return this.adding.run({ 'Select Task': task, 'Select Frequency': frequency }, () =>
      this.service.addTask({ data }),
    );
  }
}
