/*
 * Offers one button for each entry in a table of dialog calls and writes the outcome of the
 * pressed one to the output. An entry is a function that opens its dialog with fixed sample data
 * and returns a promise. The table's keys serve as button labels and as the argument of `open`, so
 * a new entry gets its button without a change to the template. The sample dates are fixed too, so
 * they do not depend on the day of the run.
 */
import { Component, inject, signal } from '@angular/core';
import { asShown } from '@/common/Time/wallClock';
import { ChangeStatusDialogs } from '@/domain/Tasks/changeStatus/changeStatusDialogs';
import { SchedulerDialogs } from '@/domain/Tasks/scheduler/schedulerDialogs';
import { UnfinishedChecklistsDialog } from '@/domain/Tickets/unfinishedChecklists/unfinishedChecklistsDialog';

const today = asShown(new Date(2024, 4, 1));
const datePref = 'MM/DD/YYYY';
/**
 * Spread into both the single and the bulk status change; `as const` keeps the status a literal
 * type instead of a plain string.
 */
const completed = { status: 'Completed', timezonePref: 'UTC', workdayPref: undefined } as const;
const changedKeys = ['startTime', 'endTime', 'hours', 'description', 'officeNotes'];
const changes = { dataType: 'inspection' as const, data: {}, changedKeys, datePref, today };

/** The questions about a task's status and a template's schedule. Nobody is signed in, so a save fails. */
@Component({
  template: `
    <div class="svPage">
      <output>{{ answer() }}</output>
      <div class="svRows">
        @for (name of names; track name) {
          <button class="svRow" (click)="open(name)">{{ name }}</button>
        }
      </div>
    </div>
  `,
})
export class TaskDialogsPage {
  private readonly status = inject(ChangeStatusDialogs);
  private readonly scheduler = inject(SchedulerDialogs);
  private readonly checklists = inject(UnfinishedChecklistsDialog);

  /**
   * The calls sit inside functions, so building the table opens nothing. Entries that get a dialog
   * reference return its `result`, which makes each of them a promise that `open` can wait for.
   */
  private readonly dialogs: Record<string, () => Promise<unknown>> = {
    checkOut: () =>
      this.status.openChangeStatusModal({
        ...completed,
        type: 'Inspection',
        id: '5',
        number: '57',
        prevStatus: null,
        onCheckOut: true,
      }),
    bulk: () =>
      this.status.openChangeStatusBulkModal({
        ...completed,
        items: ['1', '2'].map((id) => ({ id, status: 'Open' })),
      }),
    type: () => this.status.openChangeInternalModal('5', 1),
    // One checklist is finished, with 4 of 4 tasks, and one is not, with 3 of 12.
    checklists: () =>
      this.checklists.open([
        { completedTasks: 4, numTasks: 4 },
        { completedTasks: 3, numTasks: 12 },
      ]).result,
    reschedule: () =>
      this.scheduler.showRescheduleModal({ type: 'inspection', datePref, today, newStartDate: today }).result,
    removal: () => this.scheduler.showRemovalModal('ticket', '05/31/2024').result,
    updateFuture: () => this.scheduler.showUpdateFutureModal('inspection').result,
    applyChanges: () => this.scheduler.showApplyChangesModal(changes).result,
    // Same input as `applyChanges`, except that `today` is overridden with null and the change is
    // marked as an item's.
    applyItem: () => this.scheduler.showApplyChangesModal({ ...changes, today: null, isItem: true }).result,
    applyEntry: () => this.scheduler.showApplyChangesHistoryModal('ticket', {}, datePref).result,
    keepSchedule: () => this.scheduler.showKeepScheduleModal('05/14/2024').result,
    completedItems: () =>
      this.scheduler.showCompletedScheduledItemsModal({
        templateType: 'ticket',
        datePref,
        deleteDate: '05/01/2024',
        itemType: 'completed',
        items: Array.from({ length: 30 }, (_, at) => ({ number: `${1041 + at}`, date: '2024-05-06' })),
      }).result,
  };
  /**
   * Reads the table while the class is being constructed, so it must stay below `dialogs`.
   */
  protected readonly names = Object.keys(this.dialogs);
  protected readonly answer = signal('');

  protected async open(name: string): Promise<void> {
    // `JSON.stringify` returns undefined for an undefined answer, which becomes "nothing", while
    // false or null appear as those words. A rejected promise shows as "dismissed", whatever its
    // reason.
    this.answer.set(
      await this.dialogs[name]().then(
        (answer) => JSON.stringify(answer) ?? 'nothing',
        () => 'dismissed',
      ),
    );
  }
}
