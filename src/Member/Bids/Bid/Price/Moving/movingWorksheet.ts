/*
 * Reads, prices and saves the layouts of a move in/out bid on top of the shared `LineWorksheet`.
 * Two values apply to all layouts: the surcharge for the type of building, read with the lines,
 * and the expected units per month, which the user can change. The units travel with the wage
 * fields, so the overrides below add them wherever the base class collects, reads or restores
 * those. Each layout is priced by `movingPrice` and saved on its own, with no sharing of inputs
 * between lines.
 */
import { inject, Injectable, signal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { Proposal } from '@/domain/Bids/Proposals/proposal';
import type { ProposalSet } from '@/domain/Bids/Proposals/proposalSet';
import type { LayoutLine } from '@/domain/Bids/Records/priceRows';
import { firstRow, rowsOf } from '@/domain/Bids/replies';
import { layoutFlags, MovingReportService } from '@/domain/Bids/Trades/movingReportService';
import { withFlags } from '@/domain/Bids/Worksheets/rowFlags';
import { WorksheetLists } from '@/domain/Bids/Worksheets/worksheetLists';
import { amountOf, upToDecimals } from '../figures';
import { countIn, homeInputs, options, type LineInput } from '../Worksheet/lineInputs';
import {
  LineWorksheet,
  type LinePrice,
  type LineToPrice,
  type PriceContext,
  type WageFields,
} from '../Worksheet/lineWorksheet';
import { movingPrice } from './movingPrice';
import { movingWordings } from './movingWordings';

const inputs = homeInputs();

/**
 * The order has to match `unitFactors` in the price calculation, which are looked up by key: '2'
 * gives 0.97 and '4' gives 0.85.
 */
export const unitsPerMonth = options('1-9', '10-24', '25-49', '50+');

/** The price of a move in/out bid: for cleaning one unit of each layout. */
@Injectable()
export class MovingWorksheet extends LineWorksheet<LayoutLine> {
  private readonly service = inject(MovingReportService);
  private readonly lists = inject(WorksheetLists);
  private readonly ofBid = { report_id: this.shell.bid().id, user_id: inject(SignedInUser).userId };

  override readonly hasOwnPrices = false;
  protected override readonly writeArea = upToDecimals;

  /** The key of `unitsPerMonth`. */
  readonly unitsKey = signal('1');
  /**
   * In percent. A plain field rather than a signal, so it has to be set before the lines are
   * priced.
   */
  private buildingPercent = 0;

  inputsOf(): readonly LineInput[] {
    return inputs;
  }

  setUnitsPerMonth(key: string): void {
    // Goes through this method and not straight to the signal, so that the row is also marked as
    // changed under the name 'units', which `UnitsRow` looks for.
    this.unitsKey.set(key);
    this.tab.highlight('units');
  }

  protected async readRows(): Promise<readonly LayoutLine[]> {
    const rows = rowsOf(await this.lists.getLayouts(this.ofBid));
    // Gives each layout a usable pane count, so a stored 0 or unreadable text shows as 1.
    return rows.map((row) => ({ ...row, paneCount: countIn(row, 'paneCount') }));
  }

  protected async readLines({ bid, custom }: ProposalSet): Promise<readonly LayoutLine[]> {
    const { buildingTypeId } = this.shell.bid();
    // The layouts are needed here and not just returned, as each one gets its own wording together
    // with the type of building.
    const [layouts, percents, buildingType] = await Promise.all([
      this.readRows(),
      this.service.getBuildingPercent({ buildingTypeId }),
      this.service.getBuildingTypeById({ id: buildingTypeId }),
    ]);
    // No row or no readable percent means no surcharge.
    this.buildingPercent = amountOf(firstRow(percents)?.percent) ?? 0;
    // Set directly, because a value that comes from the bid must not be highlighted as a change.
    this.unitsKey.set(unitsKeyIn(bid));
    // Starts with no wording ticked.
    this.wordings.setup.set({
      options: movingWordings(layouts, buildingType),
      ticked: signal<ReadonlySet<number>>(new Set()),
    });
    // The bid's own minimum wins, and 50 applies only when there is none.
    this.minPrice.set(this.ownMinimum(custom) ?? 50);
    return layouts;
  }

  protected override wageFields(): WageFields {
    return { ...super.wageFields(), unitsPerMonth: this.unitsKey() };
  }

  /**
   * Mirrors `wageFields`, but takes the units from the given rows instead of the current choice.
   * Both must use the same field name and string form to be comparable.
   */
  protected override wageFieldsFrom(rows: ProposalSet): WageFields {
    return { ...super.wageFieldsFrom(rows), unitsPerMonth: unitsKeyIn(rows.bid) };
  }

  /**
   * Expects fields made by one of the two methods above, which both set `unitsPerMonth`.
   */
  protected override setWageFields(fields: WageFields): void {
    super.setWageFields(fields);
    this.unitsKey.set(String(fields.unitsPerMonth));
  }

  protected override notesFreeLine(): boolean {
    return false;
  }

  protected priceLines(lines: readonly LineToPrice<LayoutLine>[], context: PriceContext): LinePrice[] {
    const { buildingPercent } = this;
    // Reading the signal here lets a computed price follow a new choice of units.
    return lines.map((line) => movingPrice(line, { ...context, unitsKey: this.unitsKey(), buildingPercent }));
  }

  protected writeLines(changed: readonly Partial<LayoutLine>[], shown: readonly LayoutLine[]) {
    // Only the changed rows are sent, with their flags converted, while the reply is handled
    // against all shown layouts.
    const layouts = changed.map((row) => withFlags(row, layoutFlags));
    return this.service.updateLayouts({ layouts }, { shown: { layouts: shown }, asked: this.ofBid });
  }
}

/**
 * Going through a number gives 2 and '2' the same key, which matters because options are matched
 * by strict equality. A bid without a value gets '1', the factor that gives no discount.
 */
const unitsKeyIn = (bid: Proposal) => String(amountOf(bid['unitsPerMonth']) ?? 1);
