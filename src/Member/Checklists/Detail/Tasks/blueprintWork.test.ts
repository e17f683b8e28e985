/*
 * Checks that work on a blueprint ends up on one copy for the ticket, whatever request fails on
 * the way. A simulated server holds the tables and makes the copy; `start` gives each test a fresh
 * server, a fake history and a `save` with the blueprint's rows filled in. The main test fails one
 * request, saves again with other ticks, and then compares the copy, the blueprint and the
 * history. The last test needs no server and checks just how tasks are matched between blueprint
 * and copy.
 */
import { TestBed } from '@angular/core/testing';
import { HistoryService } from '@/common/Navigation/historyService';
import { openTestSql } from '@/device/testing/openTestSql';
import type { ChecklistArea, ChecklistTaskRow, ShownChecklist } from '@/domain/Checklists/checklist';
import { RecordServer, startPhone, type Row } from '@/domain/Sync/testing/recordPhone';
import { BlueprintWork, changedOnCopy } from './blueprintWork';

/** Has the blueprint 3 with one area of three tasks, and copies it for a ticket. */
class BlueprintServer extends RecordServer {
  override readonly tables: Record<string, Row[]> = {
    Ticket: [{ id: '701', ticketNumber: '1001', customerId: '12', customerBuildingId: null }],
    Checklist: [{ id: '3', checklistName: 'Nightly', ticketId: null, isResults: '0' }],
    ChecklistAreasToChecklist: [{ id: '5', checklistId: '3', originalName: 'Lobby', notes: 'Wet floor' }],
    ChecklistTasksToChecklistAreas: ['7', '8', '9'].map((checklistTaskId) => ({
      id: checklistTaskId,
      checklistTaskId,
      checklistAreasToChecklistId: '5',
      isDone: '0',
    })),
    ChecklistImagesToChecklistArea: [],
  };

  /**
   * Sums up a checklist by its note and its ticks in table order: '011' means that the second and
   * third tasks are done.
   */
  rowsOf(checklistId: string) {
    const area = this.tables['ChecklistAreasToChecklist'].find((row) => row['checklistId'] === checklistId);
    const tasks = this.tables['ChecklistTasksToChecklistAreas'];
    const own = tasks.filter((row) => row['checklistAreasToChecklistId'] === area?.['id']);
    return { notes: area?.['notes'], ticks: own.map(({ isDone }) => isDone).join('') };
  }

  /**
   * Answers the named actions from the tables. A ticket comes as a single row, the others as
   * lists, and an unknown action gives an empty list.
   */
  protected override act(action: string, table: string, body: Row): unknown {
    const rows = this.tables[table];
    const where = (column: string, value: unknown) => rows.filter((row) => row[column] === value);
    switch (action) {
      case 'getTicket':
        return rows[0];
      case 'copyChecklist':
        return [this.copy(String(body['ticketId']))];
      case 'getChecklistByUserId':
        return where('id', body['checklistId']);
      case 'getChecklistAreaToChecklistCopy':
      case 'getChecklistAreasToChecklistByChecklistId':
        return where('checklistId', body['checklistId']);
      case 'getChecklistTasksByCATCID':
        return where('checklistAreasToChecklistId', body['catcId']);
    }
    return [];
  }

  /**
   * Copies from the top down, since each level needs the new id of the one above: the area points
   * to the new checklist, and the tasks to the new area.
   */
  private copy(ticketId: string): Row {
    const copy = this.create('Checklist', { ...this.tables['Checklist'][0], ticketId });
    const [area] = this.tables['ChecklistAreasToChecklist'];
    const { id } = this.create('ChecklistAreasToChecklist', { ...area, checklistId: copy['id'] });
    // The first three rows are the blueprint's own. The limit also keeps the loop from reaching
    // rows that it adds itself.
    for (const task of this.tables['ChecklistTasksToChecklistAreas'].slice(0, 3)) {
      this.create('ChecklistTasksToChecklistAreas', { ...task, checklistAreasToChecklistId: id });
    }
    return copy;
  }
}

/**
 * Used for the entry before the save and for the expected one after it, so the two differ by the
 * checklist's id alone.
 */
const page = (name: string, checklistId: string) => ({
  name: `member.checklists.details.${name}`,
  params: { checklistId, ticketId: '701' },
});

function start() {
  const server = new BlueprintServer();
  const entries = [{ name: 'member.tickets.checklists.list.checklists', params: {} }, page('areas', '3')];
  const history = { getHistory: () => entries, setHistory: vi.fn() };
  startPhone(openTestSql(), server, new Map(), {
    providers: [{ provide: HistoryService, useValue: history }],
  });
  // The rows are spread into new objects, as if they had been loaded. Otherwise the screen's data
  // would change along with the server's tables.
  const [checklist, area] = ['Checklist', 'ChecklistAreasToChecklist'].map((name) => ({
    ...server.tables[name][0],
  }));
  const tasks = server.tables['ChecklistTasksToChecklistAreas'].map((row) => ({ ...row }));
  const save = (ticked: string[], notes?: string | null) =>
    TestBed.inject(BlueprintWork).save({
      checklist: checklist as unknown as ShownChecklist,
      area: area as unknown as ChecklistArea,
      tasks: tasks as unknown as ChecklistTaskRow[],
      ticketId: '701',
      // Goes by the blueprint's row ids, which here equal the `checklistTaskId` of each task.
      isTicked: ({ id }) => ticked.includes(id),
      notes,
    });
  return { server, history, save };
}

/**
 * One pattern for each request that the test lets fail. The last two end in a digit and so match
 * calls that name a single row by its id.
 */
const requests = [
  'Ticket/getTicket',
  'Checklist/copyChecklist',
  'Checklist/getChecklistByUserId',
  'ChecklistAreasToChecklist/getChecklistAreaToChecklistCopy',
  'ChecklistTasksToChecklistAreas/getChecklistTasksByCATCID',
  String.raw`ChecklistAreasToChecklist/\d`,
  String.raw`ChecklistTasksToChecklistAreas/\d`,
];

// Seven requests with three kinds of failure make 21 cases.
it.each(
  requests.flatMap((name) => (['down', 'lost reply', 500] as const).map((how) => [name, how] as const)),
)('makes one copy, and leaves the blueprint alone, though %s fails: %s', async (name, how) => {
  const { server, history, save } = start();
  let isOver = false;
  // Fails the first matching call and no later one, so the second save can go through.
  server.mishap = (call) => {
    if (isOver || !new RegExp(`${name}`).test(call)) return undefined;
    isOver = true;
    return how;
  };
  expect((await save(['7', '8'], 'Dry now')).outcome).toBe('failed');
  // The user must stay on the blueprint's page until the work is complete; a changed history would
  // lead to a half-filled copy.
  expect(history.setHistory).not.toHaveBeenCalled();

  // Meanwhile the user has changed a tick.
  const result = await save(['8', '9'], 'Dry now');
  // The first try may have ticked 7 and 8 on the copy already. The second wants 8 and 9, so the
  // tick of 7 has to be taken back for the result to be '011'.
  expect(result.outcome).toBe('saved');
  const { checklist } = (result as { data: { checklist: ShownChecklist } }).data;
  // The blueprint and one copy. A third row would mean that the second try had copied again.
  expect(server.tables['Checklist']).toHaveLength(2);
  expect(server.rowsOf(checklist.id)).toEqual({ notes: 'Dry now', ticks: '011' });
  expect(server.rowsOf('3')).toEqual({ notes: 'Wet floor', ticks: '000' });
  const { ticketNumber, customerId, customerBuildingId } = server.tables['Ticket'][0];
  const ticketData = { id: '701', ticketNumber, customerId, customerBuildingId };
  // The way back now leads through the ticket's list of checklists in progress, and the areas page
  // names the copy instead of the blueprint.
  expect(history.setHistory).toHaveBeenCalledExactlyOnceWith([
    { name: 'member.tickets.checklists.list.inProgress', params: { ticketData } },
    page('areas', checklist.id),
  ]);
});

// Null stands for deleting, unlike a note left out. The blueprint's own note must survive it.
it('deletes the note of the copy only', async () => {
  const { server, save } = start();
  const result = await save([], null);
  const { checklist } = (result as { data: { checklist: ShownChecklist } }).data;
  expect(server.rowsOf(checklist.id).notes).toBeNull();
  expect(server.rowsOf('3').notes).toBe('Wet floor');
});

// Row ids can't be compared between the two lists, as they are mere positions here. 'dust' is row
// 0 on the blueprint and row 2 on the copy, so the tick goes to id 2. 'mop' is unticked on both
// sides, 'bins' is absent from the copy, and 'new' was never on the user's screen, so none of
// these is changed.
it('ticks the same tasks though the office has changed the blueprint meanwhile', () => {
  const rows = (...ids: string[]) =>
    ids.map((checklistTaskId, at) => ({ id: `${at}`, checklistTaskId, isDone: '0' }) as ChecklistTaskRow);
  const isTicked = ({ checklistTaskId }: ChecklistTaskRow) => checklistTaskId !== 'mop';
  expect(changedOnCopy({ tasks: rows('dust', 'mop', 'bins'), isTicked }, rows('new', 'mop', 'dust'))).toEqual(
    [{ id: '2', isTicked: true }],
  );
});
