/*
 * Tests rules of the Info tab that need no running app, calling them with plain objects that hold
 * just the fields in question. They cover which building a bid points to, who may delete it, how
 * texts are escaped and which contacts get a link.
 */
import { expect, it } from 'vitest';
import { linkOf } from '@/domain/Bids/Records/placeLink';
import type { SessionUser } from '@/wiring/sessionUser';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { buildingContacts, customerContacts } from './contactRows';
import { assignQuestion, frequencyIdOf, mayDelete } from './infoRules';

const { janitorial, disinfecting, construction } = moduleLookupConst;

// In the first row the building has the same id as the customer and must still count as a
// building. '0', an empty text and null each mean that there is none.
it.each([
  [janitorial, { linkId: '12', customerBuildingId: '12' }, '12'],
  [janitorial, { linkId: '12', customerBuildingId: '0' }, null],
  [janitorial, { linkId: '12', customerBuildingId: '' }, null],
  [disinfecting, { customerId: '12', customerBuildingId: null }, null],
])('takes a bid for the main address only when it names no building: %#', (trade, bid, buildingId) => {
  expect(linkOf(trade, bid)).toEqual({ customerId: '12', buildingId });
});

it('finds a frequency that is stored as a decimal', () => {
  expect(frequencyIdOf({ frequencyid: '7.0' })).toBe('7');
});

// A master needs the flag of the trade but no assignment; an admin needs both. The id '61' makes
// sure that starting with '6' isn't enough.
it.each([
  ['master', '1', undefined, true],
  ['master', '0', '6', false],
  ['admin', '1', '6', true],
  ['admin', '1', '61', false],
  ['admin', '1', undefined, false],
])('a %s with flag %s, bid assigned to %s: may delete is %s', (role, flag, id, expected) => {
  const user = { role, userAccessId: '6', access_construction: flag } as SessionUser;
  const assignee = id ? { id, userAccessId: id, displayName: '' } : undefined;
  expect(mayDelete(user, construction, assignee)).toBe(expected);
});

it('names all that a reassignment does, and escapes the name', () => {
  expect(assignQuestion('<b>Al', { isBase: true, hasFollowUps: true })).toBe(
    'Will Remove Scheduled Follow-ups<br>From Today and Later<br><br>Assign to &lt;b&gt;Al?' +
      '<br/>(Will change all bids in linked Combined Bid)',
  );
});

it("links a building's contacts with their texts encoded, and a customer's not at all", () => {
  // Unencoded, the # would cut the phone number short and the ? would turn the rest of the address
  // into a header that adds a recipient.
  const place = { phone2: '555#1', phone2Type: '5', email: 'a@x.example,b?cc=c@x.example' };
  // A row without a url gives an empty array, which flatMap drops, so only real links are
  // compared.
  const links = (boxes: ReturnType<typeof buildingContacts>) =>
    boxes.flatMap(({ rows }) => rows).flatMap(({ label, link }) => (link?.url ? `${label} ${link.url}` : []));
  expect(links(buildingContacts(place))).toEqual([
    'Mobile tel:555%231',
    'Email mailto:a@x.example,b%3Fcc%3Dc@x.example',
  ]);
  expect(links(customerContacts(place))).toEqual([]);
});
