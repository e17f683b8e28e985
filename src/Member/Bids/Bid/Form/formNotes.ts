/*
 * Edits the notes in a draft taken from the open bid and saves them through ScreenSave. Edits go
 * into the draft as they are made, so CheckChangesService can ask whether any are unsaved. After a
 * save the shell gets the new notes and `closed` tells the parent; cancelling only emits `closed`.
 */
import { ChangeDetectionStrategy, Component, inject, output } from '@angular/core';
import { RecordDraft } from '@/common/Forms/recordDraft';
import { ScreenSave } from '@/common/Forms/screenSave';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { NotesEditor } from '@/common/Widgets/notesEditor/notesEditor';
import { notesToStore } from '@/common/Widgets/notesEditor/notesToStore';
import { TradeBids } from '@/domain/Bids/Trades/tradeBids';
import { BidShell } from '../bidShell';

/** The bid's internal notes, in place of the measurement form. */
@Component({
  selector: 'sv-form-notes',
  template: `
    <sv-notes-editor
      heading="Internal"
      [notes]="draft.stored().notes"
      [save]="saveNotes"
      (edited)="draft.change({ notes: $event })"
      (cancelled)="closed.emit()"
    />
  `,
  styles: ':host { display: flex; flex: 1; }',
  imports: [NotesEditor],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormNotes {
  readonly closed = output<void>();

  private readonly shell = inject(BidShell);
  private readonly bids = inject(TradeBids);
  private readonly saving = inject(ScreenSave);

  protected readonly draft = new RecordDraft({ notes: this.shell.bid().notes });

  constructor() {
    inject(CheckChangesService).follow(() => this.draft.isChanged());
  }

  /**
   * An arrow function, so `this` still holds when the editor calls it from its `save` input.
   */
  protected readonly saveNotes = (text: string) => {
    const { trade, bid } = this.shell;
    const notes = notesToStore(text, bid().notes);
    // Puts the text as it will be stored into the draft, so the write sends that form.
    this.draft.change({ notes });
    return this.saving.run({
      write: () =>
        this.draft.save((changes) =>
          this.bids.saveBid(trade, { [trade.record.idField]: bid().id, ...changes }, bid().name),
        ),
      update: () => {
        // Comes before closing, because the next time the notes are opened their draft starts from
        // the shell's bid.
        this.shell.update({ notes });
        this.closed.emit();
      },
    });
  };
}
