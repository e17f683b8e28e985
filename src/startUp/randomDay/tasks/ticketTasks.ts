/*
 * Random actions of a user on the tickets of their desk: creating, describing, noting, removing a
 * note and taking a photo. Apart from the creation, they pick from `desk.tickets`, which therefore
 * must not be empty. New texts go through `write`, which notes them in the journal and looks for
 * them on the screen, while a removal is noted here.
 */
import { TestBed } from '@angular/core/testing';
import { SignedInUser } from '@/common/Account/signedInUser';
import { TicketHistoryStore } from '@/domain/Tickets/offline/ticketHistoryStore';
import { TicketStore } from '@/domain/Tickets/offline/ticketStore';
import type { ShownTicket } from '@/domain/Tickets/ticket';
import { outcomeOf, read, takePhoto, write, type Task } from './task';

/** Its user goes on with the ids that they got, whatever becomes of the ticket. */
export async function createTicket(task: Task): Promise<void> {
  const store = TestBed.inject(TicketStore);
  const ticket: ShownTicket = {
    name: task.text,
    ticketNumber: null,
    userId: TestBed.inject(SignedInUser).userId,
    moduleName: null,
    categoryId: '1',
    status: 'Open',
    customerId: '12',
    customerBuildingId: null,
    buildingName: 'Harbor Dental',
    description: null,
  };
  const result = await write(task, {
    place: ['Tickets_Ticket', 'name'],
    run: () => store.create(ticket),
    show: () => store.listOffline(),
  });
  // Only a saved ticket joins the desk, with the ids from the result. After any other outcome
  // later tasks don't pick it.
  if (result !== 'killed' && result.outcome === 'saved') task.desk.tickets.push(result.data);
}

export async function describeTicket(task: Task): Promise<void> {
  const store = TestBed.inject(TicketStore);
  const { id, localId } = task.pick(task.desk.tickets);
  // Used twice: before the write for the description that gets replaced, and after it to check
  // that the new one is shown.
  const load = () => store.load({ id, localId });
  const ticket = await read(task, load());
  if (!ticket) return;
  await write(task, {
    place: ['Tickets_Ticket', 'description'],
    run: () => store.save(ticket, { description: task.text }),
    show: load,
    replaced: { id: id ?? localId, text: ticket.description },
  });
}

export async function noteOnTicket(task: Task): Promise<void> {
  const store = TestBed.inject(TicketHistoryStore);
  const ticket = task.pick(task.desk.tickets);
  await write(task, {
    place: ['Tickets_TicketHistory', 'comment'],
    run: () => store.add(ticket, { type: 'comment', comment: task.text }),
    show: () => store.load(ticket),
  });
}

export async function removeTicketNote(task: Task): Promise<void> {
  const store = TestBed.inject(TicketHistoryStore);
  const entries = await read(task, store.load(task.pick(task.desk.tickets)));
  // Keeps to notes whose text the journal knows, because a removal is noted by its text and not by
  // an id.
  const notes = entries?.filter(({ comment }) => task.journal.knows(comment));
  // Covers both a history that couldn't be read and one without such notes.
  if (!notes?.length) return;
  const note = task.pick(notes);
  task.journal.removed(note.comment!, outcomeOf(await task.phone.until(store.remove(note))));
}

export async function photographTicket(task: Task): Promise<void> {
  await takePhoto(task, 'Tickets', task.pick(task.desk.tickets));
}
