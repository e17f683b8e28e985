/*
 * Derives from the access flags of a user's record what the ticket screen may offer, with separate
 * treatment for users for whom isAppRestricted holds.
 */
import { hasFullTicketAccess, hasTicketAccess, isAppRestricted } from '@/common/Account/rights';
import { sameText } from '@/common/Utils/sameText';
import type { TicketStatus } from '@/domain/Tickets/ticket';
import type { SessionUser } from '@/wiring/sessionUser';

type Rights = Partial<SessionUser>;

export const statusOptionsOf = (user: Rights): TicketStatus[] =>
  hasTicketAccess(user) && !isAppRestricted(user) ? ['Open', 'Completed', 'Skipped'] : ['Open', 'Completed'];

export const mayEmailTicket = (user: Rights) => hasFullTicketAccess(user) && !isAppRestricted(user);

export const maySeeTime = (user: Rights) =>
  !isAppRestricted(user) &&
  (user.access_timekeeping_full === '1' || user.access_timekeeping_view_all === '1');

export function maySeeContactInfo(user: Rights, isProspect: string | number | null | undefined): boolean {
  if (isAppRestricted(user)) return user.access_contactInfo === '1';
  // Prospect '0' needs access_customers and '1' needs access_prospects; with neither value, ticket
  // access is enough. Without ticket access, access_customers decides whatever the value is.
  if (!hasTicketAccess(user) || sameText(isProspect, '0')) return user.access_customers === '1';
  return !sameText(isProspect, '1') || user.access_prospects === '1';
}

export function mayDeleteNote(user: Rights, authorId: string | null, status: TicketStatus): boolean {
  // A note without an author is nobody's own, even if the user's record has no userAccessId.
  const isOwn = !!authorId && sameText(authorId, user.userAccessId);
  if (isAppRestricted(user)) return isOwn;
  return status === 'Open' && (isOwn || hasFullTicketAccess(user));
}
