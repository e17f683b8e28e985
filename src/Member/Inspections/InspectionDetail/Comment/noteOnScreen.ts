import { inject, Injectable } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { resultOf, type SaveResult } from '@/common/Requests/saveResult';
import { sameText } from '@/common/Utils/sameText';
import { InspectionHistoryService } from '@/domain/Inspections/inspectionHistoryService';
import { InspectionHistoryStore } from '@/domain/Inspections/offline/inspectionHistoryStore';
import { InspectStore } from '@/domain/Inspections/offline/inspectStore';
import { InspectionScreenState } from '../inspectionScreenState';

export interface CommentParams {
  /** A rated item's note, or that of an entry of the history. */
  type: 'Inspects' | 'Inspections';
  comment: string | null;
  historyId: string | null;
  localHistoryId: number | null;
}

/** Writes the note on show where it belongs, and shows it in the other tabs. */
@Injectable()
export class NoteOnScreen {
  private readonly state = inject(InspectionScreenState);
  private readonly inspects = inject(InspectStore);
  private readonly entries = inject(InspectionHistoryService);
  private readonly history = inject(InspectionHistoryStore);

  readonly params = inject(UIRouterGlobals).params as unknown as CommentParams;

  exists(): boolean {
    return this.params.type === 'Inspections' || !!this.state.selectedItem();
  }

  /** Null removes the note. */
  save(comment: string | null): Promise<SaveResult> {
    return this.params.type === 'Inspections' ? this.saveEntry(comment) : this.saveItem(comment);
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
    const { historyId, localHistoryId } = this.params;
    const entry = this.state.entries
      .value()
      ?.find((each) =>
        historyId ? sameText(each.id, historyId) : each.localHistoryId === Number(localHistoryId),
      );
    if (!entry) return { outcome: 'saved', data: undefined };
    const result =
      comment && entry.id
        ? await this.entries.save(entry.id, { id: entry.id, comment })
        : await this.history.remove(entry);
    if (result.outcome !== 'failed') await this.state.entries.reload();
    return result;
  }
}
