import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { HistoryService } from '@/common/Navigation/historyService';
import { NavigateService } from '@/common/Navigation/navigateService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { NetworkService } from '@/common/Utils/networkService';
import { CustomerService } from '@/domain/Customers/customerService';
import { EmailService } from '@/domain/Email/emailService';
import { recipientConst } from '@/wiring/storageKeys';

/** Whom a bid is for. */
export interface BidPlaces {
  customerId: string;
  /** One of the customer's further buildings. */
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

/** The ways out of a proposal's screen that need a connection. Save first: without a signal the save waits. */
@Injectable({ providedIn: 'root' })
export class ProposalExit {
  private readonly navigate = inject(NavigateService);
  private readonly network = inject(NetworkService);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);
  private readonly storage = inject(LocalStorageService);
  private readonly emails = inject(EmailService);
  private readonly customers = inject(CustomerService);

  /**
   * Opens a page of the web site. `leaveMarks` announces and stores what that page or the way back needs; without a
   * connection it doesn't run, and the user is told.
   */
  async toSitePage(path: string, leaveMarks: () => unknown = () => undefined): Promise<void> {
    if (!(await this.isOnline())) return;
    await leaveMarks();
    this.navigate.goToSitePage(path);
  }

  /** Asks who gets the mail, if there is a choice, and opens the composer. Rejects when the customer can't be read. */
  async toComposer(places: BidPlaces, mail: ProposalMail, leaveMarks: () => void = () => undefined) {
    if (!(await this.isOnline())) return;
    const recipient = await this.findRecipient(places);
    if (!recipient) return;
    this.storage.set(recipientConst, recipient);
    leaveMarks();
    await this.history.go('member.email', mail);
  }

  private async findRecipient({ customerId, customerBuildingId }: BidPlaces) {
    if (!customerBuildingId) {
      const { email } = await this.customers.get(customerId);
      return { email: email ?? '', source: 'cust' as const };
    }
    const choice = await this.emails.openRecipientModal({ customerId, customerBuildingId }).result;
    if (!choice) return undefined;
    const { email, isBuilding } = choice.recipient;
    return { email: email ?? '', source: isBuilding ? ('building' as const) : ('cust' as const) };
  }

  private async isOnline(): Promise<boolean> {
    if (!this.network.isOfflineApp()) return true;
    await this.modals.openOfflineNotice().result;
    return false;
  }
}
