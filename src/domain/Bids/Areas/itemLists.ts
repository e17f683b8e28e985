import { inject, Injectable } from '@angular/core';
import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import { CachedLists } from '@/offline/cachedLists';
import { api } from '@/wiring/settings';
import type { AreaItem } from '../Records/bidWork';
import { rowsOf } from '../replies';
import { AreaTaskService } from './areaTaskService';
import { withMembers } from './withMembers';

export const itemTable = { db: 'Janitorial', table: 'Users_tasks' };

const isOfItem = ({ target }: Change) => target === 'saveQuantity' || target === 'deleteItemFromArea';

function itemsWithChange(items: AreaItem[], change: Change): AreaItem[] {
  const { id, qty } = change.fields;
  const changed = isOfItem(change) && rowsOf(items).find((item) => sameText(item.id, String(id)));
  if (!changed) return items;
  if (change.target === 'deleteItemFromArea') return rowsOf(items).filter((item) => item !== changed);
  return rowsOf(items).map((item) => (item === changed ? { ...item, userqty: String(qty) } : item));
}

/** The items of a janitorial area, with the counts and deletes that still wait in the queue. */
@Injectable({ providedIn: 'root' })
export class ItemLists {
  readonly getItems: (area: { areaid: string }) => Promise<AreaItem[]> = inject(CachedLists).follow(
    withMembers(inject(AreaTaskService).getItemsByArea, itemTable),
    {
      tables: [`${api}/${itemTable.db}/${itemTable.table}`],
      apply: itemsWithChange,
      concerns: (change) => (isOfItem(change) ? 'all' : 'none'),
    },
  );
}
