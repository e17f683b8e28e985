import { Refusal } from '../../refusal.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Records } from '../../store/records.ts';
import type { Fields, Row } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { followUps } from '../followUps/tables.ts';
import { addArea, hasRooms } from './areas.ts';
import { buildingTypes } from './catalogue/buildings.ts';
import { entry } from './catalogue/entries.ts';
import { cleaningTypes, serviceTypes, windowCleaningWorktypeId } from './catalogue/worktypes.ts';
import { areasOfBid, roomsOfArea } from './footage.ts';
import { countItems } from './janitorialWork.ts';
import { copyParts, removeWithParts } from './parts.ts';
import { areasOf, windowCleaning, windowFloor, windowService, type AreaTrade } from './partTables.ts';
import { bidsOf, combinedBid, combinedMember } from './tables.ts';
import { tradeOf, type TradeName } from './trades.ts';
import { addBuildingWorktype, addWindowWorktype, type Choice } from './worktypes.ts';

/** What is chosen for a new bid, under the same names in every trade. */
export interface BidPlan {
  name: unknown;
  owner: unknown;
  customer: Row;
  buildingId?: unknown;
  buildingTypeId?: unknown;
  /** Columns of the trade's own, such as a frequency or the bedrooms. */
  fields?: Fields;
  /** Worktypes; in a window bid, cleaning types. */
  work?: Choice[];
  /** The additional services of a window bid. */
  services?: Choice[];
  /** Areas or layouts of the catalogue; unless given, the usual areas of the building type. */
  areaIds?: unknown[];
}

/** What a proposal includes until a user says otherwise. Each trade has some of these columns. */
const defaults = {
  creationMethod: 'create',
  dayPorterHrs: '0.0',
  taskView: 'B',
  ps_proposal: 'Y',
  ps_work: 'Y',
  ps_job: 'Y',
  ps_area: 'N',
  ps_measurement: 'N',
  useProposal: '1',
  useWorkSpecs: '1',
  workSpecs: 'B',
  useMeasurement: '0',
  confirmedCase: '0',
};

/** The record of a new bid, in its trade's spelling. */
export function bidRecord(trade: TradeName, plan: BidPlan): Fields {
  const { columns } = tradeOf[trade];
  const record = {
    ...defaults,
    [columns.name]: plan.name,
    [columns.owner]: plan.owner,
    [columns.customer]: plan.customer['id'],
    [columns.buildingType]: trade === 'Window' ? null : entry(buildingTypes, plan.buildingTypeId).id,
    customerBuildingId: plan.buildingId,
    linkType: isOn(plan.customer['isProspect']) ? 'prospect' : 'customer',
    ...plan.fields,
  };
  return Object.fromEntries(Object.entries(record).filter(([name]) => bidsOf[trade].columns.includes(name)));
}

/** Gives a new bid its worktypes and its areas, layouts or floors. */
export function fillBid(records: Records, trade: TradeName, bidId: unknown, plan: BidPlan) {
  if (trade === 'Window') return fillWindowBid(records, bidId, plan);
  if (trade !== 'Janitorial' && trade !== 'Moving') {
    for (const choice of plan.work ?? []) addBuildingWorktype(records, trade, bidId, choice);
  }
  const areaIds = plan.areaIds ?? entry(buildingTypes, plan.buildingTypeId).usualAreas;
  for (const id of areaIds) addArea(records, trade, bidId, { id });
}

function fillWindowBid(records: Records, report_id: unknown, { work = [], services = [] }: BidPlan) {
  for (const floorName of ['1st', '2nd']) records.create(windowFloor, { report_id, floorName });
  addWindowWorktype(records, report_id, windowCleaningWorktypeId);
  for (const { id, frequencyId: frequency_id } of work) {
    records.create(windowCleaning, { report_id, cleaningtype_id: entry(cleaningTypes, id).id, frequency_id });
  }
  for (const { id, frequencyId: frequency_id } of services) {
    records.create(windowService, { report_id, servicetype_id: id, frequency_id });
    addWindowWorktype(records, report_id, entry(serviceTypes, id).worktypeId);
  }
}

export interface AreaBid {
  trade: AreaTrade;
  id: unknown;
}

/** Takes over the areas and rooms of another trade's bid. The work in them is the new trade's. */
export function importAreas(records: Records, from: AreaBid, to: AreaBid) {
  const { areas, rooms } = areasOf[to.trade];
  const isJanitorial = to.trade === 'Janitorial';
  for (const area of areasOfBid(records, from.trade, from.id).filter((each) => hasRooms(from.trade, each))) {
    const { id } = addArea(records, to.trade, to.id, { id: area['catalogueId'] });
    records.save(areas, id, { description: area['description'] });
    for (const { roomid: _, ...room } of roomsOfArea(records, from.trade, area['id'])) {
      records.create(rooms, { ...room, bidAreaId: id, density: isJanitorial ? 'average' : null });
    }
    if (isJanitorial) countItems(records, id);
  }
}

/** A bid that the user may open; any other is refused with 404. */
export function requireBid(records: UserRecords, trade: TradeName, id: unknown): Row {
  const bid = records.get(bidsOf[trade], id);
  if (!bid) throw new Refusal(404, 'There is no such bid');
  return bid;
}

export function requireName(name: unknown): string {
  if (typeof name !== 'string' || !name) throw new Refusal(400, 'A bid needs a name');
  return name;
}

/** The copy stays with the owner of the original. It has no follow-ups and is in no combined bid. */
export function copyBid(records: UserRecords, trade: TradeName, id: unknown, name: unknown): Row {
  const { columns } = tradeOf[trade];
  const bids = bidsOf[trade];
  const original = requireBid(records, trade, id);
  const copy = records.create(bids, {
    ...original,
    [columns.name]: requireName(name),
    [columns.created]: null,
    creationMethod: 'copy',
    createdFrom: original['id'],
  });
  copyParts(records.forChangeOf(bids, copy['id']), bids, original['id'], copy['id']);
  return copy;
}

/** Deleting twice is no failure. A combined bid ends with its base bid, and only loses any other member. */
export function deleteBid(records: UserRecords, trade: TradeName, id: unknown) {
  const bids = bidsOf[trade];
  if (!records.get(bids, id)) return;
  const all = records.forChangeOf(bids, id);
  // Refuses those who may change the bid but not delete it.
  records.remove(bids, id);
  removeWithParts(all, bids, id);
  if (trade === 'Janitorial') all.remove(followUps, { reportId: id });
  const member = { reportId: id, module: tradeOf[trade].navName };
  for (const combined of all.find(combinedBid, member))
    all.remove(combinedMember, { combinedBidId: combined['id'] });
  all.remove(combinedBid, member);
  all.remove(combinedMember, member);
}
