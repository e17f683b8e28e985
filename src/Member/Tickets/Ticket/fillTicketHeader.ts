import { effect, inject } from '@angular/core';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { msg } from '@/common/Utils/msg';
import type { SessionUser } from '@/wiring/sessionUser';
import { mayEmailTicket } from './ticketRights';
import { TicketScreenState } from './ticketScreenState';

interface HeaderOptions {
  /** For a page below a tab: it has a title of its own, and no tab bar. */
  title?: () => string;
  mayEmail?: (user: SessionUser) => boolean;
}

/** Back, the ticket's number and "Email". Call it in the constructor of a tab. */
export function fillTicketHeader({ title, mayEmail = mayEmailTicket }: HeaderOptions = {}): void {
  const frame = inject(MemberFrame);
  const state = inject(TicketScreenState);
  frame.fill({
    navigationDisplay: { displayBack: true },
    tabSettings: { hideTabs: !!title },
    menuOption: mayEmail(state.user) ? { innerText: 'Email', click: () => state.emailTicket() } : {},
  });
  // A ticket made offline gets its number with the sync.
  const text = title ?? (() => state.ticket().ticketNumber || 'New Ticket');
  effect(() => frame.fill({ headerContent: { template: msg`${text()}` } }));
}
