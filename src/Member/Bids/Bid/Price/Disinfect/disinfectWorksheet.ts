/*
 * Supplies the common line worksheet with what is particular to disinfecting: its inputs, its
 * requests, its wage and its price formula. Reading the lines comes first, as it finds out whether
 * the building is a home and whether there is a confirmed case. Those facts then go into later
 * requests, the minimum price and the price of each line. The wage isn't kept here but on the bid
 * in the shell, which is updated after a save.
 */
import { inject, Injectable } from '@angular/core';
import type { SaveResult } from '@/common/Requests/saveResult';
import { sameText } from '@/common/Utils/sameText';
import type { ProposalSet } from '@/domain/Bids/Proposals/proposalSet';
import type { WorktypeLine } from '@/domain/Bids/Records/priceRows';
import type { Numeric } from '@/domain/Bids/Records/wire';
import { firstRow } from '@/domain/Bids/replies';
import { DisinfectReportService } from '@/domain/Bids/Trades/disinfectReportService';
import { WorksheetLists } from '@/domain/Bids/Worksheets/worksheetLists';
import type { WordingOption } from '../Decision/wordingText';
import { amountOf } from '../figures';
import { options, type LineInput } from '../Worksheet/lineInputs';
import {
  LineWorksheet,
  type LinePrice,
  type LineToPrice,
  type PriceContext,
  type WageFields,
} from '../Worksheet/lineWorksheet';
import { baseWage, disinfectPrice, minimumOf } from './disinfectPrice';

/**
 * In the order of densityShares in the price: a quarter off, nothing, a quarter more.
 */
const densities = options('low', 'average', 'high');
const frequencies = options('one time', 'on call', 'recurring');
const inputs: readonly LineInput[] = [
  { kind: 'choice', label: 'Density/Detail', field: 'density', options: densities },
  { kind: 'choice', label: 'Frequency', field: 'frequency', options: frequencies },
];

/**
 * The methods are spelled as in the price tables. No frequencies go with these paragraphs.
 */
const wordings = ['Hand/Backpack Sprayer', 'Electrostatic Sprayer', 'Fogger'].map(
  (method): WordingOption => ({ text: `Professional Disinfecting Service Using ${method}` }),
);

/** The price of a disinfecting bid: a line for each spraying method. */
@Injectable()
export class DisinfectWorksheet extends LineWorksheet {
  private readonly service = inject(DisinfectReportService);
  private readonly lists = inject(WorksheetLists);
  private residential: Numeric = 0;
  private building = { isResidential: false, isConfirmedCase: false };

  override readonly ownPriceSteps = {};
  protected override readonly metricDecimals = 2;

  inputsOf(): readonly LineInput[] {
    return inputs;
  }

  protected readRows(): Promise<readonly WorktypeLine[]> {
    return this.lists.getDisinfectingLines(this.ofBid);
  }

  /**
   * Built anew at each use, so that it carries the residential value found by readLines; before
   * that it would say 0.
   */
  private get ofBid() {
    const { id: bidId, userAccessId } = this.shell.bid();
    return { userAccessId, bidId, residential: this.residential };
  }

  protected async readLines(): Promise<readonly WorktypeLine[]> {
    this.wordings.setup.set({ options: wordings });
    const { id: bidId, buildingTypeId } = this.shell.bid();
    // Neither request needs the other's answer, so they run together. If one fails, reading fails
    // as a whole and the building's facts stay as they were.
    const [types, confirmedCase] = await Promise.all([
      this.service.getBuildingType({ buildingtypeid: buildingTypeId }),
      this.service.getConfirmedCase({ id: bidId }),
    ]);
    // An unknown building type counts as not residential, which means the other price table and a
    // minimum of 175 instead of 275.
    this.residential = firstRow(types)?.residential ?? 0;
    const isResidential = sameText(this.residential, 1);
    this.building = { isResidential, isConfirmedCase: !!amountOf(confirmedCase) };
    this.minPrice.set(minimumOf(isResidential));
    // Has to come last, as the request for the rows sends the residential value set above.
    return this.readRows();
  }

  protected override async readProposals(): Promise<ProposalSet> {
    await this.shell.reloadBidData();
    return super.readProposals();
  }

  /** It is on the bid's own record. */
  protected override wageFrom(): Numeric {
    // With || a wage of zero counts as none too, and the lines are priced at 18.
    return amountOf(this.shell.bid().wages) || baseWage;
  }

  /**
   * Looks at the bid's own wage, not at wageFrom, whose fallback of 18 would make every bid seem
   * priced.
   */
  protected override isPriced(): boolean {
    return !!amountOf(this.shell.bid().wages);
  }

  protected override async saveWage(changes: Partial<WageFields>, shown: WageFields): Promise<SaveResult> {
    const { id, userAccessId } = this.shell.bid();
    const row = { db: 'Janitorial', table: 'DisinfectBid', id, userAccessId };
    const result = await this.proposalWrites.updateWage({ ...row, ...changes }, { shown });
    // Keeps wageFrom and isPriced in step with what was saved. After a failure the bid keeps its
    // former wage.
    if (result.outcome !== 'failed') this.shell.update({ wages: String(shown.wage) });
    return result;
  }

  protected priceLines(lines: readonly LineToPrice[], context: PriceContext): LinePrice[] {
    // The building's facts are added last, so they win over fields of the same name in the common
    // context. A confirmed case doubles the rates.
    return lines.map((line) => disinfectPrice(line, { ...context, ...this.building }));
  }

  protected writeLines(worktype: readonly Partial<WorktypeLine>[], shown: readonly WorktypeLine[]) {
    return this.service.updateWorktype({ worktype }, { shown: { worktype: shown }, asked: this.ofBid });
  }
}
