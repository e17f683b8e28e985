/*
 * Makes a bid from what the app's form sends, in one of three ways. Creation and import both build
 * a `BidPlan`, one from the form's fields and the other partly from an existing bid, and pass it
 * to `createBid`; a copy goes straight to `copyBid`. The customer and building are looked up while
 * the plan is built, so a wrong one is refused before any bid exists. Problems with the request
 * are thrown as a `Refusal`.
 */
import { Refusal } from '../../refusal.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import type { SignedIn } from '../../session/signedIn.ts';
import type { Fields, Row } from '../../store/table.ts';
import { sameId } from '../../store/values.ts';
import { userAccess } from '../account/tables.ts';
import { customer, customerBuilding } from '../customers/tables.ts';
import { bidRecord, copyBid, fillBid, importAreas, requireBid, requireName, type BidPlan } from './bids.ts';
import { firstOf } from './spellings.ts';
import { bidsOf } from './tables.ts';
import { tradeNamed, tradeOf, type TradeName } from './trades.ts';
import type { Choice } from './worktypes.ts';

/**
 * Moving is a trade but not in this list, so an import from or to it is refused.
 */
const importTrades = ['Janitorial', 'Maid', 'Carpet', 'Tile', 'Construction'] as const;

/** Makes the bid that the app's creation, copy or import screen asks for. */
export function makeBid(records: UserRecords, user: SignedIn, request: Fields): Row {
  const trade = tradeNamed(request['module'])?.moduleName;
  if (!trade) throw new Refusal(400, 'There is no such trade');
  // `Object` turns missing data into an empty object, so the request is refused for what it lacks
  // instead of failing on a property access.
  const data = Object(request['data']) as Fields;
  // An owner named beside the data goes before one within it, and the signed-in user comes last. A
  // copy makes no use of it.
  const owner = request['userAccessId'] ?? data['userAccessId'] ?? user.accessId;
  switch (request['task']) {
    case 'create':
      return createBid(records, trade, planOf(records, trade, data, owner));
    case 'copy':
      return copyBid(records, trade, data['duplicate_reportId'], data['newName']);
    case 'import':
      return importBid(records, trade, data, owner);
    default:
      throw new Refusal(400, 'There is no such task');
  }
}

function createBid(records: UserRecords, trade: TradeName, plan: BidPlan): Row {
  // The owner's id may come from the request, so it has to be found in the account before the bid
  // is created.
  if (!records.countInAccount(userAccess, { id: plan.owner }))
    throw new Refusal(404, 'There is no such user');
  const bid = records.create(bidsOf[trade], bidRecord(trade, plan));
  // Filling comes second because it needs the id that the new bid has just been given.
  fillBid(records.forChangeOf(bidsOf[trade], bid['id']), trade, bid['id'], plan);
  return bid;
}

/**
 * Head fields are read without their prefix, ticks from the untouched `data`. If two fields differ
 * only in the prefix, the later one in the request wins.
 */
function planOf(records: UserRecords, trade: TradeName, data: Fields, owner: unknown): BidPlan {
  // The head fields begin with their table's name, as in "Report__linkId".
  const head = Object.fromEntries(
    Object.entries(data).map(([name, value]) => [name.split('__').at(-1), value]),
  );
  const { frequencyid, bedrooms, bathrooms, isCommercial } = head;
  return {
    name: requireName(firstOf(head, 'reportname', 'bidName')),
    owner,
    ...placeOf(records, head['linkId'], head['customerBuildingId']),
    buildingTypeId: head[tradeOf[trade].columns.buildingType],
    fields: { frequencyid, bedrooms, bathrooms, isCommercial },
    work: [
      ...ticked(data, 'Worktype_', 'frequency_'),
      ...ticked(data, 'DisinfectWorktype_', 'frequency_'),
      ...ticked(data, 'Cleaningtype_', 'frequency_cleaningtype_'),
      ...maidTicks(data),
    ],
    services: ticked(data, 'Servicetype_', 'frequency_servicetype_'),
    areaIds: trade === 'Moving' ? [data['layoutIds'] ?? []].flat() : undefined,
  };
}

/**
 * Takes the customer, building, building type and areas from the source bid, but the name,
 * frequency, rooms and worktypes from the request.
 */
function importBid(records: UserRecords, target: TradeName, data: Fields, owner: unknown): Row {
  // Narrows both names to the trades that can be imported. An unknown `fromImport` matches none of
  // them and ends in the same refusal.
  const [from, to] = [tradeNamed(data['fromImport'])?.moduleName, target].map((name) =>
    importTrades.find((trade) => trade === name),
  );
  if (!from || !to) throw new Refusal(400, 'Bids of these trades cannot be imported');
  const source = requireBid(records, from, data['reportId']);
  const bid = createBid(records, to, {
    name: requireName(data['newName']),
    owner,
    ...placeOf(records, source['linkId'], source['customerBuildingId']),
    buildingTypeId: source[tradeOf[from].columns.buildingType],
    fields: {
      frequencyid: data['frequency'],
      bedrooms: data['Report__bedrooms'],
      bathrooms: data['Report__bathrooms'],
      creationMethod: 'import',
      createdFrom: source['id'],
    },
    work: withSealingFrequency(ticked(data, 'Worktype_', 'frequency_')),
    areaIds: [],
  });
  // The areas come last, as they need the id of the finished bid.
  const all = records.forChangeOf(bidsOf[to], bid['id']);
  importAreas(all, { trade: from, id: source['id'] }, { trade: to, id: bid['id'] });
  return bid;
}

function placeOf(records: UserRecords, customerId: unknown, buildingId: unknown) {
  const found = records.get(customer, customerId);
  if (!found) throw new Refusal(404, 'There is no such customer');
  // A building is optional: a missing one, `null` or 0 gives a place with just the customer.
  if (!Number(buildingId)) return { customer: found };
  // Keeps a bid from joining one customer with the building of another.
  if (!sameId(records.get(customerBuilding, buildingId)?.['customerId'], customerId)) {
    throw new Refusal(404, 'The customer has no such building');
  }
  return { customer: found, buildingId };
}

/** Ticked rows come numbered, as "Worktype_3" with "frequency_3". */
function ticked(data: Fields, prefix: string, frequencyPrefix: string): Choice[] {
  // The part after the prefix links the two fields: "Worktype_3" of 11 and "frequency_3" of 4 give
  // id 11 with frequency 4. The rows keep the order of the request, on which
  // `withSealingFrequency` depends.
  return Object.keys(data)
    .filter((name) => name.startsWith(prefix) && data[name] != null)
    .map((name) => ({ id: data[name], frequencyId: data[frequencyPrefix + name.slice(prefix.length)] }));
}

/** An import sends no frequency for sealing, which is done as often as the tile cleaning in the row before it. */
const withSealingFrequency = (work: Choice[]): Choice[] =>
  work.map(({ id, frequencyId }, at) => ({ id, frequencyId: frequencyId ?? work[at - 1]?.frequencyId }));

/** The maid form names its rows, as "weekly_cb", and sends null for those that aren't ticked. */
function maidTicks(data: Fields): Choice[] {
  // The value is the id and the name only marks the row; no frequency goes with it.
  return Object.keys(data)
    .filter((name) => name.endsWith('_cb') && data[name] != null)
    .map((name) => ({ id: data[name] }));
}
