import type { Change } from '@/common/Requests/changes';
import { api } from '@/wiring/settings';
import { areasOf, measureOf, type TradeModule } from '@/wiring/tradeTable';
import type { ChangedPlace, Lacking } from '../Records/bidArea';
import { tableOfBids } from '../Records/bidChanges';
import type { Fields } from '../Records/wire';
import { actionOf } from '../Worksheets/worksheetChanges';

// The server works out a price's hours or square feet. These rules tell which changes it needs for that.

const hourTables = ['Users_stairwells', 'Users_tasks', 'Users_taskstoarea', 'Users_taskstoitems'];

/** A maid service's rooms are added up on the phone, from the footage of the bid. */
export function tablesOfFootage(trade: TradeModule): string[] {
  const { areaTable, roomTable } = areasOf(trade);
  return trade.key === 'maid' ? [areaTable, roomTable].map((table) => `${api}/${trade.bidDB}/${table}`) : [];
}

export function tablesOfWork(trade: TradeModule): string[] {
  const { bidDB, worktypes } = trade;
  const { areaTable, roomTable } = areasOf(trade);
  const work = worktypes
    ? [worktypes.bidWorktypeTable, worktypes.building.worktypeTable, worktypes.area.worktypeTable]
    : [];
  const isJanitorial = measureOf(trade).isJanitorial;
  const tables = [areaTable, roomTable, ...work, ...(isJanitorial ? hourTables : [])];
  return [
    ...tables.map((table) => `${api}/${bidDB}/${table}`),
    ...(isJanitorial ? [tableOfBids(trade)] : []),
  ];
}

/** Hours also follow from frequencies, difficulties, minutes and counts. Names and the order of areas change nothing. */
const changesFootage = /^(add|insert|save|delete)/;
const changesHours = /^(add|insert|save|delete|reset|calculate|update(?!AreaOrder))/;

const bidNames = [
  'reportId',
  'reportid',
  'report_id',
  'bidId',
  'report__id',
  'Report__id',
  'user_tasks__reportid',
  'user_itemstoarea__reportid',
];
/** `areaid` comes last: besides one of the others, it is the catalogue's. */
const areaNames = [
  'report_area_id',
  'report_layout_id',
  'bidAreaId',
  'ra_id',
  'a2b_id',
  'layout_id',
  'user_areaid',
  'userAreaId',
  'areaid',
];

/** Nothing for a change that leaves hours and square feet as they are. */
export function changedPlace(trade: TradeModule, change: Change): ChangedPlace | undefined {
  const { kind, table, target, fields } = change;
  if (kind === 'save') return 'frequencyid' in fields ? { bidId: target } : undefined;
  const action = actionOf(change);
  if (!(measureOf(trade).isJanitorial ? changesHours : changesFootage).test(action)) return undefined;

  const inner = Object.values(fields).filter((value) => typeof value === 'object');
  const body = Object.assign({}, fields, ...inner) as Fields;
  const idIn = (names: readonly string[]) => {
    const name = names.find((each) => body[each] != null);
    return name && String(body[name]);
  };
  const isOfArea = table.endsWith(`/${areasOf(trade).areaTable}`) || action === 'addRoomToLayout';
  const bidId = idIn(bidNames);
  return bidId ? { bidId } : { areaId: idIn(isOfArea ? [...areaNames, 'id'] : areaNames) };
}

/** A sum can't follow a change. It only notes where there are some that it lacks. */
export function lackingWithChange<T extends Lacking>(
  trade: TradeModule,
  answer: T,
  change: Change,
  bidId: string,
): T {
  const place = changedPlace(trade, change);
  // What names no place may be about any bid, but not for longer than it waits.
  const isLacking = place && (place.bidId ? place.bidId === bidId : place.areaId || !change.saved);
  return isLacking ? { ...answer, lacks: [...(answer.lacks ?? []), place] } : answer;
}
