/*
 * Shows one `WorkList` and writes edits back through its two-way `model`. A tap makes `change` set
 * a new list, from which `rows` is computed again, so sub-rows come and go with their parent's
 * tick.
 */
import { ChangeDetectionStrategy, Component, computed, input, model } from '@angular/core';
import { MatCheckbox } from '@angular/material/checkbox';
import { HelpButton } from '@/common/Widgets/helpButton/helpButton';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import type { Choice } from './choice';
import { changeRow, needsFrequency, shownRows, type WorkList, type WorkRow } from './workList';

/** Work to tick, each ticked row with its frequency where the trade has them. */
@Component({
  selector: 'sv-work-rows',
  templateUrl: './workRows.html',
  styleUrl: './workRows.scss',
  imports: [FilterSelect, HelpButton, MatCheckbox],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WorkRows {
  readonly list = model.required<WorkList>();
  readonly frequencies = input.required<readonly Choice[]>();
  readonly showsHelp = input(false);

  protected readonly rows = computed(() => shownRows(this.list()));
  protected readonly needsFrequency = needsFrequency;

  /**
   * Only the id is taken from the row, and the change is applied to the current list, so an
   * outdated row object can't bring back old values.
   */
  protected change({ id }: WorkRow, change: Partial<WorkRow>): void {
    this.list.update((list) => changeRow(list, id, change));
  }
}
