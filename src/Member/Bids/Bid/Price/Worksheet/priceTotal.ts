/*
 * Sums the lines of the injected `LineWorksheet` for one card: the suggested low and high, and the
 * user's own prices. Each figure is a computed over `sheet.lines()`, so nothing here has to be
 * told when a line changes. The own total shows only while `tab.showPriceWork()` is on.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { amountOf, toDecimals } from '../figures';
import { PriceTab } from '../priceTab';
import { LineWorksheet, type SheetLine } from './lineWorksheet';
import { PriceRange } from './priceRange';

/** What a visit costs with all worktypes of the bid: as suggested, and at the user's own prices. */
@Component({
  selector: 'sv-price-total',
  template: `
    @let symbol = sheet.currency().xml1;
    <h2>TOTAL</h2>
    @if (isUnmeasured()) {
      <p class="svQuiet">Measurements are missing</p>
    } @else {
      <sv-price-range large label="Price" [low]="symbol + low()" [high]="symbol + high()" />
    }
    @if (tab.showPriceWork()) {
      <sv-price-range label="Your price" [low]="symbol + own()" />
    }
  `,
  styleUrl: './priceTotal.scss',
  imports: [PriceRange],
  host: { class: 'svCard' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PriceTotal {
  protected readonly sheet = inject(LineWorksheet);
  protected readonly tab = inject(PriceTab);

  /**
   * A line without a price adds 0, so the range covers only the lines priced so far.
   */
  protected readonly low = this.sumOf(({ price }) => price?.visit.low);
  protected readonly high = this.sumOf(({ price }) => price?.visit.high);
  /**
   * One measured line is enough to show the range. A sheet with no lines counts as unmeasured too,
   * because `every` holds for an empty list.
   */
  protected readonly isUnmeasured = computed(() =>
    this.sheet.lines().every((line) => this.sheet.isUnmeasured(line)),
  );
  protected readonly own = this.sumOf(({ typed }) => amountOf(typed.total));

  /**
   * Rounds once, after adding, which also clears binary remainders: 0.1 + 0.2 gives 0.3. The
   * result is a number, so 430.50 reads as 430.5.
   */
  private sumOf(amount: (line: SheetLine) => number | undefined) {
    return computed(() =>
      toDecimals(
        this.sheet.lines().reduce((sum, line) => sum + (amount(line) ?? 0), 0),
        2,
      ),
    );
  }
}
