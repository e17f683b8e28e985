import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { HistoryService } from '@/common/Navigation/historyService';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { NotesEditor } from '@/common/Widgets/notesEditor/notesEditor';
import { notesToStore } from '@/common/Widgets/notesEditor/notesToStore';
import { notesCaches, notesTables, type NotesCache, type NotesParams, type NotesTable } from './notesParams';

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
  private readonly modals = inject(ModalService);

  private readonly params = { ...inject(UIRouterGlobals).params } as unknown as NotesParams;
  private readonly table = inject<NotesTable>(notesTables[this.params.service]);
  private readonly cache =
    this.params.offlineService && inject<NotesCache>(notesCaches[this.params.offlineService]);
  protected readonly before = this.params.obj.notes ?? '';
  protected readonly isReadOnly = inject(SignedInUser).isLimitedToBuildings;

  constructor() {
    this.changes.setCheckChanges(false);
    if (!this.params.obj.id) void this.history.goBack();
  }

  protected readonly save = async (notes: string): Promise<void> => {
    const record = { ...this.params.obj, notes: notesToStore(notes) };
    const { outcome } = await this.table.save(record.id, record);
    if (outcome === 'failed') {
      this.modals.openErrorModal('The notes could not be saved. Please try again.');
      return;
    }
    // The notes are safe in the queue, also when there is no cached list to show them in.
    if (outcome === 'queued') await this.cache?.updateCache(record).catch(() => undefined);
    this.changes.setCheckChanges(false);
    await this.history.goBack();
  };
}
