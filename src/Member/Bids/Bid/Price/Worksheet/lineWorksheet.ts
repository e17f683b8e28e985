import { computed, inject, Injectable, signal } from '@angular/core';
import { RowEdits } from '@/common/Forms/rowEdits';
import { together, type SaveResult } from '@/common/Requests/saveResult';
import { NetworkService } from '@/common/Utils/networkService';
import type { ProposalSet } from '@/domain/Bids/Proposals/proposalSet';
import { UserProposalService } from '@/domain/Bids/Proposals/userProposalService';
import type { PricedRow, WorktypeLine } from '@/domain/Bids/Records/priceRows';
import type { Numeric } from '@/domain/Bids/Records/wire';
import { amountOf, perShownArea, shownArea, withDecimals, type Range } from '../figures';
import type { LineInput } from './lineInputs';
import {
  areaPriceText,
  deriveAreaPrices,
  shownPrices,
  storedPrices,
  type PriceUnits,
  type TypedPrices,
} from './typedPrices';
import { Worksheet } from './worksheet';

export interface LinePrice {
  /** Per square foot, or per square metre for metric users, in the major currency unit. */
  area?: Range;
  /** In whole major units. */
  visit: Range;
}

/** One line of a worksheet while it is edited. */
export interface SheetLine<Row = PricedRow> {
  /** As the server has it, with the options as chosen. */
  row: Row;
  squareFeet: number;
  /** The area as its input shows it, in the user's unit. The next calculation takes it over. */
  area: string;
  /** The square feet typed since the last save, which sends no others. 0 returns to what was measured. */
  typedArea?: number;
  typed: TypedPrices;
  price?: LinePrice;
}

/** What a trade's arithmetic gets of a line. */
export interface LineToPrice<Row = PricedRow> {
  row: Row;
  squareFeet: number;
  /** The worktype's own factor, as the server gives it. */
  adjustment?: number;
}

export interface PriceContext {
  wage: number;
  isMetric: boolean;
}

/** What `updateWage` saves of a bid. */
export interface WageFields {
  wage: Numeric;
  unitsPerMonth?: Numeric;
}

/** One of them follows from the other. */
const ownPriceFields = ['userPriceSqft', 'userPriceVisit'] as const;
/** A tick goes with its number, which may be on show before the server has one. */
const countFields = [
  ['panes', 'paneCount'],
  ['pets', 'petCount'],
];

/** A worksheet whose prices hang on areas, those of its worktypes or layouts. */
@Injectable()
export abstract class LineWorksheet<Row extends PricedRow = WorktypeLine> extends Worksheet {
  protected readonly proposalWrites = inject(UserProposalService);
  private readonly network = inject(NetworkService);
  private readonly edits = new RowEdits<Row>([ownPriceFields, ...countFields]);
  private readonly wageEdits = new RowEdits<WageFields>([], () => 'bid');
  /** The first save stores the wage in any case. */
  private hasOwnWage = false;
  /** A new wage changes the price of every line. The server may have it without them, as after a save that failed. */
  private lacksPrices = false;

  readonly lines = signal<readonly SheetLine<Row>[]>([]);
  readonly priceUnits = computed((): PriceUnits => ({
    isMetric: this.tab.isMetric,
    currency: this.currency(),
  }));
  /** Whether users may set a price of their own for a line. */
  readonly hasOwnPrices: boolean = true;
  /** The places to which a price of their own is rounded when its input is left, as powers of ten. */
  readonly ownPriceSteps: { each?: number; total?: number } = { each: this.tab.decimalPlaces, total: 100 };
  protected readonly metricDecimals: number = 1;
  protected readonly writeArea: (area: number, decimals: number) => string = withDecimals;

  /** What the user can set on a line, in the order shown. */
  abstract inputsOf(row: Row): readonly LineInput[];
  /** The lines alone, also when they are read anew before a save. */
  protected abstract readRows(): Promise<readonly Row[]>;
  /** Reads what else the trade needs, and gives the lines. */
  protected abstract readLines(rows: ProposalSet): Promise<readonly Row[]>;
  /** The trade's arithmetic, for all lines at once since one may build on another. */
  protected abstract priceLines(lines: readonly LineToPrice<Row>[], context: PriceContext): LinePrice[];
  /** Takes what was changed of the lines, and all of them as shown. */
  protected abstract writeLines(changed: readonly Partial<Row>[], shown: readonly Row[]): Promise<SaveResult>;

  /** Asked for at each calculation. */
  protected adjustmentOf(_row: Row): Promise<number | undefined> {
    return Promise.resolve(undefined);
  }

  /** The line whose area is this one's too. Only there can it be changed. */
  areaSourceOf(_row: Row): SheetLine<Row> | undefined {
    return undefined;
  }

  /** In square feet, for a line whose area is left empty. */
  protected measuredArea(_row: Row): number {
    return 0;
  }

  /** Whether a line that costs nothing is told to miss the minimum. Its price is red in any case. */
  protected notesFreeLine(_price: LinePrice): boolean {
    return true;
  }

  change(line: SheetLine<Row>, fields: Partial<SheetLine<Row>>, input: string): void {
    this.replace(line, fields);
    this.tab.highlight(this.inputId(line, input));
  }

  setField(line: SheetLine<Row>, field: string, value: unknown): void {
    this.change(line, { row: { ...line.row, [field]: value } }, field);
  }

  inputId({ row }: SheetLine<Row>, input: string): string {
    return `${row.id}-${input}`;
  }

  /** Its price of 0 says nothing. */
  isUnmeasured({ squareFeet, price }: SheetLine<Row>): boolean {
    return !squareFeet && price?.visit.high === 0;
  }

  isTooLow({ price }: SheetLine<Row>): boolean {
    return !!price && (price.visit.low === 0 || price.visit.low < this.minPrice());
  }

  notesMinimum(line: SheetLine<Row>): boolean {
    return this.isTooLow(line) && (line.price!.visit.low !== 0 || this.notesFreeLine(line.price!));
  }

  /** A price per area with its currency symbol. */
  rateText(rate: number): string {
    return areaPriceText(rate, this.priceUnits());
  }

  protected override async read(rows: ProposalSet): Promise<void> {
    const lines = await this.tab.follow(this.readLines(rows));
    this.hasOwnWage = this.isPriced(rows);
    this.lines.set(lines.map((row) => this.open(row)));
  }

  /** Whether the bid has a wage of its own. */
  protected isPriced({ bid }: ProposalSet): boolean {
    return !!bid['id'] && !!amountOf(bid['wages']);
  }

  protected override watch(): void {
    this.edits.watch(this.rowsToSave());
    this.wageEdits.watch([this.wageFields()]);
  }

  protected wageFields(): WageFields {
    return { wage: this.wage() };
  }

  protected wageFieldsFrom(rows: ProposalSet): WageFields {
    return { wage: this.wageFrom(rows) };
  }

  protected setWageFields({ wage }: WageFields): void {
    this.wage.set(wage);
  }

  protected readProposals(): Promise<ProposalSet> {
    return this.proposals.readForWorksheet(this.shell.trade, this.shell.bid());
  }

  /** A colleague may have set another wage, and a bid's first one isn't to be undone by the standard one on show. */
  private async renewWage(): Promise<void> {
    const rows = await this.readProposals();
    this.setWageFields(this.wageEdits.onto([this.wageFieldsFrom(rows)], [this.wageFields()])[0]);
    this.hasOwnWage = this.isPriced(rows);
  }

  private open(row: Row): SheetLine<Row> {
    const squareFeet = amountOf(row['sqft']) ?? 0;
    const typed = shownPrices(row, this.priceUnits());
    return { row, squareFeet, area: this.areaText(squareFeet), typed };
  }

  protected override async price(): Promise<void> {
    await this.priceAsTyped();
    this.settle();
  }

  private settle(): void {
    this.lines.update((lines) =>
      lines.map((line) => ({
        ...line,
        area: this.areaText(line.squareFeet),
        typed: deriveAreaPrices(line.typed, line.squareFeet, this.priceUnits()),
      })),
    );
  }

  /** Leaves the fields that were typed in as they are: when a sync has ended, the user may be in one of them. */
  private async priceAsTyped(): Promise<void> {
    const { isMetric } = this.tab;
    const adjustments = await Promise.all(this.lines().map(({ row }) => this.adjustmentOf(row)));
    const lines = this.lines();
    const measured = lines.map((line) => ({ ...line, ...this.sizeOf(line) }));
    const context = { wage: amountOf(this.wage()) ?? 0, isMetric };
    const prices = this.priceLines(
      measured.map(({ row, squareFeet }, at) => ({ row, squareFeet, adjustment: adjustments[at] })),
      context,
    );
    this.lines.set(
      measured.map((line, at) => ({
        ...line,
        area: this.isTypedOver(lines[at]) ? line.area : this.areaText(line.squareFeet),
        price: prices[at],
      })),
    );
  }

  /** A price is worked out from the lines as they are stored by now, with the changes made here. */
  protected override async beforeWrite(): Promise<void> {
    if (this.network.isOfflineApp()) return;
    await this.renew();
    this.settle();
  }

  protected override renew(): Promise<void> {
    // A new price needs them all: the lines, the wage and the adjustments.
    return this.tab.follow(this.takeOver());
  }

  private async takeOver(): Promise<void> {
    const [stored] = await Promise.all([this.readRows(), this.renewWage()]);
    const rows = this.rowsToSave();
    const shown = new Map(this.lines().map((line, at) => [line.row.id, { ...line, row: rows[at] }]));
    this.lines.set(
      this.edits.onto(stored, rows).map((row) => {
        const [line, before] = [this.open(row), shown.get(row.id)];
        if (!before) return line;
        const { area, squareFeet, typedArea, typed, price } = before;
        const isTyped = typedArea !== undefined || this.isTypedOver(before);
        const hasSamePrices = ownPriceFields.every(
          (field) => amountOf(before.row[field]) === amountOf(row[field]),
        );
        return {
          ...line,
          price,
          ...(isTyped && { area, squareFeet, typedArea }),
          // As typed, unless a colleague has set another price.
          ...(hasSamePrices && { typed }),
        };
      }),
    );
    await this.priceAsTyped();
  }

  protected override async write(): Promise<SaveResult> {
    const rows = this.rowsToSave();
    const wage = this.wageFields();
    const changes = this.wageEdits.changesOf(wage);
    const hasNewWage = Object.keys(changes).length > 0 || !this.hasOwnWage;
    if (hasNewWage) this.lacksPrices = true;
    // What a phone without a signal has of the other lines may be old by the time that it is sent.
    const withAllPrices = this.lacksPrices && !this.network.isOfflineApp();
    const priced = withAllPrices ? rows : rows.filter(this.edits.isChanged);
    const writes: Promise<SaveResult>[] = [];
    if (priced.length) {
      const changed = priced.map((row) => ({
        id: row.id,
        prices: row['prices'],
        ...this.edits.changesOf(row),
      }));
      writes.push(this.edits.follow(priced, this.writeLines(changed as Partial<Row>[], rows)));
    }
    if (hasNewWage) writes.push(this.wageEdits.follow([wage], this.saveWage(changes, wage)));
    const result = await together(writes);
    if (result.outcome !== 'failed') {
      this.hasOwnWage = true;
      if (withAllPrices) this.lacksPrices = false;
    }
    return result;
  }

  protected saveWage(changes: Partial<WageFields>, shown: WageFields): Promise<SaveResult> {
    const { trade } = this.shell;
    const { id: report_id, userAccessId: userAccess_id } = this.shell.bid();
    const row = { db: trade.bidDB, table: trade.bidProposalTable, report_id, userAccess_id };
    return this.proposalWrites.updateWage({ ...row, ...changes }, { shown });
  }

  protected override markSaved(): void {
    const rows = this.rowsToSave();
    this.lines.update((lines) =>
      lines.map((line, at) => ({ ...line, row: { ...line.row, ...rows[at] }, typedArea: undefined })),
    );
    super.markSaved();
  }

  /**
   * The lines on screen stay as they are, so that a failed save can be repeated. An area that nobody typed stays with
   * the server, where it follows the rooms.
   */
  protected rowsToSave(): Row[] {
    return this.lines().map(({ row, typedArea, typed, price }) => {
      const { sqft, ...fields }: PricedRow = row;
      const isStored = amountOf(sqft) === typedArea;
      const saved: PricedRow = {
        ...fields,
        ...storedPrices(typed, fields, this.priceUnits()),
        ...(typedArea !== undefined && { sqft: isStored ? sqft : withDecimals(typedArea, 1) }),
        prices: { sqft: price?.area, visit: price?.visit },
      };
      return saved as Row;
    });
  }

  replace({ row }: SheetLine<Row>, fields: Partial<SheetLine<Row>>): void {
    this.lines.update((lines) =>
      lines.map((line) => (line.row.id === row.id ? { ...line, ...fields } : line)),
    );
  }

  private areaText(squareFeet: number): string {
    const { isMetric } = this.tab;
    return this.writeArea(shownArea(squareFeet, isMetric), isMetric ? this.metricDecimals : 1);
  }

  /** Since the last calculation. */
  private isTypedOver({ area, squareFeet }: SheetLine<Row>): boolean {
    return area !== this.areaText(squareFeet);
  }

  /** An area that nobody typed over stays exact, however it is rounded on the screen. */
  private sizeOf(line: SheetLine<Row>): Pick<SheetLine<Row>, 'squareFeet' | 'typedArea'> {
    const { row, area, squareFeet } = line;
    const source = this.areaSourceOf(row);
    if (source) return this.sizeOf(source);
    const typedArea = this.isTypedOver(line)
      ? perShownArea(amountOf(area) ?? 0, this.tab.isMetric)
      : line.typedArea;
    return { typedArea, squareFeet: (typedArea ?? squareFeet) || this.measuredArea(row) };
  }
}
