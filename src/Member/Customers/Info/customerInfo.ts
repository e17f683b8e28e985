import { ChangeDetectionStrategy, Component, computed, DestroyRef, effect, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { StateService, UIRouterGlobals } from '@uirouter/angular';
import { BuildingAccessService } from '@/common/Account/buildingAccessService';
import { ActiveCustomer } from '@/common/Customers/activeCustomer';
import type { CustomerBuildingEntry } from '@/common/Customers/customer';
import { isLimitedToBuildings } from '@/common/Customers/customerList';
import { CustomerService } from '@/common/Customers/customerService';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { escapeMarkup } from '@/common/Utils/msg';
import { runOnce } from '@/common/Utils/runOnce';
import { sameText } from '@/common/Utils/sameText';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { userConst } from '@/wiring/storageKeys';
import { screensOf } from '../customerScreens';
import { DeleteCustomer } from '../DeleteCustomer/deleteCustomer';
import { customerLayout } from '../Form/formLayout';
import { RecordChecks } from '../Form/recordChecks';
import { endTyping, RecordDraft } from '../Form/recordDraft';
import { RecordForm } from '../Form/recordForm';
import { RecordLinks } from '../Form/recordLinks';
import { SaveEnding } from '../Form/saveEnding';
import { StatusFields } from '../Form/statusFields';
import { RecordPhoto } from '../Photo/recordPhoto';
import { BuildingList } from './buildingList';
import { KindChange } from './kindChange';
import { ShownCustomer } from './shownCustomer';
import type { NotesParams } from '../Notes/notesParams';

type Draft = RecordDraft<CustomerBuildingEntry>;

/** The Info tab of the active customer or prospect. */
@Component({
  selector: 'sv-customer-info',
  templateUrl: './customerInfo.html',
  styleUrl: '../Form/recordScreen.scss',
  imports: [BuildingList, LoadingCircle, MatButton, PageState, RecordForm, StatusFields],
  providers: [DeleteCustomer, RecordLinks, RecordPhoto],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomerInfoController {
  private readonly customers = inject(CustomerService);
  private readonly access = inject(BuildingAccessService);
  private readonly active = inject(ActiveCustomer);
  private readonly shown = inject(ShownCustomer);
  private readonly checks = inject(RecordChecks);
  private readonly ending = inject(SaveEnding);
  private readonly links = inject(RecordLinks);
  private readonly photo = inject(RecordPhoto);
  private readonly deletion = inject(DeleteCustomer);
  protected readonly kindChange = inject(KindChange);
  private readonly changes = inject(CheckChangesService);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);
  private readonly frame = inject(MemberFrame);
  private readonly history = inject(HistoryService);
  private readonly states = inject(StateService);
  private readonly screen = inject(DestroyRef);

  protected readonly screens = screensOf(inject(UIRouterGlobals).current.name);
  protected readonly openBuilding = inject(UIRouterGlobals).params['openBuilding'] === true;
  protected readonly readOnly = isLimitedToBuildings(inject(LocalStorageService).get(userConst));

  protected readonly page = new PageLoad(() => this.load());
  protected readonly draft = computed(() => this.page.value()?.draft);
  protected readonly buildings = computed(() => {
    const { rows = [], draft } = this.page.value() ?? {};
    return rows.map((row) => (row.buildingId || !draft ? row : draft.stored()));
  });
  protected readonly busy = computed(
    () =>
      this.links.check.busy() ||
      this.store.busy() ||
      this.checks.leaving() ||
      this.kindChange.changeInProgress() ||
      this.deletion.deleting(),
  );

  constructor() {
    this.frame.fill({
      tabSettings: { tabCutOff: true },
      navigationDisplay: { displayBack: true, goBackState: this.screens.list },
      menuOption: { innerText: 'Save', class: 'rightButton disabled', click: () => this.save() },
    });
    effect(() => this.changes.setCheckChanges(this.draft()?.isChanged() ?? false));
    this.screen.onDestroy(() => this.changes.setCheckChanges(false));
  }

  /** Null when the list has no such record. */
  private async load(): Promise<{ rows: CustomerBuildingEntry[]; draft: Draft } | null> {
    const { kind, label } = this.screens;
    const inHand = await this.active.find(kind);
    if (!inHand) {
      console.error('Error: Customer not found');
      if (!this.screen.destroyed) await this.history.goBack();
      return null;
    }
    this.showTitle(inHand.name);
    const rows = await this.shown.rowsOf(inHand.id, kind);
    const own = rows.find((row) => !row.buildingId);
    if (!own || this.screen.destroyed) return null;

    this.showTitle(own.buildingName);
    if (!this.readOnly) this.frame.fill({ menuOption: { class: 'rightButton' } });
    const place = { type: 'Customers', id: own.id } as const;
    void this.links.check(place);
    void this.photo.load(place, Number(own.hasPhoto) === 1);
    return { rows, draft: new RecordDraft(customerLayout(label), { ...own, name: own.buildingName }) };
  }

  private async save(): Promise<void> {
    const draft = this.draft();
    if (!draft || this.kindChange.changeInProgress()) return;
    endTyping();
    if (await this.links.maySave(draft)) await this.store(draft);
  }

  private readonly store = runOnce(async (draft: Draft) => {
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
    this.showTitle(record.name);
    await this.active.remember(result.outcome === 'saved' ? result.data : record);
    this.modals.openSaveModal(result.outcome === 'saved' ? 'saved' : 'queued');
  });

  protected openPhoto(): void {
    this.changes.guard(() => this.photo.open());
  }

  protected openNotes(draft: Draft): void {
    const params: NotesParams = {
      obj: draft.stored(),
      service: 'CustomerService',
      offlineService: 'CustomerOfflineDBService',
    };
    this.changes.guard(() => this.states.go('member.customers.customer.notes', params));
  }

  protected editBuilding(row: CustomerBuildingEntry, draft: Draft): void {
    this.goToBuilding({ type: 'Save', title: draft.stored().name, building: row });
  }

  protected addBuilding(draft: Draft): void {
    if (!this.online.onlineOrNotice()) return;
    const { id, name } = draft.stored();
    this.goToBuilding({ type: 'Add', title: name, building: { customerId: id } });
  }

  protected async delete(draft: Draft): Promise<void> {
    if (await this.links.mayDelete()) await this.deletion.ask(draft.stored().id, this.screens);
  }

  private goToBuilding(params: object): void {
    this.changes.guard(() => {
      this.history.setCurrentParam('openBuilding', true);
      return this.states.go('member.customers.customer.building', params);
    });
  }

  private showTitle(name: string): void {
    if (!this.screen.destroyed) this.frame.fill({ headerContent: { template: escapeMarkup(name) } });
  }
}
