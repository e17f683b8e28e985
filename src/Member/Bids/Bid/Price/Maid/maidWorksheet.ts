/*
 * Reads, prices and saves the lines of a maid service bid on top of the shared `LineWorksheet`.
 * Rows arrive as stored and go through `openLines`, which hides the service's own row and puts its
 * options on the first rhythm. Pricing lays the first rhythm's inputs over the other rhythms, and
 * saving rebuilds the full set from `stored` and the shown rows. `stored`, `footage` and `home`
 * are plain fields filled while reading, so reading has to finish before lines are measured,
 * priced or written.
 */
import { computed, inject, Injectable } from '@angular/core';
import { BidAreas } from '@/domain/Bids/Areas/bidAreas';
import { BidRecords } from '@/domain/Bids/bidRecords';
import type { ProposalSet } from '@/domain/Bids/Proposals/proposalSet';
import type { AreaFootage, Surface } from '@/domain/Bids/Records/bidArea';
import type { WorktypeLine } from '@/domain/Bids/Records/priceRows';
import { rowsOf } from '@/domain/Bids/replies';
import { MaidReportService } from '@/domain/Bids/Trades/maidReportService';
import { WorksheetLists } from '@/domain/Bids/Worksheets/worksheetLists';
import { amountOf, upToDecimals } from '../figures';
import { adjustmentReader } from '../Worksheet/adjustmentReader';
import { homeInputs, type LineInput } from '../Worksheet/lineInputs';
import {
  LineWorksheet,
  type LinePrice,
  type LineToPrice,
  type PriceContext,
  type SheetLine,
} from '../Worksheet/lineWorksheet';
import { changesToStore, isRhythm, linesToStore, openLines, withInputsOf } from './maidGroup';
import { maidPrice, type Home } from './maidPrice';
import { maidWordings } from './maidWordings';

/**
 * The pet count is an input next to the common home inputs. `maidPrice` charges for it only while
 * `pets` is ticked.
 */
const inputs = homeInputs({ kind: 'count', label: 'Pets', field: 'pets', countField: 'petCount' });

/** The field of a worktype that says whether it covers a surface. */
const surfaceFields: Record<Surface, string> = {
  carpet: 'forCarpet',
  hardwax: 'forWaxSurface',
  hardnonwax: 'forNonWaxSurface',
  wood: 'forWood',
};

/** The price of a maid service bid: a line for each rhythm of the service, and for each other cleaning. */
@Injectable()
export class MaidWorksheet extends LineWorksheet {
  private readonly service = inject(MaidReportService);
  private readonly lists = inject(WorksheetLists);
  private readonly records = inject(BidRecords);
  private readonly areas = inject(BidAreas);

  override readonly hasOwnPrices = false;
  protected override readonly metricDecimals = 0;
  protected override readonly writeArea = upToDecimals;
  /**
   * Reads `service` while the object is being built, so that field has to stay declared above this
   * one.
   */
  protected override readonly adjustmentOf = adjustmentReader(this.service.getPriceAdjustmentsByWorktype);

  /**
   * Taken from the bid once, when the worksheet is created, and not updated if the shell later
   * holds another bid.
   */
  private readonly ofBid = { userId: this.shell.bid().userAccessId, reportId: this.shell.bid().id };
  /**
   * The rows as last read, including the service's own row. `openLines` drops that row from the
   * lines, so this is the only place a save can get it from.
   */
  private stored: readonly WorktypeLine[] = [];
  private home: Home = {};
  private footage?: AreaFootage;

  /**
   * Has to be the same rhythm that `openLines` gave the shared options to, so the lines must keep
   * the order of the stored rows.
   */
  private readonly firstRhythm = computed(() => this.lines().find(({ row }) => isRhythm(row)));

  inputsOf(): readonly LineInput[] {
    return inputs;
  }

  /** The other inputs of the first rhythm hold for all as well. */
  override areaSourceOf(row: WorktypeLine): SheetLine<WorktypeLine> | undefined {
    // The first rhythm gets undefined because it is edited directly, and so do lines outside the
    // group. Ids are compared, so an edited copy of the row still counts as the first.
    const first = this.firstRhythm();
    return isRhythm(row) && first?.row.id !== row.id ? first : undefined;
  }

  titleOf({ row }: SheetLine<WorktypeLine>): string {
    return `${isRhythm(row) ? 'Maid - ' : ''}${String(row['description'])}`;
  }

  protected async readRows(): Promise<readonly WorktypeLine[]> {
    // Both requests run at once. If either fails, neither field below is replaced, so rows and
    // footage stay from the same read.
    const [stored, footage] = await Promise.all([
      this.lists.getMaidLines(this.ofBid),
      this.areas.getBidFootage(this.shell.trade, this.ofBid.reportId),
    ]);
    this.stored = rowsOf(stored);
    this.footage = footage;
    return openLines(this.stored);
  }

  protected async readLines({ custom }: ProposalSet): Promise<readonly WorktypeLine[]> {
    const { trade } = this.shell;
    const { id: reportId } = this.shell.bid();
    // `readRows` fills `stored` and `footage` as a side effect, besides returning the lines to
    // show.
    const [lines, home] = await Promise.all([this.readRows(), this.records.readWhole(trade, reportId)]);
    this.home = home;
    this.wordings.setup.set({ options: maidWordings });
    this.minPrice.set(this.ownMinimum(custom) ?? 60);
    return lines;
  }

  /** What the surfaces that the worktype covers add up to. */
  protected override measuredArea(row: WorktypeLine): number {
    // Only 'Y' counts as covered. With 800 of carpet and 200 of wood, a worktype marked for both
    // measures 1000. A surface without a readable figure adds 0, as does footage that hasn't been
    // read.
    const covered = Object.entries(surfaceFields).filter(([, field]) => row[field] === 'Y');
    return covered.reduce((sum, [surface]) => sum + (amountOf(this.footage?.[surface as Surface]) ?? 0), 0);
  }

  protected priceLines(lines: readonly LineToPrice<WorktypeLine>[], context: PriceContext): LinePrice[] {
    // Rhythms other than the first may hold outdated options, so the first one's are laid over
    // them for pricing only. Their `price_multiplier` is not a shared field: a monthly line with
    // 1.3 keeps it and costs more than a weekly one for the same home.
    const first = lines.find(({ row }) => isRhythm(row))?.row;
    const { bedrooms, bathrooms } = this.home;
    return lines.map(({ row, ...line }) => {
      const whole = first && isRhythm(row) ? withInputsOf(row, first) : row;
      return maidPrice({ ...line, row: whole }, { ...context, bedrooms, bathrooms });
    });
  }

  protected writeLines(changed: readonly Partial<WorktypeLine>[], rows: readonly WorktypeLine[]) {
    // The full rows must be built first, because `changesToStore` takes its values from them. An
    // edit of the first rhythm then also sends the changed shared fields for the service and the
    // other rhythms, with counts of 0 there.
    const shown = linesToStore(this.stored, rows);
    return this.service.updateWorktype(
      { worktype: changesToStore(changed, shown) },
      { shown: { worktype: shown }, asked: this.ofBid },
    );
  }
}
