/*
 * Asks for the bid's e-mail history every minute and derives everything on show from the latest
 * reply. Opening a row looks it up by id in that reply, and only then are its text, recipients and
 * attachments requested. The constructor also reopens the e-mail that the dialog service names as
 * viewed, if the first reply holds it.
 */
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { AreaContext } from '@/common/Frame/areaContext';
import { formatMoment } from '@/common/Time/dateLibrary';
import { onChange } from '@/common/Utils/onChange';
import { sameText } from '@/common/Utils/sameText';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { BidService } from '@/domain/Bids/bidService';
import { rowsOf } from '@/domain/Bids/replies';
import type { SentEmail } from '@/domain/Email/sentEmail/sentEmail';
import { SentEmailDialog } from '@/domain/Email/sentEmail/sentEmailDialog';
import { SentEmailList } from '@/domain/Email/sentEmail/sentEmailList';
import { BidShell } from '../bidShell';

/**
 * The replies are cast to this without a check, so a field that is missing there is undefined here
 * and raises no error.
 */
interface SentRow {
  id: string;
  emailDateFormatted: string;
  email_address: string;
  status: string;
}

/**
 * In milliseconds.
 */
const pollTime = 60_000;

/** The e-mails that the bid's proposal went out with, and what became of each. Nothing shows before the first. */
@Component({
  selector: 'sv-sent-emails',
  template: `
    <sv-sent-email-list [emails]="rows()" [(open)]="isOpen" (opened)="openHistoryEntry($event)" />
  `,
  imports: [SentEmailList],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SentEmails {
  private readonly shell = inject(BidShell);
  private readonly context = inject(AreaContext);
  private readonly service = inject(BidService);
  private readonly dialog = inject(SentEmailDialog);

  private readonly trade = this.shell.trade;
  /**
   * The bid is read inside the function, so each reload asks for the bid as the shell has it then.
   */
  private readonly emails = new PageLoad(async () => {
    const { id, userAccessId } = this.shell.bid();
    const ofBid = { db: this.trade.bidDB, table: this.trade.emailHistoryTable, userAccessId, report_id: id };
    return rowsOf(await this.service.getEmailsByUserAccessId(ofBid)) as unknown as SentRow[];
  });
  /**
   * The fallback holds while no preference is known; once there is one, `rows` formats its days
   * anew.
   */
  private readonly datePref = computed(() => this.context.datePref() ?? 'MM/DD/YYYY');

  protected readonly isOpen = signal(false);
  /**
   * Before the first reply this is an empty list.
   */
  protected readonly rows = computed(() =>
    (this.emails.value() ?? []).map((email) => ({
      id: email.id,
      title: email.email_address,
      day: this.dayOf(email),
      status: email.status,
    })),
  );

  constructor() {
    const poll = setInterval(() => void this.emails.reload(), pollTime);
    // Without this the requests would go on after the tab is left.
    inject(DestroyRef).onDestroy(() => clearInterval(poll));

    const viewed = this.dialog.takeViewedId(this.trade.navName);
    // Without this flag each reload would bring the dialog up again after the user has closed it.
    // It drops after the first run even if the e-mail wasn't found, so a later reply never opens
    // one.
    let isFirst = true;
    onChange(this.emails.value, (emails = []) => {
      const email = isFirst && viewed ? emails.find(({ id }) => sameText(id, viewed)) : undefined;
      isFirst = false;
      if (!email) return;
      this.isOpen.set(true);
      this.openHistoryEntry(email.id);
    });
  }

  protected openHistoryEntry(id: string): void {
    // A row that a reload has removed in the meantime is not found, and nothing opens.
    const email = this.emails.value()?.find((each) => each.id === id);
    // The reading is handed over as a function, so the dialog service starts it.
    if (email) void this.dialog.open(() => this.read(email));
  }

  private async read({ id, emailDateFormatted }: SentRow): Promise<SentEmail> {
    const { bidDB: db, emailHistoryTable, emailRecTable, emailAttTable, navName } = this.trade;
    // The three requests run side by side, and one failure fails the whole reading.
    const [entry, recipients, attachments] = await Promise.all([
      this.service.getEmailEntry({ db, table: emailHistoryTable, id }),
      this.service.getRecipientsByEmailHistoryId({ db, table: emailRecTable, emailHistoryId: id }),
      this.service.getAttachmentsByEmail_History_Id({ db, table: emailAttTable, emailHistoryId: id }),
    ]);
    // A field missing from the entry becomes null, while an empty text stays as it is.
    const text = (field: string) => (entry[field] as string | null | undefined) ?? null;
    // The date goes in as received, unlike in `rows`; the preferences for showing it travel beside
    // it.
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

  private dayOf({ emailDateFormatted }: SentRow): string {
    return formatMoment(emailDateFormatted, this.datePref(), this.context.timezonePref());
  }
}
