/*
 * Adds a custom task to the open area, either chosen from the user's list or typed, together with
 * a time and a frequency. `isTyped` switches between the two sources, and `add` settles on one of
 * them before it checks the input and builds the body. The same body goes to either of two service
 * methods, depending on `keepsTask`. Typed text also counts as an unsaved change.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { SignedInUser } from '@/common/Account/signedInUser';
import { Autofocus } from '@/common/Widgets/autofocus/autofocus';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { Field } from '@/common/Widgets/field/field';
import { GrowTextArea } from '@/common/Widgets/growTextArea/growTextArea';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { AreaTaskService } from '@/domain/Bids/Areas/areaTaskService';
import { TaskLists } from '@/domain/Bids/Areas/taskLists';
import type { Frequency, NewTask } from '@/domain/Bids/Records/bidWork';
import { sortedBy, timeLimits, totalMinutes, type TaskTime } from '../taskRules';
import { TaskTimeFields } from '../taskTimeFields';
import { AddToArea } from './addToArea';
import { TaskSourceSwitch } from './taskSourceSwitch';

/** Adds one of the user's custom tasks to a janitorial area, or one that is typed. */
@Component({
  selector: 'sv-areas-add-custom-task',
  templateUrl: './areasAddCustomTask.html',
  styleUrl: './_addScreen.scss',
  imports: [
    Autofocus,
    Field,
    FilterSelect,
    FormsModule,
    GrowTextArea,
    MatButton,
    MatCheckbox,
    PageState,
    TaskSourceSwitch,
    TaskTimeFields,
  ],
  providers: [AddToArea],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AreasAddCustomTaskController {
  /**
   * Comes from this component's own `providers`, so each opening of the screen gets a new one,
   * with the area of that moment.
   */
  private readonly adding = inject(AddToArea);
  private readonly service = inject(AreaTaskService);
  private readonly taskLists = inject(TaskLists);
  private readonly userAccessId = inject(SignedInUser).record.userAccessId;

  protected readonly area = this.adding.area;
  protected readonly lists = new PageLoad(async () => {
    const { id: ua2b_id, catalogueId: areaid } = this.area;
    // Both lists load at once, and the page has its data only when both are there.
    const [tasks, frequencies] = await Promise.all([
      this.taskLists.getCustomOffers({ ua2b_id, userAccessId: this.userAccessId, areaid }),
      this.adding.getFrequencies(),
    ]);
    return { tasks: sortedBy(tasks, 'taskcode'), frequencies };
  });
  protected readonly task = signal<NewTask | undefined>(undefined);
  protected readonly isTyped = signal(false);
  protected readonly text = signal('');
  /** A part is null until it has been filled in. */
  protected readonly time = signal<TaskTime>({ hours: null, minutes: null });
  protected readonly frequency = signal<Frequency | undefined>(undefined);
  protected readonly keepsTask = signal(false);

  constructor() {
    this.adding.showBackHeader(() => this.add());
    // Blank text is no change, and neither is text left behind after switching back to the list.
    inject(CheckChangesService).follow(() => this.isTyped() && !!this.text().trim());
  }

  protected add(): Promise<void> {
    // A task chosen earlier stays in its signal while the user types, so it has to be ignored
    // here.
    const chosen = this.isTyped() ? undefined : this.task();
    const taskdesc = chosen?.taskdesc ?? this.text().trim();
    // One part of the time is enough. The comparison is with null because 0 is an entry too: no
    // hours and 0 minutes pass 'Enter Time', and `timeLimits` adds its own checks.
    const needs = {
      'Select/Enter Task': taskdesc,
      'Enter Time': this.time().hours !== null || this.time().minutes !== null,
      ...timeLimits(this.time()),
      'Select Frequency': this.frequency(),
    };
    // The chosen method is called without the service before it, so both must work without `this`
    // being set by the call.
    const send = this.keepsTask() ? this.service.saveCustomTask : this.service.addCustomTask;
    return this.adding.run(needs, () => send(this.bodyOf(taskdesc, chosen)));
  }

  /**
   * Describes the task itself in `customData` and its use in this area in `data`. For a typed task
   * there is no record to point to, so `customId` is null, `taskid` is 0 and `usertaskid` is
   * undefined.
   */
  private bodyOf(taskdesc: string, chosen: NewTask | undefined) {
    const { id, catalogueId, bidId } = this.area;
    // Counted once, so that both halves of the body carry the same minutes.
    const minutes = totalMinutes(this.time());
    return {
      customData: {
        reportid: bidId,
        taskdesc,
        minutes,
        userAccess_id: parseInt(this.userAccessId),
        customId: chosen?.user_taskid ?? null,
      },
      data: {
        usertaskid: chosen?.user_taskid,
        userfrequencyid: this.frequency()?.frequencyid,
        taskid: chosen?.taskid ?? 0,
        u_a2b__id: id,
        area__id: catalogueId,
        report__id: bidId,
        user_tasks__printorder: this.lists.value()?.tasks.length,
        user_tasks__userAccess_id: chosen?.userAccess_id,
        user_tasks__minutes: minutes,
      },
    };
  }
}
