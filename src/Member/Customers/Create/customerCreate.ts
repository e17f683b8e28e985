import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { endTyping } from '@/common/Forms/endTyping';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import type { SaveResult } from '@/common/Requests/saveResult';
import { runOnce } from '@/common/Utils/runOnce';
import { LoadingBars } from '@/common/Widgets/loading/loadingBars';
import { NotesEditor } from '@/common/Widgets/notesEditor/notesEditor';
import { ActiveCustomer } from '@/domain/Customers/activeCustomer';
import type { Customer } from '@/domain/Customers/customer';
import { CustomerService } from '@/domain/Customers/customerService';
import { NewCustomerDefaults } from '@/domain/Customers/newCustomerDefaults';
import { screensOf } from '../customerScreens';
import { customerLayout, startingPhoneTypes } from '../Form/formLayout';
import { PlaceDraft } from '../Form/placeDraft';
import { RecordChecks } from '../Form/recordChecks';
import { RecordForm } from '../Form/recordForm';
import { StatusFields } from '../Form/statusFields';
import { RecordPhoto } from '../Photo/recordPhoto';
import { returnParams } from './returnParams';

/** Creates a customer or prospect, and hands it to the screen that asked for it. */
@Component({
  selector: 'sv-customer-create',
  templateUrl: './customerCreate.html',
  styleUrl: '../Form/recordScreen.scss',
  imports: [LoadingBars, NotesEditor, RecordForm, StatusFields],
  providers: [RecordPhoto],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomerCreateController {
  private readonly customers = inject(CustomerService);
  private readonly defaults = inject(NewCustomerDefaults);
  private readonly active = inject(ActiveCustomer);
  private readonly checks = inject(RecordChecks);
  protected readonly photo = inject(RecordPhoto);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);
  private readonly history = inject(HistoryService);

  protected readonly screens = screensOf(inject(UIRouterGlobals).current.name);
  protected readonly draft = new PlaceDraft<Omit<Customer, 'id'>>(customerLayout(this.screens.label), {
    userid: inject(SignedInUser).userId,
    name: '',
    isActive: '1',
    isCommercial: '1',
    isProspect: this.screens.kind === 'prospect' ? '1' : '0',
    ...startingPhoneTypes(inject(UIRouterGlobals).params['fromModule']),
  });
  protected readonly notesExpanded = signal(false);
  protected readonly busy = computed(() => this.create.busy() || this.checks.leaving());

  constructor() {
    inject(MemberFrame).fill({
      navigationDisplay: { innerText: 'Cancel', class: 'leftButton', click: () => this.cancel() },
      headerContent: { template: `Add ${this.screens.label}` },
      menuOption: { innerText: 'Add', class: 'rightButton', click: () => this.add() },
    });
  }

  protected readonly keepNotes = (notes: string): void => {
    this.draft.change({ notes });
    this.notesExpanded.set(false);
  };

  private async cancel(): Promise<void> {
    const labels = { okLabel: 'Go Back', cancelLabel: "Don't Add" };
    const question = this.modals.openOkCancelModal(`${this.screens.label} NOT Added`, 'AddCustomer', labels);
    if (!(await question.result)) await this.history.goBack();
  }

  private async add(): Promise<void> {
    endTyping();
    if (!this.online.onlineOrNotice()) return;
    const lastWord = await this.create();
    if (!lastWord) return;
    await this.modals.openErrorModal(lastWord).result;
    await this.history.goBack();
  }

  /** Gives what is left to say when the screen ends without a new record to show. */
  private readonly create = runOnce(async (): Promise<string | void> => {
    if (!(await this.checks.passesAsCustomer(this.draft.values(), this.screens))) return;
    const result = await this.send().catch(() => undefined);
    // The signal went just now. Told that it failed, the user would enter the record a second time.
    if (result?.outcome === 'queued') return `The ${this.screens.kind} will be added with the next sync`;
    if (result?.outcome !== 'saved' || !result.data?.id) return 'Failed to create customer';

    this.photo.uploadPicked({ type: 'Customers', id: result.data.id });
    await this.active.remember(result.data);
    await this.handOver(result.data.id);
  });

  private async send(): Promise<SaveResult<Customer>> {
    const record = { ...this.draft.toStore(), hasPhoto: this.photo.hasPhoto };
    const isCustomer = this.screens.kind === 'customer';
    return this.customers.create(isCustomer ? await this.defaults.setPreferences(record) : record);
  }

  private async handOver(id: string): Promise<void> {
    const opener = this.history.getHistory().at(-1)?.name;
    const params = returnParams(opener, id, this.screens.label);
    if (opener && params) {
      // Or the way back from there would lead to an earlier copy of that same screen.
      this.history.popHistory();
      await this.history.goToNoHistory(opener, params);
    } else {
      await this.history.go(this.screens.info);
    }
  }
}
