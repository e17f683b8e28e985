import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';

/** From a low to a high price: `<sv-price-range label="Price" low="$430" high="$506" />`. One price has no high. */
@Component({
  selector: 'sv-price-range',
  template: `
    <span class="label">{{ label() }}</span>
    <output>
      <span [class.tooLow]="tooLow()">{{ low() }}</span>
      @if (high()) {
        <span class="to">&ngsp;to&ngsp;</span>
        <span [class.tooLow]="tooLow() === true">{{ high() }}</span>
      }
    </output>
  `,
  styleUrl: './priceRange.scss',
  host: { '[class.large]': 'large()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PriceRange {
  readonly label = input.required<string>();
  readonly low = input.required<string>();
  readonly high = input<string>();
  readonly tooLow = input<boolean | 'low'>(false);
  /** For what the worksheet is about: the price of a visit. */
  readonly large = input(false, { transform: booleanAttribute });
}
