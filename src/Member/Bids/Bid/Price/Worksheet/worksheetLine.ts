import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { Field } from '@/common/Widgets/field/field';
import { DecimalInput } from '@/common/Widgets/numberInput/decimalInput';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { PriceTab } from '../priceTab';
import { counts, isTicked, type Option } from './lineInputs';
import { LineWorksheet, type SheetLine } from './lineWorksheet';
import { PriceRange } from './priceRange';
import { usesMinorUnit } from './typedPrices';

/** A worktype of the bid with its area, what makes it dearer or cheaper, and its price. */
@Component({
  selector: 'sv-worksheet-line',
  templateUrl: './worksheetLine.html',
  styleUrl: './worksheetLine.scss',
  imports: [DecimalInput, Field, FilterSelect, FormsModule, MatButton, MatCheckbox, PriceRange],
  host: { class: 'svCard' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WorksheetLine {
  readonly line = input.required<SheetLine>();
  /** In place of the worktype's description. */
  readonly title = input<string>();

  protected readonly sheet: LineWorksheet = inject(LineWorksheet);
  protected readonly tab = inject(PriceTab);
  protected readonly isTicked = isTicked;
  protected readonly counts = counts;

  protected readonly areaLabel = this.tab.isMetric ? 'M²' : 'Sq Ft';
  protected readonly inputs = computed(() => this.sheet.inputsOf(this.line().row));
  protected readonly choices = computed(() => this.inputs().filter((each) => each.kind === 'choice'));
  protected readonly extras = computed(() => this.inputs().filter((each) => each.kind !== 'choice'));
  protected readonly ownPrices = computed(() => {
    const currency = this.sheet.currency();
    const { xml1, xml2 = '' } = currency;
    const isMinor = usesMinorUnit({ isMetric: this.tab.isMetric, currency });
    return [
      { kind: 'area', label: `Your price/${this.areaLabel}`, symbol: isMinor ? xml2 : xml1 },
      { kind: 'visit', label: 'Your price', symbol: xml1 },
    ] as const;
  });

  protected isChanged(field: string): boolean {
    return this.tab.changedFields().has(this.sheet.inputId(this.line(), field));
  }

  protected chosen(options: readonly Option[], field: string): Option | undefined {
    return options.find(({ key }) => key === String(this.line().row[field]));
  }

  protected isLocked(price: 'area' | 'visit'): boolean {
    const { lead } = this.line().typed;
    return !!lead && lead !== price;
  }
}
