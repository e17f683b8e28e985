/*
 * Holds the areas of the open bid and writes changes to them. The value of load is the one source:
 * the day porter, the other requirements and the pinned areas are computed from it, so replacing
 * it updates them all. Renaming and deleting write first and then reload, whereas reordering sets
 * the new list first and doesn't reload. A read also fills two things beside the list: the ids of
 * waiting adds and, for layouts, the totals that a reorder sends along.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import type { SaveResult } from '@/common/Requests/saveResult';
import { msg } from '@/common/Utils/msg';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { numbered } from '@/domain/Bids/Areas/areaChanges';
import { AreaLists } from '@/domain/Bids/Areas/areaLists';
import { AreaService } from '@/domain/Bids/Areas/areaService';
import { areaIdOf, areaNameOf, BidAreas, catalogueIdOf } from '@/domain/Bids/Areas/bidAreas';
import { DayPorterHours } from '@/domain/Bids/Areas/dayPorterHours';
import { catalogueIds, type BidArea } from '@/domain/Bids/Records/bidArea';
import type { Numeric } from '@/domain/Bids/Records/wire';
import { firstRow } from '@/domain/Bids/replies';
import { MovingReportService } from '@/domain/Bids/Trades/movingReportService';
import { areaOptionsOf, areasOf, measureOf } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { areaTitleOf } from './areaTitleOf';

/** The areas or layouts of the open bid, for the list in its options. Every change is saved at once. */
@Injectable()
export class AreaListStore {
  private readonly shell = inject(BidShell);
  private readonly bidAreas = inject(BidAreas);
  private readonly lists = inject(AreaLists);
  private readonly service = inject(AreaService);
  private readonly moving = inject(MovingReportService);
  private readonly porterHours = inject(DayPorterHours);
  private readonly online = inject(OnlineGuard);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);

  private readonly trade = this.shell.trade;
  private readonly bidId = this.shell.bid().id;
  private readonly measure = measureOf(this.trade);
  /** Each layout's square feet, which go back to the server with a new order. */
  private readonly totals = new Map<string | undefined, { total?: Numeric | null }>();

  readonly hasLayouts = areasOf(this.trade).kind === 'layout';
  readonly load = new PageLoad(() => this.read());
  /**
   * Empty until the first read is in, so that the lookups below find nothing instead of failing.
   */
  readonly areas = computed(() => this.load.value() ?? []);
  /** The catalogue's ids of areas that were added offline. */
  readonly waitingAdds = signal<string[]>([]);

  /**
   * Searched for in a janitorial trade only. In others the list of ids is empty, and firstOf()
   * gives undefined.
   */
  readonly dayPorter = computed(() =>
    this.firstOf(this.measure.isJanitorial ? [catalogueIds.dayPorter] : []),
  );
  private readonly otherRequirements = computed(() => this.firstOf(this.measure.otherRequirements));
  /**
   * The day porter comes first. A missing one is filtered out, so there are at most two entries.
   */
  readonly pinned = computed(() => [this.dayPorter(), this.otherRequirements()].filter((area) => !!area));
  /**
   * Also true while such an area is only a waiting add, since otherRequirements() looks at the
   * loaded areas alone.
   */
  readonly hasOtherRequirements = computed(
    () =>
      !!this.otherRequirements() ||
      this.waitingAdds().some((id) => this.measure.otherRequirements.includes(id)),
  );

  async rename(area: BidArea): Promise<void> {
    const { trade, bidId } = this;
    const oldName = areaNameOf(trade, area);
    // originalDescription steps in only when areadesc is null or undefined, not when it is empty
    // text.
    const prevName = area.areadesc ?? area.originalDescription;
    const dialog = this.modals.openEditItemNameModal({ name: oldName, prevName, maxLength: 255 });
    // A rejected dialog counts as no name and ends the rename on the next line, just as an empty
    // or unchanged name does.
    const name = await dialog.result.catch(() => undefined);
    if (!name || name === oldName) return;
    await this.saving.run({
      write: () => this.bidAreas.renameArea(trade, bidId, areaIdOf(trade, area), name),
      leave: () => this.load.reload(),
      failureText: 'failed',
    });
  }

  remove(area: BidArea): Promise<void> {
    // Settled up front by identity, so that check and write agree on it even if the list is
    // replaced in between.
    const isDayPorter = area === this.dayPorter();
    return this.saving.run({
      check: async () => {
        // Should this promise reject, check rejects with it, and the online question is never
        // reached.
        await this.modals.openOkCancelModal(msg`Delete ${areaTitleOf(area)}?`).result;
        // The hours are worked into a figure that only the server has.
        return !isDayPorter || this.online.onlineOrNotice();
      },
      write: async () => {
        // The hours go before the area. If that fails, its result is returned and the area isn't
        // deleted, so the price can't keep hours of an area that is gone.
        const freed = isDayPorter ? await this.freePorter() : undefined;
        if (freed?.outcome === 'failed') return freed;
        return this.bidAreas.deleteArea(this.trade, areaIdOf(this.trade, area));
      },
      leave: () => this.load.reload(),
      busyText: 'Deleting',
      failureText: areaOptionsOf(this.trade).deleteFailedText,
    });
  }

  /** Takes the Day Porter's hours out of the price. Should the area stay after all, it has no hours. */
  private async freePorter(): Promise<SaveResult> {
    // Read first, because save() takes the current price hours together with the new number of
    // hours.
    const price = await this.porterHours.readPriceHours(this.shell.bid());
    const result = await this.porterHours.save(price, { hours: 0 });
    // The open bid is changed only after a save that didn't fail, so a failure leaves its hours as
    // they were.
    if (result.outcome !== 'failed') this.shell.update({ dayPorterHrs: '0.0' });
    return result;
  }

  /** The rows keep their new places whether or not the save succeeds. */
  reorder(inNewOrder: readonly BidArea[]): Promise<void> {
    const areas = numbered(inNewOrder, areasOf(this.trade));
    // Set before the save starts, so whatever is computed from the areas follows the new order
    // while the save runs.
    this.load.value.set(areas);
    // Only the copies that are sent get the totals, not the list on screen. With a stored total of
    // '120', a layout { id: '7' } goes out as { id: '7', total: '120' }. An id without an entry
    // spreads undefined and is sent unchanged, as are areas that aren't layouts.
    const sent = areas.map((area) => ({ ...area, ...this.totals.get(area.id) }));
    return this.saving.run({
      write: () => this.bidAreas.saveOrder(this.trade, this.bidId, sent),
      // No save mark, which would be in the way of the next drag.
      leave: () => undefined,
      failureText: 'failed',
    });
  }

  private firstOf(ids: readonly string[]): BidArea | undefined {
    // Gives the first match in the order of the list, whatever the order of the ids.
    return this.areas().find((area) => ids.includes(catalogueIdOf(this.trade, area)));
  }

  private async read(): Promise<BidArea[]> {
    // Awaited, so that the areas are read only after the invalidation has settled. Its failure is
    // ignored and doesn't fail the load.
    if (this.measure.isJanitorial) await this.service.invalidateCacheSets(this.bidId).catch(() => undefined);
    const areas = await this.bidAreas.getAreas(this.trade, this.bidId);
    this.waitingAdds.set(await this.lists.getWaitingAdds(this.trade, this.bidId));
    // One request per layout, none of them awaited, so the list appears without its totals having
    // arrived. A failed one leaves that layout's earlier entry, if any, as it was.
    if (this.hasLayouts) for (const { id = '' } of areas) this.readTotal(id).catch(() => undefined);
    return areas;
  }

  private async readTotal(id: string): Promise<void> {
    const rows = await this.moving.getTotalSqFt({ report_layout_id: id, report_id: this.bidId });
    this.totals.set(id, { total: firstRow(rows)?.sqft });
  }
}
