import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import type { AreaColumns } from '@/wiring/tradeColumns/areaColumns';
import { catalogueIds, type BidArea } from '../Records/bidArea';

const deletes = ['delete', 'deleteArea', 'deleteLayout'];

const changesAreaRows = ({ target }: Change) =>
  [...deletes, 'renameArea', 'updateFrequency', 'updateAreaOrder'].includes(target);

/** A bid's areas after a write to their table. An added area shows only once the server has made it. */
export function areasWithChange<T extends BidArea>(areas: T[], change: Change, columns: AreaColumns): T[] {
  const { target, fields } = change;
  if (target === 'updateAreaOrder') return inOrderOf(areas, fields['areas'] as BidArea[], columns);

  const id = fields['id'] ?? fields['report_area_id'] ?? fields['bidAreaId'] ?? fields['layout_id'];
  const area = changesAreaRows(change) && areas.find((each) => sameText(each[columns.idField], String(id)));
  if (!area) return areas;
  if (deletes.includes(target)) return areas.filter((each) => each !== area);
  const changed =
    target === 'renameArea'
      ? { [columns.nameField]: fields['desc'] }
      : { frequency__id: String(fields['frequencyid']) };
  return areas.map((each) => (each === area ? { ...area, ...changed } : each));
}

/** After a move of their bid's frequency: those that had the old one follow, but not the day porter. */
export function areasWithMove<T extends BidArea>(areas: T[], { target, fields }: Change): T[] {
  if (target !== 'updateFrequencyForBid') return areas;
  const follows = ({ area__id, frequency__id }: T) =>
    area__id !== catalogueIds.dayPorter && Number(frequency__id) === Number(fields['oldFrequencyId']);
  const frequency__id = String(fields['frequencyId']);
  return areas.map((area) => (follows(area) ? { ...area, frequency__id } : area));
}

/** Gives each area its position as its print order: "1.00", "2.00" and so on. */
export const numbered = (areas: readonly BidArea[], { orderField }: AreaColumns): BidArea[] =>
  areas.map((area, at) => ({ ...area, [orderField]: (at + 1).toFixed(2) }));

function inOrderOf<T extends BidArea>(
  areas: T[],
  sent: BidArea[],
  { idField, orderField }: AreaColumns,
): T[] {
  const orders = new Map(sent.map((area) => [area[idField], area[orderField]]));
  if (!areas.some((area) => orders.has(area[idField]))) return areas;
  return areas
    .map((area): T => ({ ...area, [orderField]: orders.get(area[idField]) ?? area[orderField] }))
    .sort((a, b) => Number(a[orderField]) - Number(b[orderField]));
}
