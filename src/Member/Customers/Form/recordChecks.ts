/*
 * Judges whether a customer, prospect or building may be sent, and answers with a plain true or
 * false. Customers and prospects go through a name check against other records, by the server when
 * online and by the cached rows in the offline app; buildings skip that step. A name that is taken
 * fails the check at once, while a dialog that nobody waits for offers to open the record that has
 * it. Accepting the offer leads away from the screen, so unsaved changes are asked about first.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ErrorService } from '@/common/Dialogs/errorService';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { NetworkService } from '@/common/Utils/networkService';
import { sameText } from '@/common/Utils/sameText';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { ActiveCustomer, kindOf } from '@/domain/Customers/activeCustomer';
import type { Customer } from '@/domain/Customers/customer';
import { CustomerService } from '@/domain/Customers/customerService';
import { EmailService } from '@/domain/Email/emailService';
import { customerScreens, type CustomerScreens } from '../customerScreens';
import type { FormRecord } from './formLayout';

type Namesake = Pick<Customer, 'id' | 'name' | 'isProspect'>;

/** What a record must pass before it is sent. A check that fails has told the user why. */
@Injectable({ providedIn: 'root' })
export class RecordChecks {
  private readonly customers = inject(CustomerService);
  private readonly active = inject(ActiveCustomer);
  private readonly emails = inject(EmailService);
  private readonly errors = inject(ErrorService);
  private readonly modals = inject(ModalService);
  private readonly saving = inject(ScreenSave);
  private readonly history = inject(HistoryService);
  private readonly changes = inject(CheckChangesService);
  private readonly network = inject(NetworkService);
  private readonly user = inject(SignedInUser);

  /** Customers and prospects share one set of names. A new record has no id. */
  async passesAsCustomer(record: FormRecord & { id?: string }, screens: CustomerScreens): Promise<boolean> {
    // Each `&&` stops at the first false, so a blank name costs no request and the user hears one
    // complaint at a time.
    return (
      this.hasName(record, screens.label) &&
      (await this.isNameFree(record, screens)) &&
      this.hasGoodEmails(record)
    );
  }

  /**
   * Names of buildings aren't compared, so two of them may share one.
   */
  async passesAsBuilding(record: FormRecord, nameLabel: string): Promise<boolean> {
    return this.hasName(record, nameLabel) && this.hasGoodEmails(record);
  }

  private hasName({ name }: FormRecord, label: string): boolean {
    // Trimming serves the test alone: "  " is refused, but " Alder" passes and keeps its space.
    return name.trim() !== '' || this.refuse(`Enter a ${label} Name`);
  }

  private async hasGoodEmails({ email, additional_email }: FormRecord): Promise<boolean> {
    // Offline the addresses pass unchecked.
    if (this.network.isOfflineApp()) return true;
    return this.emails.checkPrimaryAndAdditionalEmail(email ?? '', additional_email ?? '');
  }

  private async isNameFree({ id, name }: { id?: string; name: string }, { label }: CustomerScreens) {
    const inUse = `${label} Name Already In Use`;
    try {
      // The `await` inside the `try` matters: a failed read of the cache ends in the `catch`
      // below, too.
      if (this.network.isOfflineApp()) return !(await this.isInCachedList(name, id)) || this.refuse(inUse);
      const userid = this.user.userId;
      // "0" goes out for a record that has no id yet.
      const other = await this.customers.checkCustomerNameWithDetails({ name, id: id ?? '0', userid });
      if (!other?.name) return true;
      const otherLabel = customerScreens[kindOf(other)].label;
      // A customer whose name a prospect has gets "Customer Name Already In Use as a Prospect";
      // between two customers the ending is left off.
      const message = otherLabel === label ? inUse : `${inUse} as a ${otherLabel}`;
      // Not awaited, so the save ends as refused while the dialog is still open.
      void this.offer(other, message, id ? name : other.name);
      return false;
    } catch {
      // A check that couldn't be made counts as failed; the name is not presumed free.
      return this.refuse('The name could not be checked. Please try again.');
    }
  }

  private async isInCachedList(name: string, id?: string): Promise<boolean> {
    const rows = await this.customers.getCustomerBuildingsByAccessAndFilters(
      { buildingId: null },
      'everything',
      { withUnsent: true },
    );
    // The comparison is exact, capitals and spaces included. Say records 7 and 9 are both called
    // "Alder": 7 may keep the name, but if only 9 has it, 7 is refused.
    const bearers = rows.filter((row) => row.buildingName === name);
    // The name that a record has already is no clash, even if another one shares it.
    return bearers.length > 0 && !bearers.some((row) => sameText(row.id, id));
  }

  private async offer(other: Namesake, message: string, linkName: string): Promise<void> {
    if (!(await this.modals.openDuplicateCustomerModal(message, linkName).result)) return;
    if (!(await this.changes.mayLeave())) return;
    const { info } = customerScreens[kindOf(other)];
    // Both steps are handed over as functions, so neither the active customer nor the page has
    // changed when this call begins.
    await this.saving.leaveAfter(
      () => this.active.makeActive(other),
      // It may be the very state on show, which has to start over with the other record.
      () => this.history.goToNoHistory(info, { openBuilding: false }, { reload: info }),
    );
  }

  /**
   * The literal return type lets a check end in `|| this.refuse(...)`, which tells the user and
   * yields the false in one go.
   */
  private refuse(reason: string): false {
    void this.errors.openErrorModal(reason);
    return false;
  }
}
