import { inject, Injectable } from '@angular/core';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { HistoryService } from '@/common/Navigation/historyService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { CustomerService } from '@/domain/Customers/customerService';
import { EmailService } from '@/domain/Email/emailService';
import { SendFirst } from '@/domain/Sync/sendFirst';
import { recipientConst } from '@/wiring/storageKeys';

/** Whom a bid is for. */
export interface BidPlaces {
  customerId: string;
  /** One of the customer's further buildings. Empty or "0" is the customer's own address. */
  customerBuildingId?: string | null;
}

/** The parameters of `member.email` for a proposal, which it then asks the web site for. */
export interface ProposalMail {
  type: 'module' | 'combinedBid';
  /** The trade's navigation name. */
  module: string;
  bidId: string;
  cbId?: string;
}

/** The ways out of a proposal's screen that save its choices first and then need a connection. */
@Injectable({ providedIn: 'root' })
export class ProposalExit {
  private readonly online = inject(OnlineGuard);
  private readonly history = inject(HistoryService);
  private readonly storage = inject(LocalStorageService);
  private readonly emails = inject(EmailService);
  private readonly customers = inject(CustomerService);
  private readonly sending = inject(SendFirst);

  /** The server writes the proposal, so what waits on this phone goes first. Gives whether to go on. */
  readonly sendChanges = () =>
    this.sending.runQueue(
      'Some changes could not be sent. They are still on this phone.<br><br>Go on without them?',
    );

  /** For the save before an e-mail, and before anything else. */
  readonly mayEmail = () => this.online.onlineOrNotice('Your choices are saved, but the e-mail was not sent');
  readonly mayLeave = () => this.online.onlineOrNotice('Your choices are saved');

  /** Asks who gets the mail, if there is a choice, and opens the composer. Rejects when the customer can't be read. */
  async toComposer(places: BidPlaces, mail: ProposalMail): Promise<void> {
    const recipient = await this.findRecipient(places);
    if (!recipient) return;
    this.storage.set(recipientConst, recipient);
    await this.history.go('member.email', mail);
  }

  private async findRecipient({ customerId, customerBuildingId }: BidPlaces) {
    if (!customerBuildingId || !Number(customerBuildingId)) {
      const customer = await this.customers.find(customerId);
      return { email: customer?.email ?? '', source: 'cust' as const };
    }
    const choice = await this.emails.openRecipientModal({ customerId, customerBuildingId }).result;
    if (!choice) return undefined;
    const { email, isBuilding } = choice.recipient;
    return { email: email ?? '', source: isBuilding ? ('building' as const) : ('cust' as const) };
  }
}
