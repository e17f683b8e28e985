/*
 * Asks for a new name, starting from the present one, and closes with the text as typed. An empty
 * name opens an error message over the dialog, which stays open beneath it.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { Field } from '@/common/Widgets/field/field';
import { DialogHandle } from '../dialogHandle';
import { DIALOG_DATA } from '../dialogOpener';
import { ModalService } from '../modalService';

export interface EditItemNameData {
  name: string;
  /** The name before any renaming, when there is one. */
  prevName?: string;
  maxLength: number;
}

/** Gives something another name. */
@Component({
  selector: 'sv-edit-item-name',
  templateUrl: './editItemName.html',
  imports: [FormsModule, MatButton, Field],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditItemNameCtrl {
  protected readonly handle = inject<DialogHandle<string | false>>(DialogHandle);
  protected readonly data = inject(DIALOG_DATA) as EditItemNameData;
  private readonly modals = inject(ModalService);

  protected readonly name = signal(this.data.name);
  /**
   * Name "Lobby" with previous name "Hall" gives "(originally Hall)"; the hint is empty without a
   * previous name or when both are equal.
   */
  protected readonly originally =
    this.data.prevName && this.data.prevName !== this.data.name ? `(originally ${this.data.prevName})` : '';

  protected save(): void {
    // Only the empty string is refused. The text isn't trimmed, so a single blank is accepted, and
    // so is an unchanged name.
    if (this.name()) this.handle.close(this.name());
    else this.modals.openErrorModal('Enter Name');
  }
}
