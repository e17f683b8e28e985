import { HttpClient, HttpContext } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { ModalService } from '@/common/Dialogs/modalService';
import { IS_SECRET, WITHOUT_TOKEN } from '@/common/Requests/requestContext';
import { SitePages } from '@/common/Requests/sitePages';
import { escapeMarkup } from '@/common/Utils/msg';
import { emailVerifier, emailVerifierKey } from '@/wiring/emailVerifier';
import type { RecipientChoice, RecipientPlaces } from './recipientSelect/recipientSelect';
import type { IncludeResult } from './reviewInclude/reviewInclude';

const timeLimit = 10_000;

/** Checks e-mail addresses with an outside service and hands mail to the web site, which sends it. */
@Injectable({ providedIn: 'root' })
export class EmailService {
  private readonly http = inject(HttpClient);
  private readonly pages = inject(SitePages);
  private readonly user = inject(SignedInUser);
  private readonly modals = inject(ModalService);
  private readonly dialogs = inject(DialogOpener);

  /** For a new account: only an address that is known to be good will do. */
  async verifyAccountEmail(address: string): Promise<boolean> {
    return (await this.check(address)) === 'valid';
  }

  /** Throws an error that names the first bad address. One that can't be checked passes. */
  async verifyMultipleEmails(addresses: string[]): Promise<void> {
    for (const address of addresses.map((text) => text.trim())) {
      if ((await this.check(address)) === 'invalid') {
        throw new Error(`${address} is an invalid email address`);
      }
    }
  }

  /** The same for a text of addresses, separated by commas or semicolons. */
  async verifyMultipleEmailsByString(text: string): Promise<void> {
    if (!text) throw new Error('Enter an email address');
    await this.verifyMultipleEmails(text.split(/[,;]/));
  }

  /** For a form's two address lists, each of which may be empty. Says what is wrong; true when nothing is. */
  async checkPrimaryAndAdditionalEmail(primary: string, additional: string): Promise<boolean> {
    try {
      for (const text of [primary, additional]) if (text) await this.verifyMultipleEmailsByString(text);
      return true;
    } catch (error) {
      this.modals.openErrorModal(escapeMarkup((error as Error).message));
      return false;
    }
  }

  /** The job's `type` names the kind of mail. Throws a RequestFailure with the site's words. */
  sendEmail(email: { type: string }): Promise<string> {
    return this.post({ email, batchEmail: false });
  }

  sendEmailBatch(email: { type: string }): Promise<string> {
    return this.post({ email, batchEmail: true });
  }

  /** Asks whether the customer or its further building gets the mail. Null on "Cancel". */
  openRecipientModal({
    customerId,
    customerBuildingId,
  }: RecipientPlaces): DialogHandle<RecipientChoice | null> {
    const load = async () => (await import('./recipientSelect/recipientSelect')).RecipientSelectController;
    const data = { customerId, customerBuildingId };
    return this.dialogs.open(load, { windowClass: 'recipientSelectModal', data });
  }

  /** Asks what the mail includes: one yes/no question, and after "Yes" a second one if given. */
  openIncludeModal(modalStrings: string[]): DialogHandle<IncludeResult> {
    const load = async () => (await import('./reviewInclude/reviewInclude')).ReviewIncludeController;
    return this.dialogs.open(load, { windowClass: 'reviewIncludeModal', data: modalStrings });
  }

  /** Asks for the parts of an inspection: the sum of images 1, notes 2 and signatures 4, or -1 on "Cancel". */
  openIncludeSelectModal(showSignatureCheckbox: boolean): DialogHandle<number> {
    const load = async () =>
      (await import('./reviewIncludeSelect/reviewIncludeSelect')).ReviewIncludeSelectController;
    return this.dialogs.open(load, { windowClass: 'reviewIncludeSelectModal', data: showSignatureCheckbox });
  }

  private post(job: { email: object; batchEmail: boolean }): Promise<string> {
    const envelope = { token: this.user.token, ...job };
    return this.pages.postJson('/Email/emailFromJS.php', envelope, [IS_SECRET]);
  }

  private async check(address: string): Promise<'valid' | 'invalid' | 'unreachable'> {
    // A stranger's host: it gets neither our token nor our cookies.
    const request = this.http.post<{ email?: { status?: string } } | null>(
      emailVerifier,
      { email: address },
      {
        context: new HttpContext().set(WITHOUT_TOKEN, true).set(IS_SECRET, true),
        headers: { Authorization: `ApiKey: ${emailVerifierKey}` },
        timeout: timeLimit,
      },
    );
    try {
      const answer = (await firstValueFrom(request))?.email;
      return answer && answer.status !== 'invalid' ? 'valid' : 'invalid';
    } catch {
      return 'unreachable';
    }
  }
}
