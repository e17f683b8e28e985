/*
 * Loads the floors of the bid, derives from them what the tab shows, and removes their counts. The
 * lines and `hasPaneInfo` follow `floors`, while `isCounted` comes from a request of its own and
 * overrules them in `canReenter` once it is known.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PaneLists } from '@/domain/Bids/Panes/paneLists';
import { hasCounts, linesOf } from '@/domain/Bids/Panes/paneRules';
import { PricedCounts } from '@/domain/Bids/Panes/pricedCounts';
import { TradeBids } from '@/domain/Bids/Trades/tradeBids';
import { WindowReportService } from '@/domain/Bids/Trades/windowReportService';
import { BidShell } from '../bidShell';
import { afterSync } from '../Measuring/afterSync';
import { CountSaves } from '../Measuring/countSaves';

/** What the Panes tab reads. Provided by its screen. */
@Injectable()
export class PanesStore {
  private readonly shell = inject(BidShell);
  private readonly lists = inject(PaneLists);
  private readonly service = inject(WindowReportService);
  private readonly bids = inject(TradeBids);
  private readonly countSaves = inject(CountSaves);
  private readonly pricedCounts = inject(PricedCounts);

  readonly floors = new PageLoad(() => this.loadFloorInfo());
  readonly lines = computed(() => linesOf(this.floors.value() ?? []));
  readonly hasPaneInfo = computed(() => this.lines().some(hasCounts));
  /** Whether there is anything to remove. Until the server has said so, the lines on show tell. */
  readonly canReenter = computed(() => this.isCounted() ?? this.hasPaneInfo());
  /**
   * Undefined means not known, and only then does `canReenter` look at the lines. A false counts
   * as an answer, even with counted lines on show.
   */
  private readonly isCounted = signal<boolean | undefined>(undefined);

  constructor() {
    afterSync(() => void this.floors.readAgain());
  }

  removePanes() {
    // The lines of one floor share its id, so lines of floors 7, 7 and 8 give [7, 8]. A floor
    // without lines is not in the list.
    const rf_ids = [...new Set(this.lines().map((line) => line.report_floor_id))];
    return this.pricedCounts.whileRemoving(this.shell.bid().id, rf_ids, () =>
      this.service.deleteByReportFloorIds({ table: 'Report_Floor_Servicetype', rf_ids }),
    );
  }

  private async loadFloorInfo() {
    const { trade, bid } = this.shell;
    // Counts still on their way have to be settled first, or the read could show the numbers from
    // before the taps.
    await this.countSaves.settled();
    const floors = await this.lists.getFloors(bid().id);
    // Awaited, so that a failed check fails the load too.
    if (!floors.length) await this.shell.checkExists();
    // The tab neither waits for this nor fails with it.
    void this.bids.getMeasurementDataByModule(trade, bid().id).then(
      (isCounted) => this.isCounted.set(isCounted),
      () => this.isCounted.set(undefined),
    );
    return floors;
  }
}
