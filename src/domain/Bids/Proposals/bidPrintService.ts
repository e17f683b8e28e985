import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { parseAnswer } from '@/common/Requests/answer';
import { IS_SECRET } from '@/common/Requests/requestContext';
import { RequestFailure } from '@/common/Requests/requestFailure';
import type { Id } from '@/common/Requests/resource';
import { SitePages } from '@/common/Requests/sitePages';
import type { EmailData, EmailPref, PdfBuilder, PdfData } from '@/domain/Email/composerInputs';
import { siteWord } from '@/domain/Email/siteWord';
import { tradeNamed } from '@/wiring/tradeTable';
import { checkBidData, prepareBidData } from './printOptions';

/** A proposal's e-mail as the web site prepares it. */
export interface BidEmail {
  emailPref: EmailPref;
  emailData: EmailData & { recipient?: string | null };
}

/** What a janitorial proposal prints, and the pages of the web site that prepare a proposal for its e-mail. */
@Injectable({ providedIn: 'root' })
export class BidPrintService implements PdfBuilder {
  private readonly pages = inject(SitePages);
  private readonly user = inject(SignedInUser);

  readonly prepareBidData = prepareBidData;
  readonly checkBidData = checkBidData;

  async getBidData(reportId: Id, emailSource: string | undefined, module: string): Promise<BidEmail> {
    // A link can fill `module`, and the token must go to no other page.
    if (tradeNamed(module)?.navName !== module)
      throw new RequestFailure('refused', 0, 'There is no such trade');
    const reply = await this.post(`/modules/${module}/getEmailPrefs.php`, { reportId, emailSource });
    const email = parseAnswer(reply) as Partial<BidEmail> | undefined;
    if (!email?.emailPref || !email.emailData)
      throw new RequestFailure('notAnAnswer', 200, 'Unexpected reply');
    return email as BidEmail;
  }

  generatePDFForEmail(id: Id, data: PdfData, module?: string, proposalType = 'email'): Promise<string> {
    return this.post('/modules/printFromAngular.php', { ...data, id, module, proposalType });
  }

  /** The name of the server that prints combined proposals. */
  async getNode(): Promise<string> {
    return siteWord(await this.post('/modules/combinedBid/getNode.php', {}));
  }

  private post(path: string, body: object): Promise<string> {
    return this.pages.postJson(path, { ...body, token: this.user.token }, [IS_SECRET]);
  }
}
