/*
 * Plays a status change of an inspection and a schedule read of a ticket against fake servers
 * while the signal goes off and on. The kinds come from `TaskKinds`, so the offline handling
 * beneath them runs too.
 */
import { TestBed } from '@angular/core/testing';
import { openTestSql } from '@/device/testing/openTestSql';
import { CachedLists } from '@/offline/cachedLists';
import { FakeServer, sendQueue, setSignal, startApp } from '@/offline/testing/fakePhone';
import { InspectionOfflineDBService } from '@/domain/Inspections/offline/inspectionOfflineDBService';
import { startPhone } from '@/domain/Sync/testing/recordPhone';
import { TicketServer } from '@/domain/Tickets/offline/testing/ticketPhone';
import { TicketService } from '@/domain/Tickets/ticketService';
import { TaskKinds } from './taskKinds';

it("keeps an inspection's status and its entry without a signal", async () => {
  const server = new FakeServer();
  startApp(await openTestSql(), server);
  const kind = TestBed.inject(TaskKinds).of('Inspection');
  setSignal(server, false);
  expect(await kind.saveStatus('5', 'Skipped', null)).toEqual({ outcome: 'queued' });
  expect(await kind.addStatusEntry('5', 'Skipped')).toMatchObject({
    historyType: 'skipped',
    localHistoryId: 1,
  });
  // Read back from the rows on the phone, so that the entry is known to be stored and not just
  // returned.
  const waiting = await TestBed.inject(InspectionOfflineDBService).getHistory('5');
  expect(waiting.entries).toMatchObject([{ inspectionId: '5', historyType: 'skipped' }]);

  setSignal(server, true);
  await sendQueue();
  // An array in `toMatchObject` must match in length too, so a second body in `made` would fail
  // here.
  expect(server.made.map((body) => JSON.parse(body))).toMatchObject([
    { id: '5', inspectionStatus: 'Skipped' },
  ]);
});

it("reads a ticket's schedule without a signal as it last was with one", async () => {
  const server = new TicketServer();
  startPhone(openTestSql(), server, new Map());
  const tickets = TestBed.inject(TicketService);
  const kind = TestBed.inject(TaskKinds).of('Ticket');
  await tickets.getTicket(tickets.keyOf('5'));
  const moved = { scheduledDate: '2030-06-11T00:00:00.000Z' };
  // Changed on the server after `getTicket` has read the ticket, so a schedule taken from that
  // earlier read would show the old date.
  Object.assign(server.tables['Ticket'][0], moved);
  expect(await kind.readSchedule({ id: '5' })).toMatchObject(moved);

  const onPhone = () => TestBed.inject(CachedLists).readCached(tickets.getTicket, tickets.keyOf('5'));
  // `readSchedule` doesn't wait for its refresh of the cache, so the signal may go only once the
  // new date has arrived there.
  await vi.waitFor(async () => expect(await onPhone()).toMatchObject(moved));
  setSignal(server, false);
  expect(await kind.readSchedule({ id: '5' })).toMatchObject(moved);
});
