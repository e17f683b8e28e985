/*
 * Lists the customer's reviews and opens either the e-mail or the review itself from a line. The
 * rows come from the `emailHistory` signal of `ReviewTab`, so each new set of rows there is
 * grouped and formatted anew without a request from here. Both ways of opening emit `leaving`
 * before they go on, so the parent hears of it first. The dialog is also opened on creation when
 * the user returns from something viewed in it.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  output,
  type OnInit,
} from '@angular/core';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { HistoryService } from '@/common/Navigation/historyService';
import { formatMoment } from '@/common/Time/dateLibrary';
import { sameText } from '@/common/Utils/sameText';
import { EmailStatusMark } from '@/domain/Email/emailStatus/emailStatusMark';
import { SentEmailDialog } from '@/domain/Email/sentEmail/sentEmailDialog';
import { InspectionEmailAttachmentService } from '@/domain/Inspections/email/inspectionEmailTables';
import type { DatePrefs } from '@/domain/Tasks/datePrefs';
import { optionsAsSent, reviewEntries, type ReviewEntry } from './reviewEntries';
import { ReviewTab } from './reviewTab';

/**
 * Goes both into the dialog's data and into `takeViewedId`, so the two uses have to keep the same
 * value.
 */
const module = 'inspections';

/** The customer's reviews that were sent or viewed. */
@Component({
  selector: 'sv-review-history',
  template: `
    @if (lines().length) {
      <h2 class="svSectionTitle">Sent and Viewed</h2>
      <ul class="svRows">
        @for (line of lines(); track line.entry.first.id) {
          @let review = line.entry.first;
          <li>
            <button type="button" (click)="openReviewViewFromHistory(line.entry)">
              <strong>{{ review.inspectionNumber }}</strong>
              <span class="svQuiet">{{ line.day }}</span>
            </button>
            @if (review.historyType === 'emailed') {
              <button type="button" class="type" (click)="openHistoryEntry(line.entry)">
                <span>{{ review.historyType }}</span>
                @if (line.entry.status; as status) {
                  <sv-email-status-mark class="svQuiet" [status]="status" />
                }
              </button>
            } @else {
              <div class="type">
                {{ review.historyType }} by <span class="svQuiet">{{ review.creator }}</span>
              </div>
            }
          </li>
        }
      </ul>
    }
  `,
  styleUrl: './reviewHistory.scss',
  imports: [EmailStatusMark],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReviewHistory implements OnInit {
  readonly dates = input.required<DatePrefs>();
  /** The user may leave the tab now, and come back to it. */
  readonly leaving = output();

  private readonly tab = inject(ReviewTab);
  private readonly dialog = inject(SentEmailDialog);
  private readonly attachments = inject(InspectionEmailAttachmentService);
  private readonly history = inject(HistoryService);
  private readonly online = inject(OnlineGuard);

  protected readonly lines = computed(() => {
    const { datePref, timezonePref } = this.dates();
    return reviewEntries(this.tab.emailHistory()).map((entry) => ({
      entry,
      day: formatMoment(entry.first.historyDate, datePref, timezonePref),
    }));
  });

  /** Back from an e-mail's text or attachment, its dialog shows again. */
  ngOnInit(): void {
    // This can't move to the constructor: `lines` reads the required input `dates`, which throws
    // until Angular has set it. It also runs just once, so an entry that only a later poll brings
    // doesn't reopen the dialog.
    const viewed = this.dialog.takeViewedId(module);
    const line = this.lines().find(({ entry }) => sameText(entry.first.id, viewed));
    if (line) this.openHistoryEntry(line.entry);
  }

  protected openHistoryEntry({ first, recipients }: ReviewEntry): void {
    this.leaving.emit();
    const { id: emailHistoryId } = first;
    // The dialog gets a function rather than finished data, so the wait for the attachments
    // happens inside it. The recipients are copied because the entry's array is held by the
    // computed `lines` and is read-only there.
    void this.dialog.open(async () => ({
      emailInfo: first,
      emailHistoryId,
      recipients: [...recipients],
      attachments: await this.attachments.getAttachmentsByEmailHistoryId({ emailHistoryId }),
      module,
      ...this.dates(),
    }));
  }

  protected openReviewViewFromHistory({ first }: ReviewEntry): void {
    // Being offline ends the call before `leaving` is emitted, so the parent isn't told of a
    // departure that doesn't happen.
    if (!this.online.onlineOrNotice()) return;
    this.leaving.emit();
    const { inspectionId: id, emailId } = first;
    // The review opens with the options it had then, not with those chosen now. A row with
    // scoreHistory '1' and a null linkToInspection gives scoreHistory 1 and linkToInsp 0.
    void this.history.go('member.review.inspection', {
      id,
      emailId: Number(emailId),
      fromHistory: 1,
      ...optionsAsSent(first),
    });
  }
}
