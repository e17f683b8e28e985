/*
 * Gives the areas or layouts of a bid through lists that take account of later writes. For each
 * trade with areas, a read action is wrapped to note the bid of each area it returns, then handed
 * to the cached lists with the tables to watch and a function that applies a change. The same
 * tables serve to find adds that still wait.
 */
import { inject, Injectable } from '@angular/core';
import { tableOf } from '@/common/Requests/changeKind';
import type { ReadAction } from '@/common/Requests/serverActions';
import { CachedLists } from '@/offline/cachedLists';
import { areasOf, moduleLookupConst, type TradeModule } from '@/wiring/tradeTable';
import type { BidArea } from '../Records/bidArea';
import { tableOfBids } from '../Records/bidChanges';
import type { Fields } from '../Records/wire';
import { rowsOf } from '../replies';
import { areasWithChange, areasWithMove } from './areaChanges';
import { AreaService } from './areaService';
import { withMembers } from './withMembers';

/**
 * A move of a bid's frequency is a write to this table and not to that of the areas, yet it
 * changes the areas' rows.
 */
const janitorialBids = tableOfBids(moduleLookupConst.janitorial);
const adds = ['addAreaToReport', 'addLayoutToReport'];

/** The areas or layouts of a bid, with the renames, deletes and moves that still wait in the queue. */
@Injectable({ providedIn: 'root' })
export class AreaLists {
  private readonly service = inject(AreaService);
  private readonly lists = inject(CachedLists);
  /** Of all areas that were read, deleted ones too: most writes to an area don't name its bid. */
  private readonly bidOfArea = new Map<string, string>();

  /**
   * Fields are set from top to bottom, and follow uses the lists at once, so the service and the
   * lists must be declared above. Trades without areas get no entry, and getAreas must not be
   * called for them.
   */
  private readonly areas = new Map(
    Object.values(moduleLookupConst)
      .filter((trade) => trade.areas)
      .map((trade) => [trade.key, this.follow(trade, this.readOf(trade))]),
  );
  private readonly tabLayouts = this.follow(
    moduleLookupConst.moving,
    withMembers<BidArea[]>(this.service.getLayouts),
  );

  async getAreas(trade: TradeModule, bidId: string): Promise<BidArea[]> {
    return rowsOf(await this.areas.get(trade.key)!.read({ [areasOf(trade).bidField]: bidId }));
  }

  /** For the Areas tab, which has an action of its own for layouts. */
  async getAreasForTab(trade: TradeModule, bidId: string): Promise<BidArea[]> {
    const { kind, bidField } = areasOf(trade);
    return kind === 'layout'
      ? rowsOf(await this.tabLayouts.read({ [bidField]: bidId }))
      : this.getAreas(trade, bidId);
  }

  /** Once the bid's areas have been read. */
  isAreaOf({ key }: TradeModule, bidId: string, areaId: string): boolean {
    // An area that hasn't been read has no entry and gives false. The trade is part of the key
    // because ids of different trades may coincide.
    return this.bidOfArea.get(`${key}/${areaId}`) === bidId;
  }

  /** The catalogue's ids of the areas whose add waits in the queue. */
  async getWaitingAdds(trade: TradeModule, bidId: string): Promise<string[]> {
    // Adds are looked up apart because areasWithChange leaves them out of the lists. An add of
    // area '11' gives '11', taken from areaId, or from layout_id for a layout.
    const waiting = await this.lists.waitingIn(this.areas.get(trade.key)!.tables);
    return waiting
      .filter(({ target, fields }) => adds.includes(target) && fields[areasOf(trade).bidField] === bidId)
      .map(({ fields }) => String(fields['areaId'] ?? fields['layout_id']));
  }

  private readOf(trade: TradeModule): ReadAction<Fields, BidArea[]> {
    const { kind, areaTable } = areasOf(trade);
    // The layout action needs only the bid, while the area action is shared by the other trades
    // and has to be told the database and table.
    return kind === 'layout'
      ? withMembers(this.service.getLayoutsByReport)
      : withMembers(this.service.getAreasForBid, { db: trade.bidDB, table: areaTable });
  }

  private follow(trade: TradeModule, ofTrade: ReadAction<Fields, BidArea[]>) {
    // The address of the action's own request tells which table its rows come from, so the table
    // isn't named twice.
    const tables = [tableOf(ofTrade.call({}).url)];
    const { idField, bidField } = areasOf(trade);
    // Notes the owners as the rows come in and passes the reply on unchanged.
    const noted = async (args: Fields) => {
      const areas = await ofTrade(args);
      for (const area of rowsOf(areas))
        this.bidOfArea.set(`${trade.key}/${area[idField]}`, String(args[bidField]));
      return areas;
    };
    // Object.assign copies the action's own members onto the wrapper, so that it can still be used
    // as a read action.
    const read = this.lists.follow(Object.assign(noted, ofTrade), {
      tables: trade.key === 'janitorial' ? [...tables, janitorialBids] : tables,
      apply: (areas, change, { reportId }) => {
        if (change.table !== janitorialBids) return areasWithChange(rowsOf(areas), change, areasOf(trade));
        // A bid change touches only the list read for that bid: a move of 501 leaves the rows of
        // 502 as they are.
        return change.fields['reportId'] === reportId ? areasWithMove(rowsOf(areas), change) : areas;
      },
    });
    return { tables, read };
  }
}
