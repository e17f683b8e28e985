/*
 * Presents the fields of a draft that the parent component owns. The class keeps no copy: the
 * draft comes in as an input and edits go out as partial fields, so the parent must merge them and
 * pass the new draft back in.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { SignedInUser } from '@/common/Account/signedInUser';
import { EmailChips } from '@/common/Widgets/emailChips/emailChips';
import { Field } from '@/common/Widgets/field/field';
import { GrowTextArea } from '@/common/Widgets/growTextArea/growTextArea';
import { FileIcon } from '../fileIcon';
import { siteroot } from '@/wiring/settings';
import type { MailDraft, MailText } from './mailDraft';

/** The fields of an e-mail. */
@Component({
  selector: 'sv-mail-form',
  templateUrl: './mailForm.html',
  styleUrl: './mailForm.scss',
  imports: [EmailChips, Field, FileIcon, FormsModule, GrowTextArea],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MailForm {
  readonly draft = input.required<MailDraft>();
  /**
   * By its type an edit can't carry `emailData` or `PDFService`, which the parent's merge
   * therefore leaves alone.
   */
  readonly edited = output<Partial<MailText>>();

  /** The site chooses the sender's address, so only the name is known here. */
  protected readonly from = inject(SignedInUser).find()?.companyname;
  protected readonly pdfIcon = `${siteroot}/modules/janitorial/images/proposalReports/pdficon_small.gif`;
}
