/*
 * Checks how a change of status merges into the ticket on show, which work day it is dated by, and
 * that it stops once its tab is gone. The status dialog is replaced by a function, so each test
 * decides what happens while the dialog is open. The ticket is a real signal, which lets a test
 * change it in between as a sync would.
 */
import { signal, type WritableSignal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { DialogDismissed } from '@/common/Dialogs/dialogHandle';
import type { ShownTicket } from '@/domain/Tickets/ticket';
import { TicketStatusDialog } from '@/domain/Tickets/ticketStatusDialog';
import { TicketScreenState } from '../Ticket/ticketScreenState';
import { TicketTimeline } from '../Ticket/ticketTimeline';
import { TicketChanges } from './ticketChanges';

/**
 * Has a localId but no id and no number yet.
 */
const waiting: Partial<ShownTicket> = { localId: 4, status: 'Open', ticketNumber: undefined };

/** Of a ticket that is on the phone only, with `open` in place of the dialog. */
async function changesOf(ticket: WritableSignal<Partial<ShownTicket>>, open: TicketStatusDialog['open']) {
  const prefs = { datePref: 'MM/DD/YYYY', timezonePref: 'America/New_York' };
  const state = { ticket, info: { value: () => prefs }, user: {} };
  TestBed.configureTestingModule({
    providers: [
      TicketChanges,
      { provide: TicketScreenState, useValue: state },
      { provide: TicketTimeline, useValue: {} },
      { provide: TicketStatusDialog, useValue: { open } },
    ],
  });
  const { http } = await startApp();
  // Creating the service also starts the request for the work day. A test that leaves it
  // unanswered works with an unknown work day.
  return { changes: TestBed.inject(TicketChanges), http };
}

it('keeps the number that a ticket gets from a sync while its status is changed', async () => {
  const ticket = signal(waiting);
  const { changes } = await changesOf(ticket, async ({ ticket: opened, status }) => {
    const uploaded = { id: '9', localId: undefined };
    // The signal gets the number while the dialog is open, but the dialog's own copy below does
    // not.
    ticket.set({ ...waiting, ...uploaded, ticketNumber: '1001' });
    return { ticket: { ...opened, ...uploaded, status } };
  });
  await changes.offerCompletion();
  // The dialog's ticket differs from the one before in id, localId and status. Its number is
  // undefined in both, so it isn't a change and "1001" stays.
  expect(ticket()).toEqual({ id: '9', localId: undefined, status: 'Completed', ticketNumber: '1001' });
});

it('dates the status of a ticket that is on the phone only by the work day too', async () => {
  const open = vi.fn(async () => ({}));
  const { changes, http } = await changesOf(signal(waiting), open);
  (await sent(http, '/getWorkday')).flush('{"data":"04:00:00"}');
  // The preference is read when the dialog opens, so the reply must have arrived before that.
  await vi.waitFor(() => expect(changes.workdayPref.state()).toBe('filled'));
  await changes.offerCompletion();
  expect(open).toHaveBeenCalledWith(expect.objectContaining({ workdayPref: '04:00:00' }));
});

it('asks nothing about a ticket whose tab was left meanwhile', async () => {
  const open = vi.fn(async () => ({}));
  const { changes } = await changesOf(signal(waiting), open);
  // Destroys the injector, and with it the DestroyRef of the service, as leaving the tab does.
  TestBed.resetTestingModule();
  await expect(changes.offerCompletion()).rejects.toBeInstanceOf(DialogDismissed);
  expect(open).not.toHaveBeenCalled();
});
