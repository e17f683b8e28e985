import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { BuildingAccessService } from '@/common/Account/buildingAccessService';
import { ModalService } from '@/common/Dialogs/modalService';
import { endTyping } from '@/common/Forms/endTyping';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { HistoryService } from '@/common/Navigation/historyService';
import { runOnce } from '@/common/Utils/runOnce';
import { sameText } from '@/common/Utils/sameText';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { ActiveCustomer } from '@/domain/Customers/activeCustomer';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import { CustomerService } from '@/domain/Customers/customerService';
import { screensOf } from '../customerScreens';
import { customerLayout } from '../Form/formLayout';
import { PlaceDraft } from '../Form/placeDraft';
import { RecordChecks } from '../Form/recordChecks';
import { RecordLinks } from '../Form/recordLinks';
import { SaveEnding } from '../Form/saveEnding';
import { RecordPhoto } from '../Photo/recordPhoto';
import { ShownCustomer } from './shownCustomer';

export type CustomerDraft = PlaceDraft<CustomerBuildingEntry>;

/** Loads and saves the active customer or prospect. For the `providers` of its screen. */
@Injectable()
export class CustomerEditor {
  private readonly customers = inject(CustomerService);
  private readonly access = inject(BuildingAccessService);
  private readonly active = inject(ActiveCustomer);
  private readonly shown = inject(ShownCustomer);
  private readonly checks = inject(RecordChecks);
  private readonly ending = inject(SaveEnding);
  private readonly links = inject(RecordLinks);
  private readonly photo = inject(RecordPhoto);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);
  private readonly screen = inject(DestroyRef);

  readonly screens = screensOf(inject(CurrentScreen).name());
  readonly page = new PageLoad(() => this.load());
  readonly draft = computed(() => this.page.value()?.draft);
  readonly buildings = computed(() => {
    const { rows = [], draft } = this.page.value() ?? {};
    return rows.map((row) => (row.buildingId || !draft ? row : draft.stored()));
  });

  /** Known before the record is. */
  private readonly nameInHand = signal('');
  readonly name = computed(() => this.draft()?.stored().name ?? this.nameInHand());
  readonly busy = computed(() => this.links.check.busy() || this.store.busy() || this.checks.leaving());

  async save(): Promise<void> {
    const draft = this.draft();
    if (!draft) return;
    endTyping();
    if (await this.links.maySave(draft)) await this.store(draft);
  }

  /** Null when the list has no such record. */
  private async load(): Promise<{ rows: CustomerBuildingEntry[]; draft: CustomerDraft } | null> {
    const { kind, label } = this.screens;
    const inHand = await this.active.find(kind);
    if (!inHand) {
      console.error('Error: Customer not found');
      if (!this.screen.destroyed) await this.history.goBack();
      return null;
    }
    this.nameInHand.set(inHand.name);
    const rows = await this.shown.rowsOf(inHand.id, kind);
    const own = rows.find((row) => !row.buildingId);
    if (!own) return null;

    const place = { type: 'Customers', id: own.id } as const;
    void this.links.check(place);
    void this.photo.load(place, Number(own.hasPhoto) === 1);
    return { rows, draft: new PlaceDraft(customerLayout(label), { ...own, name: own.buildingName }) };
  }

  private readonly store = runOnce(async (draft: CustomerDraft) => {
    if (!(await this.checks.passesAsCustomer(draft.values(), this.screens))) return;
    const fields = draft.toStore();
    const record = { ...fields, buildingName: fields.name };
    const result = await this.customers.save(record.id, record);
    if (!(await this.ending.isSafe(result, record))) return;

    draft.markSaved(record);
    if (result.outcome === 'saved' && sameText(record.isActive, '0')) {
      void this.access.removeCustomerBuildings({ customerId: record.id });
    }
    if (this.screen.destroyed) return;
    await this.active.remember(result.outcome === 'saved' ? result.data : record);
    this.modals.openSaveModal(result.outcome === 'saved' ? 'saved' : 'queued');
  });
}
