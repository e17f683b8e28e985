/*
 * Draws a labelled rate row whose value comes from a shared store, not from the component itself.
 * The tab's view decides between the recommended value as text and an editable worksheet value. An
 * edit goes to the store together with the field's name, and the row then shows whatever the
 * store's worksheet holds.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, numberAttribute } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { DecimalInput } from '@/common/Widgets/numberInput/decimalInput';
import { PriceTab } from '../priceTab';
import { JanitorialStore } from './janitorialStore';
import type { PriceRates } from './monthlyPrice';
import { fixed, numberOf } from './numbers';

/**
 * One rate of the price, with what it comes to in a month: an input in the worksheet, a text in the reference.
 * `<sv-price-line field="taxes" label="Payroll Taxes" unit="%" decimals="1" amount="223.56" />`
 */
@Component({
  selector: 'sv-price-line',
  template: `
    <div class="label">
      @if (isReference()) {
        {{ label() }}
      } @else {
        <label [for]="field()">{{ label() }}</label>
      }
      <ng-content />
    </div>
    <div class="value">
      @if (isReference()) {
        <output>{{ recommended() }}</output>
      } @else {
        <input
          class="svInput"
          svDecimalInput
          round
          showZeros
          [id]="field()"
          [class.changed]="tab.changedFields().has(field())"
          [zeroWhenZero]="field() === 'hours'"
          [decimalPlace]="10 ** decimals()"
          [ngModel]="store.worksheet()[field()]"
          (ngModelChange)="store.change(field(), $event)"
        />
      }
      <span class="unit">{{ unit() }}</span>
    </div>
    <output>{{ amount() }}</output>
  `,
  styleUrl: './priceLine.scss',
  imports: [DecimalInput, FormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PriceLine {
  /**
   * Looks up the rate in both the worksheet and the recommendation. It is also the id that ties
   * the label to its input, so two editable rows on a page must not share a field.
   */
  readonly field = input.required<keyof PriceRates>();
  readonly label = input.required<string>();
  readonly unit = input('');
  /**
   * Arrives as text from a plain attribute, hence the transform. The input takes it as a power of
   * ten, so 1 becomes 10 and 2 becomes 100, while the text takes the digit count itself.
   */
  readonly decimals = input.required({ transform: numberAttribute });
  readonly amount = input('');

  protected readonly store = inject(JanitorialStore);
  protected readonly tab = inject(PriceTab);
  protected readonly isReference = computed(() => this.tab.view() === 'decision');
  /**
   * Hours of zero show as a bare 0; other rates keep their decimals.
   */
  protected readonly recommended = computed(() => {
    const rate = numberOf(this.store.recommendation()[this.field()]);
    return this.field() === 'hours' && !rate ? '0' : fixed(rate, this.decimals());
  });
}
