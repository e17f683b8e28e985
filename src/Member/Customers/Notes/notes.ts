/*
 * Edits the notes of whichever record the page was opened with and stores them in that record's
 * own table. The parameters bring the record and the name of a service, which `notesTables` turns
 * into the class to inject. Each edit is compared with the text at opening to tell whether there
 * are unsaved changes.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { RecordDraft } from '@/common/Forms/recordDraft';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { NotesEditor } from '@/common/Widgets/notesEditor/notesEditor';
import { notesToStore } from '@/common/Widgets/notesEditor/notesToStore';
import { notesTables, type NotesParams, type NotesTable } from './notesParams';

/** The notes of any stored record, on a page of their own that saves them. */
@Component({
  selector: 'sv-notes',
  template: `<sv-notes-editor
    [notes]="before"
    [readOnly]="isReadOnly"
    [save]="save"
    (edited)="changes.setCheckChanges($event !== before)"
    (cancelled)="history.goBack()"
  />`,
  styles: ':host { display: flex; flex-direction: column; }',
  imports: [NotesEditor],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotesController {
  protected readonly history = inject(HistoryService);
  protected readonly changes = inject(CheckChangesService);
  private readonly saving = inject(ScreenSave);

  /**
   * A copy of its own, so the record and the service stay the same here even if the router's
   * parameters change before a save.
   */
  private readonly params = { ...inject(UIRouterGlobals).params } as unknown as NotesParams;
  private readonly table = inject<NotesTable>(notesTables[this.params.service]);
  /**
   * Missing and null notes both become empty text, so that merely opening them doesn't count as a
   * change.
   */
  protected readonly before = this.params.obj.notes ?? '';
  private readonly draft = new RecordDraft({ notes: this.before });
  protected readonly isReadOnly = inject(SignedInUser).isLimitedToBuildings;

  constructor() {
    if (!this.params.obj.id) void this.history.goBack();
  }

  /**
   * An arrow function, because the template hands it to the editor as a plain value and it still
   * needs `this`.
   */
  protected readonly save = (notes: string): Promise<void> => {
    const { id, name } = this.params.obj;
    this.draft.change({ notes: notesToStore(notes, this.before) });
    return this.saving.run({
      // Only the id and the changed fields are sent, not the whole record from the parameters.
      write: () => this.draft.save((changes) => this.table.save(id, { id, ...changes }, name)),
      leave: () => this.history.goBack(),
      failureText: 'The notes could not be saved. Please try again.',
    });
  };
}
