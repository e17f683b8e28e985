import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import type { ShownTicket } from '@/domain/Tickets/ticket';
import { TicketStatusDialog, type TicketStatusChange } from '@/domain/Tickets/ticketStatusDialog';
import { TicketScreenState } from '../Ticket/ticketScreenState';
import { TicketTimeline } from '../Ticket/ticketTimeline';
import { TicketChanges } from './ticketChanges';

it('keeps the number that a ticket gets from a sync while its status is changed', async () => {
  const waiting: Partial<ShownTicket> = { localId: 4, status: 'Open', ticketNumber: undefined };
  const ticket = signal(waiting);
  const prefs = { datePref: 'MM/DD/YYYY', timezonePref: 'America/New_York' };
  const state = { ticket, info: { value: () => prefs }, user: {} };
  const open = async ({ ticket: opened, status }: TicketStatusChange) => {
    const uploaded = { id: '9', localId: undefined };
    ticket.set({ ...waiting, ...uploaded, ticketNumber: '1001' });
    return { ticket: { ...opened, ...uploaded, status } };
  };
  TestBed.configureTestingModule({
    providers: [
      TicketChanges,
      { provide: TicketScreenState, useValue: state },
      { provide: TicketTimeline, useValue: {} },
      { provide: TicketStatusDialog, useValue: { open } },
    ],
  });
  await startApp();
  await TestBed.inject(TicketChanges).offerCompletion();
  expect(ticket()).toEqual({ id: '9', localId: undefined, status: 'Completed', ticketNumber: '1001' });
});
