/*
 * Holds the state of a carpet bid's price: what the base class keeps for the lines, and beside it
 * the upholstery, which is read, priced and saved by calls of its own. Reading the lines finds out
 * first whether the building is residential, because the upholstery, the minimum and the wage all
 * depend on it. Each calculation prices both parts from the same context. Upholstery rows are
 * known by their position for pricing and by their name for saving, so neither may change on the
 * way.
 */
import { inject, Injectable, signal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { RowEdits } from '@/common/Forms/rowEdits';
import { together, type SaveResult } from '@/common/Requests/saveResult';
import { sameText } from '@/common/Utils/sameText';
import type { ProposalSet } from '@/domain/Bids/Proposals/proposalSet';
import type { UpholsteryLine, WorktypeLine } from '@/domain/Bids/Records/priceRows';
import type { Numeric } from '@/domain/Bids/Records/wire';
import { rowsOf } from '@/domain/Bids/replies';
import { CarpetReportService } from '@/domain/Bids/Trades/carpetReportService';
import { WorksheetLists } from '@/domain/Bids/Worksheets/worksheetLists';
import { amountOf, type Range } from '../figures';
import { adjustmentReader } from '../Worksheet/adjustmentReader';
import { conditions, itemsToMove, type LineInput } from '../Worksheet/lineInputs';
import {
  LineWorksheet,
  type LinePrice,
  type LineToPrice,
  type PriceContext,
} from '../Worksheet/lineWorksheet';
import { carpetPrice, upholsteryPrice } from './carpetPrice';
import { carpetWordings } from './carpetWordings';

/**
 * The field names are those that carpetPrice reads from a row; one changed here alone would no
 * longer move the price.
 */
const inputs: readonly LineInput[] = [
  { kind: 'choice', label: 'Condition', field: 'carpetCondition', options: conditions },
  { kind: 'choice', label: 'To Move', field: 'itemsToMove', options: itemsToMove },
  { kind: 'tick', label: 'Protect', field: 'protectCarpet' },
  { kind: 'tick', label: 'Deodorize', field: 'deodorizeCarpet' },
];

export interface PricedUpholstery {
  row: UpholsteryLine;
  price: Range;
}

/** The price of a carpet bid: a line for each cleaning method, and upholstery. */
@Injectable()
export class CarpetWorksheet extends LineWorksheet {
  private readonly service = inject(CarpetReportService);
  private readonly lists = inject(WorksheetLists);
  /**
   * Taken once, when the worksheet is created, so the shell must have its bid by then.
   */
  private readonly ofBid = { userId: inject(SignedInUser).userId, reportId: this.shell.bid().id };
  /**
   * Has to stand below service, since fields are set up in the order they are written.
   */
  protected override readonly adjustmentOf = adjustmentReader(this.service.getPriceAdjustments);

  readonly useCustomPricing = signal(false);
  /**
   * The order is the server's, and upholsteryPrice picks the furniture by it, so rows must not be
   * sorted or left out.
   */
  readonly upholstery = signal<readonly PricedUpholstery[]>([]);
  /**
   * Set by readLines before anything uses it. It is no signal, so a change of it alone redraws
   * nothing.
   */
  private isResidential = false;
  /** Its rows have no ids. */
  private readonly upholsteryEdits = new RowEdits<UpholsteryLine>([], ({ name }) => name);

  inputsOf(): readonly LineInput[] {
    return inputs;
  }

  changeUpholstery(position: number, field: string, value: Numeric): void {
    // Only the row changes here; its price stays until priceLines runs again.
    this.upholstery.update((all) =>
      all.map((each, at) => (at === position ? { ...each, row: { ...each.row, [field]: value } } : each)),
    );
    this.tab.highlight(`upholstery-${position}-${field}`);
  }

  protected readRows(): Promise<readonly WorktypeLine[]> {
    return this.lists.getCarpetLines(this.ofBid);
  }

  protected async readLines({
    bid,
    custom,
    default: standard,
  }: ProposalSet): Promise<readonly WorktypeLine[]> {
    const { buildingTypeId } = this.shell.bid();
    // These three don't need each other and are read at once. The upholstery has to wait, as its
    // request names the kind of building.
    const [lines, building, frequencies] = await Promise.all([
      this.readRows(),
      this.service.getBuildingType({ buildingType: buildingTypeId }),
      this.readFrequencies(),
    ]);
    this.wordings.setup.set({ options: carpetWordings, frequencies });
    // The field is set along with the constant because readUpholstery and wageFrom below read it
    // from there.
    const isResidential = (this.isResidential = sameText(building?.residential, 1));
    this.useCustomPricing.set(bid['useCustomPricing'] === 'Y');
    if (this.useCustomPricing()) this.tab.showViewBar.set(false);

    this.setUpholstery(await this.readUpholstery());

    // The 95 and the 145 step in only for null or undefined, so a minimum of 0 from ownMinimum
    // would stand.
    const minimum = isResidential
      ? (this.ownMinimum(custom, ['res_useminprice', 'res_minprice']) ?? 95)
      : (this.ownMinimum(custom) ?? 145);
    this.minPrice.set(minimum);
    this.wage.set(this.wageFrom({ bid, custom, default: standard }));
    return lines;
  }

  /**
   * A bid without a price of its own starts from a copy of the account's, with its commercial wage. So the residential one
   * counts only where that is empty.
   */
  protected override wageFrom(rows: ProposalSet): Numeric {
    if (!this.isResidential) return super.wageFrom(rows);
    const { bid, custom, default: standard } = rows;
    // The bid comes first, then the account's own settings, then the standard ones.
    const found = [bid['wages'], custom['res_wages'], standard['res_wages']].map(amountOf);
    // An amount of 0 is passed over like an empty one: with null, 0 and 12 the wage is 12. If none
    // is left, it is 0.
    return found.find((wage) => wage) ?? 0;
  }

  /**
   * Prices the upholstery as well, though only the lines are returned, so that a new wage or a
   * changed quantity reaches both in one calculation.
   */
  protected priceLines(lines: readonly LineToPrice[], context: PriceContext): LinePrice[] {
    const { isResidential } = this;
    this.upholstery.update((all) =>
      all.map(({ row }, at) => {
        // An empty quantity counts as 0 and makes the price 0 to 0.
        const pieces = {
          quantity: amountOf(row['qty']) ?? 0,
          protect: sameText(row.protect, 1),
          deodorize: sameText(row.deodorize, 1),
        };
        return { row, price: upholsteryPrice(at, pieces, { ...context, isResidential }) };
      }),
    );
    return lines.map((line) => carpetPrice(line, { ...context, isResidential }));
  }

  protected override notesFreeLine(): boolean {
    return false;
  }

  protected writeLines(worktype: readonly Partial<WorktypeLine>[], shown: readonly WorktypeLine[]) {
    return this.service.updateWorktype({ worktype }, { shown: { worktype: shown }, asked: this.ofBid });
  }

  /**
   * Own changes are laid over the rows that the server has now. If a colleague has entered 3 sofas
   * and the user 2 chairs, both stay. The upholstery goes on show before the lines are read, so it
   * is already renewed if that reading fails.
   */
  protected override async renew(): Promise<void> {
    this.setUpholstery(this.upholsteryEdits.onto(await this.readUpholstery(), this.upholsteryRows()));
    await super.renew();
  }

  /**
   * Both writes start together and report one result.
   */
  protected override write(): Promise<SaveResult> {
    return together([super.write(), this.writeUpholstery()]);
  }

  private writeUpholstery(): Promise<SaveResult> {
    const { isResidential, upholsteryEdits: edits } = this;
    // The rows and the kind of building are taken before the save starts, so later edits on the
    // screen don't slip into it.
    const shown = this.upholsteryRows();
    const ofBid = { reportid: this.shell.bid().id, fromAngular: true } as const;
    return edits.save(shown, (changed) => {
      // Just the changed fields go along, with the name to tell which row they belong to, as there
      // is no id.
      const upholstry = changed.map((row) => ({ name: row.name, ...edits.changesOf(row) }));
      return this.service.updateUpholstery(
        { ...ofBid, upholstry },
        { shown: { upholstry: shown }, asked: { isResidential } },
      );
    });
  }

  /**
   * The upholstery has edits of its own, which the base class doesn't know of.
   */
  protected override watch(): void {
    super.watch();
    this.upholsteryEdits.watch(this.upholsteryRows());
  }

  private upholsteryRows(): UpholsteryLine[] {
    return this.upholstery().map(({ row }) => row);
  }

  /**
   * The reply may be an object with the positions as keys, so rowsOf makes an array of it. The
   * kind of building must be known by now.
   */
  private async readUpholstery(): Promise<UpholsteryLine[]> {
    const { isResidential } = this;
    return rowsOf(await this.lists.getUpholstery({ reportid: this.shell.bid().id, isResidential }));
  }

  /** Their prices stay until the next calculation, for which the lines may have to be read first. */
  private setUpholstery(rows: readonly UpholsteryLine[]): void {
    // A row takes over the price that stood at its position. On the first reading there is none,
    // and it starts at 0 to 0.
    this.upholstery.update((before) =>
      rows.map((row, at) => ({ row, price: before.at(at)?.price ?? { low: 0, high: 0 } })),
    );
  }
}
