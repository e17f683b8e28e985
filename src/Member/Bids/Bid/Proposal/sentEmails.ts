import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { AreaContext } from '@/common/Frame/areaContext';
import { HistoryService } from '@/common/Navigation/historyService';
import { formatDate } from '@/common/Time/dateLibrary';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { onChange } from '@/common/Utils/onChange';
import { sameText } from '@/common/Utils/sameText';
import { FoldingSection } from '@/common/Widgets/foldingSection/foldingSection';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { BidService } from '@/domain/Bids/bidService';
import { rowsOf } from '@/domain/Bids/replies';
import { EmailStatusMark } from '@/domain/Email/emailStatus/emailStatusMark';
import type { SentEmail } from '@/domain/Email/sentEmail/sentEmail';
import { SentEmailDialog } from '@/domain/Email/sentEmail/sentEmailDialog';
import { BidShell } from '../bidShell';

interface SentRow {
  id: string;
  emailDateFormatted: string;
  email_address: string;
  status: string;
}

const pollTime = 60_000;

/** The e-mails that the bid's proposal went out with, and what became of each. Nothing shows before the first. */
@Component({
  selector: 'sv-sent-emails',
  templateUrl: './sentEmails.html',
  styleUrl: './sentEmails.scss',
  imports: [EmailStatusMark, FoldingSection],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SentEmails {
  private readonly shell = inject(BidShell);
  private readonly context = inject(AreaContext);
  private readonly service = inject(BidService);
  private readonly timeZones = inject(TimeZoneService);
  private readonly dialog = inject(SentEmailDialog);

  private readonly trade = this.shell.trade;
  private readonly emails = new PageLoad(async () => {
    const { id, userAccessId } = this.shell.bid();
    const ofBid = { db: this.trade.bidDB, table: this.trade.emailHistoryTable, userAccessId, report_id: id };
    return rowsOf(await this.service.getEmailsByUserAccessId(ofBid)) as unknown as SentRow[];
  });
  private readonly datePref = computed(() => this.context.datePref() ?? 'MM/DD/YYYY');

  protected readonly isOpen = signal(false);
  protected readonly rows = computed(() =>
    (this.emails.value() ?? []).map((email) => ({ email, day: this.dayOf(email) })),
  );

  constructor() {
    const poll = setInterval(() => void this.emails.reload(), pollTime);
    inject(DestroyRef).onDestroy(() => clearInterval(poll));

    const viewed = this.takeViewedId();
    let isFirst = true;
    onChange(this.emails.value, (emails = []) => {
      const email = isFirst && viewed ? emails.find(({ id }) => sameText(id, viewed)) : undefined;
      isFirst = false;
      if (!email) return;
      this.isOpen.set(true);
      this.openHistoryEntry(email);
    });
  }

  protected openHistoryEntry(email: SentRow): void {
    void this.dialog.open(() => this.read(email));
  }

  private async read({ id, emailDateFormatted }: SentRow): Promise<SentEmail> {
    const { bidDB: db, emailHistoryTable, emailRecTable, emailAttTable, navName } = this.trade;
    const [entry, recipients, attachments] = await Promise.all([
      this.service.getEmailEntry({ db, table: emailHistoryTable, id }),
      this.service.getRecipientsByEmailHistoryId({ db, table: emailRecTable, emailHistoryId: id }),
      this.service.getAttachmentsByEmail_History_Id({ db, table: emailAttTable, emailHistoryId: id }),
    ]);
    const text = (field: string) => (entry[field] as string | null | undefined) ?? null;
    return {
      emailInfo: {
        itemLabel: 'Bid',
        itemName: text('reportname'),
        customerLabel: 'Building',
        customerName: text('buildingname'),
        historyDate: emailDateFormatted,
        emailSubject: text('email_subject'),
        emailMessage: text('email_message'),
      },
      emailHistoryId: id,
      recipients: rowsOf(recipients),
      attachments: rowsOf(attachments),
      datePref: this.datePref(),
      timezonePref: this.context.timezonePref(),
      module: navName,
    };
  }

  /** The e-mail that the user has left the tab for, if this is the way back. */
  private takeViewedId(): string | undefined {
    const fromBody = inject(UIRouterGlobals).params['emailHistoryId'] as string | null;
    inject(HistoryService).setCurrentParam('emailHistoryId', null);
    return this.dialog.takeViewedId(this.trade.navName) ?? fromBody ?? undefined;
  }

  private dayOf({ emailDateFormatted }: SentRow): string {
    const zone = this.context.timezonePref();
    return formatDate(this.timeZones.convertIsoDatetoJSDate(emailDateFormatted, zone), this.datePref());
  }
}
