/*
 * Gets a key from the site, has the builder that the draft names make the PDF, and uploads the
 * result if it is a file. The key has to come first, since the builder receives it with its data
 * and the upload repeats it. A failure in any step rejects, and the caller has to handle it.
 */
import { inject, Injectable, Injector, type ProviderToken } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { IS_SECRET } from '@/common/Requests/requestContext';
import { SitePages } from '@/common/Requests/sitePages';
import { BidPrintService } from '@/domain/Bids/Proposals/bidPrintService';
import type { PdfBuilder, PdfBuilderName } from '../composerInputs';
import { kindOfMail } from '../mailKinds';
import { siteWord } from '../siteWord';
import { TicketPrintService } from '@/domain/Tickets/ticketPrintService';
import type { MailDraft } from './mailDraft';

/** Checklists and inspections name no builder: the site makes what they attach. */
const pdfBuilders: Record<PdfBuilderName, ProviderToken<PdfBuilder>> = {
  BidPrintService,
  TicketPrintService,
};

/** Puts an e-mail's PDF into a folder of the web site, from which the mail page attaches it. */
@Injectable({ providedIn: 'root' })
export class PdfAttacher {
  private readonly pages = inject(SitePages);
  private readonly user = inject(SignedInUser);
  private readonly injector = inject(Injector);

  /** The folder's key, or null for a mail that needs no PDF made. */
  async attach({ emailData, PDFService }: MailDraft): Promise<string | null> {
    // Either one missing is enough: a combined proposal has no `PDFService`, though its data may
    // still hold the base bid's `pdfData`.
    if (!PDFService || !emailData.pdfData) return null;
    const attachmentKey = await this.newKey();
    // The builder is fetched by its name only now, so a mail without a PDF never asks for one. The
    // key is spread in last and wins over one already in `pdfData`, while the draft's own object
    // stays unchanged.
    const pdf = await this.injector
      .get(pdfBuilders[PDFService])
      .generatePDFForEmail(
        emailData.itemId,
        { ...emailData.pdfData, attachmentKey },
        emailData.type === 'module' ? emailData.module : undefined,
      );
    if (pdf instanceof Blob) await this.upload(pdf, attachmentKey, kindOfMail(emailData));
    return attachmentKey;
  }

  private async newKey(): Promise<string> {
    const { userId, token } = this.user;
    const reply = await this.pages.postJson('/Email/generateAttachmentKey.php', { userId, token }, [
      IS_SECRET,
    ]);
    return siteWord(reply);
  }

  private async upload(pdf: Blob, attachmentKey: string, kind: string): Promise<void> {
    const { userAccessId, token } = this.user.record;
    // This value is sent as a field and also names the file's field: user 7 with the kind "ticket"
    // gives "7_ticket", and the file goes in as "7_ticket[0]".
    const uploadKey = `${userAccessId}_${kind}`;
    const form = new FormData();
    for (const [name, value] of Object.entries({ uploadKey, attachmentKey, token })) form.append(name, value);
    form.append(`${uploadKey}[0]`, pdf);
    await this.pages.postMultipart('/Email/uploadEmailAttachments.php', form);
  }
}
