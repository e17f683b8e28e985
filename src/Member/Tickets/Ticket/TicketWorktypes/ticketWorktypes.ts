/*
 * Turns the work of an area, or of the whole job, into groups of lines for the template. The
 * `areaId` from the route chooses which load the screen waits for, and the groups then come from
 * whichever form of work is present. The same groups decide when the screen counts as filled,
 * which is also when the kept scroll position is restored. Texts go through the language object,
 * so switching the translation rebuilds the groups.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { hasFullTicketAccess } from '@/common/Account/rights';
import { Markup } from '@/common/Markup/markup';
import { sameText } from '@/common/Utils/sameText';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FrequencyTextService } from '@/domain/Tickets/frequencyTextService';
import { extendedDataOf } from '@/domain/Tickets/ticket';
import type { JanitorialTask, Task } from '@/domain/Tickets/work/workLines';
import { ListTranslations } from '@/domain/Translation/listTranslations';
import { TranslationService } from '@/domain/Translation/translationService';
import { tabState } from '@/domain/Tasks/tabState';
import { fillTicketHeader } from '../fillTicketHeader';
import { TicketScreenState } from '../ticketScreenState';
import { TicketWork } from '../ticketWork';
import { TicketTools } from '../tools/ticketTools';
import { keptScroll } from './keptScroll';

interface TaskGroup {
  /**
   * Absent for a plain list of tasks, which has no worktype to name.
   */
  title?: string;
  tasks: { text: string; days?: string | null }[];
}

/** The work of one area, or without `areaId` the Work tab of a job that has no areas. */
@Component({
  selector: 'sv-ticket-worktypes',
  templateUrl: './ticketWorktypes.html',
  styleUrls: ['../tab.scss', './ticketWorktypes.scss'],
  imports: [Markup, PageState, TicketTools],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketWorktypesCtrl {
  private readonly state = inject(TicketScreenState);
  private readonly work = inject(TicketWork);
  private readonly dayLetters = inject(FrequencyTextService);
  private readonly translations = inject(TranslationService);
  protected readonly areaId = inject(UIRouterGlobals).params['areaId'] as string | null;

  /**
   * Chosen once, at construction, and must match the source that `groups` reads.
   */
  protected readonly load = this.areaId ? this.work.areas : this.work.worktypes;
  protected readonly language = inject(ListTranslations).shownLanguage('workTaskTranslate');
  /**
   * Undefined until the areas have loaded, and when none has this id.
   */
  protected readonly area = computed(() =>
    this.work.areas.value()?.find(({ id }) => sameText(id, this.areaId)),
  );
  protected readonly groups = computed((): TaskGroup[] => {
    // The job's own worktypes stand in when there is no area or the area has none defined. An area
    // with an empty list keeps it, as a default applies to undefined alone.
    const { janitorialTasks, tasks, worktypes = this.work.worktypes.value() ?? [] } = this.area() ?? {};
    const lineOf = (task: Task) => ({ text: this.language.text(task, 'task_desc') });
    // Janitorial tasks take precedence over ordinary ones. An empty janitorial list still counts
    // as present, so `tasks` is then passed over and the worktypes below are used.
    const plain = janitorialTasks?.map((task) => this.janitorialLine(task)) ?? tasks?.map(lineOf);
    if (plain?.length) return [{ tasks: plain }];
    return worktypes.map((type) => ({
      title: this.language.text(type, 'worktype_desc'),
      tasks: type.tasks.map(lineOf),
    }));
  });
  protected readonly loadState = computed(() => tabState([this.load], this.groups()));
  /**
   * The place can be restored only after the lines are laid out, since an empty page has no height
   * to scroll.
   */
  protected readonly keepScroll = keptScroll(() => this.loadState() === 'filled');

  constructor() {
    // A function, because the area's name may arrive after the header has been filled.
    const title = this.areaId ? () => this.area()?.areadesc ?? '' : undefined;
    fillTicketHeader({ title, mayEmail: hasFullTicketAccess });
  }

  private janitorialLine(task: JanitorialTask) {
    const text = this.language.text(task, 'taskdesc');
    // One-time work has no rhythm, so its lines carry no days.
    if (this.work.isOneTime()) return { text };
    const reader = this.language.isTranslated() ? this.state.user.language : undefined;
    const { scheduledDays } = extendedDataOf(this.state.ticket());
    const letters = this.dayLetters.formJanitorialDaysTextForTask(
      task.daysofweek,
      scheduledDays,
      reader ?? 'en',
    );
    // The day letters win; if they come out empty, the frequency's description is shown instead.
    // `reader` stays undefined for untranslated text, while the letters fall back to `en`.
    return { text, days: letters || this.translations.translateFrequency(task.frequencydesc, reader) };
  }
}
