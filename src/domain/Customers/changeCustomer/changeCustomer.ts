/*
 * Lets the user pick the customer or prospect that a record should belong to, or leave to create a
 * new one. One read brings the rows; the kind signal then filters them, so switching between
 * customers and prospects needs no further request. The choice is kept apart from the filter and
 * survives a switch. The dialog closes through its handle, whose result tells a choice, no choice
 * and leaving apart.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { HistoryService } from '@/common/Navigation/historyService';
import { sameText } from '@/common/Utils/sameText';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { kindOf, type CustomerKind } from '../activeCustomer';
import type { CustomerBuildingEntry } from '../customer';
import { customerGroups } from '../customerList';
import { CustomerService } from '../customerService';

export interface ChangeCustomerData {
  /** Offer prospects as well as customers. */
  showProspect: boolean;
  /** Start on the customers, else on the prospects. */
  isCustomer: boolean;
  /** The record to show as chosen already. */
  linkId: string | number | null;
  /** Handed on to the creation screen. */
  fromModule: string;
}

/** The chosen row; null without a choice; nothing when the user has left to create a record. */
export type ChangeCustomerResult = CustomerBuildingEntry | null | undefined;

const groupOrder = [
  'commercial-active',
  'commercial-inactive',
  'residential-active',
  'residential-inactive',
] as const;
const labels = { prospect: 'Prospect', customer: 'Customer' } as const;

/** Open it with `ChangeCustomerDialog`. */
@Component({
  selector: 'sv-change-customer',
  templateUrl: './changeCustomer.html',
  styleUrl: './changeCustomer.scss',
  imports: [FilterSelect, MatButton, MatRadioButton, MatRadioGroup, PageState],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangeCustomerModalController {
  protected readonly handle = inject<DialogHandle<ChangeCustomerResult>>(DialogHandle);
  protected readonly data = inject(DIALOG_DATA) as ChangeCustomerData;
  private readonly customers = inject(CustomerService);
  private readonly history = inject(HistoryService);
  private readonly changes = inject(CheckChangesService);

  protected readonly kinds = ['prospect', 'customer'] as const;
  protected readonly labels = labels;
  /**
   * Reads data while the fields are being set up, so data has to be declared above it.
   */
  protected readonly kind = signal<CustomerKind>(this.data.isCustomer ? 'customer' : 'prospect');
  protected readonly chosen = signal<CustomerBuildingEntry | null | undefined>(null);

  protected readonly rows = new PageLoad(() => this.load());
  /**
   * Worked out again when the rows or the kind change; before the list has arrived there are no
   * groups.
   */
  protected readonly groups = computed(() => customerGroups(this.shown(this.rows.value() ?? []), groupOrder));

  protected createNew(): void {
    const { fromModule } = this.data;
    // Navigation and closing both wait for the guard to call back; until then the dialog stays
    // open with its choice.
    this.changes.guard(() => {
      // The kind on show picks the state: "prospect" leads to member.prospects.create.
      void this.history.go(`member.${this.kind()}s.create`, { fromState: 'bidInfo', fromModule });
      this.handle.close(undefined);
    });
  }

  /** Both kinds come in one read, which is the whole account's list either way. */
  private async load(): Promise<CustomerBuildingEntry[]> {
    const { showProspect, linkId } = this.data;
    // Undefined sets no limit on the kind, while 0 asks for customers alone.
    const values = { buildingId: null, isProspect: showProspect ? undefined : 0 };
    const rows = await this.customers.getCustomerBuildingsByAccessAndFilters(values, 'withCustomers');
    // Searches only the kind on show at this moment, so a linked prospect isn't preselected while
    // customers are shown. Without a match find gives undefined, which counts as no choice just
    // like the initial null. A repeated load sets the choice anew.
    this.chosen.set(this.shown(rows).find((row) => sameText(row.id, linkId)));
    return rows;
  }

  private shown(rows: CustomerBuildingEntry[]): CustomerBuildingEntry[] {
    // Applied to the reply too, so prospects in it stay hidden while customers are on show.
    return rows.filter((row) => kindOf(row) === this.kind());
  }
}
