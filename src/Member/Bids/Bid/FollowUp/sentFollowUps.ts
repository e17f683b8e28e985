/*
 * Lists the follow-up emails of the open bid and opens one in a dialog when it is picked. The
 * emails are loaded by report id, while the time zone and the date order come from the parent's
 * `followUps`, and `rows` joins the two for display. An email that the dialog service remembers as
 * viewed is opened without a click once the list has arrived.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { formatMoment } from '@/common/Time/dateLibrary';
import { onChange } from '@/common/Utils/onChange';
import { sameText } from '@/common/Utils/sameText';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { rowsOf } from '@/domain/Bids/replies';
import { SentEmailList } from '@/domain/Email/sentEmail/sentEmailList';
import { FollowUpEmailHistoryService } from '@/domain/FollowUps/followUpEmailHistoryService';
import { followUpTitleOf } from '@/domain/FollowUps/followUpTitles';
import { SentFollowUpDialog, withAuto } from '@/domain/FollowUps/sentFollowUpDialog';
import { BidShell } from '../bidShell';
import type { BidFollowUps } from './followUpReader';

/** The follow-ups that the bid's customer got, and what became of each. Nothing shows before the first. */
@Component({
  selector: 'sv-sent-follow-ups',
  template: `
    @if (emailHistory.state() === 'failed') {
      <sv-page-state
        state="failed"
        failedText="The emails already sent couldn't be loaded"
        (retry)="emailHistory.reload()"
      />
    }
    <sv-sent-email-list [emails]="rows()" [open]="true" (opened)="verifyEmailHistory($event)" />
  `,
  imports: [PageState, SentEmailList],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SentFollowUps {
  /**
   * Angular throws when a required input is read before it is set, so it is read in `rows` and in
   * the handler, not in the constructor.
   */
  readonly followUps = input.required<BidFollowUps>();

  private readonly bid = inject(BidShell).bid();
  private readonly service = inject(FollowUpEmailHistoryService);
  private readonly dialog = inject(SentFollowUpDialog);

  protected readonly emailHistory = new PageLoad(async () =>
    rowsOf(await this.service.getEmailsByReportId({ reportId: this.bid.id })),
  );
  /**
   * Until the emails are loaded, or if loading fails, the value is undefined and the list is
   * empty.
   */
  protected readonly rows = computed(() => {
    const { timezone, dateOrder } = this.followUps();
    return (this.emailHistory.value() ?? []).map((email) => ({
      id: email.id,
      // Here the titles are written "1st Follow Up".
      title: withAuto(followUpTitleOf(email)?.replace('Follow-up', 'Follow Up'), email),
      day: formatMoment(email.emailDate, dateOrder, timezone),
      status: email.statusType,
    }));
  });

  constructor() {
    // Taken before the emails are there and kept for the callback, which finds nothing as long as
    // the list is undefined or lacks this id.
    const viewed = this.dialog.takeViewedId();
    onChange(this.emailHistory.value, (emails = []) => {
      const email = emails.find(({ id }) => sameText(id, viewed));
      if (email) this.verifyEmailHistory(email.id);
    });
  }

  protected verifyEmailHistory(id: string): void {
    const { timezone: timezonePref, dateOrder } = this.followUps();
    // `dddd` puts the name of the weekday before the date, in the same order of day and month as
    // in the list.
    void this.dialog.open(id, this.bid.userAccessId, { datePref: `dddd ${dateOrder}`, timezonePref });
  }
}
