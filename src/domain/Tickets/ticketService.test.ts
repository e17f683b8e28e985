/*
 * Checks what the ticket services send and what they make of the answers, with Angular's HTTP
 * testing backend in place of the server. A user is put into local storage before each test. The
 * tests on work lines and on deleting run through `served`, which answers requests as they come up
 * and gives back the work's result with a line for each request that isn't a GET. The test of
 * `createFrom` sends nothing and compares the converted ticket itself.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { api } from '@/wiring/settings';
import { userConst } from '@/wiring/storageKeys';
import { user } from '@/domain/Sync/testing/recordPhone';

import type { ShownTicket } from './ticket';
import { TicketDeletion } from './ticketDeletion';
import { TicketService } from './ticketService';
import { TicketWorkService } from './work/ticketWorkService';

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  TestBed.inject(LocalStorageService).set(userConst, user);
});

/** Answers by the last part of the URL until the work has ended. Gives its result, and each request as a line. */
async function served<T>(work: Promise<T>, answers: Record<string, unknown>) {
  const sent: string[] = [];
  const ended = vi.fn();
  // Called on success and on failure, so the polling below also stops for work that rejects. The
  // error then comes out at `await work`.
  void work.then(ended, ended);
  await vi.waitFor(
    () => {
      // `match` hands over the open requests and takes them off the backend's list, so none is
      // answered twice. Later requests often wait for earlier answers, which is why each poll asks
      // again until `ended` was called.
      for (const call of TestBed.inject(HttpTestingController).match(() => true)) {
        const { urlWithParams, url, method, body } = call.request;
        // A request without a body is shown by its method, as in '/Tickets/TicketTemplate/5
        // DELETE'.
        if (method !== 'GET') sent.push(`${urlWithParams.replace(api, '')} ${String(body ?? method)}`);
        // For '…/getAreasByWorkTicketId?id=5' the parts end in 'getAreasByWorkTicketId' and
        // 'id=5'; the last one that is a key of `answers` picks the data. A request that matches
        // no key gets `true`.
        call.flush(
          JSON.stringify({
            data: answers[url.split(/[/?]/).findLast((part) => part in answers) ?? ''] ?? true,
          }),
        );
      }
      expect(ended).toHaveBeenCalled();
    },
    { interval: 1, timeout: 5000 },
  );
  return { result: await work, sent };
}

// Hours and minutes replace `hours` when there are minutes: 2 and 30 give 2.5, '0' and '45' give
// 0.75. With minutes of '' or 0 the old value of 1 stays. The last row shows that fields such as
// `category` and `localId` are dropped, while a null is kept.
it.each<[Partial<ShownTicket>, object]>([
  [{ hours: 1, timeHrs: 2, timeMin: 30 }, { hours: 2.5 }],
  [{ hours: 1, timeHrs: '0', timeMin: '45' }, { hours: 0.75 }],
  [{ hours: 1, timeHrs: 2, timeMin: '' }, { hours: 1 }],
  [{ hours: 1, timeHrs: 2, timeMin: 0 }, { hours: 1 }],
  [
    { statusDate: null, category: 'Misc.', localId: 3, status: 'Open', id: '4' },
    { id: '4', status: 'Open', statusDate: null },
  ],
])('sends %j as %j', (ticket, sent) => {
  // Compared as text, so the order of the keys counts too, which `toEqual` would ignore.
  expect(JSON.stringify(TestBed.inject(TicketService).createFrom(ticket))).toBe(JSON.stringify(sent));
});

it('reads each level of the work lines once, with ids in one order, and joins them in the order of the server', async () => {
  const { result, sent } = await served(TestBed.inject(TicketWorkService).getTicketAreas('5', 'Carpet'), {
    getAreasByWorkTicketId: [
      { id: '10', area_desc: 'Hall', area_descLang: 'en' },
      { id: '9', area_desc: 'Den' },
    ],
    getWorktypesByAreas: [
      { id: '21', workticket_area_id: '9' },
      { id: '3', workticket_area_id: '9' },
      { id: '4', workticket_area_id: '77' },
    ],
    getTasksForWorktypesForAreas: [{ task_desc: 'Rinse', workticket_area_worktype_id: '3' }],
  });
  // Ids go out in numeric order: 9 before 10, and 3, 4, 21, though the server gave 10 first and 21
  // first.
  expect(sent).toEqual([
    '/Carpet/WorkTicket_Area/getAreasByWorkTicketId?id=5 {"id":"5","isTemplate":0}',
    '/Carpet/WorkTicket_Area_Worktype/getWorktypesByAreas {"areaIds":["9","10"]}',
    '/Carpet/WorkTicket_Area_Worktype_Task/getTasksForWorktypesForAreas {"db":"Carpet","worktypeIds":["3","4","21"]}',
  ]);
  // The result keeps the server's order, Hall before Den and 21 before 3. Work type 4 belongs to
  // area 77, which wasn't read, so it appears nowhere, although its tasks were asked for.
  expect(result).toMatchObject([
    { areadesc: 'Hall', areadescLang: 'en', worktypes: [] },
    {
      areadesc: 'Den',
      worktypes: [
        { id: '21', tasks: [] },
        { id: '3', tasks: [{ task_desc: 'Rinse' }] },
      ],
    },
  ]);
});

describe('deleting', () => {
  const lines = (table: string, isTemplate = 0) =>
    `/${table}/deleteAreasAndTasks {"isTemplate":${isTemplate},"ticketId":"5"}`;

  // The module and `displayAreas` decide which table loses its lines: Tile with the flag uses
  // areas, Window with the same flag still uses work types. An inspection ticket has its id
  // removed from the inspection instead.
  it.each<[Partial<ShownTicket>, string[]]>([
    [{ moduleName: null }, []],
    [{ moduleName: 'Move In/Out' }, [lines('Moving/WorkTicket_Layout')]],
    [{ moduleName: 'Carpet', extendedData: null }, [lines('Carpet/WorkTicket_Worktype')]],
    [{ moduleName: 'Tile', extendedData: '{"displayAreas":true}' }, [lines('Tile/WorkTicket_Area')]],
    [{ moduleName: 'Window', extendedData: '{"displayAreas":true}' }, [lines('Window/WorkTicket_Worktype')]],
    [
      { moduleName: 'Inspections', isInspectionTicket: '1' },
      ['/Janitorial/Inspections/removeTicketId {"ticketId":"5","userId":"41"}'],
    ],
  ])('the ticket %j also sends %j', async (ticket, more) => {
    const { sent } = await served(TestBed.inject(TicketDeletion).deleteTicket('5'), { 5: ticket });
    // Both sides are sorted, because the order of these requests isn't part of the rule.
    expect(sent.toSorted()).toEqual(
      [...more, '/Tickets/Ticket/deleteTicketCascade {"ticketId":"5"}'].toSorted(),
    );
  });

  it("a template takes its own lines, and not a ticket's of the same id", async () => {
    const { sent } = await served(TestBed.inject(TicketDeletion).deleteTemplate('5'), {
      5: { moduleName: 'Janitorial' },
    });
    expect(sent).toContain(lines('Janitorial/AreasToTaskList', 1));
    expect(sent).toContain('/Tickets/Ticket/removeTemplateId {"ticketTemplateId":"5"}');
    expect(sent).toContain('/Tickets/TicketTemplate/5 DELETE');
  });
});
