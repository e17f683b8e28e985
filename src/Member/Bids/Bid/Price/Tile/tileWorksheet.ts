/*
 * Connects the pricing of tile and grout to the shared line worksheet. `readLines` fetches the
 * rows and the facts about the bid, `priceLines` passes them to `tilePrices`, and `writeLines`
 * sends changed rows back. The stored fields of a row decide which choices it offers. Sealing has
 * no area of its own here: it points to the cleaning line, whose price it also follows.
 */
import { computed, inject, Injectable } from '@angular/core';
import { sameText } from '@/common/Utils/sameText';
import type { ProposalSet } from '@/domain/Bids/Proposals/proposalSet';
import type { WorktypeLine } from '@/domain/Bids/Records/priceRows';
import { firstRow, rowsOf } from '@/domain/Bids/replies';
import { TileReportService } from '@/domain/Bids/Trades/tileReportService';
import { WorksheetLists } from '@/domain/Bids/Worksheets/worksheetLists';
import { amountOf, withDecimals, type Range } from '../figures';
import {
  conditions,
  difficulties,
  itemsToMove,
  options,
  ratings,
  type LineInput,
} from '../Worksheet/lineInputs';
import {
  LineWorksheet,
  type LinePrice,
  type LineToPrice,
  type PriceContext,
  type SheetLine,
} from '../Worksheet/lineWorksheet';
import { isCleaning, isSealing, tilePrices } from './tilePrice';
import { tileWordings } from './tileWordings';

/**
 * `floorPrice` reads the stored key as a number of coats, so the key of each option has to equal
 * the count in its text.
 */
const coats = options('1 coat', '2 coats', '3 coats', '4 coats', '5 coats', '6 coats');

/**
 * These are fields that `tilePrices` reads for its shares and seal factors. `inputsOf` filters
 * this list, so its order is kept for each row.
 */
const inputs: readonly LineInput[] = [
  { kind: 'choice', label: 'To Move', field: 'itemsToMove', options: itemsToMove },
  { kind: 'choice', label: 'Old Wax', field: 'removeWax', options: difficulties },
  { kind: 'choice', label: 'Conditions', field: 'buildingCondition', options: conditions },
  { kind: 'choice', label: 'New Wax', field: 'waxCoats', options: coats },
  { kind: 'choice', label: 'Access', field: 'tileGroutAccess', options: conditions },
  { kind: 'choice', label: 'Condition', field: 'tileGroutCondition', options: ratings },
  { kind: 'choice', label: 'Seal Color', field: 'sealColor', options: options('clear', 'color') },
];

/**
 * A field that is missing, zero or no number counts as not set.
 */
const isSet = (row: WorktypeLine, field: string) => !!amountOf(row[field]);

/** The price of a hard floor bid: a line for each kind of floor care. */
@Injectable()
export class TileWorksheet extends LineWorksheet {
  private readonly service = inject(TileReportService);
  private readonly lists = inject(WorksheetLists);

  override readonly ownPriceSteps = { each: this.tab.decimalPlaces, total: this.tab.decimalPlaces };
  /**
   * Agrees with `tilePrices`, which rounds a metric rate to two decimals and any other to three.
   */
  protected override readonly metricDecimals = 2;
  /**
   * No signal, so a change to it recomputes nothing by itself. `readLines` sets it before it
   * returns the lines that are to be priced with it.
   */
  private isResidential = false;

  /** What cleaning and sealing the grout cost together. */
  readonly cleanAndSeal = computed((): Range => {
    // Lines without a price are left out. With 400 square feet at home and a wage of 10.5,
    // cleaning at 339 to 375 and clear sealing at 204 to 224 add up to 543 to 599.
    const prices = this.lines().flatMap(({ row, price }) =>
      price && (isCleaning(row) || isSealing(row)) ? [price.visit] : [],
    );
    const sum = (end: keyof Range) => prices.reduce((total, price) => total + price[end], 0);
    return { low: sum('low'), high: sum('high') };
  });

  /**
   * The id is read once, when the worksheet is created, so the bid must be known by then. Reading
   * and saving both pass this object.
   */
  private readonly ofBid = { reportId: this.shell.bid().id };

  /** The server sets those that matter for the kind of care. */
  inputsOf(row: WorktypeLine): readonly LineInput[] {
    return inputs.filter(({ field }) => isSet(row, field));
  }

  hasSealColor({ row }: SheetLine<WorktypeLine>): boolean {
    return isSet(row, 'sealColor');
  }

  /** All grout that is cleaned is sealed. */
  override areaSourceOf(row: WorktypeLine): SheetLine<WorktypeLine> | undefined {
    // Takes the first cleaning line, as `tilePrices` does, so that the area and the rate come from
    // the same line. Without one there is no source, and the sealing gets no rate either.
    return isSealing(row) ? this.lines().find((line) => isCleaning(line.row)) : undefined;
  }

  /** Only prices below one major unit are written in the minor one. */
  override rateText(rate: number): string {
    // A rate of 1.95 gets the major sign and two decimals; 0.182 is left to the base class, and so
    // is any rate in a currency without a minor sign.
    const { xml1, xml2 } = this.currency();
    return xml2 && rate >= 1 ? xml1 + withDecimals(rate, 2) : super.rateText(rate);
  }

  protected async readRows(): Promise<readonly WorktypeLine[]> {
    return rowsOf(await this.lists.getTileLines(this.ofBid));
  }

  protected async readLines({ custom }: ProposalSet): Promise<readonly WorktypeLine[]> {
    const { id } = this.shell.bid();
    // The three requests run side by side. If one fails, the whole call fails before any of the
    // state below is set.
    const [lines, frequencies, isResidential] = await Promise.all([
      this.readRows(),
      this.readFrequencies(),
      this.service.getIsResidential({ report_id: id }),
    ]);
    this.wordings.setup.set({ options: tileWordings, frequencies });
    this.isResidential = sameText(isResidential, 1);
    // 175 stands in just where there is no minimum at all; a minimum of 0 stays 0. Cents are
    // dropped, not rounded.
    this.minPrice.set(Math.trunc(this.ownMinimum(custom) ?? 175));
    return lines;
  }

  /**
   * Gives undefined when there is no factor. `floorPrice` takes a missing factor or a 0 as 1, so
   * such a line keeps its plain price.
   */
  protected override async adjustmentOf({ worktype_id: worktypeId }: WorktypeLine) {
    const factors = await this.service.getPriceAdjustmentsByWorktype({ worktypeId });
    return amountOf(firstRow(factors)?.priceAdjustment);
  }

  /**
   * Needs all lines in one call, because a sealing line finds its price through the cleaning line
   * among them.
   */
  protected priceLines(lines: readonly LineToPrice[], context: PriceContext): LinePrice[] {
    return tilePrices(lines, { ...context, isResidential: this.isResidential });
  }

  protected writeLines(worktype: readonly Partial<WorktypeLine>[], shown: readonly WorktypeLine[]) {
    return this.service.updateWorktype({ worktype }, { shown: { worktype: shown }, asked: this.ofBid });
  }

  /** A changed wording counts too. */
  protected override isOutdated(): boolean {
    return super.isOutdated() || this.wordings.isChanged();
  }
}
