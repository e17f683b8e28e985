/*
 * Runs the creator against a simulated phone and server, and counts the tickets and "created"
 * entries that end up in the server's tables. One test cuts the save off at ever later points, the
 * other repeats it after a success.
 */
import { TestBed } from '@angular/core/testing';
import { ScreenSave, type SaveSteps } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { openTestSql } from '@/device/testing/openTestSql';
import { IntervalService } from '@/domain/Alerts/intervalService';
import { startPhone } from '@/domain/Sync/testing/recordPhone';
import { syncTickets, TicketServer } from '@/domain/Tickets/offline/testing/ticketPhone';
import { setSignal } from '@/offline/testing/fakePhone';
import { TicketCreator } from './ticketCreator';
import type { TicketForm } from './ticketForm';

const form = {
  name: 'Spill',
  place: { id: '12', buildingId: null, displayName: 'Acme' },
  category: { id: '1', category: 'Cleaning' },
  date: null,
  start: null,
  end: null,
  timeHrs: '',
  timeMin: '',
  description: 'Mop it up',
} as TicketForm;

const providers = [
  TicketCreator,
  { provide: ScreenSave, useValue: { run: ({ write }: SaveSteps<unknown>) => write() } },
  { provide: HistoryService, useValue: {} },
  { provide: IntervalService, useValue: { pauseDuring: (work: () => unknown) => work() } },
];

it('makes a ticket offline with its first entry or not at all, wherever the app is closed', async () => {
  const ends: [tickets: number, entries: number][] = [];
  // Each round lets the app live half a step longer: 0, 0.5, 1 and so on. The loop ends with the
  // first round in which `create` finishes before the death.
  for (let stops = 0, end: unknown = 'killed'; end === 'killed'; stops++) {
    // Fresh for each round, but shared by its two starts: the second finds just what the first
    // left behind.
    const [sql, server, files] = [openTestSql(), new TicketServer(), new Map<string, string>()];
    const { death } = startPhone(sql, server, files, { stepsToLive: stops / 2, providers });
    setSignal(server, false);
    end = await Promise.race([TestBed.inject(TicketCreator).create(form, {}, 'America/New_York'), death]);
    startPhone(sql, server, files);
    await syncTickets();
    const { Ticket, TicketHistory } = server.tables;
    ends.push([
      Ticket.filter(({ name }) => name === 'Spill').length,
      TicketHistory.filter(({ type }) => type === 'created').length,
    ]);
  }
  // A round may end with 0 and 0 or with 1 and 1, but not with a ticket that lacks its entry.
  expect(ends.filter(([tickets, entries]) => tickets !== entries)).toEqual([]);
  // The last round wasn't cut off, so it must have made the ticket. Without this line, a creator
  // that stores nothing would pass.
  expect(ends.at(-1)).toEqual([1, 1]);
});

it('makes one ticket with one entry, though "Create" is tapped again because its screen did not open', async () => {
  const server = new TicketServer();
  startPhone(openTestSql(), server, new Map(), { providers });
  setSignal(server, true);
  const creator = TestBed.inject(TicketCreator);
  // Both taps must go to the same creator, since it is its memory of the first ticket that
  // prevents a second. A new instance would create again.
  for (let taps = 0; taps < 2; taps++) await creator.create(form, {}, 'America/New_York');
  const { Ticket, TicketHistory } = server.tables;
  expect(Ticket.filter(({ name }) => name === 'Spill')).toHaveLength(1);
  expect(TicketHistory.filter(({ type }) => type === 'created')).toHaveLength(1);
});
