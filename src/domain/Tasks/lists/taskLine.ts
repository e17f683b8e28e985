/*
 * Draws one row of a task list from the `row` input and the `TaskListScreen` that an ancestor has
 * to provide. The screen's `kind` turns the row into texts and its `datePref` sets the order of
 * the date, so nothing here depends on whether the row is a ticket or an inspection.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { storedDay } from '@/common/Time/storedDay';
import { StatusChip } from '../statusChip/statusChip';
import type { TaskListRow } from './taskListKind';
import { TaskListScreen } from './taskListScreen';

/** One row of a list of tasks. */
@Component({
  selector: 'sv-task-line',
  template: `
    <div class="what">
      <span class="name">{{ row().name }}</span>
      <span class="building">{{ texts().building }}</span>
    </div>
    <div class="svQuiet">
      <span class="when">{{ when() }}</span>
      <span class="detail">{{ texts().detail }}</span>
      <sv-status-chip [status]="row().status" />
    </div>
  `,
  styleUrl: './taskLine.scss',
  imports: [StatusChip],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TaskLine {
  readonly row = input.required<TaskListRow>();

  private readonly screen = inject(TaskListScreen);
  protected readonly texts = computed(() => this.screen.kind.textsOf(this.row()));
  protected readonly when = computed(() => {
    // Reading `datePref` here redraws the line once the user's own order replaces the screen's
    // initial one.
    const day = storedDay(this.row().displayDate, this.screen.datePref());
    const { mark, number } = this.texts();
    // Empty parts go before the join, so no separator is left over: no mark, the day "05/02/2024"
    // and the number "17" give "05/02/2024 | 17".
    return [mark, day, number].filter(Boolean).join(' | ');
  });
}
