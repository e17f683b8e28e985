/*
 * Ties the record's editor, its photo, the frame's Save button and the ways to the notes and
 * building screens together in one tab. Save, notes and the building rows don't act on the tap
 * itself: they put an action into `next`, and an effect runs it once the page has stopped loading,
 * provided the record is up to date by then. Ways that leave the tab pass through the guard for
 * unsaved changes.
 */
import { ChangeDetectionStrategy, Component, effect, inject, signal, untracked } from '@angular/core';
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

  /** What was tapped before the record was up to date. */
  protected readonly next = signal<(() => unknown) | undefined>(undefined);

  constructor() {
    const frame = inject(MemberFrame);
    frame.fill({
      tabSettings: { tabCutOff: true },
      navigationDisplay: { displayBack: true, goBackState: this.screens.list },
      menuOption: {
        innerText: 'Save',
        class: 'rightButton',
        disabled: true,
        // Runs nothing yet: the inner function is stored in the signal as its value, and the
        // effect below calls it.
        click: () => this.next.set(() => this.editor.save()),
      },
    });
    // Runs again when the name or the draft changes. Save is disabled until there is a draft, and
    // for a read-only user after that too.
    effect(() =>
      frame.fill({
        headerContent: { template: escapeMarkup(this.editor.name()) },
        menuOption: { disabled: this.readOnly || !this.editor.draft() },
      }),
    );
    // As long as there is no draft, nothing counts as changed.
    this.changes.follow(() => this.editor.draft()?.isChanged() ?? false);
    effect(() => {
      const next = this.next();
      // A tap during the load stays in `next`, and reading `busy` here makes the effect run again
      // when the load ends. A later tap replaces an earlier one: Save and then notes, both tapped
      // during the load, runs only the notes.
      if (!next || this.editor.page.busy()) return;
      // Cleared before the action runs, so that one tap runs it once at most. If the load ended
      // without an up-to-date record, the tap is dropped.
      this.next.set(undefined);
      // Without `untracked`, the signals that the action reads would become triggers of this
      // effect.
      if (this.editor.isUpToDate()) untracked(next);
    });
  }

  protected openPhoto(): void {
    this.changes.guard(() => this.photo.open());
  }

  protected openNotes(): void {
    this.goOn(() => {
      // Read when the action runs and not at the tap, so the notes are those of the renewed
      // record. `isUpToDate` has required a draft by then.
      const params: NotesParams = { obj: this.editor.draft()!.stored(), service: 'CustomerService' };
      return this.history.go('member.customers.customer.notes', params);
    });
  }

  protected editBuilding({ buildingId }: CustomerBuildingEntry): void {
    this.goOn(() => {
      // The tapped row may stem from the older list, so the building is looked up by its id in the
      // current rows. If it is gone from them, nothing opens.
      const building = this.editor.buildings().find((row) => row.buildingId === buildingId);
      return building && this.goToBuilding({ type: 'Save', title: this.editor.name(), building });
    });
  }

  /**
   * Needs no more than the customer's id and name, which the older record has too, so this doesn't
   * wait in `next`.
   */
  protected addBuilding(draft: CustomerDraft): void {
    if (!this.online.onlineOrNotice()) return;
    const { id, name } = draft.stored();
    this.changes.guard(() => this.goToBuilding({ type: 'Add', title: name, building: { customerId: id } }));
  }

  private goOn(action: () => unknown): void {
    this.next.set(() => this.changes.guard(action));
  }

  private goToBuilding(params: object): Promise<unknown> {
    // Comes before `go`, while this screen is still the current one, so that `openBuilding` finds
    // the flag when the user comes back.
    this.history.setCurrentParam('openBuilding', true);
    return this.history.go('member.customers.customer.building', params);
  }
}
