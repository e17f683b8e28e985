/*
 * Connects the building screen to the `BuildingEditor` that it provides, which holds the opening
 * parameters, the draft and the saving. The frame's right button calls the same `save` that the
 * class keeps for its template. While `keptNotes` holds a text the notes are expanded, and that
 * text is what cancelling puts back into the draft.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { SignedInUser } from '@/common/Account/signedInUser';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { escapeMarkup } from '@/common/Utils/msg';
import { NotesEditor } from '@/common/Widgets/notesEditor/notesEditor';
import { DeleteCustomer } from '../DeleteCustomer/deleteCustomer';
import { RecordForm } from '../Form/recordForm';
import { RecordLinks } from '../Form/recordLinks';
import { RecordPhoto } from '../Photo/recordPhoto';
import { BuildingEditor } from './buildingEditor';

/** Edits or creates a further building of a customer. Opened from a bid, it edits the customer's own one too. */
@Component({
  selector: 'sv-customer-building',
  templateUrl: './customerBuilding.html',
  styleUrl: '../Form/recordScreen.scss',
  imports: [MatButton, NotesEditor, RecordForm],
  providers: [BuildingEditor, DeleteCustomer, RecordLinks, RecordPhoto],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomerBuildingController {
  protected readonly editor = inject(BuildingEditor);
  private readonly history = inject(HistoryService);

  protected readonly draft = this.editor.draft;
  protected readonly readOnly = inject(SignedInUser).isLimitedToBuildings;
  /** The notes as they were when they were expanded; null while the form shows. */
  protected readonly keptNotes = signal<string | null>(null);
  /**
   * An arrow function, so it can be handed to the frame as a click handler and still find
   * `editor`.
   */
  protected readonly save = () => this.editor.save();

  constructor() {
    const { type, title } = this.editor.params;
    inject(MemberFrame).fill({
      tabSettings: { hideTabs: true },
      navigationDisplay: { innerText: 'Cancel', class: 'leftButton', click: () => this.history.goBack() },
      headerContent: { template: escapeMarkup(title) },
      menuOption: { innerText: type, class: 'rightButton', disabled: this.readOnly, click: this.save },
    });
  }

  protected cancelNotes(): void {
    // The kept text has to be read before the signal is cleared. In the other order the draft's
    // notes would become null.
    this.draft.change({ notes: this.keptNotes() });
    this.keptNotes.set(null);
  }
}
