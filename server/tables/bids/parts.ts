import type { Records } from '../../store/records.ts';
import type { Fields, Row, Table, Value } from '../../store/table.ts';
import { linksOf } from './partTables.ts';

/** Removes a row and all that links to it: a bid's areas, an area's rooms, a worktype's tasks. */
export function removeWithParts(records: Records, table: Table, id: unknown) {
  for (const [part, links] of linksOf) {
    for (const column of Object.keys(links).filter((each) => links[each] === table)) {
      for (const row of records.find(part, { [column]: id })) removeWithParts(records, part, row['id']);
    }
  }
  records.remove(table, { id });
}

/** Gives a new bid a copy of every part of another, linked among themselves as the originals are. */
export function copyParts(records: Records, bids: Table, fromId: Value, toId: Value) {
  const newIds = new Map([[bids, new Map([[fromId, toId]])]]);
  for (const [part, links] of linksOf) {
    const [[parentColumn, parent]] = Object.entries(links);
    const copies = new Map<Value, Value>();
    for (const parentId of newIds.get(parent)?.keys() ?? []) {
      for (const row of records.find(part, { [parentColumn]: parentId })) {
        copies.set(row['id'], records.create(part, relinked(row, links))['id']);
      }
    }
    newIds.set(part, copies);
  }

  function relinked(row: Row, links: Record<string, Table>): Fields {
    const copy: Fields = { ...row };
    for (const [column, table] of Object.entries(links)) copy[column] = newIds.get(table)?.get(row[column]);
    return copy;
  }
}
