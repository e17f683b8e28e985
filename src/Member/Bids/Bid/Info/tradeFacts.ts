/*
 * Gathers the parts of the Info tab that differ by trade: the building type's description, the
 * frequencies on offer, and a list of worktypes or layouts. The trade's `info` settings decide
 * which service is asked for what. `read` asks side by side, so one failure rejects the whole
 * result. Trade, bid and building type come in as arguments, and nothing read for one bid is kept
 * here for the next.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { sameText } from '@/common/Utils/sameText';
import { BidService } from '@/domain/Bids/bidService';
import type { BuildingType } from '@/domain/Bids/Records/bidRows';
import { firstRow, rowsOf } from '@/domain/Bids/replies';
import {
  BuildingFrequencyService,
  type BuildingFrequency,
} from '@/domain/Bids/Trades/buildingFrequencyService';
import { DisinfectReportService } from '@/domain/Bids/Trades/disinfectReportService';
import { MovingReportService } from '@/domain/Bids/Trades/movingReportService';
import { TradeBids } from '@/domain/Bids/Trades/tradeBids';
import { WorksheetLists } from '@/domain/Bids/Worksheets/worksheetLists';
import type { TradeModule } from '@/wiring/tradeTable';

interface ListedWork {
  description: string;
  frequency?: string;
}

export interface TradeFacts {
  buildingType: string;
  frequencies: BuildingFrequency[];
  /** Worktypes or layouts. */
  list: ListedWork[];
}

/** Reads what the Info tab shows of a bid in some trades only. */
@Injectable({ providedIn: 'root' })
export class TradeFactsReader {
  private readonly bids = inject(BidService);
  private readonly tradeBids = inject(TradeBids);
  private readonly frequencies = inject(BuildingFrequencyService);
  private readonly disinfecting = inject(DisinfectReportService);
  private readonly moving = inject(MovingReportService);
  private readonly sheets = inject(WorksheetLists);
  private readonly user = inject(SignedInUser);

  async read(trade: TradeModule, bidId: string, buildingTypeId: string): Promise<TradeFacts> {
    // A trade without frequencies gets an empty list and sends no request for them. Any list
    // setting other than 'Layouts' leads to the worktypes.
    const [type, frequencies, list] = await Promise.all([
      this.readBuildingType(trade, buildingTypeId),
      trade.info.hasFrequency ? this.frequencies.getOffered() : [],
      trade.info.list === 'Layouts' ? this.readLayouts(bidId) : this.readWork(trade, bidId),
    ]);
    // The description comes under one of two names, depending on the service. A type that was not
    // found gives an empty text rather than an error.
    return { buildingType: type?.buildingtypedesc ?? type?.description ?? '', frequencies, list };
  }

  private async readBuildingType({ info, bidDB }: TradeModule, id: string) {
    // `id` counts only for rows without a `buildingtypeid`.
    const isIt = (type: BuildingType) => sameText(type.buildingtypeid ?? type.id, id);
    switch (info.buildingType) {
      case 'options': {
        const { common, special } = await this.bids.getBuildingTypes({ db: bidDB });
        // Common types come first, so one that is in both lists is taken from there.
        return [...rowsOf(common), ...rowsOf(special)].find(isIt);
      }
      case 'byId':
        // This service gets the id itself, so its first row is taken without a search.
        return firstRow(await this.disinfecting.getBuildingType({ buildingtypeid: id }));
      case 'moving':
        return rowsOf(await this.moving.getMovingBuildingTypes()).find(isIt);
      case undefined:
        return undefined;
    }
  }

  private async readLayouts(bidId: string): Promise<ListedWork[]> {
    const layouts = await this.sheets.getLayouts({ report_id: bidId, user_id: this.user.userId });
    // A layout without a description stays in the list with an empty text.
    return rowsOf(layouts).map(({ description }) => ({ description: description ?? '' }));
  }

  private async readWork(trade: TradeModule, bidId: string): Promise<ListedWork[]> {
    const { unlistedWorktypes = [], showsWorkFrequency } = trade.info;
    // The ids are made numbers because `includes` compares strictly: with 12 among the unlisted, a
    // row with '12' is dropped, which the text itself would not be. The row's `name` is what is
    // shown as its frequency, in trades that show one.
    return (await this.tradeBids.getWorktypes(trade, bidId))
      .filter(({ worktype_id }) => !unlistedWorktypes.includes(Number(worktype_id)))
      .map(({ description, name }) => ({ description, frequency: showsWorkFrequency && name }));
  }
}
