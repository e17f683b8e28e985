/*
 * Runs inspections from creation to report against a started server, through the calls a client
 * would make. One server and one signed-in master client are shared by all tests, so what a test
 * creates stays there for those after it. Tests that make inspections give them names of their
 * own, while the review, e-mail and assignment tests look up existing inspections by name.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Row } from '../../store/table.ts';
import type { Client } from '../../testing/client.ts';
import { startServer } from '../../testing/startServer.ts';

/**
 * Both are filled in beforeAll, so they can be used inside tests and helpers but not while the
 * file is loading.
 */
let server: Awaited<ReturnType<typeof startServer>>;
let master: Client;

beforeAll(async () => {
  server = await startServer();
  master = server.client();
  // Must finish before the first test, because `ask` sends its requests as this client.
  await master.signIn('master');
});
afterAll(() => server.stop());

/**
 * Works for paths below /Janitorial/ and keeps only the data of the reply. Tests that need a
 * status, a count or another path use the client itself.
 */
const ask = async (path: string, body: object = {}) => (await master.api(`/Janitorial/${path}`, body)).data;
/**
 * A name that isn't in the rows throws here, which fails the test at the lookup and not at some
 * later step.
 */
const named = (rows: Row[], name: string) => rows.find((row) => row['name'] === name)!['id'];

/**
 * The template is looked up as master even when `by` is somebody else, so an undefined result
 * comes from the create call and not from a list that the other user couldn't read.
 */
async function createFromTemplate(name: string, by = master): Promise<string | undefined> {
  const templates = await ask('InspectionTemplates/getInspectionTemplatesByCustomerAndRowNum', {
    id: '12',
    isSecondaryBuilding: false,
    start: 1,
    total: 40,
  });
  const body = { templateId: named(templates, 'Monthly walk-through'), name };
  const { data: id } = await by.api('/Janitorial/Inspections/createInspectionFromTemplate', body);
  // A reply without an id is passed on as it is, so a refusal stays undefined and doesn't become
  // the text 'undefined'.
  return id && String(id);
}

it('makes an inspection with the areas of its template, whose items start at their default levels', async () => {
  const inspectionId = await createFromTemplate('Probe');
  const areas = await ask('InspectionAreas/getAreasByInspectionId', { inspectionId, isTemplate: 0 });
  expect(areas.map((area: Row) => area['areaDescription'])).toEqual([
    'Entrance',
    'Reception',
    'Exam rooms',
    'Restrooms',
  ]);

  // The fourth area, Restrooms, has items with a default level as well as items without one.
  const inspectionAreaId = areas[3].id;
  const { id: inspectId } = await ask('InspectionInspect', { inspectionId, inspectionAreaId });
  const items: Row[] = await ask('InspectionInspectToItem/createInspectToItemsFromArea', {
    inspectId,
    areaId: inspectionAreaId,
  });
  // The first three items have no default level and start at null. Just the last one starts with a
  // level, whose id isn't fixed here. Text and weight aren't part of what is created, but joined
  // when the items are read back.
  expect(items.map((item) => [item['itemDescription'], item['itemWeight'], item['ratingLevelsId']])).toEqual([
    ['Mirrors', '1', null],
    ['Toilets and urinals', '3', null],
    ['Sinks and taps', '2', null],
    ['Paper and soap filled?', '2', expect.any(String)],
  ]);
  // The levels come from every scale that the items of this inspect use, so both the graded levels
  // and Yes and No are listed.
  const levels: Row[] = await ask('InspectionRatingLevels/getRatingLevelsByInspectId', { inspectId });
  expect(levels.map(({ name }) => name)).toEqual(['Excellent', 'Good', 'Fair', 'Poor', 'Yes', 'No']);

  const { itemId, ratingsId } = items[0];
  // Two new items for the same thing, told apart by localId alone. The reply must carry it back,
  // so that the sender can match each saved row to its own.
  const itemList = [7, 8].map((localId) => ({ inspectId, itemId, ratingsId, localId, id: null }));
  const saved = await ask('InspectionInspectToItem/saveMultipleInspectToItems', { itemList });
  expect(saved).toMatchObject([{ localId: 7, inspectId }, { localId: 8 }]);
  // The saved row holds neither field itself: both are found by way of its inspect.
  expect(
    await ask('InspectionInspectToItem/getInspectToItemForSync', { inspectToItemId: saved[1].id }),
  ).toMatchObject({ inspectionId, userId: '41' });

  // Deleting the inspect must take its rated items along, so the items are checked as well as the
  // inspect.
  await ask('InspectionInspect/deleteInspect', { inspectId });
  expect(await ask('InspectionInspectToItem/getInspectItemsByInspectionId', { inspectionId })).toEqual([]);
  expect(await ask('InspectionInspect/getInspectForSync', { inspectId })).toBeNull();
});

it('counts the templates of a page beside them', async () => {
  // The whole reply is needed here, as `ask` would drop the count. Starting at row 2 skips the
  // first of the templates, which leaves one.
  const { data: reply } = await master.json(
    '/api/Davudorer/InspectionTemplates/getInspectionTemplatesByCustomerAndRowNum',
    { id: '12', isSecondaryBuilding: false, start: 2, total: 40 },
  );
  expect(reply).toMatchObject({ count: 1, data: [{ name: 'Monthly walk-through' }] });
});

it('keeps one record with all signers, and the last signature of each', async () => {
  const inspectionId = await createFromTemplate('Signed');
  // The time is the same for all signatures, so it is the order of the calls that decides which
  // one is the last.
  const sign = (type: string, name: string) =>
    ask('InspectionSignatures/addSignature', { inspectionId, type, name, time: '2030-01-02T03:04:05.000Z' });
  await sign('Inspector', 'Maria');
  await sign('Customer', 'Ana');
  // Takes the place of Maria's signature, being of the same type, and must leave the customer's
  // alone. No cleaner signs, so that time stays null.
  await sign('Inspector', 'Tom');
  expect(await ask('InspectionSignatures/getSignatureByInspectionId', { inspectionId })).toMatchObject({
    inspectorName: 'Tom',
    customerName: 'Ana',
    customerTime: '2030/01/02 03:04:05',
    cleanerTime: null,
  });
});

it("makes an inspection's ticket for a phone that had no signal, and links the two", async () => {
  const inspectionId = await createFromTemplate('Without findings');
  // Nothing has been rated in this inspection, so it has no deficient inspects and the ticket gets
  // the text for that case.
  const ticketData = { inspectionId, userAccessId: null, date: '2030-01-02T20:00:00.000Z', localId: 3 };
  await master.api('/Tickets/Ticket/createInspectionTicket', { ticketData });
  const { ticketId, ticketName } = await ask('Inspections/checkInspectionHasTicket', { inspectionId });
  expect(ticketName).toBe('Without findings');
  // The scheduled date is the day alone: 20:00 on the 2nd becomes 00:00:00 of the 2nd, although
  // the test runs on another day.
  expect((await master.api('/Tickets/Ticket/getTicket', { ticketId })).data).toMatchObject({
    scheduledDate: '2030/01/02 00:00:00',
    category: 'Inspection',
    description: 'No deficiencies found!',
    inspectionId,
  });
});

it('sums up a completed inspection for its review and its report', async () => {
  const inspectionId = named(await ask('Inspections/getInspectionsByUser'), 'Quarterly walk-through');
  const of = (type: string) => ({ inspectionId, type });
  // The array has to match in length too, so exactly one area may fall short of the goal.
  expect(await ask('InspectionAreas/getDataForBestAndTargetedTable', of('targeted'))).toMatchObject([
    { areaDescription: 'Entrance' },
  ]);
  // Three is the most that a review names, and the order counts: the weakest mean comes first.
  expect(await ask('InspectionInspectToItem/getDataForBestAndTargetedList', of('targeted'))).toMatchObject([
    { itemDescription: 'Glass doors' },
    { itemDescription: 'Mats' },
    { itemDescription: 'Mirrors' },
  ]);
  const shares = await ask('InspectionInspect/getDataForPerformanceReview', { inspectionId });
  expect(shares).toMatchObject({ needsAttentionPercent: 27 });

  const areas = await ask('Inspections/getDataForCompletedInspectionPDF', { inspectionId });
  const glassDoors = { itemDescription: 'Glass doors', selectedLevelName: 'Poor', hasImages: true };
  // The areas are keyed by their ids, so the first is reached through Object.values.
  expect(Object.values(areas)[0]).toMatchObject({
    inspects: [{ items: expect.arrayContaining([expect.objectContaining(glassDoors)]) }],
  });

  const { statusDate: completedDate } = await ask('Inspections/getInspectionCompletedDate', { inspectionId });
  // A null building stands for the customer's main place.
  const place = { customerId: '12', customerBuildingId: null, scoreHistoryCount: 3 };
  const history = await ask('Inspections/getScoreHistoryForBuilding', {
    inspectionId,
    completedDate,
    ...place,
  });
  expect(history).toHaveLength(3);
  // Month and day have no leading zero, and the year has two digits.
  expect(history[0].completedDate).toMatch(/^\d+-\d+-\d\d$/);
});

it("lists a customer's reviews that were mailed, a row for each recipient, and no other inspection e-mails", async () => {
  const inspectionId = named(await ask('Inspections/getInspectionsByUser'), 'Quarterly walk-through');
  // The e-mail request carries its token in the body, so a sign-in reply is needed to get one.
  const { token } = await master.signIn('master');
  const send = (type: string, recipients: string, reviewOptions: object) =>
    master.json('/Email/emailFromJS.php', {
      token,
      email: { type, itemId: inspectionId, recipients, subject: type, message: 'Hello', reviewOptions },
    });
  // Sent for the same inspection but of the other type, so it must be missing from the list below.
  await send('inspection', 'ana@harbor.example', { notesAndImg: 1 });
  // Two recipients in one text, which must become two rows.
  await send('inspectionReview', 'ana@harbor.example, tom@harbor.example', { bestAreas: 1, historyCount: 4 });

  const historyOf = async (customerId: string): Promise<Row[]> => {
    const rows: Row[] = await ask('InspectionEmailHistory/getInspectionEmailHistory', { customerId });
    // Keeps the mails of other inspections out of the comparison.
    return rows.filter((row) => row['inspectionId'] === inspectionId);
  };
  const rows = await historyOf('12');
  // Both rows share one id, as they come from a single mail. The options also come back under
  // other names: bestAreas as bestAndTargetedAreas, historyCount as scoreHistoryCount.
  expect(rows).toMatchObject([
    { emailAddress: 'ana@harbor.example', statusType: 'Sent', inspectionId, historyType: 'emailed' },
    { emailAddress: 'tom@harbor.example', id: rows[0]['id'], bestAndTargetedAreas: 1, scoreHistoryCount: 4 },
  ]);
  expect(await historyOf('21')).toEqual([]);
});

it('makes none for a user without a right to inspections, or from a template of another account', async () => {
  for (const username of ['custom', 'other']) {
    const client = server.client();
    await client.signIn(username);
    expect(await createFromTemplate('Forbidden', client)).toBeUndefined();
  }
  // Read as master, because a missing id in the reply wouldn't prove that nothing was stored.
  const rows: Row[] = await ask('Inspections/getInspectionsByUser');
  expect(rows.some(({ name }) => name === 'Forbidden')).toBe(false);
});

it('lets a cleaner rate an inspection that is assigned to them, and no other', async () => {
  const cleaner = server.client();
  await cleaner.signIn('staff');
  // The ids come from master's list, so the inspection that isn't the cleaner's is found too and
  // the request gets as far as the check of rights.
  const rows: Row[] = await ask('Inspections/getInspectionsByUser');
  const rate = (name: string) =>
    cleaner.api('/Janitorial/InspectionInspect', { inspectionId: named(rows, name), name: 'By Luis' });
  expect((await rate('Walk-through of the practice')).status).toBe(200);
  expect((await rate('Locker rooms')).status).toBe(403);
});
