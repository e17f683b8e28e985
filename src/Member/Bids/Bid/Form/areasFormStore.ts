import { computed, inject, Injectable, signal } from '@angular/core';
import { NetworkService } from '@/common/Utils/networkService';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { AreaService } from '@/domain/Bids/Areas/areaService';
import { areaIdOf, BidAreas, catalogueIdOf, roomTableOf } from '@/domain/Bids/Areas/bidAreas';
import type { BidArea, RoomMeasurement } from '@/domain/Bids/Records/bidArea';
import { areasOf, measureOf } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { afterSync } from '../Measuring/afterSync';
import { RoomAccess } from '../Measuring/roomAccess';
import { flightsOf, roomTotal, sumOf } from '../Measuring/roomFigures';
import { figure } from '../Measuring/units';

/** The frequency that the form gives every new stairwell entry, whatever the bid's is. */
const stairwellFrequencyId = 5;

/** The areas of the measurement form, the rooms of the chosen one, and the totals in square feet. */
@Injectable()
export class AreasFormStore {
  private readonly shell = inject(BidShell);
  private readonly access = inject(RoomAccess);
  private readonly bidAreas = inject(BidAreas);
  private readonly service = inject(AreaService);
  private readonly network = inject(NetworkService);

  private readonly trade = this.shell.trade;
  private readonly bidId = this.shell.bid().id;
  readonly hasLayouts = areasOf(this.trade).kind === 'layout';

  readonly areas = new PageLoad(() => this.loadAreas());
  readonly selectedArea = signal<BidArea | undefined>(undefined);
  readonly kind = computed(() => this.access.kindOf(this.selectedArea()));
  readonly rooms = new PageLoad(async () => {
    const area = this.selectedArea();
    return area ? this.access.list(area) : [];
  });

  /** Unset offline, when it was never cached. */
  readonly bidTotal = signal<number | undefined>(undefined);
  /** Of the areas whose figure has arrived. */
  private readonly areaTotals = signal<ReadonlyMap<BidArea, number>>(new Map());
  readonly areaTotal = computed(() => {
    const area = this.selectedArea();
    if (!area) return undefined;
    const rooms = this.rooms.value();
    if (this.hasLayouts) return rooms && sumOf(rooms, ({ sqft }) => figure(sqft));
    const [listed, read] = [rooms && this.footageOf(rooms), this.areaTotals().get(area)];
    // The list has what waits in the queue; a cached figure doesn't.
    return this.network.isOfflineApp() ? (listed ?? read) : (read ?? listed);
  });
  readonly flights = computed(() => sumOf(this.rooms.value() ?? [], flightsOf));

  constructor() {
    afterSync(() => void this.rooms.readAgain());
  }

  changeArea(area: BidArea): void {
    this.selectedArea.set(area);
    this.rooms.value.set(undefined);
    void this.rooms.reload();
  }

  /** What a new entry carries of its area and its bid. */
  linksOf(area: BidArea): RoomMeasurement {
    const fields = Object.entries(measureOf(this.trade).entryLinks);
    const links = Object.fromEntries(fields.map(([member, field]) => [member, area[field]]));
    if (this.access.kindOf(area) !== 'stairwells') return links;
    const ofStairs = { density: null, frequencyid: stairwellFrequencyId, reportid: this.bidId };
    return { ...links, ...ofStairs, areaid: area.area__id };
  }

  /** Shows a write in the list and the totals, and then asks the server for its own totals. */
  async changeRooms(area: BidArea, change: (rooms: RoomMeasurement[]) => RoomMeasurement[]): Promise<void> {
    const before = this.rooms.value() ?? [];
    const growth = this.footageOf(change(before)) - this.footageOf(before);
    this.bidTotal.update((total) => (total === undefined ? total : total + growth));
    const areaTotal = this.areaTotal();
    if (areaTotal !== undefined) this.setAreaTotal(area, areaTotal + growth);

    // A list that is still loading may or may not have the change.
    if (this.rooms.busy() || this.rooms.failure()) await this.rooms.reload();
    else this.rooms.value.set(change(before));
    // The cached figures would undo the change on the screen.
    if (this.network.isOfflineApp()) return;
    await Promise.allSettled([this.refreshBidTotal(), this.refreshAreaTotal(area)]);
  }

  private async loadAreas(): Promise<BidArea[]> {
    const { trade, bidId } = this;
    const [all] = await Promise.all([
      this.bidAreas.getAreas(trade, bidId),
      this.refreshBidTotal().catch((failure: unknown) => {
        // Only this screen reads it, so the cache may lack it. Rooms can be measured without it.
        if (!this.network.isOfflineApp()) throw failure;
      }),
    ]);
    const { otherRequirements } = measureOf(trade);
    const areas = all.filter((area) => !otherRequirements.includes(catalogueIdOf(trade, area)));
    // An area whose figure doesn't come shows the sum of its rooms.
    if (!this.hasLayouts) void Promise.allSettled(areas.map((area) => this.refreshAreaTotal(area)));
    return areas;
  }

  private footageOf(rooms: readonly RoomMeasurement[]): number {
    return this.kind() === 'stairwells' ? 0 : sumOf(rooms, roomTotal);
  }

  private async refreshBidTotal(): Promise<void> {
    this.bidTotal.set(figure((await this.bidAreas.getBidFootage(this.trade, this.bidId)).total));
  }

  private async refreshAreaTotal(area: BidArea): Promise<void> {
    const id = areaIdOf(this.trade, area);
    const { total } = await (this.hasLayouts
      ? this.service.getFootageForLayouts({ ...roomTableOf(this.trade), layout_id: id })
      : this.bidAreas.getAreaFootage(this.trade, id));
    this.setAreaTotal(area, figure(total));
  }

  private setAreaTotal(area: BidArea, total: number): void {
    this.areaTotals.update((totals) => new Map(totals).set(area, total));
  }
}
