/*
 * Loads what the review tab shows, polls the e-mail history and passes changed options on to be
 * saved. The history sits in a signal of its own beside the page value, so a poll replaces it
 * without loading inspections and preferences again. Saves run through `OptionSaves`, which is
 * provided in root and so outlives this instance, and the next visit's load waits for them.
 */
import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { RecordDraft } from '@/common/Forms/recordDraft';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { ActiveCustomer } from '@/domain/Customers/activeCustomer';
import {
  InspectionEmailHistoryService,
  type ReviewRecipient,
} from '@/domain/Inspections/email/inspectionEmailTables';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import { InspectionUserService } from '@/domain/Inspections/inspectionUserService';
import type { ReviewOptions } from '@/domain/Inspections/review/inspectionReview';
import { DatePrefsReader } from '@/domain/Tasks/datePrefs';
import { OptionSaves } from './optionSaves';
import { optionsOf, prefsOf } from './savedOptions';

const pollTime = 60_000;

/** What the Performance Review tab knows of its customer, for one visit. */
@Injectable()
export class ReviewTab {
  private readonly userId = inject(SignedInUser).userId;
  private readonly inspections = inject(InspectionService);
  private readonly prefs = inject(InspectionUserService);
  private readonly saves = inject(OptionSaves);
  private readonly emails = inject(InspectionEmailHistoryService);
  private readonly dates = inject(DatePrefsReader);

  readonly customer = inject(ActiveCustomer).get('customer');
  readonly page = new PageLoad(() => this.load());
  /** Read anew every minute, since what becomes of an e-mail shows only with time. */
  readonly emailHistory = signal<readonly ReviewRecipient[]>([]);

  /** As last saved, also during this visit. */
  private readonly keptOptions = computed(
    () => new RecordDraft(prefsOf(optionsOf(this.page.value()?.prefs)), { ignoresReply: true }),
  );

  constructor() {
    // The timer would go on polling after the visit if it weren't cleared with the injector that
    // provides this class.
    const poll = setInterval(() => void this.refreshHistory(), pollTime);
    inject(DestroyRef).onDestroy(() => clearInterval(poll));
  }

  /** For the next review. The whole account shares them, so only what was changed is sent. */
  keepOptions(options: ReviewOptions): void {
    // Without a loaded page or a preferences record there is no id to save under, and the choice
    // is dropped.
    const id = this.page.value()?.prefs?.id;
    if (!id) return;
    const kept = this.keptOptions();
    // The draft is picked at the call but changed only when its turn comes. With two quick calls,
    // the second's values therefore can't slip into the first's save, and they are compared after
    // that save has ended.
    this.saves.add(() => {
      kept.change(prefsOf(options));
      return kept.save((changes) => this.prefs.save(id, changes));
    });
  }

  private async load() {
    if (!this.customer) return undefined;
    const { userId } = this;
    const customerId = this.customer.id;
    // Preferences are read only after queued saves have ended, or a quick return could show the
    // options from before. An empty answer leaves `prefs` undefined, for which `optionsOf` has
    // defaults. If one of the four fails, the load fails before the history is set.
    const [inspections, [prefs], emailHistory, dates] = await Promise.all([
      this.inspections.getCompletedStandardInspectionsForReview({ userId, customerId }),
      this.saves.finished().then(() => this.prefs.InspectionUserPrefs({ userId })),
      this.emails.getInspectionEmailHistory({ customerId }),
      this.dates.read(),
    ]);
    // Set before the load ends, so that what is drawn with the loaded page finds the rows at once.
    this.emailHistory.set(emailHistory);
    return { inspections, prefs, dates };
  }

  /** A failed one leaves the list as it was. */
  private async refreshHistory(): Promise<void> {
    if (!this.customer || this.page.state() !== 'filled') return;
    const { id: customerId } = this.customer;
    // An empty array is truthy, so a history without rows does replace the list; only a failure,
    // turned into undefined, doesn't.
    const rows = await this.emails.getInspectionEmailHistory({ customerId }).catch(() => undefined);
    if (rows) this.emailHistory.set(rows);
  }
}
