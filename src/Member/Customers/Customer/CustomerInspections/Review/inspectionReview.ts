/*
 * Lets the user pick an inspection and the sections of its review, then opens the review or starts
 * an e-mail with it. Both ways run through `complete`, which saves the options and asks the
 * remaining questions, and then through `keepPlace`, which stores selection, options and scroll
 * position in the history entry. When the tab is opened again from that entry, those values take
 * precedence over what the page has loaded. `ReviewTab` supplies the loaded data and the e-mail
 * history.
 */
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  linkedSignal,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { PercentagePipe } from '@/common/Filters/percentagePipe';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { readAsWritten } from '@/common/Lists/readAsWritten';
import { HistoryService } from '@/common/Navigation/historyService';
import { formatDate } from '@/common/Time/dateLibrary';
import { escapeMarkup } from '@/common/Utils/msg';
import { runOnce } from '@/common/Utils/runOnce';
import { sameText } from '@/common/Utils/sameText';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { MultiColumnSelect } from '@/common/Widgets/select/multiColumnSelect';
import type { ReviewOptions } from '@/domain/Inspections/review/inspectionReview';
import { ReviewEmail } from '@/domain/Inspections/review/reviewEmail';
import { IncludeQuestions } from './includeQuestions';
import { ReviewHistory } from './reviewHistory';
import { ReviewTab } from './reviewTab';
import { historyRange, optionsOf } from './savedOptions';

/**
 * `as const` keeps the option names as literal types, and `Section` is derived from them. A row
 * added here is thereby accepted by `toggleCheckbox`, provided that `ReviewOptions` has an option
 * of that name.
 */
const sections = [
  { option: 'performanceToGoal', label: 'Performance to Goal by Area' },
  { option: 'bestAreas', label: 'Best and Targeted Areas' },
  { option: 'bestItems', label: 'Best and Targeted Items' },
  { option: 'scoreHistory', label: 'Score History:' },
] as const;
type Section = (typeof sections)[number]['option'];

/** What the user had picked when they left the tab. */
interface Choice {
  selectedId?: string;
  options: ReviewOptions;
}

/** The performance reviews of one customer: choose, look at and e-mail one, and see what became of the earlier ones. */
@Component({
  selector: 'sv-inspection-review',
  templateUrl: './inspectionReview.html',
  styleUrl: './inspectionReview.scss',
  imports: [
    FilterSelect,
    MatButton,
    MatCheckbox,
    MultiColumnSelect,
    PageState,
    PercentagePipe,
    ReviewHistory,
  ],
  providers: [ReviewTab],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InspectionReviewController {
  private readonly tab = inject(ReviewTab);
  private readonly questions = inject(IncludeQuestions);
  private readonly email = inject(ReviewEmail);
  private readonly online = inject(OnlineGuard);
  private readonly history = inject(HistoryService);
  private readonly companyName = inject(SignedInUser).record.companyname;
  private readonly scroller = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly page = this.tab.page;
  /**
   * While the page has no value, `undefined === 0` is false, so loading and failure show the
   * page's own state. A customer without inspections but with earlier e-mails isn't empty either,
   * or the history would be hidden.
   */
  protected readonly state = computed(() => {
    const isEmpty = this.page.value()?.inspections.length === 0 && !this.tab.emailHistory().length;
    return isEmpty ? 'empty' : this.page.state();
  });

  /**
   * Copied as the tab opens, so that what is read later, such as the scroll position after
   * rendering, is still what it was opened with.
   */
  private readonly params = { ...inject(UIRouterGlobals).params };
  private readonly choice = this.params['choice'] as Choice | null;
  /**
   * Follows the loaded page, yet can be set by the user's pick until the page's value changes. The
   * selection kept on leaving goes before the route's inspection: with 7 kept and 4 in the route,
   * 7 is selected. An id that isn't in the list selects nothing.
   */
  protected readonly selectedItem = linkedSignal(() => {
    const wanted = this.choice?.selectedId ?? (this.params['inspectionId'] as string | null);
    return this.page.value()?.inspections.find(({ id }) => sameText(id, wanted));
  });
  /**
   * The `!` holds because a selected item comes from the page's value, so where there is a date
   * there is a page as well.
   */
  protected readonly completedDay = computed(() => {
    const date = readAsWritten(this.selectedItem()?.statusDate);
    return date && formatDate(date, this.page.value()!.dates.datePref);
  });

  /** On the way back, their save may still be under way. */
  protected readonly checkboxModel = linkedSignal(
    () => this.choice?.options ?? optionsOf(this.page.value()?.prefs),
  );
  protected readonly sections = sections;
  protected readonly historyRange = historyRange;

  protected readonly viewReview = runOnce(async () => {
    const review = await this.complete();
    if (!review) return;
    // Comes after the questions, so a cancelled review stores nothing, and before the navigation,
    // because it writes to the current history entry.
    this.keepPlace();
    const useStandard = Number(this.page.value()?.prefs?.useStandardEmail ?? 0);
    const { id } = review.inspection;
    await this.history.go('member.review.inspection', {
      id,
      fromView: 1,
      useStandard,
      ...review.reviewOptions,
    });
  });

  protected readonly emailReview = runOnce(async () => {
    const review = await this.complete();
    if (!review) return;
    // The place is stored before the e-mail is started, since that may leave this tab.
    this.keepPlace();
    await this.email.start(review.inspection, {
      reviewOptions: review.reviewOptions,
      companyName: this.companyName,
      useStandardEmail: this.page.value()?.prefs?.useStandardEmail,
    });
  });

  constructor() {
    const { customer } = this.tab;
    // The constructor runs on after this, which is why the header below allows for a missing
    // customer.
    if (!customer) void this.history.goBack();
    // A tab opened for a particular inspection names no state to go back to. Otherwise the back
    // button is given the selection of customers.
    const goBackState = this.params['inspectionId'] ? undefined : 'member.customers.select';
    inject(MemberFrame).fill({
      navigationDisplay: { displayBack: true, goBackState },
      headerContent: { template: escapeMarkup(customer?.name) },
    });

    // Scrolling has to wait until the content is rendered, as an element can't scroll further than
    // its content reaches. The effect then ends itself, or a later change of state could move the
    // user back to the old position.
    const restore = afterRenderEffect(() => {
      if (this.state() !== 'filled') return;
      this.scroller.scrollTop = Number(this.params['historyScrollPos'] ?? 0);
      // Cleared once used, so the same entry doesn't bring back a position that is out of date.
      this.history.setCurrentParam('historyScrollPos', null);
      restore.destroy();
    });
  }

  protected toggleCheckbox(option: Section): void {
    // Turns 1 into 0, and 0 or a missing value into 1. It builds a new object because a signal
    // given the same one would not report a change.
    this.checkboxModel.update((options) => ({ ...options, [option]: options[option] ? 0 : 1 }));
  }

  protected setHistoryCount(historyCount: number): void {
    this.checkboxModel.update((options) => ({ ...options, historyCount }));
  }

  /** For the way back to this tab. */
  protected keepPlace(): void {
    // Position and choice go into the history entry and not into a field, because the component is
    // gone by the time the user returns.
    this.history.setCurrentParam('historyScrollPos', this.scroller.scrollTop);
    const choice: Choice = { selectedId: this.selectedItem()?.id, options: this.checkboxModel() };
    this.history.setCurrentParam('choice', choice);
  }

  /** Keeps the options for the next review and asks for the rest. Nothing on "Cancel". */
  private async complete() {
    const inspection = this.selectedItem();
    if (!inspection || !this.online.onlineOrNotice()) return undefined;
    // Read once before the questions, so that the options saved and those in the returned review
    // are the same even if a checkbox changes meanwhile.
    const options = this.checkboxModel();
    // Not waited for, so the questions appear at once. The options are therefore kept even when
    // the user cancels afterwards.
    this.tab.keepOptions(options);
    const included = await this.questions.ask(inspection.id);
    // The answers are spread last and so win over options of the same name. On "Cancel" `included`
    // is undefined and is returned as it is, which stops both callers.
    return included && { inspection, reviewOptions: { ...options, ...included } };
  }
}
