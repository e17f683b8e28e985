/*
 * Gathers what the Areas tab shows for one bid. A load gets the areas, then asks for waiting
 * writes and measures the areas at the same time, and passes the results to summarize(). The
 * customer's name and the answer on whether anything can be removed come on their own, through
 * signals. A summary that is marked as outdated is loaded again after a sync.
 */
import { inject, Injectable, signal } from '@angular/core';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { AreaService } from '@/domain/Bids/Areas/areaService';
import { areaIdOf, BidAreas } from '@/domain/Bids/Areas/bidAreas';
import { RoomLists } from '@/domain/Bids/Areas/roomLists';
import { catalogueIds, type BidArea } from '@/domain/Bids/Records/bidArea';
import { TradeBids } from '@/domain/Bids/Trades/tradeBids';
import { CustomerService } from '@/domain/Customers/customerService';
import { BidShell } from '../bidShell';
import { afterSync } from '../Measuring/afterSync';
import { AreaCopies } from '../Measuring/areaCopies';
import { injectUnits } from '../Measuring/units';
import { summarize, type MeasuredArea } from './areaSummary';

/** What the Areas tab reads. Provided by its screen. */
@Injectable()
export class AreasStore {
  private readonly shell = inject(BidShell);
  private readonly areas = inject(BidAreas);
  private readonly service = inject(AreaService);
  private readonly roomLists = inject(RoomLists);
  private readonly bids = inject(TradeBids);
  private readonly customers = inject(CustomerService);
  private readonly copies = inject(AreaCopies);

  private readonly trade = this.shell.trade;
  /**
   * The bid as it was when the store was created. Later updates in the shell don't replace this
   * reference.
   */
  private readonly bid = this.shell.bid();
  readonly units = injectUnits();

  readonly summary = new PageLoad(() => this.load());
  readonly customerName = signal('');
  /** Whether there is anything to remove. Unset until the server has said so. */
  readonly reenter = signal<boolean | undefined>(undefined);

  constructor() {
    afterSync(() => {
      // A current summary, or none at all yet, is left alone.
      if (this.summary.value()?.isOutdated) void this.summary.reload();
    });
  }

  removeMeasurements() {
    return this.areas.deleteAllRooms(this.trade, this.bid.id);
  }

  /** After the removal, which the cached lists can't follow: it names the bid, and they know only their area. */
  recacheRooms(): void {
    // Not awaited, so the caller goes on at once. Without a loaded summary there are no area ids
    // to pass.
    void this.roomLists.recache(this.trade, this.bid.id, this.summary.value()?.areaIds ?? []);
  }

  private async load() {
    const { trade, bid } = this;
    // The tab is of use without these two, so it neither waits for them nor fails with them.
    void this.customers.getCustomerName({ id: bid.customerId }).then(
      (name) => this.customerName.set(name || bid.name),
      () => this.customerName.set(bid.name),
    );
    const areas = await this.areas.getAreasForTab(trade, bid.id);
    // Asked only when the list is empty. The load waits for the check and fails with it if it
    // throws.
    if (!areas.length) await this.shell.checkExists();
    void this.bids.getMeasurementDataByModule(trade, bid.id).then(
      (isMeasured) => this.reenter.set(isMeasured),
      () => this.reenter.set(undefined),
    );

    const areaIds = areas.map((area) => areaIdOf(trade, area));
    // Everything here runs in parallel, yet Promise.all keeps the order of the areas, and so the
    // order of the rows. A single failed measurement fails the whole load.
    const [hasWaitingWrites, measured] = await Promise.all([
      this.roomLists.hasWaitingWrites(trade, bid.id, areaIds),
      Promise.all(areas.map((area) => this.measure(area))),
    ]);
    // Reached only after all areas were measured, and not awaited, so the summary doesn't wait for
    // the copies.
    void this.copies.fetch(areas);
    // One outdated footage is enough: if one of three areas has it, the summary is outdated even
    // without waiting writes.
    const isOutdated = hasWaitingWrites || measured.some(({ footage }) => footage?.isOutdated);
    return { ...summarize(trade, measured, this.units), areaIds, isOutdated };
  }

  private async measure(area: BidArea): Promise<MeasuredArea> {
    if (area.area__id === catalogueIds.stairwells) {
      // A missing count becomes 0, because summarize() takes undefined flights to mean an area
      // with footage.
      return { area, flights: (await this.service.getTotalFlights({ reportid: this.bid.id })) ?? 0 };
    }
    return { area, footage: await this.areas.getAreaFootage(this.trade, areaIdOf(this.trade, area)) };
  }
}
