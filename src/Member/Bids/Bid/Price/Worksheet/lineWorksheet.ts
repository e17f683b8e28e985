import { Injectable, signal } from '@angular/core';
import type { SaveResult } from '@/common/Requests/saveResult';
import type { ProposalSet } from '@/domain/Bids/Proposals/proposalSet';
import type { WorktypeLine } from '@/domain/Bids/Records/priceRows';
import { amountOf, perShownArea, shownArea, withDecimals, type Range } from '../figures';
import type { LineInput } from './lineInputs';
import { derivePrices, shownPrices, storedPrices, usesMinorUnit, type TypedPrices } from './typedPrices';
import { Worksheet } from './worksheet';

export interface LinePrice {
  /** Per square foot, or per square metre for metric users, in the major currency unit. */
  area?: Range;
  /** In whole major units. */
  visit: Range;
}

/** One line of a worksheet while it is edited. */
export interface SheetLine<Row = WorktypeLine> {
  /** As the server has it, with the options as chosen. */
  row: Row;
  squareFeet: number;
  /** The area as its input shows it, in the user's unit. The next calculation takes it over. */
  area: string;
  typed: TypedPrices;
  price?: LinePrice;
}

/** What a trade's arithmetic gets of a line. */
export interface LineToPrice<Row = WorktypeLine> {
  row: Row;
  squareFeet: number;
  /** The worktype's own factor, as the server gives it. */
  adjustment?: number;
}

export interface PriceContext {
  wage: number;
  isMetric: boolean;
}

/** A worksheet whose prices hang on the areas of its worktypes. */
@Injectable()
export abstract class LineWorksheet<Row extends WorktypeLine = WorktypeLine> extends Worksheet {
  readonly lines = signal<readonly SheetLine<Row>[]>([]);
  /** Whether users may set a price of their own for a line. */
  readonly hasOwnPrices: boolean = true;
  /** The places to which a price of their own is rounded when its input is left, as powers of ten. */
  readonly ownPriceSteps: { area?: number; visit?: number } = { area: this.tab.decimalPlaces, visit: 100 };
  protected readonly metricDecimals: number = 1;

  /** What the user can set on a line, in the order shown. */
  abstract inputsOf(row: Row): readonly LineInput[];
  protected abstract readLines(rows: ProposalSet): Promise<readonly Row[]>;
  /** The trade's arithmetic, for all lines at once since one may build on another. */
  protected abstract priceLines(lines: readonly LineToPrice<Row>[], context: PriceContext): LinePrice[];
  protected abstract writeLines(rows: readonly Row[]): Promise<SaveResult>;

  /** Asked for at each calculation. */
  protected adjustmentOf(_row: Row): Promise<number | undefined> {
    return Promise.resolve(undefined);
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

  /** The other price follows at the next calculation, and can't be typed until then. */
  setOwnPrice(line: SheetLine<Row>, lead: 'area' | 'visit', value: string): void {
    this.change(line, { typed: { ...line.typed, [lead]: value, lead } }, `own-${lead}`);
  }

  inputId({ row }: SheetLine<Row>, input: string): string {
    return `${row.id}-${input}`;
  }

  isTooLow({ price }: SheetLine<Row>): boolean {
    return !!price && (price.visit.low === 0 || price.visit.low < this.minPrice());
  }

  notesMinimum(line: SheetLine<Row>): boolean {
    return this.isTooLow(line) && (line.price!.visit.low !== 0 || this.notesFreeLine(line.price!));
  }

  /** A price per area with its currency symbol. */
  rateText(rate: number): string {
    const { xml1, xml2 = '' } = this.currency();
    const { isMetric } = this.tab;
    if (isMetric) return xml1 + withDecimals(rate, 2);
    const cents = withDecimals(rate * 100, 1);
    return usesMinorUnit({ isMetric, currency: this.currency() }) ? cents + xml2 : xml1 + cents;
  }

  protected override async read(rows: ProposalSet): Promise<void> {
    const { isMetric } = this.tab;
    const lines = await this.readLines(rows);
    this.lines.set(
      lines.map((row) => {
        const squareFeet = amountOf(row['sqft']) ?? 0;
        return { row, squareFeet, area: this.areaText(squareFeet), typed: shownPrices(row, isMetric) };
      }),
    );
  }

  protected override async price(): Promise<void> {
    const { isMetric } = this.tab;
    const adjustments = await Promise.all(this.lines().map(({ row }) => this.adjustmentOf(row)));
    const measured = this.lines().map((line) => ({ ...line, squareFeet: this.squareFeetOf(line) }));
    const context = { wage: amountOf(this.wage()) ?? 0, isMetric };
    const prices = this.priceLines(
      measured.map(({ row, squareFeet }, at) => ({ row, squareFeet, adjustment: adjustments[at] })),
      context,
    );
    this.lines.set(
      measured.map((line, at) => ({
        ...line,
        area: this.areaText(line.squareFeet),
        typed: derivePrices(line.typed, line.squareFeet, isMetric),
        price: prices[at],
      })),
    );
  }

  protected override write(): Promise<SaveResult> {
    return this.writeLines(this.rowsToSave());
  }

  protected override markSaved(): void {
    const rows = this.rowsToSave();
    this.lines.update((lines) => lines.map((line, at) => ({ ...line, row: rows[at] })));
    super.markSaved();
  }

  /** The lines on screen stay as they are, so that a failed save can be repeated. */
  protected rowsToSave(): Row[] {
    return this.lines().map(({ row, squareFeet, typed, price }) => ({
      ...row,
      ...storedPrices(typed, row, this.tab.isMetric),
      sqft: withDecimals(squareFeet, 1),
      prices: { sqft: price?.area, visit: price?.visit },
    }));
  }

  protected replace({ row }: SheetLine<Row>, fields: Partial<SheetLine<Row>>): void {
    this.lines.update((lines) =>
      lines.map((line) => (line.row.id === row.id ? { ...line, ...fields } : line)),
    );
  }

  private areaText(squareFeet: number): string {
    const { isMetric } = this.tab;
    return withDecimals(shownArea(squareFeet, isMetric), isMetric ? this.metricDecimals : 1);
  }

  /** An area that nobody typed over stays exact, however it is rounded on the screen. */
  private squareFeetOf({ area, squareFeet }: SheetLine<Row>): number {
    if (area === this.areaText(squareFeet)) return squareFeet;
    return perShownArea(amountOf(area) ?? 0, this.tab.isMetric);
  }
}
