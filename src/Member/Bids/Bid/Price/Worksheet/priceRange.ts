import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';

/** From a low to a high price: `<sv-price-range label="Price" low="$430" high="$506" />` */
@Component({
  selector: 'sv-price-range',
  template: `
    <span class="label">{{ label() }}</span>
    <output [class.tooLow]="tooLow()"> {{ low() }} <span class="to">to</span> {{ high() }} </output>
  `,
  styleUrl: './priceRange.scss',
  host: { '[class.large]': 'large()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PriceRange {
  readonly label = input.required<string>();
  readonly low = input.required<string>();
  readonly high = input.required<string>();
  readonly tooLow = input(false, { transform: booleanAttribute });
  /** For what the worksheet is about: the price of a visit. */
  readonly large = input(false, { transform: booleanAttribute });
}
