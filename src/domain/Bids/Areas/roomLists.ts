import { inject, Injectable } from '@angular/core';
import { tableOf } from '@/common/Requests/changeKind';
import { toBody } from '@/common/Requests/requestBody';
import type { ReadAction } from '@/common/Requests/serverActions';
import type { ServerCall } from '@/common/Requests/serverClient';
import { BrowserService } from '@/common/Utils/browserService';
import { NetworkService } from '@/common/Utils/networkService';
import { sameText } from '@/common/Utils/sameText';
import { CachedLists } from '@/offline/cachedLists';
import { api } from '@/wiring/settings';
import { areasOf, measureOf, moduleLookupConst, type TradeModule } from '@/wiring/tradeTable';
import type { AreaFootage, BidFootage, ChangedPlace, Lacking, RoomMeasurement } from '../Records/bidArea';
import type { Fields } from '../Records/wire';
import { rowsOf } from '../replies';
import { AreaService } from './areaService';
import { lackingWithChange, tablesOfFootage, tablesOfWork } from './measuredWork';
import { lacksKey, roomsWithChange, writtenRoom, type RoomKeys } from './roomChanges';
import { withMembers } from './withMembers';

interface RoomSource extends RoomKeys {
  /** Takes `fixed` and the parent's id, under the name `by`. */
  read: (args: never) => Promise<RoomMeasurement[]>;
  fixed?: Fields;
  by: string;
  /** Where an area's difficulty is written, which sets that of all its rooms. */
  difficultyTables?: string[];
}

/** The rooms of an area and the stairwells of a bid, with the writes that still wait in the queue. */
@Injectable({ providedIn: 'root' })
export class RoomLists {
  private readonly service = inject(AreaService);
  private readonly lists = inject(CachedLists);
  private readonly browser = inject(BrowserService);
  private readonly network = inject(NetworkService);

  private readonly trades = Object.values(moduleLookupConst).filter((trade) => trade.areas);
  private readonly rooms = new Map(
    this.trades.map((trade) => [trade.key, this.follow(this.sourceOf(trade))]),
  );
  private readonly bidFootages = new Map(
    this.trades.map((trade) => [trade.key, this.followBidFootage(trade)]),
  );
  private readonly prices = new Map(this.trades.map((trade) => [trade.key, this.followPrice(trade)]));
  private readonly stairwells = this.follow({
    read: this.service.getStairwellsForReport,
    by: 'reportId',
    roomKey: 'roomid',
    roomLink: 'reportid',
  });

  constructor() {
    for (const trade of this.trades) this.markFootage(trade);
  }

  getRooms({ key }: TradeModule, areaId: string): Promise<RoomMeasurement[]> {
    return this.rooms.get(key)!.read(areaId);
  }

  getStairwells(bidId: string): Promise<RoomMeasurement[]> {
    return this.stairwells.read(bidId);
  }

  getBidFootage(trade: TradeModule, bidId: string): Promise<BidFootage> {
    return this.bidFootages.get(trade.key)!({ [areasOf(trade).bidField]: bidId });
  }

  /** Where a price lacks changes once `reading` is through. With a signal it has all that the server had before. */
  async getPriceLacks(
    trade: TradeModule,
    bidId: string,
    reading?: Promise<unknown>,
  ): Promise<ChangedPlace[]> {
    if (!this.browser.isMobileApp()) return [];
    const read = this.prices.get(trade.key)!;
    const args = { [areasOf(trade).bidField]: bidId };
    // One that began without a signal is the phone's old price, though the signal may return meanwhile.
    const hadSignal = this.network.isOnline();
    const { lacks = [] } = await this.lists.readCached(read, args, async (upTo) => {
      await reading;
      const isFresh = hadSignal && this.network.isOnline();
      await (isFresh ? this.lists.renew(read, args, {}, upTo) : this.lists.seed(read, args, {}, upTo));
    });
    return lacks;
  }

  /** Whether a change to the bid's rooms or stairwells waits to be sent, which the server's figures then lack. */
  async hasWaitingWrites(trade: TradeModule, bidId: string, areaIds: readonly string[]): Promise<boolean> {
    const waiting = await Promise.all([
      this.rooms.get(trade.key)!.hasWaiting(areaIds),
      measureOf(trade).isJanitorial && this.stairwells.hasWaiting([bidId]),
    ]);
    return waiting.includes(true);
  }

  /** Reads all lists of a bid for the offline cache. Never fails. */
  async recache(trade: TradeModule, bidId: string, areaIds: readonly string[]): Promise<void> {
    if (!this.browser.isMobileApp()) return;
    await Promise.allSettled([
      ...areaIds.map((id) => this.getRooms(trade, id)),
      measureOf(trade).isJanitorial && this.getStairwells(bidId),
    ]);
  }

  /** Adding a room to a cached sum isn't safe to repeat, so the sum is only marked as outdated. */
  private markFootage(trade: TradeModule): void {
    const { fixed, by, ...keys } = this.sourceOf(trade);
    const { getFootageForLayouts, getFootageForArea } = this.service;
    const read = areasOf(trade).kind === 'layout' ? getFootageForLayouts : getFootageForArea;
    this.lists.follow<Fields, AreaFootage>(withMembers(read, fixed), {
      tables: this.rooms.get(trade.key)!.tables,
      apply: (footage, change, args) =>
        sameText(writtenRoom(change, keys)?.[keys.roomLink], String(args[by]))
          ? { ...footage, isOutdated: true }
          : footage,
    });
  }

  private followBidFootage(trade: TradeModule) {
    const fixed = { db: trade.bidDB, table: areasOf(trade).roomTable };
    const read = withMembers<BidFootage>(this.service.getFootageForBid, fixed);
    return this.noteLacks(trade, read, tablesOfFootage(trade));
  }

  /**
   * What a price lacks is noted at an answer that only the phone has. Those of the server are read by other screens too,
   * after which the price is as old as before.
   */
  private followPrice(trade: TradeModule) {
    const url = `${api}/${trade.bidDB}/${areasOf(trade).roomTable}/price`;
    const call = (args: Fields): ServerCall => ({ method: 'POST', url, body: toBody(args) });
    const read = () => Promise.resolve<Lacking>({});
    const ofFootage = tablesOfFootage(trade);
    const tables = tablesOfWork(trade).filter((table) => !ofFootage.includes(table));
    return this.noteLacks(trade, Object.assign(read, { call, liveOnly: read }), tables);
  }

  private noteLacks<R extends Lacking>(trade: TradeModule, read: ReadAction<Fields, R>, tables: string[]) {
    const { bidField } = areasOf(trade);
    return this.lists.follow(read, {
      tables,
      apply: (answer, change, { [bidField]: bidId }) =>
        lackingWithChange(trade, answer, change, String(bidId)),
    });
  }

  private sourceOf(trade: TradeModule): RoomSource {
    const { kind, roomTable, roomKey, roomLink, roomsBy: by } = areasOf(trade);
    if (kind === 'layout') return { read: this.service.getRoomsByLayout, by, roomKey, roomLink };
    const fixed = { db: trade.bidDB, table: roomTable };
    const difficultyTables = measureOf(trade).isJanitorial ? [`${api}/Janitorial/Users_tasks`] : [];
    return { read: this.service.getRoomsByArea, fixed, by, roomKey, roomLink, difficultyTables };
  }

  private follow({ read, fixed, by, difficultyTables = [], ...keys }: RoomSource) {
    const ofTrade = withMembers(read, fixed);
    const tables = [tableOf(ofTrade.call({}).url)];
    const followed = this.lists.follow(ofTrade, {
      tables: [...tables, ...difficultyTables],
      apply: (rooms, change, args) => roomsWithChange(rowsOf(rooms), change, keys, String(args[by])),
      lacksId: (change) => lacksKey(change, keys),
      onlyIn: (change) =>
        lacksKey(change, keys) ? { [by]: writtenRoom(change, keys)?.[keys.roomLink] } : undefined,
    });
    return {
      tables,
      read: async (parentId: string) => rowsOf(await followed({ [by]: parentId })),
      // A delete doesn't name its parent, so it counts for all.
      hasWaiting: async (parentIds: readonly string[]) =>
        (await this.lists.waitingIn(tables)).some((change) => {
          const room = writtenRoom(change, keys);
          return !room || parentIds.includes(String(room[keys.roomLink]));
        }),
    };
  }
}
