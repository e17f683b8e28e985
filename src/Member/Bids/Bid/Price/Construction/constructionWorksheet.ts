/*
 * Joins the lines of the phases and the windows into one worksheet, so that they are read, priced
 * and saved together. LineWorksheet runs the course and calls the methods here; those for saving
 * add the part of the windows to the inherited step. The windows keep their own state in
 * WindowCleaning, while constructionPrice works out each line from its arguments alone.
 */
import { inject, Injectable } from '@angular/core';
import { together, type SaveResult } from '@/common/Requests/saveResult';
import type { WorktypeLine } from '@/domain/Bids/Records/priceRows';
import { ConstructionReportService } from '@/domain/Bids/Trades/constructionReportService';
import { WorksheetLists } from '@/domain/Bids/Worksheets/worksheetLists';
import { amountOf } from '../figures';
import { difficulties, expectations, options, type LineInput } from '../Worksheet/lineInputs';
import {
  LineWorksheet,
  type LinePrice,
  type LineToPrice,
  type PriceContext,
} from '../Worksheet/lineWorksheet';
import { constructionMinimum, constructionPrice } from './constructionPrice';
import { constructionWordings } from './constructionWordings';
import { WindowCleaning } from './windowCleaning';

/**
 * In the order of challengeShares: "average" is third and changes nothing, "many" is last and adds
 * 6.66 %.
 */
const challenges = options('few', 'some', 'average', 'several', 'many');
const inputs: readonly LineInput[] = [
  { kind: 'choice', label: 'Difficulty', field: 'difficulty', options: difficulties },
  { kind: 'choice', label: 'Challenges', field: 'buildingCondition', options: challenges },
  { kind: 'choice', label: 'Expectations', field: 'expectation', options: expectations },
];

/** The price of cleaning after construction work: a line for each phase, and the windows. */
@Injectable()
export class ConstructionWorksheet extends LineWorksheet {
  private readonly service = inject(ConstructionReportService);
  private readonly lists = inject(WorksheetLists);
  private readonly windows = inject(WindowCleaning);
  private readonly ofBid = { userAccessId: this.shell.bid().userAccessId, reportId: this.shell.bid().id };

  override readonly ownPriceSteps = { each: this.tab.decimalPlaces };
  protected override readonly metricDecimals = 2;

  inputsOf(): readonly LineInput[] {
    return inputs;
  }

  protected readRows(): Promise<readonly WorktypeLine[]> {
    return this.lists.getConstructionLines(this.ofBid);
  }

  protected async readLines(): Promise<readonly WorktypeLine[]> {
    this.wordings.setup.set({ options: constructionWordings });
    this.minPrice.set(constructionMinimum);
    // If either reading fails, both count as failed, so the lines don't appear without their
    // windows.
    const [lines] = await Promise.all([this.readRows(), this.windows.read()]);
    return lines;
  }

  /**
   * Without a factor, or with one of 0, constructionPrice falls back on its own: 0.5 for worktype
   * 2, 1.5 for worktype 3, otherwise 1.
   */
  protected override async adjustmentOf({ worktype_id: worktypeId }: WorktypeLine) {
    return amountOf(await this.service.getPriceAdjustmentsByWorktype({ worktypeId }));
  }

  protected priceLines(lines: readonly LineToPrice<WorktypeLine>[], context: PriceContext): LinePrice[] {
    // The prices of the windows are part of what is saved with them, so they must follow the same
    // wage as the lines.
    this.windows.price(context.wage);
    return lines.map((line) => constructionPrice(line, context));
  }

  /**
   * A line of 0 square feet has a rate of 0 and gives false.
   */
  protected override notesFreeLine({ area }: LinePrice): boolean {
    return !!area?.low;
  }

  protected override leftOut(): string | undefined {
    return this.windows.mustWait()
      ? 'The windows can only be saved with a connection.<br>Save them again once you have one.'
      : undefined;
  }

  protected override async beforeWrite(): Promise<void> {
    // The rows come first: windows that still lack an id are neither renewed nor written.
    await this.windows.createRows();
    await super.beforeWrite();
  }

  protected override async renew(): Promise<void> {
    await this.windows.renew();
    await super.renew();
  }

  protected override write(): Promise<SaveResult> {
    // Both writes are started before either has ended, and their results are reported as one.
    return together([super.write(), this.windows.write()]);
  }

  protected writeLines(worktype: readonly Partial<WorktypeLine>[], shown: readonly WorktypeLine[]) {
    return this.service.updateWorktype({ worktype }, { shown: { worktype: shown }, asked: this.ofBid });
  }

  protected override watch(): void {
    super.watch();
    this.windows.watch();
  }
}
