import { ChangeDetectionStrategy, Component, effect, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { escapeMarkup } from '@/common/Utils/msg';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { PageState } from '@/common/Widgets/pageState/pageState';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import { DeleteCustomer } from '../DeleteCustomer/deleteCustomer';
import { RecordForm } from '../Form/recordForm';
import { RecordLinks } from '../Form/recordLinks';
import { StatusFields } from '../Form/statusFields';
import type { NotesParams } from '../Notes/notesParams';
import { RecordPhoto } from '../Photo/recordPhoto';
import { BuildingList } from './buildingList';
import { CustomerEditor, type CustomerDraft } from './customerEditor';
import { KindChange } from './kindChange';

/** The Info tab of the active customer or prospect. */
@Component({
  selector: 'sv-customer-info',
  templateUrl: './customerInfo.html',
  styleUrl: '../Form/recordScreen.scss',
  imports: [BuildingList, LoadingCircle, MatButton, PageState, RecordForm, StatusFields],
  providers: [CustomerEditor, DeleteCustomer, RecordLinks, RecordPhoto],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomerInfoController {
  protected readonly editor = inject(CustomerEditor);
  protected readonly kindChange = inject(KindChange);
  protected readonly deletion = inject(DeleteCustomer);
  private readonly photo = inject(RecordPhoto);
  private readonly changes = inject(CheckChangesService);
  private readonly online = inject(OnlineGuard);
  private readonly history = inject(HistoryService);

  protected readonly screens = this.editor.screens;
  protected readonly openBuilding = inject(UIRouterGlobals).params['openBuilding'] === true;
  protected readonly readOnly = inject(SignedInUser).isLimitedToBuildings;

  constructor() {
    const frame = inject(MemberFrame);
    frame.fill({
      tabSettings: { tabCutOff: true },
      navigationDisplay: { displayBack: true, goBackState: this.screens.list },
      menuOption: {
        innerText: 'Save',
        class: 'rightButton',
        disabled: true,
        click: () => this.editor.save(),
      },
    });
    effect(() =>
      frame.fill({
        headerContent: { template: escapeMarkup(this.editor.name()) },
        menuOption: { disabled: this.readOnly || !this.editor.draft() },
      }),
    );
    this.changes.follow(() => this.editor.draft()?.isChanged() ?? false);
  }

  protected openPhoto(): void {
    this.changes.guard(() => this.photo.open());
  }

  protected openNotes(draft: CustomerDraft): void {
    const params: NotesParams = { obj: draft.stored(), service: 'CustomerService' };
    this.changes.guard(() => this.history.go('member.customers.customer.notes', params));
  }

  protected editBuilding(row: CustomerBuildingEntry, draft: CustomerDraft): void {
    this.goToBuilding({ type: 'Save', title: draft.stored().name, building: row });
  }

  protected addBuilding(draft: CustomerDraft): void {
    if (!this.online.onlineOrNotice()) return;
    const { id, name } = draft.stored();
    this.goToBuilding({ type: 'Add', title: name, building: { customerId: id } });
  }

  private goToBuilding(params: object): void {
    this.changes.guard(() => {
      this.history.setCurrentParam('openBuilding', true);
      return this.history.go('member.customers.customer.building', params);
    });
  }
}
