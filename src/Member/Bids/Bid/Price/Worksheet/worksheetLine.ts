/*
 * Prepares one line of the sheet for its template: the name, the inputs split by kind, and the
 * fields for the user's own prices. The sheet holds the data and the rules, and `PriceTab` knows
 * which inputs have changed since the last calculation. What is derived here is a computed, so it
 * follows the line, the currency and the units.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { Field } from '@/common/Widgets/field/field';
import { DecimalInput } from '@/common/Widgets/numberInput/decimalInput';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import type { PricedRow } from '@/domain/Bids/Records/priceRows';
import { PriceTab } from '../priceTab';
import { isTicked } from '@/domain/Bids/Worksheets/rowFlags';
import { countIn, counts } from './lineInputs';
import { LineWorksheet, type SheetLine } from './lineWorksheet';
import { OptionField } from './optionField';
import { OwnPrices, type OwnPriceField } from './ownPrices';
import { PriceRange } from './priceRange';
import { Recalculate } from './recalculate';
import { SharedInputs } from './sharedInputs';
import { usesMinorUnit } from './typedPrices';
import { WorkHeader } from './workHeader';

/** A worktype of the bid with its area, what makes it dearer or cheaper, and its price. */
@Component({
  selector: 'sv-worksheet-line',
  templateUrl: './worksheetLine.html',
  styleUrl: './worksheetLine.scss',
  imports: [
    DecimalInput,
    Field,
    FilterSelect,
    FormsModule,
    MatCheckbox,
    OptionField,
    OwnPrices,
    PriceRange,
    Recalculate,
    SharedInputs,
    WorkHeader,
  ],
  host: { class: 'svCard', role: 'group', '[attr.aria-label]': 'name()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WorksheetLine {
  readonly line = input.required<SheetLine>();
  /** In place of the worktype's description. */
  readonly title = input<string>();
  /** The line whose inputs hold for this one too. They are shown, and can be changed only there. */
  readonly inputsFrom = input<SheetLine>();

  /**
   * Also the card's accessible name. Only a missing title falls back to the description; an empty
   * one is kept.
   */
  protected readonly name = computed(() => this.title() ?? String(this.line().row['description']));
  /**
   * `worksheetProviders` makes this token an alias of the trade's sheet, so it is the same
   * instance that `Worksheet` gives.
   */
  protected readonly sheet: LineWorksheet<PricedRow> = inject(LineWorksheet);
  protected readonly tab = inject(PriceTab);
  /**
   * A template reaches only members of its class, so the imported helpers are repeated as fields.
   */
  protected readonly isTicked = isTicked;
  protected readonly countIn = countIn;
  protected readonly counts = counts;

  protected readonly areaLabel = this.tab.areaLabel;
  /**
   * `choices` and `extras` divide this list between them without overlap, and each keeps its
   * order.
   */
  protected readonly inputs = computed(() => this.sheet.inputsOf(this.line().row));
  protected readonly choices = computed(() => this.inputs().filter((each) => each.kind === 'choice'));
  protected readonly extras = computed(() => this.inputs().filter((each) => each.kind !== 'choice'));
  /**
   * The unit in the label has to agree with how `typedPrices` reads the field. With $ and ¢, a
   * price per foot is labelled ¢ and one per square metre $. A currency without a minor unit gets
   * its major symbol.
   */
  protected readonly ownPrices = computed((): OwnPriceField[] => {
    const units = this.sheet.priceUnits();
    const { xml1, xml2 = '' } = units.currency;
    const isMinor = usesMinorUnit(units);
    const { each, total } = this.sheet.ownPriceSteps;
    // As fine as with a minor unit: its tenths are thousandths of the major one.
    const perArea = each && !isMinor && !units.isMetric ? each * 100 : each;
    // A step of 10, say, becomes 1000 for feet without a minor unit. Metres keep the sheet's own
    // step, and so does the total, which is in major units either way.
    return [
      {
        kind: 'each',
        label: `Your price/${this.areaLabel} (${isMinor ? xml2 : xml1})`,
        decimalPlace: perArea,
      },
      { kind: 'total', label: `Your price (${xml1})`, decimalPlace: total },
    ];
  });

  /**
   * The tab keeps the changed fields of the whole worksheet in one set, the wage among them, so
   * the key is built from the line as well as the field. It has to be the id under which the
   * change was marked.
   */
  protected isChanged(field: string): boolean {
    return this.tab.changedFields().has(this.sheet.inputId(this.line(), field));
  }
}
