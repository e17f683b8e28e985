import { sameText } from '@/common/Utils/sameText';
import type { OfferedWorktype } from '@/domain/Bids/Records/newBidRows';
import type { Fields } from '@/domain/Bids/Records/wire';
import type { WorkListColumns } from '@/wiring/tradeColumns/newBidColumns';
import type { Choice } from './choice';

export interface WorkRow extends Choice {
  /** Counted from 1. */
  position: number;
  indexNum: number;
  /** A sub-row shows only while its parent is ticked. */
  parentId?: string;
  /** Has no frequency of its own, and is unticked with its parent. Other sub-rows keep their tick while hidden. */
  isAddOn: boolean;
  selected: boolean;
  /** Kept while the row is unticked. */
  frequency?: Choice;
}

/** Work to tick, with what has been ticked. */
export interface WorkList {
  columns: WorkListColumns;
  rows: readonly WorkRow[];
}

export function workList(columns: WorkListColumns, offered: readonly OfferedWorktype[]): WorkList {
  const rows = offered.map(({ id, description, parent_id, indexNum }, at) => {
    const isAddOn = sameText(id, columns.addOn?.id);
    return {
      id,
      name: description,
      position: at + 1,
      indexNum: Number(indexNum ?? at + 1),
      parentId: Number(parent_id) ? String(parent_id) : undefined,
      isAddOn,
      selected: false,
      ...(isAddOn && columns.addOn),
    };
  });
  return { columns, rows };
}

export const findRow = ({ rows }: WorkList, id: string | undefined) =>
  rows.find((row) => sameText(row.id, id));

export const shownRows = (list: WorkList) =>
  list.rows.filter(({ parentId }) => !parentId || findRow(list, parentId)?.selected);

/** Without those that are hidden: nobody sees that they are ticked. */
export const tickedRows = (list: WorkList) => shownRows(list).filter((row) => row.selected);

export const needsFrequency = ({ columns }: WorkList, row: WorkRow) =>
  !!columns.frequencyPrefix && row.selected && !row.isAddOn;

export function changeRow(list: WorkList, id: string, change: Partial<WorkRow>): WorkList {
  const rows = list.rows.map((row) => {
    if (row.id === id) return { ...row, ...change };
    const losesParent = row.isAddOn && sameText(row.parentId, id) && change.selected === false;
    return losesParent ? { ...row, selected: false } : row;
  });
  return { ...list, rows };
}

/** For a create request, which numbers the rows by position and names an add-on's frequency too. */
export function createFields(list: WorkList): Fields {
  const { columns, rows } = list;
  const ticked = tickedRows(list);
  if (columns.namedFields)
    return Object.fromEntries(
      columns.namedFields.map((field, at) => [field, ticked.includes(rows[at]) ? rows[at].id : null]),
    );
  return numberedFields(list, 'position', (row) => (row.isAddOn ? findRow(list, row.parentId) : row));
}

export const importFields = (list: WorkList): Fields => numberedFields(list, 'indexNum', (row) => row);

function numberedFields(
  list: WorkList,
  number: 'position' | 'indexNum',
  rowWithFrequency: (row: WorkRow) => WorkRow | undefined,
): Fields {
  const { countField, idPrefix, frequencyPrefix } = list.columns;
  const fields: Fields = { [countField]: list.rows.length };
  for (const row of tickedRows(list)) {
    fields[idPrefix + row[number]] = row.id;
    if (frequencyPrefix) fields[frequencyPrefix + row[number]] = rowWithFrequency(row)?.frequency?.id;
  }
  return fields;
}
