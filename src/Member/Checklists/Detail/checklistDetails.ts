/*
 * Frames the pages of one checklist with a header chosen by `showHeader` and a `ui-view` for the
 * current page; an empty string shows no header. The component provides the screen state, the mail
 * and the translations itself, so the pages within share one instance of each, and a page switches
 * the header by setting the state's signal.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { ProgressLine } from '@/common/Widgets/progressLine/progressLine';
import { ListTranslations } from '@/domain/Translation/listTranslations';
import { ChecklistMail } from './checklistMail';
import { ChecklistScreenState } from './checklistScreenState';
import { ResultFacts } from './ResultFacts/resultFacts';

/** The frame around the pages of one checklist. */
@Component({
  selector: 'sv-checklist-details',
  template: `
    @switch (state.showHeader()) {
      @case ('long') {
        <sv-result-facts />
      }
      @case ('short') {
        <div class="head">
          <h1>{{ checklist.checklistName }}</h1>
          <span class="svQuiet">{{ checklist.categoryName }}</span>
          <sv-progress-line [done]="state.completedTasks()" [total]="+checklist.numTasks" />
        </div>
      }
    }
    <ui-view />
  `,
  styleUrl: './checklistDetails.scss',
  imports: [ProgressLine, ResultFacts, UIView],
  providers: [ChecklistMail, ChecklistScreenState, ListTranslations],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChecklistDetailsCtrl {
  protected readonly state = inject(ChecklistScreenState);
  /**
   * Read before the screen was entered, so the header needn't wait for `load`.
   */
  protected readonly checklist = this.state.checklist;
}
