import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { UIRouterGlobals } from '@uirouter/angular';
import type { CustomerBuildingEntry } from '@/common/Customers/customer';
import { notesToStore } from '@/common/Customers/notesToStore';
import { ModalService } from '@/common/Dialogs/modalService';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { sameText } from '@/common/Utils/sameText';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { ContentEditable } from '@/common/Widgets/editable/contentEditable';
import { userConst } from '@/wiring/storageKeys';
import type { NotesParams } from './notesParams';

/** The notes of any record, on a page of their own. */
@Component({
  selector: 'sv-notes',
  template: `<div
    class="notes"
    aria-label="Notes"
    [svContentEditable]="mayEdit"
    stripBr
    [ngModel]="notes()"
    (ngModelChange)="change($event)"
  ></div>`,
  styleUrl: './notes.scss',
  imports: [ContentEditable, FormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotesController {
  private readonly history = inject(HistoryService);
  private readonly changes = inject(CheckChangesService);
  private readonly modals = inject(ModalService);

  private readonly params = inject(UIRouterGlobals).params as unknown as NotesParams;
  private readonly before = this.params.obj.notes ?? '';
  protected readonly notes = signal(this.before);
  protected readonly mayEdit = !sameText(
    inject(LocalStorageService).get(userConst)?.hasBuildingRestrictions,
    '1',
  );

  constructor() {
    inject(MemberFrame).fill({
      tabSettings: { hideTabs: true },
      navigationDisplay: { innerText: 'Cancel', click: () => this.history.goBack() },
      headerContent: { template: 'Notes' },
      menuOption: this.mayEdit ? { innerText: 'Save', click: () => this.save() } : {},
    });
    this.changes.setCheckChanges(false);
  }

  protected change(notes: string): void {
    this.notes.set(notes);
    this.changes.setCheckChanges(notes !== this.before);
  }

  private async save(): Promise<void> {
    const { obj, service, offlineService } = this.params;
    const notes = notesToStore(this.notes());
    // Nothing but the notes: the rest of the record may have been changed by a colleague meanwhile.
    const { outcome } = await service.save(obj.id, { id: obj.id, notes });
    if (outcome === 'failed') {
      this.modals.openErrorModal('The notes could not be saved. Please try again.');
      return;
    }
    if (outcome === 'queued') await offlineService?.updateCache({ ...obj, notes } as CustomerBuildingEntry);
    this.changes.setCheckChanges(false);
    await this.history.goBack();
  }
}
