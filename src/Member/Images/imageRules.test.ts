/*
 * Checks `mayDeleteImage` against a table in which each row gives a photo, a user and whether
 * "Delete" is offered.
 */
import type { SessionUser } from '@/wiring/sessionUser';
import { mayDeleteImage, type ViewedImage } from './imageRules';

type User = Partial<SessionUser>;
/**
 * Has no full rights at all, so on tickets just the matching author id 64 can let this user
 * delete.
 */
const staff: User = { userAccessId: '64', isAppRestricted: '0' };
const tickets: User = { ...staff, access_tickets_full: '1' };
const checklists: User = { ...staff, access_checklists_full: '1' };

// A missing status counts as open, and the author id matches as number or text. The `Inspects`
// rows leave out `isAppRestricted`, which that type doesn't look at, whereas a restricted user
// loses the full right to tickets.
it.each<[ViewedImage, User, boolean]>([
  [{ type: 'Tickets' }, tickets, true],
  [{ type: 'Tickets', status: 'Completed', authorId: '64' }, tickets, false],
  [{ type: 'Tickets', status: 'Open' }, { ...tickets, isAppRestricted: '1' }, false],
  [{ type: 'Tickets', status: 'Open', authorId: 64 }, staff, true],
  [{ type: 'Tickets', status: 'Open', authorId: '62' }, staff, false],
  [{ type: 'Inspections' }, tickets, true],
  [{ type: 'Inspections' }, { ...staff, access_inspections_full: '1' }, false],
  [{ type: 'Checklists' }, staff, true],
  [{ type: 'Checklists', readOnly: true }, staff, false],
  [{ type: 'Checklists', readOnly: true }, checklists, true],
  [{ type: 'CustomerBuildings' }, staff, true],
  [{ type: 'Inspects' }, tickets, false],
  [{ type: 'Inspects' }, { access_inspections_full: '1' }, true],
  [{ type: 'Inspects', status: 'Completed' }, { access_inspections_full: '1' }, false],
  [{ type: 'Inspects', status: 'Open' }, { access_inspections_mobile: '1' }, false],
  [{ type: 'Inspects', startedInspection: true }, { access_inspections_mobile: '1' }, true],
])('offers "Delete" on %j to %j: %s', (image, user, isOffered) => {
  expect(mayDeleteImage(image, user)).toBe(isOffered);
});
