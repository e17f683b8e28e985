/*
 * Serves two lists per janitorial area, its items and the items still on offer, by fetching them
 * through the area task service and letting the cached lists lay changes over the answers. Both
 * follow the same table but react to different writes: adding an item takes it out of the offers,
 * while a new count or a deletion shows in the items.
 */
import { inject, Injectable } from '@angular/core';
import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import { CachedLists } from '@/offline/cachedLists';
import { api } from '@/wiring/settings';
import type { AreaItem, NewItem } from '../Records/bidWork';
import { rowsOf } from '../replies';
import { addOf, offersWithAdd } from './areaAdds';
import { AreaTaskService } from './areaTaskService';
import { withMembers } from './withMembers';

export const itemTable = { db: 'Janitorial', table: 'Users_tasks' };

const isOfItem = ({ target }: Change) => target === 'saveQuantity' || target === 'deleteItemFromArea';

/**
 * Returns the very array it got when the change is about something else or no item has its id. An
 * addition also leaves the items alone.
 */
function itemsWithChange(items: AreaItem[], change: Change): AreaItem[] {
  const { id, qty } = change.fields;
  const changed = isOfItem(change) && rowsOf(items).find((item) => sameText(item.id, String(id)));
  if (!changed) return items;
  if (change.target === 'deleteItemFromArea') return rowsOf(items).filter((item) => item !== changed);
  return rowsOf(items).map((item) => (item === changed ? { ...item, userqty: String(qty) } : item));
}

const addsItem = (change: Change) => addOf(change)?.kind === 'item';

/** The items of a janitorial area and those that it can still get, with the writes that wait in the queue. */
@Injectable({ providedIn: 'root' })
export class ItemLists {
  private readonly service = inject(AreaTaskService);
  private readonly lists = inject(CachedLists);
  private readonly tables = [`${api}/${itemTable.db}/${itemTable.table}`];

  readonly getItems: (area: { areaid: string }) => Promise<AreaItem[]> = this.lists.follow(
    withMembers(this.service.getItemsByArea, itemTable),
    { tables: this.tables, apply: itemsWithChange },
  );

  readonly getNewItems: (area: { areaid: string; userAreaId: string }) => Promise<NewItem[]> =
    this.lists.follow(withMembers(this.service.getNewItemsByArea, itemTable), {
      tables: this.tables,
      // The offers belong to one area, so its `userAreaId` goes along: an item added to another
      // area must stay on offer here.
      apply: (offers, change, { userAreaId }) =>
        addsItem(change) ? offersWithAdd(rowsOf(offers), change, 'itemid', userAreaId) : offers,
    });
}
