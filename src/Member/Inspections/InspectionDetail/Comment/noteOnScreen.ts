import { inject, Injectable } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { RecordDraft } from '@/common/Forms/recordDraft';
import { resultOf, type SaveResult } from '@/common/Requests/saveResult';
import type { InspectionEntry } from '@/domain/Inspections/inspectionEntry';
import { InspectionHistoryService } from '@/domain/Inspections/inspectionHistoryService';
import { InspectStore } from '@/domain/Inspections/offline/inspectStore';
import { InspectionScreenState } from '../inspectionScreenState';

export interface CommentParams {
  /** A rated item's note, or that of an entry of the history. */
  type: 'Inspects' | 'Inspections';
  comment: string | null;
  /** Notes of the history are written in the office only, so none of them waits on the phone. */
  historyId: string | null;
}

/** Writes the note on show where it belongs, and shows it in the other tabs. */
@Injectable()
export class NoteOnScreen {
  private readonly state = inject(InspectionScreenState);
  private readonly inspects = inject(InspectStore);
  private readonly entries = inject(InspectionHistoryService);

  readonly params = inject(UIRouterGlobals).params as unknown as CommentParams;
  private readonly draft = new RecordDraft({ comment: this.params.comment });

  exists(): boolean {
    return this.params.type === 'Inspections' || !!this.state.selectedItem();
  }

  /** Null removes the note. An unchanged one isn't sent: a colleague may have written over it. */
  save(comment: string | null): Promise<SaveResult> {
    this.draft.change({ comment });
    return this.draft.save(() =>
      this.params.type === 'Inspections' ? this.saveEntry(comment) : this.saveItem(comment),
    );
  }

  private saveItem(comment: string | null): Promise<SaveResult> {
    return resultOf(async () => {
      const item = this.state.selectedItem();
      if (!item) throw new Error('No rated item is open');
      const result = await this.inspects.saveComment(item, comment);
      if (result.outcome === 'failed') throw result.failure;
      this.state.changeItem(result.data);
    });
  }

  /** Without its text the entry has nothing to say. */
  private async saveEntry(comment: string | null): Promise<SaveResult> {
    const id = this.params.historyId!;
    const result = comment ? await this.entries.save(id, { id, comment }) : await this.entries.remove(id);
    if (result.outcome === 'failed') return result;
    const { entries } = this.state;
    const withNote = (entry: InspectionEntry) => (comment ? { ...entry, comment } : []);
    entries.value.update((all) => all?.flatMap((entry) => (entry.id === id ? withNote(entry) : entry)));
    // Nobody waits for it, as it ends with the photos.
    void entries.readAgain();
    return result;
  }
}
