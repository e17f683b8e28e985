/*
 * Provides a fake server for checklists and a helper that takes photos offline. The server answers
 * from `tables` and counts ticks at each read, so a save that has reached the tables shows in the
 * next answer. The helper goes through the real offline store, which leaves photos waiting just as
 * a sync expects them.
 */
import { TestBed } from '@angular/core/testing';
import { ImageFiles } from '@/domain/Images/deviceTextStore';
import { RecordServer, type Row } from '@/domain/Sync/testing/recordPhone';
import { ChecklistOfflineDBService } from '../checklistOfflineDBService';

const task = (id: string, checklistAreasToChecklistId: string) => ({
  id,
  checklistAreasToChecklistId,
  isDone: '0',
});

/** Keeps a ticket's checklist with two areas of two tasks each, and their photos. */
export class ChecklistServer extends RecordServer {
  /**
   * Tests rely on these ids: tasks 1 and 2 are in area 51, 3 and 4 in area 52, and the checklist
   * belongs to ticket 701.
   */
  override readonly tables: Record<string, Row[]> = {
    Checklist: [{ id: '3', checklistName: 'Nightly', ticketId: '701', isResults: '0' }],
    ChecklistAreasToChecklist: ['51', '52'].map((id) => ({ id, checklistId: '3', notes: null })),
    ChecklistTasksToChecklistAreas: [task('1', '51'), task('2', '51'), task('3', '52'), task('4', '52')],
    ChecklistImagesToChecklistArea: [],
    ChecklistUserMainCategory: [],
  };

  protected override act(action: string, table: string, body: Row): unknown {
    const rows = this.tables[table];
    // Taken by name, because a request for checklists or areas names its own table but also needs
    // the tasks for its counts.
    const [tasks, images] = ['ChecklistTasksToChecklistAreas', 'ChecklistImagesToChecklistArea'].map(
      (name) => this.tables[name],
    );
    const done = (list: Row[]) => String(list.filter(({ isDone }) => isDone === '1').length);
    const tasksOf = (areaId: unknown) => tasks.filter((row) => row['checklistAreasToChecklistId'] === areaId);
    switch (action) {
      case 'getChecklistsByUser':
      case 'getChecklistByUserId':
        // With a single checklist, all ticks are its own. No `percentTasksCompleted` is sent, so a
        // share that a test sees was worked out on the phone.
        return rows.map((row) => ({ ...row, completedTasks: done(tasks), numTasks: '4' }));
      case 'setResultForActiveChecklistsInTicket':
        return true;
      case 'deleteChecklist':
        // Empties the table and answers with the number of rows removed: 1 the first time, 0 after
        // that.
        return rows.splice(0).length;
      case 'getAllTasks':
        return tasks;
      case 'getChecklistAreasToChecklistByChecklistId':
        return rows.map((row) => ({ ...row, completedTasks: done(tasksOf(row['id'])), totalTasks: '2' }));
      case 'getChecklistTasksByCATCID':
        return tasksOf(body['catcId']);
      case 'getImagesForChecklistArea':
        return images.filter((image) => image['checklistAreaId'] === body['checklistAreaId']);
      case 'getImagesForChecklist':
        return images;
      case 'getCategoriesByUserId':
        return rows;
    }
    return undefined;
  }
}

/** As the gallery does without a signal. Gives the photos' local ids. */
export async function addAreaPhotos(checklistAreaId: string, ...names: string[]): Promise<number[]> {
  const ids = [];
  // One after the other, so that the local ids follow the order of the names. The file is written
  // before its row is saved, so no row is without its file. Photo `a` holds the text "picture a",
  // by which a test knows it again on the server.
  for (const name of names) {
    await TestBed.inject(ImageFiles).write(name, `picture ${name}`);
    ids.push(
      await TestBed.inject(ChecklistOfflineDBService).saveImage({ checklistAreaId, name }, 'Checklists'),
    );
  }
  return ids;
}
