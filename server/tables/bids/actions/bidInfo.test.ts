/*
 * Checks, against one started server, what happens around a bid when its frequency, its owner or
 * its combined bid changes. Each test works on bids of its own, such as 501 for the frequency and
 * 502 for the owner, but the records aren't reset in between. Within a test the order counts: it
 * reads the state, sends the change and reads again.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Row } from '../../../store/table.ts';
import { startServer } from '../../../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
let ask: (path: string, body?: object) => Promise<unknown>;

beforeAll(async () => {
  server = await startServer();
  const client = server.client();
  await client.signIn('master');
  ask = async (path, body) => (await client.api(path, body)).data;
});
afterAll(() => server.stop());

/**
 * Shortens the requests that deal with the members of a combined bid, which share one address.
 */
const member = (action: string, body: object) => ask(`/Janitorial/CombinedBid_Report/${action}`, body);

it('moves the standard tasks and the stairwells to the bid’s new frequency', async () => {
  const frequencies = async () =>
    ((await ask('/Janitorial/Users_stairwells/getStairwellsForReport', { reportid: '501' })) as Row[]).map(
      (row) => row['frequencyid'],
    );
  const [area] = (await ask('/Janitorial/Users_areaBuilding/getAreas_byReport', {
    reportid: '501',
  })) as Row[];
  const tasks = async () =>
    (await ask('/Janitorial/Users_tasks/getTasks_byAreaId_surface', { areaid: area['id'] })) as Row[];
  const before = (await tasks()).map((task) => task['frequencyid']);
  // Makes sure that the area has tasks of both kinds. Without a '5' and a '1' the comparison at
  // the end would prove little.
  expect(before).toEqual(expect.arrayContaining(['5', '1']));
  expect(new Set(await frequencies())).toEqual(new Set(['5']));
  await ask('/Janitorial/Report/updateFrequencyForBid', {
    reportId: '501',
    frequencyId: '2',
    oldFrequencyId: '5',
  });
  // The stairwells are asked for again, so this reads what was stored and not an answer of the
  // update.
  expect(new Set(await frequencies())).toEqual(new Set(['2']));
  // A weekly task stays weekly.
  expect((await tasks()).map((task) => task['frequencyid'])).toEqual(
    before.map((id) => (id === '5' ? '2' : id)),
  );
});

it('removes the coming follow-ups of a bid that changes hands', async () => {
  const followUps = () => ask('/Janitorial/FollowUps/getScheduledFollowUps', { reportId: '502' });
  expect(await followUps()).toHaveLength(1);
  await ask('/Janitorial/Report/changeAssignedUser', { reportId: '502', userAccessId: '63' });
  // The id was sent as text and comes back as a number, because the owner's own record supplies
  // it.
  expect(await ask('/Janitorial/Report/getAssignedUser', { bidId: '502' })).toBe(63);
  expect(await followUps()).toEqual([]);
});

// Bid 521 starts with follow-ups of several types. After the change of owner the full list, not
// just the scheduled one, must hold the two that remain.
it('leaves its next estimator neither the templates of the former one nor a follow-up without a day', async () => {
  const hilltop = { reportId: '521' };
  const templates = async (userAccessId: string) =>
    ((await ask('/Janitorial/FollowUpPrefs/getBidPrefs', { userAccessId, ...hilltop })) as Row[]).length;
  await ask('/Janitorial/Report/changeAssignedUser', { ...hilltop, userAccessId: '63' });
  // The six templates stay with user 61. The new owner, 63, sees none of them for this bid.
  expect([await templates('61'), await templates('63')]).toEqual([6, 0]);
  const left = (await ask('/Janitorial/FollowUps/getFollowUps', hilltop)) as Row[];
  expect(left.map((row) => row['followUpType'])).toEqual(['opportunity', 'walkthrough']);
});

it('keeps the members of a combined bid', async () => {
  const ofCombined = { combinedBidId: '71' };
  const base = { reportId: '512', module: 'janitorial' };
  // Gives the id of the combined bid that this bid is the base of, or an empty list when there is
  // none.
  const asBase = () => ask('/Janitorial/CombinedBid/checkForNonEmptyCombinedBid', base);
  const secondaries = async () => (await member('getSecondaryReports', ofCombined)) as Row[];
  expect(await asBase()).toBe(71);
  // Asked about the base itself the answer is empty; the next request, about the carpet bid, finds
  // the combined bid.
  expect(await member('getCombinedBids_withSecondary', base)).toEqual([]);
  expect(await member('getCombinedBids_withSecondary', { reportId: '513', module: 'carpet' })).toMatchObject([
    { ...base, ...ofCombined, reportname: 'Westgate full service', frequencyStr: '3 days/wk.' },
  ]);

  const [carpet, window] = await secondaries();
  await member('removeCombinedBid', { ...ofCombined, id: carpet['id'] });
  // Closes the gap that the removed carpet bid left: the window bid moves to position 2, and the
  // next free one is 3.
  await member('updatePositions', ofCombined);
  expect(await secondaries()).toMatchObject([{ reportname: 'Westgate windows', position: '2' }]);
  expect(Number(await member('getNextPosition', ofCombined))).toBe(3);
  // The removed carpet bid can be chosen again, while the window bid is still a member and so
  // isn't offered.
  expect(await member('getAvailableReports', ofCombined)).toMatchObject({
    carpet: [{ reportid: '513', reportname: 'Westgate carpets' }],
    window: [],
  });

  // With its last secondary bid gone, the base no longer counts as part of a filled combined bid.
  await member('removeCombinedBid', { ...ofCombined, id: window['id'] });
  expect(await asBase()).toEqual([]);
});
