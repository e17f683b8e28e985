/*
 * Checks, in tables, which tabs a ticket shows, who sees contact details and who may delete a
 * note; a row pairs flags and ticket data with the expected answer.
 */
import type { SessionUser } from '@/wiring/sessionUser';
import { mayDeleteNote, maySeeContactInfo } from './ticketRights';
import { ticketTabs } from './ticketTabs';

type Rights = Partial<SessionUser>;
const cleaner: Rights = { isAppRestricted: '1' };
const full: Rights = { access_tickets_full: '1' };
const mobile: Rights = { access_tickets_mobile: '1' };
const timekeeper: Rights = { access_timekeeping_view_all: '1' };

// The module wins over displayAreas: Janitorial keeps Areas though the flag is false, while Carpet
// gets Areas only from the flag. Text that is not JSON counts as no flag and must not throw.
it.each<[string | null, string | null, Rights, string]>([
  [null, null, timekeeper, 'Info Notes Images Time History'],
  [null, null, { ...timekeeper, ...cleaner }, 'Info Notes Images History'],
  ['Move In/Out', null, {}, 'Info Areas Notes Images History'],
  ['Janitorial', '{"displayAreas":false}', {}, 'Info Areas Notes Images History'],
  ['Carpet', '{"displayAreas":true}', {}, 'Info Areas Notes Images History'],
  ['Carpet', 'no JSON', {}, 'Info Work Notes Images History'],
  ['Inspections', null, {}, 'Info Inspects Notes Images History'],
])('a ticket of %s with %s has for %j the tabs %s', (moduleName, extendedData, user, titles) => {
  const tabs = ticketTabs({ moduleName, extendedData }, user).filter((tab) => tab.hasAccess);
  expect(tabs.map((tab) => tab.title).join(' ')).toBe(titles);
});

// With access_customers alone the contact of prospect '1' is seen, but adding ticket access makes
// access_prospects the flag that counts. The value may come as a number or as text.
it.each<[Rights, string | number, boolean]>([
  [{ access_customers: '1' }, '1', true],
  [{ access_prospects: '1' }, '1', false],
  [{ ...mobile, access_customers: '1' }, 1, false],
  [{ ...mobile, access_prospects: '1' }, '1', true],
  [{ ...full, access_prospects: '1' }, 0, false],
  [{ ...full, access_customers: '1' }, '0', true],
  [{ ...cleaner, access_customers: '1' }, '0', false],
  [{ ...cleaner, access_contactInfo: '1' }, '1', true],
])('%j with isProspect %j sees the contact: %s', (user, isProspect, sees) => {
  expect(maySeeContactInfo(user, isProspect)).toBe(sees);
});

// Author '7' makes it the user's own note. Completion blocks even full access there, but not a
// restricted user, whom full access in turn does not help with the note of '8'.
it.each([
  [full, '8', 'Open', true],
  [full, '7', 'Completed', false],
  [mobile, '7', 'Open', true],
  [mobile, '8', 'Open', false],
  [cleaner, '7', 'Completed', true],
  [{ ...cleaner, ...full }, '8', 'Open', false],
] as const)(
  'user 7 with %j may delete the note of %s on a ticket that is %s: %s',
  (user, author, status, may) => {
    expect(mayDeleteNote({ ...user, userAccessId: '7' }, author, status)).toBe(may);
  },
);
