import { store } from '../../support/screens.ts';
import { open, type Step } from '../../tour/steps.ts';

/** The ids of the demo tickets that tests rely on (`server/demo/tickets/jobs.ts`). A number is its id plus 300. */
export const demoTicket = {
  /** Made by hand, overdue; three notes, one of them in Spanish, and a timesheet. */
  lobby: '701',
  /** Today, at a further building; work types without areas. */
  windows: '702',
  /** Tomorrow; areas with work types. */
  turnover: '703',
  /** Today; janitorial areas with days. */
  practice: '704',
  moveOut: '705',
  /** Completed, with three timesheets. */
  tiles: '707',
  inspection: '709',
  /** Today at any time, with nothing but its "created" entry. */
  stain: '710',
  /** With a fence of 75 m around its building. */
  unscheduled: '712',
  /** "admin" is checked in on it. */
  running: '713',
  /** Unscheduled too. */
  signs: '714',
} as const;

type Tab = 'Info' | 'Areas' | 'Worktypes' | 'InspectList' | 'Notes' | 'Images' | 'Time' | 'History';

/** Opens a ticket as the way back from a page of the web site does. Not from within another ticket. */
export const openTicket =
  (id: string, tab: Tab = 'Info'): Step =>
  async (phone) => {
    await store(phone, { ticketViewAttachId: id });
    await open(`member.tickets.ticket.ticket${tab}`)(phone);
    await phone.page.getByRole('navigation', { name: 'Tabs' }).waitFor();
  };
