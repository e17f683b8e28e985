/*
 * Lists what can be added to a bid of a given building type, and adds one of these to the bid.
 * Both steps pick their server action by trade: layouts go through the moving service and areas
 * through the area service, where janitorial ones have a list of their own. The differing rows are
 * brought to one shape with a catalogue id, the kind of id that the add takes.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { SaveResult } from '@/common/Requests/saveResult';
import { areaOptionsOf, areasOf, measureOf, type TradeModule } from '@/wiring/tradeTable';
import { BidRecords } from '../bidRecords';
import { catalogueIds } from '../Records/bidArea';
import type { LoadedBid } from '../Records/loadedBid';
import { bodyOf } from '../Records/wire';
import { rowsOf } from '../replies';
import { MovingReportService } from '../Trades/movingReportService';
import { AreaService } from './areaService';
import { areaTableOf } from './bidAreas';

export interface AreaOffer {
  /** In the catalogue. */
  id: string;
  name: string;
}

/** The catalogue's id of Other Requirements. */
export function otherRequirementsId(trade: TradeModule, building: { isResidential: boolean }): string {
  if (areasOf(trade).kind === 'layout') return catalogueIds.otherRequirementsLayout;
  const residential = building.isResidential && areaOptionsOf(trade).residentialOtherRequirements;
  // The left side is false for a building that isn't residential and empty for a trade without a
  // residential id; both fall through to the general one.
  return residential || catalogueIds.otherRequirements;
}

/** The areas or layouts that a bid's building type offers, and adding one of them to the bid. */
@Injectable({ providedIn: 'root' })
export class AreaCatalogue {
  private readonly areas = inject(AreaService);
  private readonly moving = inject(MovingReportService);
  private readonly records = inject(BidRecords);
  private readonly user = inject(SignedInUser);

  async getOffers(trade: TradeModule, { buildingTypeId }: LoadedBid): Promise<AreaOffer[]> {
    // Makes text of both values, whatever type the row holds: an id of 11 becomes '11'.
    const offer = (id: unknown, name: unknown) => ({ id: String(id), name: String(name) });
    if (measureOf(trade).isJanitorial) {
      const rows = await this.areas.getAreasWithStairs({ buildingTypeId });
      return rowsOf(rows).map((row) => offer(row.areaid, row.areadesc));
    }
    if (areasOf(trade).kind === 'layout') {
      // This action takes the id of the building type under the name buildingId.
      const rows = await this.moving.getBuildingLayouts({ buildingId: buildingTypeId });
      return rowsOf(rows).map((row) => offer(row.id, row.description));
    }
    // The catalogue may live in a database of its own; a trade that names none has it beside its
    // bids.
    const rows = await this.areas.getAreasByBuildingType({
      db: areaOptionsOf(trade).catalogueDB ?? trade.bidDB,
      table: 'Building_Area',
      buildingType_id: buildingTypeId,
    });
    return rowsOf(rows).map((row) => offer(row['area_id'], row['description']));
  }

  /** A janitorial area gets the bid's frequency, unless another is given. */
  async add(
    trade: TradeModule,
    bid: LoadedBid,
    catalogueId: string,
    frequencyId?: string,
  ): Promise<SaveResult> {
    const { userid: userId, userAccessId } = this.user.record;
    // Layouts leave here, before any frequency is looked up, because their add doesn't carry one.
    if (areasOf(trade).kind === 'layout') {
      return this.moving.addLayoutToReport({ report_id: bid.id, layout_id: catalogueId, userId });
    }
    // The bid's frequency is read only if the caller gave none, so an explicit '3' costs no extra
    // request.
    const frequency = measureOf(trade).isJanitorial
      ? (frequencyId ?? (await this.records.readFrequency(bid)))
      : undefined;
    // parseInt cuts a frequency such as '2.0' to 2. For a trade that isn't janitorial the value is
    // NaN, so an addBody can rely on frequencyId only for janitorial areas.
    const body = bodyOf(areaOptionsOf(trade).addBody, {
      bidId: bid.id,
      catalogueId,
      buildingTypeId: bid.buildingTypeId,
      frequencyId: parseInt(String(frequency)),
      userAccessId,
    });
    // The body is spread last, so its fields win over those of the same name from the area table.
    return this.areas.addAreaToReport({ ...areaTableOf(trade), ...body });
  }
}
