/*
 * Writes a note without a signal and reads its area again, to check that NoteWriter clears the
 * language and English copy of the old text.
 */
import { TestBed } from '@angular/core/testing';
import { openTestSql } from '@/device/testing/openTestSql';
import { ChecklistAreasToChecklistService } from '@/domain/Checklists/checklistPartServices';
import { ChecklistServer } from '@/domain/Checklists/offline/testing/checklistPhone';
import { startPhone } from '@/domain/Sync/testing/recordPhone';
import { setSignal } from '@/offline/testing/fakePhone';
import { NoteWriter } from './noteWriter';

it('never shows the translation of an old note beside one that was written offline', async () => {
  const server = new ChecklistServer();
  const old = { notes: 'Piso mojado', notesLang: 'es-MX', notesEn: 'Wet floor' };
  Object.assign(server.tables['ChecklistAreasToChecklist'][0], old);
  startPhone(openTestSql(), server, new Map());
  const areas = TestBed.inject(ChecklistAreasToChecklistService);
  const read = () =>
    areas.getChecklistAreasToChecklistByChecklistId({ checklistId: '3', omitZeroTasks: true });
  // Read while there is a signal, so the old note is known with its translation before the new one
  // is written.
  await read();
  setSignal(server, false);
  // "Dry now" differs from the stored "Piso mojado", which is what makes the writer set both
  // fields to null.
  await TestBed.inject(NoteWriter).save({ id: '51', notes: 'Dry now' }, old.notes, areas);
  expect((await read())[0]).toMatchObject({ notes: 'Dry now', notesLang: null, notesEn: null });
});
