/*
 * Builds the tab list of a ticket: fixed tabs, at most one work tab chosen by the ticket's module
 * and extended data, and a Time tab that depends on the user's rights.
 */
import type { TabMenuTab } from '@/common/Widgets/tabBar/tab';
import { extendedDataOf, type Ticket } from '@/domain/Tickets/ticket';
import { moduleOf } from '@/domain/Tickets/workModel';
import type { SessionUser } from '@/wiring/sessionUser';
import { maySeeTime } from './ticketRights';

type Trade = Pick<Ticket, 'moduleName' | 'extendedData'>;

const shell = 'member.tickets.ticket';

/**
 * The keys are also the tab titles, and TicketWork compares them to pick the load that runs.
 */
const workTabs = {
  Inspects: `${shell}.ticketInspectList`,
  Areas: `${shell}.ticketAreas`,
  Work: `${shell}.ticketWorktypes`,
} as const;

/** The tab that shows the ticket's work lines. A ticket made by hand has none. */
export function workTabOf(ticket: Trade): keyof typeof workTabs | undefined {
  const module = moduleOf(ticket);
  if (!module) return undefined;
  if (module === 'Inspections') return 'Inspects';
  // For Carpet, say, the extended data decides: displayAreas true gives 'Areas', otherwise it is
  // 'Work'.
  const hasAreas = module === 'Moving' || module === 'Janitorial' || extendedDataOf(ticket).displayAreas;
  return hasAreas ? 'Areas' : 'Work';
}

export function ticketTabs(ticket: Trade, user: Partial<SessionUser>): TabMenuTab[] {
  const work = workTabOf(ticket);
  // The Time tab stays in the list with hasAccess false when the user may not see it; the work tab
  // is left out altogether when the ticket has no module.
  return [
    { title: 'Info', state: `${shell}.ticketInfo`, hasAccess: true },
    ...(work ? [{ title: work, state: workTabs[work], hasAccess: true }] : []),
    { title: 'Notes', state: `${shell}.ticketNotes`, hasAccess: true },
    { title: 'Images', state: `${shell}.ticketImages`, hasAccess: true },
    { title: 'Time', state: `${shell}.ticketTime`, hasAccess: maySeeTime(user) },
    { title: 'History', state: `${shell}.ticketHistory`, hasAccess: true },
  ];
}
