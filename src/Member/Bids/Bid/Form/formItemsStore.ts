import { computed, inject, Injectable } from '@angular/core';
import { ScreenSave } from '@/common/Forms/screenSave';
import { NetworkService } from '@/common/Utils/networkService';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { AreaTaskService } from '@/domain/Bids/Areas/areaTaskService';
import { countOf } from '@/domain/Bids/Areas/itemCount';
import { ItemLists, itemTable } from '@/domain/Bids/Areas/itemLists';
import type { AreaItem, NewItem } from '@/domain/Bids/Records/bidWork';
import { rowsOf } from '@/domain/Bids/replies';
import { BidShell } from '../bidShell';
import { afterSync } from '../Measuring/afterSync';
import { CountSaves } from '../Measuring/countSaves';
import { AreasFormStore } from './areasFormStore';

interface LoadedItems {
  items: AreaItem[];
  newItems: NewItem[];
  /** As the server had them, and not the phone's copy. */
  isCurrent: boolean;
}

/** The items of the janitorial area that is chosen on the measurement form. */
@Injectable()
export class FormItemsStore {
  private readonly form = inject(AreasFormStore);
  private readonly service = inject(AreaTaskService);
  private readonly lists = inject(ItemLists);
  private readonly counts = inject(CountSaves);
  private readonly saving = inject(ScreenSave);
  private readonly network = inject(NetworkService);
  private readonly bidId = inject(BidShell).bid().id;

  /** The items that were counted down to 0 on this screen. */
  private readonly emptied = new Set<string>();

  readonly load = new PageLoad(() => this.counts.read(() => this.read()));
  readonly items = computed(() => this.load.value()?.items ?? []);
  readonly newItems = computed(() => this.load.value()?.newItems ?? []);

  constructor() {
    // A tap stores the count on show, and one more or less.
    afterSync(() => void this.load.readAgain());
  }

  async changeArea(): Promise<void> {
    this.load.value.set(undefined);
    await this.reload();
  }

  async reload(): Promise<void> {
    await this.load.reload();
    void this.deleteZeroItems();
  }

  updateCount({ id }: AreaItem, step: 1 | -1): void {
    // The row of a quick second tap may not have been redrawn yet.
    const item = this.items().find((each) => each.id === id);
    if (!item) return;
    const from = countOf(item) ?? 0;
    const to = Math.max(0, from + step);
    if (!to) this.emptied.add(id);
    void this.counts.save(`item ${id}`, {
      from,
      to,
      show: (userqty) =>
        this.changeItems((items) => items.map((each) => (each.id === id ? { ...each, userqty } : each))),
      write: (newest) => this.service.saveQuantity({ ...itemTable, id, qty: newest() }),
    });
  }

  addOptionalItem({ areaid, itemid, standard }: NewItem): Promise<void> {
    const user_areaid = this.form.selectedArea()?.u_a2b__id;
    const data = { reportid: this.bidId, areaid, itemid, userqty: 1, user_areaid, standard };
    return this.saving.run({
      failureText: 'The item could not be added. Please try again.',
      write: () => this.service.addOptionalItem({ data }),
      leave: () => Promise.all([this.reload(), this.form.rooms.reload()]),
    });
  }

  /**
   * An item that can't be deleted stays in the list. So does one that only the phone's copy has at 0: a colleague may have
   * counted it up again.
   */
  async deleteZeroItems(): Promise<void> {
    // A count that arrives after its item has gone would fail.
    await this.counts.settled();
    const isCurrent = this.load.value()?.isCurrent;
    const zeros = this.items().filter(
      (item) => countOf(item) === 0 && (isCurrent || this.emptied.has(item.id)),
    );
    await Promise.all(
      zeros.map(async ({ id }) => {
        if ((await this.service.deleteItem({ id })).outcome === 'failed') return;
        this.changeItems((items) => items.filter((item) => item.id !== id));
      }),
    );
  }

  private async read(): Promise<LoadedItems> {
    const { u_a2b__id: userAreaId, area__id: areaid = '' } = this.form.selectedArea() ?? {};
    // Only janitorial areas have this key.
    if (!userAreaId) return { items: [], newItems: [], isCurrent: true };
    const hadSignal = !this.network.isOfflineApp();
    const [items, newItems] = await Promise.all([
      this.lists.getItems({ areaid: userAreaId }),
      this.lists.getNewItems({ areaid, userAreaId }),
    ]);
    const isCurrent = hadSignal && !this.network.isOfflineApp();
    return { items: rowsOf(items), newItems: rowsOf(newItems), isCurrent };
  }

  private changeItems(change: (items: AreaItem[]) => AreaItem[]): void {
    this.load.value.update((now) => now && { ...now, items: change(now.items) });
  }
}
