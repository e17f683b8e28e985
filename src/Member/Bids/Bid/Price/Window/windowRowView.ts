/*
 * Shows one row of the window worksheet: its size, the calculated range and the user's own prices.
 * The parent passes the row in, while the shared `WindowWorksheet` supplies the currency and
 * `PriceTab` the unit and the changed fields. Labels and keys are computed from the row, so they
 * follow when another row is passed.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Field } from '@/common/Widgets/field/field';
import { DecimalInput } from '@/common/Widgets/numberInput/decimalInput';
import { withDecimals } from '../figures';
import { PriceTab } from '../priceTab';
import { OwnPrices, type OwnPriceField } from '../Worksheet/ownPrices';
import { PriceRange } from '../Worksheet/priceRange';
import type { WorkKind } from './windowPrice';
import { rowKey, sizeKey, type WindowRow } from './windowSheet';
import { WindowWorksheet } from './windowWorksheet';

/**
 * Keyed by all kinds of work, so a new kind does not compile until it has labels.
 */
type Labels = Record<WorkKind, { size: string; each: string }>;

const panes = 'Price/Pane';
const pieces = 'Price Each';

/** How many there are of one kind of work on a floor, and what they cost. */
@Component({
  selector: 'sv-window-row',
  templateUrl: './windowRowView.html',
  styleUrl: './windowRowView.scss',
  host: { '[class.isGutter]': "row().kind === 'gutters'" },
  imports: [DecimalInput, Field, FormsModule, OwnPrices, PriceRange],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WindowRowView {
  /**
   * A required input has no value yet while the class is being constructed, so whatever depends on
   * it is computed later.
   */
  readonly row = input.required<WindowRow>();

  protected readonly sheet = inject(WindowWorksheet);
  protected readonly tab = inject(PriceTab);
  protected readonly symbol = computed(() => this.sheet.currency().xml1);

  /**
   * Built once from `tab`, which must therefore be declared above it. A later change of unit would
   * not alter the gutter labels.
   */
  private readonly labels: Labels = {
    standard: { size: 'Standard', each: panes },
    sliding: { size: 'Sliding Dr', each: panes },
    french: { size: 'French Pn', each: panes },
    screens: { size: 'Screens', each: pieces },
    grids: { size: 'Grids', each: pieces },
    hwd: { size: 'HWD', each: pieces },
    gutters: this.tab.isMetric
      ? { size: 'Length (m)', each: 'Price/M' }
      : { size: 'Length (ft)', each: 'Price/Sq Ft' },
  };
  protected readonly label = computed(() => this.labels[this.row().kind]);
  /**
   * Cleaning types share their counts, so the mark goes by floor and kind and shows on the rows of
   * all types alike.
   */
  protected readonly isChanged = computed(() => this.tab.changedFields().has(sizeKey(this.row())));
  /**
   * Includes the cleaning type, which tells apart pane rows with the same floor and kind.
   */
  protected readonly lineId = computed(() => rowKey(this.row()));
  protected readonly ownFields = computed((): OwnPriceField[] => [
    { kind: 'each', label: `Your ${this.label().each.toLowerCase()} (${this.symbol()})`, decimalPlace: 100 },
    { kind: 'total', label: `Your price (${this.symbol()})`, decimalPlace: 100 },
  ]);

  /**
   * A rate of 0 is written as a bare 0, without decimals; 7.1 becomes 7.10.
   */
  protected rateText(rate: number): string {
    return this.symbol() + (rate ? withDecimals(rate, 2) : '0');
  }
}
