import { inject, Injectable } from '@angular/core';
import type { SaveResult } from '@/common/Requests/saveResult';
import { areasOf, type TradeModule } from '@/wiring/tradeTable';
import type { AreaFootage, BidArea, RoomMeasurement } from '../Records/bidArea';
import { firstRow, rowsOf } from '../replies';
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
  private readonly roomLists = inject(RoomLists);

  async getAreas(trade: TradeModule, bidId: string): Promise<BidArea[]> {
    const { kind, bidField } = areasOf(trade);
    if (kind === 'layout') return rowsOf(await this.service.getLayoutsByReport({ report_id: bidId }));
    return rowsOf(await this.service.getAreasForBid({ ...areaTableOf(trade), [bidField]: bidId }));
  }

  /** For the Areas tab, which has an action of its own for layouts. */
  async getAreasForTab(trade: TradeModule, bidId: string): Promise<BidArea[]> {
    if (areasOf(trade).kind === 'area') return this.getAreas(trade, bidId);
    return rowsOf(await this.service.getLayouts({ report_id: bidId }));
  }

  getRooms(trade: TradeModule, areaId: string): Promise<RoomMeasurement[]> {
    return this.roomLists.getRooms(trade, areaId);
  }

  getAreaFootage(trade: TradeModule, areaId: string): Promise<AreaFootage> {
    const { kind, roomsBy } = areasOf(trade);
    if (kind === 'layout') return this.service.getFootageForLayouts({ layout_id: areaId });
    return this.service.getFootageForArea({ ...roomTableOf(trade), [roomsBy]: areaId });
  }

  getBidFootage(trade: TradeModule, bidId: string): Promise<AreaFootage> {
    return this.service.getFootageForBid({ ...roomTableOf(trade), [areasOf(trade).bidField]: bidId });
  }

  /** In square feet. */
  async getAreaTotal(trade: TradeModule, bidId: string, areaId: string): Promise<number> {
    const { kind, totalBy } = areasOf(trade);
    const read = kind === 'layout' ? this.service.getTotalSqFtForLayout : this.service.getTotalSqFtForArea;
    const rows = await read({ ...roomTableOf(trade), [totalBy.area]: areaId, [totalBy.bid]: bidId });
    return Number(firstRow(rows)?.sqft) || 0;
  }

  /** Makes the room when it has no key. */
  saveRoom(trade: TradeModule, areaId: string, room: RoomMeasurement): Promise<SaveResult> {
    const roomInfo = { ...room, [areasOf(trade).roomLink]: areaId };
    return this.service.saveRoom({ ...roomTableOf(trade), roomInfo });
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
