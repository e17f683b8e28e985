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

  readonly bidTotal = signal(0);
  /** The server's figures, for the areas whose figure has arrived and is still true. */
  private readonly areaTotals = signal<ReadonlyMap<BidArea, number | undefined>>(new Map());
  private readonly roomsTotal = computed(() =>
    this.kind() === 'stairwells' ? 0 : sumOf(this.rooms.value() ?? [], roomTotal),
  );
  readonly areaTotal = computed(() => {
    const area = this.selectedArea();
    if (!area) return undefined;
    if (this.hasLayouts) return sumOf(this.rooms.value() ?? [], ({ sqft }) => figure(sqft));
    return this.areaTotals().get(area) ?? this.roomsTotal();
  });
  readonly flights = computed(() => sumOf(this.rooms.value() ?? [], flightsOf));

  constructor() {
    afterSync(() => {
      if (this.access.lacksKeys(this.rooms.value())) void this.rooms.reload();
    });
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
    const before = this.roomsTotal();
    // A list that is still loading may or may not have the change.
    if (this.rooms.busy() || this.rooms.failure()) await this.rooms.reload();
    else {
      this.rooms.value.update((rooms) => rooms && change(rooms));
      this.bidTotal.update((total) => total + this.roomsTotal() - before);
    }
    this.setAreaTotal(area, undefined);
    await Promise.allSettled([this.refreshBidTotal(), this.refreshAreaTotal(area)]);
  }

  private async loadAreas(): Promise<BidArea[]> {
    const { trade, bidId } = this;
    const [all, footage] = await Promise.all([
      this.bidAreas.getAreas(trade, bidId),
      this.bidAreas.getBidFootage(trade, bidId),
    ]);
    this.bidTotal.set(figure(footage.total));
    const { otherRequirements } = measureOf(trade);
    const areas = all.filter((area) => !otherRequirements.includes(catalogueIdOf(trade, area)));
    // An area whose figure doesn't come shows the sum of its rooms.
    if (!this.hasLayouts) void Promise.allSettled(areas.map((area) => this.refreshAreaTotal(area)));
    return areas;
  }

  // Offline, both would be answered from the cache, which lacks what waits in the queue.

  private async refreshBidTotal(): Promise<void> {
    if (this.network.isOfflineApp()) return;
    this.bidTotal.set(figure((await this.bidAreas.getBidFootage(this.trade, this.bidId)).total));
  }

  private async refreshAreaTotal(area: BidArea): Promise<void> {
    if (this.network.isOfflineApp()) return;
    const id = areaIdOf(this.trade, area);
    const { total } = await (this.hasLayouts
      ? this.service.getFootageForLayouts({ ...roomTableOf(this.trade), layout_id: id })
      : this.bidAreas.getAreaFootage(this.trade, id));
    this.setAreaTotal(area, figure(total));
  }

  private setAreaTotal(area: BidArea, total: number | undefined): void {
    this.areaTotals.update((totals) => new Map(totals).set(area, total));
  }
}
