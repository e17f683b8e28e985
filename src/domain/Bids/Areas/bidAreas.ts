import { inject, Injectable } from '@angular/core';
import type { SaveResult } from '@/common/Requests/saveResult';
import { areaOptionsOf, areasOf, measureOf, type TradeModule } from '@/wiring/tradeTable';
import type { AreaFootage, BidArea, BidFootage, RoomMeasurement } from '../Records/bidArea';
import { firstRow } from '../replies';
import { AreaLists } from './areaLists';
import { AreaService } from './areaService';
import { RoomLists } from './roomLists';

/** The id of an area's row, by which its rooms and tasks are found. */
export const areaIdOf = (trade: TradeModule, area: BidArea) => area[areasOf(trade).idField] ?? '';
export const areaNameOf = (trade: TradeModule, area: BidArea) => area[areasOf(trade).nameField] ?? '';
export const catalogueIdOf = (trade: TradeModule, area: BidArea) =>
  String(area[areasOf(trade).catalogueField] ?? '');

export const areaTableOf = (trade: TradeModule) => ({ db: trade.bidDB, table: areasOf(trade).areaTable });
export const roomTableOf = (trade: TradeModule) => ({ db: trade.bidDB, table: areasOf(trade).roomTable });

/** The areas and rooms of a bid, whichever trade it has. Stairwells have their own actions in `AreaService`. */
@Injectable({ providedIn: 'root' })
export class BidAreas {
  private readonly service = inject(AreaService);
  private readonly areaLists = inject(AreaLists);
  private readonly roomLists = inject(RoomLists);

  getAreas(trade: TradeModule, bidId: string): Promise<BidArea[]> {
    return this.areaLists.getAreas(trade, bidId);
  }

  getAreasForTab(trade: TradeModule, bidId: string): Promise<BidArea[]> {
    return this.areaLists.getAreasForTab(trade, bidId);
  }

  renameArea(trade: TradeModule, bidId: string, id: string, desc: string): Promise<SaveResult> {
    const bid = measureOf(trade).isJanitorial && { bidId };
    return this.service.renameArea({ ...areaTableOf(trade), id, desc, ...bid });
  }

  deleteArea(trade: TradeModule, id: string): Promise<SaveResult> {
    const { deleteBy } = measureOf(trade).express;
    if (deleteBy === 'id') return this.service.deleteArea({ id });
    if (deleteBy === 'layout_id') return this.service.deleteLayoutFromBid({ layout_id: id });
    return this.service.deleteAreaFromBid({ ...areaTableOf(trade), [deleteBy]: id });
  }

  /** Takes all areas of the bid, each with its new print order. */
  saveOrder(trade: TradeModule, bidId: string, areas: readonly BidArea[]): Promise<SaveResult> {
    const { orderBidField } = areaOptionsOf(trade);
    const bid = orderBidField && { [orderBidField]: bidId };
    return this.service.updateAreaOrder({ ...areaTableOf(trade), areas, ...bid });
  }

  getRooms(trade: TradeModule, areaId: string): Promise<RoomMeasurement[]> {
    return this.roomLists.getRooms(trade, areaId);
  }

  getAreaFootage(trade: TradeModule, areaId: string): Promise<AreaFootage> {
    const { kind, roomsBy } = areasOf(trade);
    if (kind === 'layout') return this.service.getFootageForLayouts({ layout_id: areaId });
    return this.service.getFootageForArea({ ...roomTableOf(trade), [roomsBy]: areaId });
  }

  getBidFootage(trade: TradeModule, bidId: string): Promise<BidFootage> {
    return this.roomLists.getBidFootage(trade, bidId);
  }

  /**
   * The server works out the hours and square feet of a price, without the changes that wait to be sent. Offline they also
   * lack those that were sent since they were last read. Fails if `reading` does, which is the read of the price.
   */
  async lacksChanges(trade: TradeModule, bidId: string, reading?: Promise<unknown>): Promise<boolean> {
    const [lacks, footage] = await Promise.all([
      this.roomLists.getPriceLacks(trade, bidId, reading),
      // A maid service is priced by it. The measurement form, which shows it too, has a copy from here.
      this.getBidFootage(trade, bidId).catch(() => undefined),
      this.getAreasForTab(trade, bidId).catch(() => []),
    ]);
    const isOfBid = (areaId?: string) => !areaId || this.areaLists.isAreaOf(trade, bidId, areaId);
    return [...lacks, ...(footage?.lacks ?? [])].some(({ areaId }) => isOfBid(areaId));
  }

  /** In square feet. */
  async getAreaTotal(trade: TradeModule, bidId: string, areaId: string): Promise<number> {
    const { kind, totalBy } = areasOf(trade);
    const read = kind === 'layout' ? this.service.getTotalSqFtForLayout : this.service.getTotalSqFtForArea;
    const rows = await read({ ...roomTableOf(trade), [totalBy.area]: areaId, [totalBy.bid]: bidId });
    return Number(firstRow(rows)?.sqft) || 0;
  }

  /** Makes the room when it has no key. Of a stored one it takes the key and what was changed; a notice needs its name. */
  saveRoom(trade: TradeModule, areaId: string, room: RoomMeasurement, name?: string): Promise<SaveResult> {
    const { roomLink, roomsBy } = areasOf(trade);
    const link = { [roomLink]: areaId };
    return this.service.saveRoom(
      { ...roomTableOf(trade), roomInfo: { ...room, ...link } },
      { shown: { roomInfo: link }, asked: { [roomsBy]: areaId } },
      name,
    );
  }

  deleteRoom(trade: TradeModule, roomId: string): Promise<SaveResult> {
    return this.service.deleteRoom({ ...roomTableOf(trade), [areasOf(trade).roomKey]: roomId });
  }

  deleteAllRooms(trade: TradeModule, bidId: string): Promise<SaveResult> {
    const { removesRoomsBy, bidField } = areasOf(trade);
    const bid = removesRoomsBy === 'report' ? { report: { Report__id: bidId } } : { [bidField]: bidId };
    return this.service.deleteReportRooms({ ...roomTableOf(trade), ...bid });
  }
}
