/*
 * Turns measured areas into the totals and rows of the Areas tab. Sums are taken in square feet
 * over the whole input, and only the results are converted to the user's unit. The rows are
 * filtered separately, so the totals can be larger than the listed sizes add up to.
 */
import { areaNameOf, catalogueIdOf } from '@/domain/Bids/Areas/bidAreas';
import { catalogueIds, type AreaFootage, type BidArea, type Surface } from '@/domain/Bids/Records/bidArea';
import type { Numeric } from '@/domain/Bids/Records/wire';
import { areasOf, type TradeModule } from '@/wiring/tradeTable';
import { sumOf } from '../Measuring/roomFigures';
import { bySurface } from '../Measuring/surfaceTotals';
import { figure, type Units } from '../Measuring/units';

/** An area with its footage; the stairwell area has flights instead. */
export interface MeasuredArea {
  area: BidArea;
  footage?: AreaFootage;
  flights?: Numeric;
}

const { otherRequirements, residentialOtherRequirements, dayPorter } = catalogueIds;
const unlisted: readonly string[] = [otherRequirements, residentialOtherRequirements, dayPorter];

/** What the Areas tab shows, in the user's unit. Areas that aren't listed count in the totals all the same. */
export function summarize(trade: TradeModule, areas: readonly MeasuredArea[], units: Units) {
  // An area with flights has no footage, so figure() gets undefined for it and it adds nothing.
  const sum = (field: 'total' | Surface) => sumOf(areas, ({ footage }) => figure(footage?.[field]));
  const whole = (sqft: Numeric) => Math.round(units.shown(sqft));
  const isListed = ({ area }: MeasuredArea) =>
    areasOf(trade).kind === 'layout' || !unlisted.includes(catalogueIdOf(trade, area));
  const sizeOf = ({ footage, flights }: MeasuredArea) => {
    // Tested against undefined, so a count of 0 still reads "0 flights". A footage total of null
    // or the number 0 gives an empty size instead.
    if (flights !== undefined) return `${Math.round(figure(flights))} flights`;
    return footage?.total ? `${whole(footage.total)} ${units.footageLabel}` : '';
  };

  // The total is rounded and the surfaces are cut while still in square feet, before whole()
  // converts them. A sum of 500.6 thus counts as 501 in the total and as 500 for a surface.
  return {
    isMeasured: sum('total') > 0,
    total: whole(Math.round(sum('total'))),
    surfaces: bySurface((surface) => whole(Math.floor(sum(surface)))),
    rows: areas.filter(isListed).map((each) => ({
      areaInfo: { ...each.area, total: each.flights ?? each.footage?.total },
      name: areaNameOf(trade, each.area),
      size: sizeOf(each),
    })),
  };
}
