/*
 * Declares the ticket screens: the lists, the two ways to create a ticket, and the open ticket
 * with its tabs. The tabs are children of one abstract state, which holds the ticket's parameters
 * and runs `loadTicket` when it is entered. Moving from tab to tab keeps that state, so the hook
 * doesn't run again as long as its parameters count as unchanged.
 */
import { Injector } from '@angular/core';
import type { Transition } from '@uirouter/angular';
import { ticketViewAttachConst } from '../storageKeys';
import { assign, assignState } from './employees';
import { needs, needsOrStored } from './needs';
import { blank, frame, screen, type LoadScreen, type StateTable } from './screen';

/**
 * Used twice: for the list of all tickets and for the one below a customer.
 */
const ticketList: LoadScreen = async () => (await import('@/Member/Tickets/List/ticketList')).TicketListCtrl;
const groupedList: LoadScreen = async () =>
  (await import('@/Member/Tickets/GroupedList/ticketListHeader')).TicketListHeaderCtrl;
const create: LoadScreen = async () =>
  (await import('@/Member/Tickets/Create/ticketCreate')).TicketCreateCtrl;

/** The ticket screen is entered only with its ticket. */
async function loadTicket(change: Transition) {
  // Checks the ticket parameters first, with the stored key as the other source. It builds a hook,
  // which is called here by hand with the same change.
  const named = await needsOrStored(ticketViewAttachConst, 'ticketId', 'ticketData')(change);
  // Whatever isn't `true` is the answer to the router, and goes back unchanged so that it decides
  // the change. The loader is then never fetched.
  if (named !== true) return named;
  // Fetched only now, which keeps the loader out of the bundle that declares the states.
  const { TicketLoader } = await import('@/Member/Tickets/Ticket/ticketLoader');
  // The hook runs outside of any component, so Angular's injector is taken from the change and
  // asked for the loader. The router waits for the result of `enter` before it goes on, and a
  // result of false or another target would stop or redirect the change.
  return change.injector().getNative<Injector>(Injector).get(TicketLoader).enter(change);
}

/**
 * Children inherit the parameters of `member.tickets.ticket`, so a tab declares only what it needs
 * beyond them, such as `areaId`. These extras are null unless given, and `ticketInspectView`
 * checks its own on entering.
 */
export const tickets = {
  'member.tickets': frame('/tickets'),
  'member.tickets.list': screen('/list', ticketList),
  'member.tickets.listHeader': screen('/listHeader', groupedList),
  'member.tickets.ticketCreate': screen('/ticketCreate', create, { params: blank('newCustomerId') }),
  'member.tickets.templateCreate': screen(
    '/templateCreate?module&page&bidId',
    async () =>
      (await import('@/Member/Tickets/TemplateCreate/ticketTemplateCreate')).TicketTemplateCreateController,
  ),

  'member.tickets.ticket': screen(
    '/ticket',
    async () => (await import('@/Member/Tickets/Ticket/ticket')).TicketCtrl,
    {
      abstract: true,
      params: blank('ticketId', 'ticketData', 'fromInspection', 'isNew'),
      onEnter: loadTicket,
    },
  ),
  'member.tickets.ticket.ticketInfo': screen(
    '/ticketInfo',
    async () => (await import('@/Member/Tickets/Info/ticketInfo')).TicketInfoCtrl,
  ),
  'member.tickets.ticket.assign': screen('/assign', assign, assignState),
  'member.tickets.ticket.ticketAreas': screen(
    '/ticketAreas',
    async () => (await import('@/Member/Tickets/Ticket/TicketAreas/ticketAreas')).TicketAreasCtrl,
  ),
  'member.tickets.ticket.ticketWorktypes': screen(
    '/ticketWorktypes',
    async () => (await import('@/Member/Tickets/Ticket/TicketWorktypes/ticketWorktypes')).TicketWorktypesCtrl,
    {
      params: blank('areaId'),
    },
  ),
  'member.tickets.ticket.ticketInspectList': screen(
    '/ticketInspectList',
    async () =>
      (await import('@/Member/Tickets/Ticket/TicketInspects/ticketInspectList')).TicketInspectListController,
  ),
  'member.tickets.ticket.ticketInspectView': screen(
    '/ticketInspectView',
    async () =>
      (await import('@/Member/Tickets/Ticket/TicketInspects/ticketInspectView')).TicketInspectViewController,
    {
      params: blank('selectedInspect'),
      onEnter: needs('selectedInspect'),
    },
  ),
  'member.tickets.ticket.ticketNotes': screen(
    '/ticketNotes',
    async () => (await import('@/Member/Tickets/Ticket/TicketNotes/ticketNotes')).TicketNotesCtrl,
  ),
  'member.tickets.ticket.ticketComment': screen(
    '/ticketComment',
    async () => (await import('@/Member/Tickets/Ticket/TicketComment/ticketComment')).TicketCommentCtrl,
    {
      params: blank('comment'),
    },
  ),
  'member.tickets.ticket.ticketImages': screen(
    '/ticketImages',
    async () => (await import('@/Member/Tickets/Ticket/TicketImages/ticketImages')).TicketImagesCtrl,
  ),
  'member.tickets.ticket.ticketTime': screen(
    '/ticketTime',
    async () => (await import('@/Member/Tickets/Ticket/TicketTime/ticketTime')).TicketTimeCtrl,
  ),
  'member.tickets.ticket.ticketHistory': screen(
    '/ticketHistory',
    async () => (await import('@/Member/Tickets/Ticket/TicketHistory/ticketHistory')).TicketHistoryCtrl,
  ),

  'member.customers.customer.tickets': frame('/tickets'),
  'member.customers.customer.tickets.list': screen('/list', ticketList),
} satisfies StateTable;
