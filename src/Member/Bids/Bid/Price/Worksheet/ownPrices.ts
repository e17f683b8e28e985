import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Field } from '@/common/Widgets/field/field';
import { DecimalInput } from '@/common/Widgets/numberInput/decimalInput';
import { PriceTab } from '../priceTab';
import type { TypedPrices } from './typedPrices';

export interface OwnPriceField {
  kind: 'each' | 'total';
  label: string;
  /** To which the price is rounded when its input is left, as a power of ten. */
  decimalPlace?: number;
}

/**
 * The two inputs for prices of the user's own. Typing in one locks the other until the next calculation. Only what was
 * typed is rounded: a price that follows from the other would count as typed, and change that one in turn.
 */
@Component({
  selector: 'sv-own-prices',
  template: `
    @for (field of fields(); track field.kind) {
      <sv-field [label]="field.label" [class.changed]="isTyped(field.kind)">
        <input
          svDecimalInput
          [round]="!!field.decimalPlace && isTyped(field.kind)"
          [decimalPlace]="field.decimalPlace"
          [disabled]="isTyped(field.kind === 'each' ? 'total' : 'each')"
          [ngModel]="prices()[field.kind]"
          (ngModelChange)="change(field, $event)"
        />
      </sv-field>
    }
  `,
  styleUrl: './ownPrices.scss',
  imports: [DecimalInput, Field, FormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OwnPrices {
  readonly prices = input.required<TypedPrices>();
  readonly fields = input.required<readonly OwnPriceField[]>();
  /** Names the line among the worksheet's changed inputs. */
  readonly lineId = input.required<string>();
  readonly pricesChange = output<TypedPrices>();

  protected readonly tab = inject(PriceTab);

  protected idOf(kind: 'each' | 'total'): string {
    return `${this.lineId()}-own-${kind}`;
  }

  /** Since the last calculation. */
  protected isTyped(kind: 'each' | 'total'): boolean {
    return this.tab.changedFields().has(this.idOf(kind));
  }

  protected change({ kind: lead }: OwnPriceField, value: string): void {
    this.pricesChange.emit({ ...this.prices(), [lead]: value, lead });
    this.tab.highlight(this.idOf(lead));
  }
}
