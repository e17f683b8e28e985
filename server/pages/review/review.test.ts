/*
 * Follows a review from the e-mail that carries its link to the pages that a stranger and a
 * signed-in user can open. `mailReview` sends one and returns the link's key, and `open` reads it
 * with whichever client is given. Server, outbox and view history are shared by all tests, so they
 * look at the newest entries and don't count on an empty start.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Client } from '../../testing/client.ts';
import { startServer } from '../../testing/startServer.ts';

/**
 * Serves the review as it was sent, found by a link or by an e-mail's id.
 */
const readOnly = '/inspections/inspectionReview/readOnlyInspectionReview.php';
/**
 * Takes an inspection's id together with a token and a user.
 */
const current = '/inspections/inspectionReview/accessInspectionReview.php';

let server: Awaited<ReturnType<typeof startServer>>;
let master: Client;
let token: string;
/** Behind the demo company's only ticket from an inspection: it has photos, notes and signatures. */
let inspectionId: string;

beforeAll(async () => {
  server = await startServer();
  master = server.client();
  ({ token } = await master.signIn('master'));
  const { data } = await master.api('/Janitorial/Inspections/getInspectionsByUser');
  const rows = data as { id: string; inspectionNumber: string }[];
  // The id is looked up by the inspection's number, so the tests don't depend on how ids are given
  // out.
  inspectionId = rows.find(({ inspectionNumber }) => inspectionNumber === '200')!.id;
});
afterAll(() => server.stop());

const open = (client: Client, linkData: string) =>
  client.json(readOnly, { linkData, type: 'performanceReview' });

/**
 * `chosen` is laid over the basic options; passing it replaces the default as a whole, so `{}`
 * also leaves out the report.
 */
async function mailReview(
  chosen: object = { linkToInsp: 1, notesAndImg: 7 },
  recipients = 'Office@HarborDental.example, lab@harbordental.example',
): Promise<string> {
  // `scoreHistory` is a text on purpose beside the number in `performanceToGoal`: both forms count
  // as chosen.
  const reviewOptions = { performanceToGoal: 1, scoreHistory: '1', historyCount: 2, ...chosen };
  const email = { type: 'inspectionReview', itemId: inspectionId, recipients, subject: 'Hi' };
  await master.json('/Email/emailFromJS.php', { token, email: { ...email, reviewOptions } });
  // Takes the newest message, so calls have to be awaited one after the other to get their own
  // link.
  const { text } = (await server.switches.outbox()).at(-1)!;
  return /\/Mobile\/#\/member\/review\/inspection\/(\S+)$/.exec(text)![1];
}

it('shows whoever has the link of an e-mail the review as it was sent, and records the visit', async () => {
  const link = await mailReview();
  // Opened before the inspection is changed, to have the score as it was sent.
  const { score } = (await open(server.client(), link)).data.data.inspectionData;
  // Changes the live inspection; the same link must still show the earlier score.
  await master.api(`/Janitorial/Inspections/${inspectionId}`, { score: '1' });

  const { data: record } = (await open(server.client(), link)).data;
  // Goes to an address that no contact has, so this visit is recorded under the address itself.
  await open(server.client(), await mailReview({}, 'new@harbordental.example'));
  expect(record).toMatchObject({
    inspectionData: { id: inspectionId, inspectionNumber: '200', score },
    userData: { userId: '41', companyName: 'Brightside Cleaning' },
    customerBuildingData: { customerName: 'Harbor Dental' },
    reviewOptions: { performanceToGoal: 1, bestAreas: 0, notesAndImg: 7 },
    signatureData: { customerName: 'Dr. Ana Wong', customerData: expect.stringMatching(/^data:image/) },
  });
  // A `historyCount` of 2 gives three entries: two earlier scores and, in last place, the
  // inspection's own.
  expect(record.scoreHistoryData).toHaveLength(3);
  expect(record.scoreHistoryData.at(-1)).toEqual({ score, completedDate: record.inspectionCompletedDate });

  const visits = await master.api('/Janitorial/InspectionEmailHistory/getInspectionEmailHistory', {
    customerId: '12',
  });
  const viewed = (visits.data as { historyType: string }[]).filter(
    ({ historyType }) => historyType === 'viewed',
  );
  // The latest visit comes first. The two before it bear the contact's name, although the e-mail's
  // address was written in other letter case.
  expect(viewed.slice(0, 3)).toMatchObject([
    { creator: 'new@harbordental.example' },
    { creator: 'Ana Wong', inspectionId },
    { creator: 'Ana Wong' },
  ]);
});

it('keeps from the link what the sender chose to leave out', async () => {
  const read = async (chosen: object) => (await open(server.client(), await mailReview(chosen))).data.data;
  // Asks for photos, notes and signatures but not for the report they belong to, so 7 has no
  // effect.
  const bare = await read({ scoreHistory: 0, notesAndImg: 7 });
  expect(bare).toMatchObject({ scoreHistoryData: [], donutRatingsData: [], completedPDFData: [] });
  expect(bare).toMatchObject({ inspectImages: [], signatureData: null });

  // Matches only a comment with text in it; one that was left out is null and has no opening
  // quote.
  const note = /"comment":"[^"]/;
  expect(JSON.stringify(await read({ linkToInsp: 1, notesAndImg: 2 }))).toMatch(note);
  // With 1 only the photo bit is set: the report stays, its comments are emptied and the images
  // are kept.
  const withPhotos = await read({ linkToInsp: 1, notesAndImg: 1 });
  expect(JSON.stringify(withPhotos)).not.toMatch(note);
  expect(withPhotos.inspectImages).not.toEqual([]);
});

it('gives nothing for a link that was changed, made up or meant for something else', async () => {
  const link = await mailReview();
  // The key has two halves joined by a dot, which lets each be swapped or dropped on its own.
  const [body, signature] = link.split('.');
  // Well-formed content for another e-mail, tried below with a signature that was made for the
  // first.
  const other = Buffer.from(JSON.stringify({ account: '41', emailId: '1' })).toString('base64url');
  const { data: record } = (await open(server.client(), link)).data;
  // A photo's key is a real one, but made for another purpose, so it must not open a review.
  const [{ reference }] = record.inspectImages;
  for (const changed of [`${other}.${signature}`, body, `${body}.`, `${link}x.`, reference, '', '1'])
    expect([changed, (await open(server.client(), changed)).status]).toEqual([changed, 404]);
});

it('hands out the photos of a review by their keys, and no others', async () => {
  const stranger = server.client();
  const { data: record } = (await open(stranger, await mailReview())).data;
  const ask = (reference: string, type = 'Inspects') =>
    stranger.json('/images/getImageWithKey.php', { reference, type });
  const [{ reference, name }] = record.inspectImages;
  expect((await ask(reference)).data).toMatchObject({ data: expect.any(String), width: expect.any(Number) });
  // The plain file name, the right key with another type, and a key with one character added all
  // fail.
  for (const reply of [await ask(name), await ask(reference, 'Checklists'), await ask(`${reference}0`)])
    expect(reply.status).toBe(404);
  // The page also shows the sender's logo, which has to load without signing in.
  const logo = { skipToken: true, imageType: 'Logo', imageName: record.userData.companyLogo };
  expect((await stranger.json('/images/getImage.php', logo)).status).toBe(200);
});

it("answers an account's own users only", async () => {
  const other = server.client();
  const { token: others } = await other.signIn('other');
  const ask = async (client: Client, fields: object) =>
    (await client.json(current, { inspectionId, userId: '41', ...fields })).status;
  // The same inspection is found for its own account and is missing for the other one.
  expect([await ask(master, { token }), await ask(other, { token: others })]).toEqual([200, 404]);
  // A user id that doesn't fit gives 404, whereas a made-up token is refused with 403.
  expect([await ask(master, { token, userId: '42' }), await ask(other, { token: 'forged' })]).toEqual([
    404, 403,
  ]);

  // Makes sure that the history starts with an e-mail about this inspection, whose id is used
  // below.
  await mailReview();
  const { data } = await master.api('/Janitorial/InspectionEmailHistory/getInspectionEmailHistory', {
    customerId: '12',
  });
  const { emailId } = data[0];
  // Opens a sent review by its e-mail's id with a token, without the link.
  const sent = (body: object) =>
    master.json(readOnly, { emailId, userId: '41', token, inspectionId, ...body });
  // `emailCacheInspectionId` is added when a review is kept, so it shows that the stored record
  // was answered.
  expect((await sent({})).data.data).toMatchObject({ emailCacheInspectionId: inspectionId });
  // The e-mail exists, but the inspection named with it has to be its own.
  expect((await sent({ inspectionId: '1' })).status).toBe(404);
  expect((await sent({ token: others })).status).toBe(404);
});
