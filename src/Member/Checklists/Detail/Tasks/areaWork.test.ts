import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UIRouterGlobals } from '@uirouter/angular';
import { openTestSql } from '@/device/testing/openTestSql';
import type { ChecklistTaskRow } from '@/domain/Checklists/checklist';
import { RecordServer, startPhone, type Row } from '@/domain/Sync/testing/recordPhone';
import { ChecklistScreenState } from '../checklistScreenState';
import { AreaWork } from './areaWork';
import { BlueprintWork } from './blueprintWork';

class TaskServer extends RecordServer {
  override readonly tables: Record<string, Row[]> = {
    ChecklistTasksToChecklistAreas: ['7', '8'].map((id) => ({ id, isDone: '0' })),
  };
  protected override act = () => [];
}

it('keeps a tick that could not be saved for the next "Save"', async () => {
  const server = new TaskServer();
  const [area, tasks] = [{ id: '5' }, ['7', '8'].map((id) => ({ id }) as ChecklistTaskRow)];
  // The real method is borrowed, so that a save changes the `ticked` signal below just as in the
  // app. Without that, the saved tick would go on counting as unsaved.
  const { setTicked } = ChecklistScreenState.prototype;
  const state = {
    areas: signal([{ area, tasks }]),
    ticked: signal(new Set<string>()),
    checklist: { id: '3' },
    setTicked,
    updateCompletedTasks: async () => undefined,
  };
  startPhone(openTestSql(), server, new Map(), {
    providers: [
      AreaWork,
      { provide: BlueprintWork, useValue: {} },
      { provide: ChecklistScreenState, useValue: state },
      { provide: UIRouterGlobals, useValue: { params: { checklistAreasToChecklist: area } } },
    ],
  });
  const work = TestBed.inject(AreaWork);
  for (const task of tasks) work.ticks.toggleTask(task);
  // Refuses the request for task 8 alone; the one for task 7 goes through.
  server.mishap = (call) => (call.endsWith('/8') ? 422 : undefined);
  expect((await work.save()).outcome).toBe('failed');
  // Task 7 has moved to the saved set although the save as a whole failed.
  expect(work.ticks.changed()).toEqual([{ id: '8', isTicked: true }]);

  server.mishap = () => undefined;
  expect((await work.save()).outcome).toBe('saved');
  expect(server.tables['ChecklistTasksToChecklistAreas'].map(({ isDone }) => isDone)).toEqual(['1', '1']);
});
