/*
 * Lets the user tick several tasks of a worktype and adds them in one go, or leads on to the
 * screen for writing a new one. The tasks arrive in the `selectedWork` parameter and live on in
 * `offered`, which shrinks as tasks are added, while `ticked` holds the chosen ones.
 * `addSelectedTasks` sends what is in both, each task through `add`, so a further attempt covers
 * just what is left.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { UIRouterGlobals } from '@uirouter/angular';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import type { SaveResult } from '@/common/Requests/saveResult';
import type { BidWorktypeTask } from '@/domain/Bids/Records/bidWork';
import { WorkWrites } from '@/domain/Bids/Work/workWrites';
import { WriteBatch } from '../../Measuring/writeBatch';
import { WorkOptions } from '../workOptions';
import type { TaskPickerParams } from './pickerParams';

/** Adds any number of the tasks that a worktype doesn't have yet. */
@Component({
  selector: 'sv-options-multi-task',
  template: `
    <div class="svPage">
      <h2>{{ work.description }}</h2>
      <ul class="svRows">
        <li><button class="svRow new" (click)="writeNewTask()">+ New Task</button></li>
        @for (task of offered(); track task.id) {
          <li class="svRow">
            <mat-checkbox [checked]="ticked().includes(task)" (change)="toggle(task)">
              {{ task.description }}
            </mat-checkbox>
          </li>
        }
      </ul>
      @if (offered().length) {
        <button matButton="filled" (click)="addSelectedTasks()">Add</button>
      }
    </div>
  `,
  styleUrl: './pickers.scss',
  imports: [MatButton, MatCheckbox],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OptionsMultiTaskController {
  private readonly options = inject(WorkOptions);
  private readonly writes = inject(WorkWrites);
  private readonly history = inject(HistoryService);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);

  protected readonly work = inject(UIRouterGlobals).params[
    'selectedWork'
  ] as TaskPickerParams['selectedWork'];
  private readonly place = this.options.placeOf(this.work.area);
  private readonly batch = new WriteBatch();
  /**
   * Begins as the parameter's own array. Later changes make new arrays, so the parameter itself is
   * not altered.
   */
  protected readonly offered = signal(this.work.unusedTasks);
  /**
   * Holds the very objects that are in `offered`. They are compared by identity, so copies would
   * not match.
   */
  protected readonly ticked = signal<readonly BidWorktypeTask[]>([]);

  constructor() {
    this.options.setAddMenu(() => this.addSelectedTasks(), this.work.area?.areaName);
  }

  protected toggle(task: BidWorktypeTask): void {
    this.ticked.update((all) => (all.includes(task) ? all.filter((each) => each !== task) : [...all, task]));
  }

  protected writeNewTask(): void {
    // "Cancel" there comes back here, where what was added meanwhile must not be offered again.
    const selectedWork = { ...this.work, unusedTasks: this.offered() };
    // This has to come before `go`, while this screen is still the current one.
    this.history.setCurrentParam('selectedWork', selectedWork);
    void this.history.go('member.bids.bid.areasOptionsMulti.newTask', { selectedWork });
  }

  protected addSelectedTasks(): Promise<void> {
    // Filtering `offered` sends the tasks in the order of the list, not of the ticking, and leaves
    // out those already added, which are still in `ticked`. With A, B and C ticked and only B
    // failed, the next attempt sends B alone.
    const tasks = this.offered().filter((task) => this.ticked().includes(task));
    return this.saving.run({
      failureText: 'Failed to Add Task',
      check: () => {
        if (!tasks.length) this.modals.openErrorModal('Select Task');
        return tasks.length > 0;
      },
      // `tasks` was fixed when the save began, so `add` can shrink `offered` meanwhile without
      // upsetting the batch. The batch is a field, shared by all attempts on this screen, and
      // knows each write by the task's id.
      write: () => this.batch.send(tasks.map((task) => ({ key: task.id, send: () => this.add(task) }))),
      leave: () => this.history.goBack(),
    });
  }

  /** A task that was added leaves the list, so that only the rest is tried again after a failure. */
  private async add(task: BidWorktypeTask): Promise<SaveResult> {
    const result = await this.writes.addTask(this.place, this.work, task);
    // Any outcome other than "failed" takes the task off the list. The current value is filtered,
    // not an earlier copy, so that tasks finishing close together don't bring each other back.
    if (result.outcome !== 'failed') this.offered.update((all) => all.filter((each) => each !== task));
    return result;
  }
}
