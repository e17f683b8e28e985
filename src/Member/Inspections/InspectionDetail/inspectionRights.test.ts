/*
 * Tables of users, inputs and expected answers for three rules: who has started an inspection, who
 * sees the time and who sees a customer's contact. Rights are the strings '1' and '0', and a right
 * that a row leaves out is not granted.
 */
import type { SessionUser } from '@/wiring/sessionUser';
import { hasStarted, maySeeContactInfo, maySeeTime } from './inspectionRights';

type Rights = Partial<SessionUser>;
const mobile: Rights = { userAccessId: '7', access_inspections_mobile: '1' };
const full: Rights = { userAccessId: '7', access_inspections_full: '1' };

it.each([
  [mobile, ['started by 7'], true],
  [mobile, ['completed by 7', 'started by 8'], false],
  // The newest start counts.
  [mobile, ['started by 8', 'started by 7'], false],
  [mobile, [], false],
  [full, ['started by 7'], false],
])('%j with the entries %j has started the inspection: %s', (user, entries, has) => {
  // 'started by 7' becomes the type 'started' and the userAccessId '7'. The rows keep their order,
  // newest first.
  const rows = entries.map((entry) => entry.split(' by '));
  expect(
    hasStarted(
      user,
      rows.map(([historyType, userAccessId]) => ({ historyType, userAccessId })),
    ),
  ).toBe(has);
});

// The restriction outweighs a right to timekeeping, and without a restriction such a right is
// still needed.
it.each<[Rights, boolean]>([
  [{ isAppRestricted: '1', access_timekeeping_full: '1' }, false],
  [{ isAppRestricted: '0', access_timekeeping_view_all: '1' }, true],
  [{ isAppRestricted: '0' }, false],
])('%j sees the time: %s', (user, sees) => {
  expect(maySeeTime(user)).toBe(sees);
});

// With a right to inspections, customers and prospects each need their own right. The last row
// shows that the restriction outweighs them.
it.each<[Rights, string, boolean]>([
  [{ ...full, access_customers: '1' }, '0', true],
  [{ ...full, access_customers: '1' }, '1', false],
  [{ ...mobile, access_prospects: '1' }, '1', true],
  [{ ...mobile, access_prospects: '1' }, '0', false],
  // Without the right to inspections the one to customers decides.
  [{ access_customers: '1' }, '1', true],
  [{ access_prospects: '1' }, '1', false],
  [{ ...full, access_customers: '1', isAppRestricted: '1' }, '0', false],
])('%j sees the contact of a customer with isProspect %s: %s', (user, isProspect, sees) => {
  expect(maySeeContactInfo(user, isProspect)).toBe(sees);
});
