import { inject, Injectable } from '@angular/core';
import type { SaveResult } from '@/common/Requests/saveResult';
import type { ChecklistArea } from '@/domain/Checklists/checklist';
import { TranslationService, type RecordService } from '@/domain/Translation/translationService';

/** An area's note as it is saved; null deletes it. */
export type AreaNote = Pick<ChecklistArea, 'id' | 'notes'> &
  Partial<Pick<ChecklistArea, 'notesLang' | 'notesEn'>>;

@Injectable({ providedIn: 'root' })
export class NoteWriter {
  private readonly translations = inject(TranslationService);

  /** Adds the language and the English copy to `note` when there is a signal. */
  save(note: AreaNote, stored: string | null, areas: RecordService<AreaNote>): Promise<SaveResult<AreaNote>> {
    // What is known of the old text would be shown in place of the new one.
    if (note.notes !== stored) Object.assign(note, { notesLang: null, notesEn: null });
    if (note.notes === null) return areas.save(note.id, note);
    return this.translations.translateAndSave(note, areas, { notes: stored });
  }
}
