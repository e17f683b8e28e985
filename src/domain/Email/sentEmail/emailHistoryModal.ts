/*
 * Shows one sent e-mail: its facts, its recipients with their delivery status, its attachments and
 * a way to its text. The rows are worked out once, while the fields are initialised from the
 * dialog data, so the order of the fields matters. Leaving depends on the device: a desktop keeps
 * this dialog open, while a phone goes to another page and closes it. The closing result tells
 * `SentEmailDialog` whether to keep the way back.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA, DialogOpener } from '@/common/Dialogs/dialogOpener';
import { DialogTitle } from '@/common/Dialogs/dialogTitle/dialogTitle';
import { HistoryService } from '@/common/Navigation/historyService';
import { formatMoment } from '@/common/Time/dateLibrary';
import { BrowserService } from '@/common/Utils/browserService';
import { runOnce } from '@/common/Utils/runOnce';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { DetectOverflow } from '@/common/Widgets/detectOverflow/detectOverflow';
import { Icon } from '@/common/Widgets/icon/icon';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { EmailStatusHelp } from '../emailStatus/emailStatusHelp';
import { EmailStatusMark } from '../emailStatus/emailStatusMark';
import { FileIcon } from '../fileIcon';
import { AttachmentOpener } from './attachmentOpener';
import { toRecipient, type SentEmail, type SentEmailResult } from './sentEmail';

/** A longer address gets a tooltip on a desktop. */
const longAddress = 35;
const loadBodyDialog = async () => (await import('../emailBody/emailBodyModal')).EmailBodyModalController;

/** Open it with `SentEmailDialog`. */
@Component({
  selector: 'sv-email-history-modal',
  templateUrl: './emailHistoryModal.html',
  styleUrl: './emailHistoryModal.scss',
  imports: [
    DetectOverflow,
    DialogTitle,
    EmailStatusHelp,
    EmailStatusMark,
    FileIcon,
    Icon,
    LoadingCircle,
    MatButton,
  ],
  host: { '[class.desktop]': '!isMobile' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailHistoryModalController {
  protected readonly handle = inject<DialogHandle<SentEmailResult>>(DialogHandle);
  protected readonly email = inject(DIALOG_DATA) as SentEmail;
  /**
   * Needed before `recipients`, which decides on tooltips with it.
   */
  protected readonly isMobile = inject(BrowserService).isMobile();
  private readonly attachments = inject(AttachmentOpener);
  private readonly history = inject(HistoryService);
  private readonly dialogs = inject(DialogOpener);
  private readonly changes = inject(CheckChangesService);

  protected readonly info = this.email.emailInfo;

  /**
   * The extra and item lines drop out without a label or a name. The customer and the date stay in
   * any case, even when the name is null.
   */
  protected readonly facts = [
    ...[
      { label: this.info.extraLabel, text: this.info.extraName },
      { label: this.info.itemLabel, text: this.info.itemName },
    ].filter(({ label, text }) => label && text),
    { label: this.info.customerLabel || 'Customer', text: this.info.customerName },
    { label: 'Sent', text: this.shown(this.info.historyDate, ' hh:mm A') },
  ];

  /**
   * `toRecipient` comes first, so that the rest needn't know which spelling a row has. An address
   * of 35 characters gets no tooltip, one of 36 does. "Sent" shows a fixed text instead of its
   * date.
   */
  protected readonly recipients = this.email.recipients.map(toRecipient).map((row) => ({
    label: row.sendType || 'To',
    address: row.emailAddress,
    tooltip: !this.isMobile && (row.emailAddress ?? '').length > longAddress ? row.emailAddress : null,
    status: row.statusType,
    detail: row.statusType === 'Sent' ? 'waiting delivery results' : this.shown(row.statusDate, ', hh:mm A'),
  }));

  protected readonly openAttachment = runOnce(async (name: string) => {
    if (!this.isMobile) return this.attachments.download(this.email, name);
    const outcome = await this.attachments.view(this.email, name);
    // "opened" keeps the stored way back by closing with "attachment"; "offline" closes with null,
    // which clears it. After "stayed" the dialog remains.
    if (outcome !== 'stayed') this.handle.close(outcome === 'opened' ? 'attachment' : null);
  });

  protected async openBody(): Promise<void> {
    const { emailMessage: message, logoSrc, photoSrc, isCKEditor } = this.info;
    const rest = { logoSrc, photoSrc, isCKEditor };
    if (this.isMobile) {
      // It is a screen of its own.
      if (!(await this.changes.mayLeave())) return;
      // Closed after the question about unsaved changes, so that a user who goes back still has
      // the dialog.
      this.handle.close(null);
      // Set before leaving, while this screen is still the current one: `takeViewedId` reads this
      // parameter on the way back to reopen the e-mail.
      this.history.setCurrentParam('emailHistoryId', this.email.emailHistoryId);
      void this.history.go('member.viewEmail', { emailBody: message, ...rest });
    } else {
      // Opens on top of this dialog, which stays. The text is called `message` here, but
      // `emailBody` on the phone's screen.
      this.dialogs.open(loadBodyDialog, { windowClass: 'emailBodyModal', data: { message, ...rest } });
    }
  }

  /**
   * With "DD/MM/YYYY" and " hh:mm A", 01:05 UTC on 11 March 2024 reads "10/03/2024 09:05 PM" in
   * New York. Field initialisers call this, so `email` must be set before them.
   */
  private shown(moment: string | null | undefined, timePattern: string): string {
    if (!moment) return '';
    const { datePref, timezonePref } = this.email;
    return formatMoment(moment, datePref + timePattern, timezonePref);
  }
}
