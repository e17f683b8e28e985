import { inject, Injectable } from '@angular/core';
import { tableOf } from '@/common/Requests/changeKind';
import { CachedLists } from '@/offline/cachedLists';
import { api } from '@/wiring/settings';
import { areasOf, measureOf, moduleLookupConst, type TradeModule } from '@/wiring/tradeTable';
import type { RoomMeasurement } from '../Records/bidArea';
import type { Fields } from '../Records/wire';
import { rowsOf } from '../replies';
import { AreaService } from './areaService';
import { roomsWithChange, writtenRoom, type RoomKeys } from './roomChanges';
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

  private readonly rooms = new Map(
    Object.values(moduleLookupConst)
      .filter((trade) => trade.areas)
      .map((trade) => [trade.key, this.follow(this.sourceOf(trade))]),
  );
  private readonly stairwells = this.follow({
    read: this.service.getStairwellsForReport,
    by: 'reportId',
    roomKey: 'roomid',
    roomLink: 'reportid',
  });

  getRooms({ key }: TradeModule, areaId: string): Promise<RoomMeasurement[]> {
    return this.rooms.get(key)!.read(areaId);
  }

  getStairwells(bidId: string): Promise<RoomMeasurement[]> {
    return this.stairwells.read(bidId);
  }

  /** Whether a room of one of these areas waits to be sent, which the server's footage then lacks. */
  async hasWaitingRooms(trade: TradeModule, areaIds: readonly string[]): Promise<boolean> {
    const keys = areasOf(trade);
    const waiting = await this.lists.waitingIn(this.rooms.get(trade.key)!.tables);
    return waiting.some((change) => areaIds.includes(String(writtenRoom(change, keys)?.[keys.roomLink])));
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
      concerns: (change) => {
        if (change.target === 'updateAreaDifficulty') return { [by]: change.fields['areaid'] };
        if (!tables.includes(change.table)) return 'none';
        const room = writtenRoom(change, keys);
        return room ? { [by]: room[keys.roomLink] } : 'all';
      },
    });
    return { tables, read: async (parentId: string) => rowsOf(await followed({ [by]: parentId })) };
  }
}
