/*
 * Fills the frame around the form of a new record and leaves the work to the `CustomerCreator`
 * that it provides. The creator's `screens` supplies the label for the header and the question on
 * leaving. Form and creator share one `draft`, so what is entered here is what `add` checks and
 * sends.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { NotesEditor } from '@/common/Widgets/notesEditor/notesEditor';
import { RecordForm } from '../Form/recordForm';
import { StatusFields } from '../Form/statusFields';
import { RecordPhoto } from '../Photo/recordPhoto';
import { CustomerCreator } from './customerCreator';

/** The form of a new customer or prospect. */
@Component({
  selector: 'sv-customer-create',
  templateUrl: './customerCreate.html',
  styleUrl: '../Form/recordScreen.scss',
  imports: [NotesEditor, RecordForm, StatusFields],
  providers: [CustomerCreator, RecordPhoto],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomerCreateController {
  private readonly creator = inject(CustomerCreator);
  protected readonly photo = inject(RecordPhoto);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);

  protected readonly screens = this.creator.screens;
  protected readonly draft = this.creator.draft;
  protected readonly notesExpanded = signal(false);

  constructor() {
    inject(MemberFrame).fill({
      navigationDisplay: { innerText: 'Cancel', class: 'leftButton', click: () => this.cancel() },
      headerContent: { template: `Add ${this.screens.label}` },
      menuOption: { innerText: 'Add', class: 'rightButton', click: () => this.creator.add() },
    });
  }

  /**
   * The notes go into the draft when they are handed over here, and then the form comes back. As
   * an arrow function it can be passed on as a callback.
   */
  protected readonly keepNotes = (notes: string): void => {
    this.draft.change({ notes });
    this.notesExpanded.set(false);
  };

  private cancel(): Promise<void> {
    const message = `${this.screens.label} NOT Added`;
    const labels = { okLabel: 'Go Back', cancelLabel: "Don't Add" };
    // OK is labelled "Go Back", meaning back to the form, and Cancel "Don't Add", meaning leave.
    // Hence the negation: a truthy answer gives `leaveAfter` false and the form stays, a falsy one
    // gives true and the history goes back.
    return this.saving.leaveAfter(
      async () => !(await this.modals.openOkCancelModal(message, 'AddCustomer', labels).result),
      () => this.history.goBack(),
    );
  }
}
