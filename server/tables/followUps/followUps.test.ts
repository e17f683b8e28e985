/*
 * Checks follow-ups, templates and the history of sent e-mails through the API of a running
 * server. One server and one signed-in client serve all tests, so what a test writes is still
 * there for the next. The expected ids and counts rest on the data that the server starts with,
 * and change along with it.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Row } from '../../store/table.ts';
import type { Client } from '../../testing/client.ts';
import { startServer } from '../../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
let client: Client;

beforeAll(async () => {
  server = await startServer();
  client = server.client();
  await client.signIn('master');
});
afterAll(() => server.stop());

/**
 * Returns only the data and does not look at the status, so a test of a refusal calls the client
 * itself.
 */
const ask = async (path: string, body: object) =>
  (await client.api(`/Janitorial/${path}`, body)).data as Row[];

it('groups what is scheduled for the bids of one user by day', async () => {
  const group = async (grouping: string, userAccessId = '61') =>
    (await ask('FollowUps/getFollowUpsForGroup', { userAccessId, grouping })).map(
      ({ reportId, followUpType, autoSendStatus }) => `${reportId} ${followUpType} ${autoSendStatus}`,
    );
  // The order counts here: rows come sorted by the date they are to be sent.
  expect(await group('Overdue')).toEqual(['522 walkthrough Manual', '522 first Manual']);
  expect(await group('Today')).toEqual(['522 second Manual']);
  expect(await group('Upcoming')).toHaveLength(6);
  // User 62 gets other rows than 61 although the same client asks, so the list follows
  // `userAccessId` and not the login.
  expect(await group('Upcoming', '62')).toEqual(['502 first Auto Send']);
});

it('gives each user their own templates once', async () => {
  const own = { userAccessId: '63' };
  // The user must start with no templates, or the count at the end would prove nothing.
  expect(await ask('FollowUpPrefs/getUserPrefs', own)).toEqual([]);
  await ask('FollowUpPrefs/createDefaultPrefs', own);
  // The second call is the point of the test: without the check for present types there would be
  // 12 rows, not 6.
  await ask('FollowUpPrefs/createDefaultPrefs', own);
  expect(await ask('FollowUpPrefs/getUserPrefs', own)).toHaveLength(6);
});

it('stores a reminder whole, and empties what its change lacks', async () => {
  const [{ id: followUpId }] = await ask('FollowUps/getScheduledFollowUps', { reportId: '522' });
  const reminderAfter = async (reminder: object) => {
    await ask('FollowUps/setReminderInfoById', { followUpId, ...reminder });
    return (await client.api(`/Janitorial/FollowUps/${followUpId}`, {}, 'GET')).data as Row;
  };
  // Booleans go in, and the row gives back "1" and "0".
  const stored = await reminderAfter({ remindText: '5035550100', remindByText: true, remindByEmail: false });
  expect(stored).toMatchObject({ remindText: '5035550100', remindByText: '1', remindByEmail: '0' });
  // Only one field is sent this time. Comparing with all of `stored` shows that the other reminder
  // texts are emptied while the rest of the row stays as it was.
  expect(await reminderAfter({ remindByEmail: true })).toEqual({
    ...stored,
    remindText: null,
    remindByText: null,
    remindByEmail: '1',
  });
});

/**
 * A complete, valid request; the tests below change one part of it at a time.
 */
const query = {
  userAccessId: '61',
  start: 1,
  end: 25,
  filterParams: {},
  sortParams: { column: 'FUER.statusDate', order: 'DESC' },
};
const sent = (changes: object) =>
  ask('FollowUpEmailHistory/getEmailHistoryDataByUAID', { ...query, ...changes });

it('lists sent e-mails a page at a time, filtered, with those of deleted bids', async () => {
  const [first, rest] = [await sent({}), await sent({ start: 26, end: 50 })];
  // 25 and 8 make 33 e-mails in all, so the second page is cut short by the end of the list.
  expect([first.length, rest.length]).toEqual([25, 8]);
  expect(first[0]).toMatchObject({ reportId: '522', statusType: 'Returned' });
  // An e-mail whose bid is gone stays in the list, with no bid to link to.
  expect(rest[0]['reportId']).toBeNull();
  // Both filters must hold for a row, while any value within one list will do.
  const notDelivered = { 'FUER.statusType': ['Sent', 'Returned'], 'FUEH.followUpType': ['opportunity'] };
  expect(await sent({ filterParams: notDelivered })).toHaveLength(1);
  expect(await sent({ filterParams: { searchBar: 'hilltop evenings' } })).toHaveLength(2);
});

// Each case breaks one name. "constructor" is there because every plain object inherits it, so a
// simple lookup would find something.
it.each<[string, object]>([
  ['a filter', { filterParams: { '1=1; drop table x': ['Sent'] } }],
  ['an inherited name', { filterParams: { constructor: 'x' } }],
  ['a column', { sortParams: { column: 'attachmentKey', order: 'DESC' } }],
  ['an order', { sortParams: { column: 'FUER.statusDate', order: 'DESC; --' } }],
])('refuses %s that the list does not have', async (_, changes) => {
  const path = '/Janitorial/FollowUpEmailHistory/getEmailHistoryDataByUAID';
  expect((await client.api(path, { ...query, ...changes })).status).toBe(400);
});
