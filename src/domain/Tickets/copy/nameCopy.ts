import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { DialogTitle } from '@/common/Dialogs/dialogTitle/dialogTitle';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import type { LiveResult } from '@/common/Requests/saveResult';
import { Field } from '@/common/Widgets/field/field';

export interface NameCopyData {
  title: string;
  name: string;
  /** Gives the new record's id, if the server tells it. */
  create: (name: string) => Promise<LiveResult<string | null>>;
}

/** Asks for the name of a copy and makes it. After a failure it stays, with what was typed. */
@Component({
  selector: 'sv-name-copy',
  template: `
    <sv-dialog-title [text]="data.title" (closed)="cancel()" />
    <form class="svForm" (ngSubmit)="create()">
      <sv-field label="Name"><input name="name" autocomplete="off" [(ngModel)]="name" /></sv-field>
      <div class="svDialogButtons">
        <button type="button" matButton="text" [disabled]="saving.busy()" (click)="cancel()">Cancel</button>
        <button matButton="filled" [disabled]="saving.busy()">Create</button>
      </div>
    </form>
  `,
  imports: [DialogTitle, Field, FormsModule, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NameCopy {
  private readonly handle = inject<DialogHandle<string | boolean>>(DialogHandle);
  private readonly modals = inject(ModalService);
  protected readonly saving = inject(ScreenSave);
  protected readonly data = inject(DIALOG_DATA) as NameCopyData;
  protected readonly name = signal(this.data.name);

  protected async create(): Promise<void> {
    const name = this.name().trim();
    if (!name) return void this.modals.openErrorModal('Enter Name');
    let made: string | boolean = false;
    await this.saving.run({
      write: () => this.data.create(name),
      afterWrite: (id) => (made = id || true),
      // The closing dialog is the confirmation, in place of the save mark.
      leave: () => undefined,
    });
    // After the run, so that the opener can start a save of its own.
    if (made) this.handle.close(made);
  }

  protected cancel(): void {
    if (!this.saving.busy()) this.handle.close(false);
  }
}
