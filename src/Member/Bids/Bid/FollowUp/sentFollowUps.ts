import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { HistoryService } from '@/common/Navigation/historyService';
import { formatDate } from '@/common/Time/dateLibrary';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { onChange } from '@/common/Utils/onChange';
import { sameText } from '@/common/Utils/sameText';
import { Fold } from '@/common/Widgets/fold/fold';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { rowsOf } from '@/domain/Bids/replies';
import { EmailStatusMark } from '@/domain/Email/emailStatus/emailStatusMark';
import { FollowUpEmailHistoryService } from '@/domain/FollowUps/followUpEmailHistoryService';
import { followUpTitleOf } from '@/domain/FollowUps/followUpTitles';
import { SentFollowUpDialog, withAuto } from '@/domain/FollowUps/sentFollowUpDialog';
import { BidShell } from '../bidShell';
import type { BidFollowUps } from './followUpReader';

/** The follow-ups that the bid's customer got, and what became of each. Nothing shows before the first. */
@Component({
  selector: 'sv-sent-follow-ups',
  template: `
    @if (rows().length) {
      <sv-fold heading="Email Verification" [open]="true">
        <ul>
          @for (row of rows(); track row.id) {
            <li>
              <button type="button" class="svRow" (click)="verifyEmailHistory(row.id)">
                <span class="mail">
                  <strong>{{ row.title }}</strong>
                  <span class="svQuiet">{{ row.day }}</span>
                </span>
                <sv-email-status-mark [status]="row.status" />
              </button>
            </li>
          }
        </ul>
      </sv-fold>
    }
  `,
  styles: `
    ul {
      margin: var(--sv-space-3) calc(-1 * var(--sv-space-4)) calc(-1 * var(--sv-space-4));
      padding: 0;
      list-style: none;
    }

    li {
      border-top: 1px solid var(--sv-line);
    }

    .svRow {
      border: 0;
    }

    .mail {
      display: grid;
      flex: 1;
    }
  `,
  imports: [EmailStatusMark, Fold],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SentFollowUps {
  readonly followUps = input.required<BidFollowUps>();

  private readonly bid = inject(BidShell).bid();
  private readonly service = inject(FollowUpEmailHistoryService);
  private readonly timeZones = inject(TimeZoneService);
  private readonly dialog = inject(SentFollowUpDialog);

  private readonly emailHistory = new PageLoad(async () =>
    rowsOf(await this.service.getEmailsByReportId({ reportId: this.bid.id })),
  );
  protected readonly rows = computed(() => {
    const { timezone, dateOrder } = this.followUps();
    return (this.emailHistory.value() ?? []).map((email) => ({
      id: email.id,
      // Here the titles are written "1st Follow Up".
      title: withAuto(followUpTitleOf(email)?.replace('Follow-up', 'Follow Up'), email),
      day: formatDate(this.timeZones.convertIsoDatetoJSDate(email.emailDate, timezone), dateOrder),
      status: email.statusType,
    }));
  });

  constructor() {
    const viewed = this.takeViewedId();
    onChange(this.emailHistory.value, (emails = []) => {
      const email = emails.find(({ id }) => sameText(id, viewed));
      if (email) this.verifyEmailHistory(email.id);
    });
  }

  protected verifyEmailHistory(id: string): void {
    const { timezone: timezonePref, dateOrder } = this.followUps();
    void this.dialog.open(id, this.bid.userAccessId, { datePref: `dddd ${dateOrder}`, timezonePref });
  }

  /** The e-mail that the user has left the tab for, if this is the way back. */
  private takeViewedId(): string | undefined {
    const fromBody = inject(UIRouterGlobals).params['emailHistoryId'] as string | null;
    inject(HistoryService).setCurrentParam('emailHistoryId', null);
    return this.dialog.takeViewedId() ?? fromBody ?? undefined;
  }
}
