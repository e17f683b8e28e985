import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { Id } from '@/common/Requests/resource';
import { sameText } from '@/common/Utils/sameText';
import type { SentEmail } from '@/domain/Email/sentEmail/sentEmail';
import { SentEmailDialog } from '@/domain/Email/sentEmail/sentEmailDialog';
import { ImageViewService } from '@/domain/Images/imageViewService';
import {
  FollowUpEmailHistoryAttachmentService,
  FollowUpEmailHistoryService,
  FollowUpEmailRecipientService,
} from './followUpEmailHistoryService';
import { followUpTitleOf } from './followUpTitles';

/** Shows a follow-up that was sent, from its bid or from the list of all. */
@Injectable({ providedIn: 'root' })
export class SentFollowUpDialog {
  private readonly emails = inject(FollowUpEmailHistoryService);
  private readonly recipients = inject(FollowUpEmailRecipientService);
  private readonly attachments = inject(FollowUpEmailHistoryAttachmentService);
  private readonly images = inject(ImageViewService);
  private readonly user = inject(SignedInUser);
  private readonly dialog = inject(SentEmailDialog);

  /** `sender` is the access id of the bid's owner, whose photo the e-mail may show. */
  open(id: Id, sender: Id, dates: Pick<SentEmail, 'datePref' | 'timezonePref'>): Promise<void> {
    return this.dialog.open(async () => ({ ...(await this.read(id, sender)), ...dates }));
  }

  /** The e-mail whose attachment the user has looked at, for a screen that shows it again. */
  takeViewedId(): string | undefined {
    return this.dialog.takeViewedId('followUp');
  }

  private async read(id: Id, sender: Id): Promise<Omit<SentEmail, 'datePref' | 'timezonePref'>> {
    const [email, recipients, attachments] = await Promise.all([
      this.emails.getFollowUpEmailHistory({ id }),
      this.recipients.getFollowUpRecipientsByHistoryId({ emailHistoryId: id }),
      this.attachments.getFollowUpAttachmentsByHistoryId({ emailHistoryId: id }),
    ]);
    const { logoNum, photoNum } = email;
    const [logoSrc, photoSrc] = await Promise.all([
      logoNum == null ? null : this.images.getCompanyLogoImageForUser(this.user.userId, logoNum),
      photoNum == null ? null : this.images.getEmployeePhotoImageForUserAccess(sender, photoNum),
    ]);
    const emailInfo = {
      extraLabel: 'Follow-up',
      extraName: withAuto(followUpTitleOf(email), email),
      itemLabel: 'Bid',
      itemName: email.bidName,
      customerLabel: email.buildingLabel,
      customerName: email.buildingName,
      historyDate: email.emailDate,
      emailSubject: email.emailSubject,
      emailMessage: email.emailMessage,
      logoSrc,
      photoSrc,
      isCKEditor: true,
    };
    return { emailInfo, emailHistoryId: id, recipients, attachments, module: 'followUp' };
  }
}

/** Marks a title when the server sent the e-mail by itself. */
export const withAuto = (title = '', { isAuto }: { isAuto: string | number }) =>
  sameText(isAuto, '1') ? `${title} - auto` : title;
