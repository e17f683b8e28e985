/*
 * Decides from a user's role and two access flags who may edit checklists and who may see them;
 * editing includes seeing.
 */
import type { SessionUser } from '@/wiring/sessionUser';

type Rights = Pick<SessionUser, 'role' | 'access_checklists_full' | 'access_checklists_read_only'>;

export function mayEditChecklists(user: Rights): boolean {
  return user.role === 'master' || user.access_checklists_full === '1';
}

export function maySeeChecklists(user: Rights): boolean {
  return mayEditChecklists(user) || user.access_checklists_read_only === '1';
}
