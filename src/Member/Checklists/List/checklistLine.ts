import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { ProgressLine } from '@/common/Widgets/progressLine/progressLine';
import type { ShownChecklist } from '@/domain/Checklists/checklist';
import { checklistTexts } from './checklistTexts';

/** One row of a list of checklists. */
@Component({
  selector: 'sv-checklist-line',
  template: `
    @for (line of texts().lines; track $index) {
      <div [class.svQuiet]="$index">
        <span>{{ line[0] }}</span>
        <span>{{ line[1] }}</span>
      </div>
    }
    @if (texts().showsProgress) {
      <sv-progress-line
        class="svQuiet"
        [done]="+checklist().completedTasks"
        [total]="+checklist().numTasks"
      />
    }
  `,
  styleUrl: './checklistLine.scss',
  imports: [ProgressLine],
  host: { '[class]': 'texts().lastLine' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChecklistLine {
  readonly checklist = input.required<ShownChecklist>();
  /** In the lists of one ticket, which don't repeat what is the same for all. */
  readonly isOfTicket = input(false);

  protected readonly texts = computed(() => checklistTexts(this.checklist(), this.isOfTicket()));
}
