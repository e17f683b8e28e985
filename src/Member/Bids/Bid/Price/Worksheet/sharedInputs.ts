/*
 * Turns the row of a line into pairs of label and text, for reading only. The inputs come from the
 * sheet's `inputsOf`, and each is worded by its kind. The list is a computed, so it follows the
 * `line` input.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { PriceTab } from '../priceTab';
import { isTicked } from '@/domain/Bids/Worksheets/rowFlags';
import { countIn, type LineInput } from './lineInputs';
import { LineWorksheet, type SheetLine } from './lineWorksheet';

/** The area and the options of another line, as text. */
@Component({
  selector: 'sv-shared-inputs',
  template: `
    <dl>
      @for (fact of facts(); track fact.label) {
        <div [class.wide]="fact.isLong">
          <dt>{{ fact.label }}</dt>
          <dd>{{ fact.text }}</dd>
        </div>
      }
    </dl>
  `,
  styleUrl: './sharedInputs.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SharedInputs {
  readonly line = input.required<SheetLine>();

  private readonly sheet = inject(LineWorksheet);
  private readonly areaLabel = inject(PriceTab).areaLabel;

  /**
   * The template tracks facts by label, so the labels within one line have to differ.
   */
  protected readonly facts = computed(() => {
    const { row, area } = this.line();
    const textOf = (input: LineInput) => {
      if (input.kind === 'choice') {
        // Keys are compared as text, so a row holding the number 2 still finds the option "2". A
        // value that matches no option gives an empty text.
        return input.options.find(({ key }) => key === String(row[input.field]))?.value ?? '';
      }
      // The tick decides before the count: an unticked count reads "n/a" whatever number its count
      // field holds, and a ticked one with 3 reads "3".
      if (!isTicked(row, input.field)) return input.kind === 'count' ? 'n/a' : '–';
      return input.kind === 'count' ? String(countIn(row, input.countField)) : '✓';
    };
    const inputs = this.sheet
      .inputsOf(row)
      .map((input) => ({ label: input.label, text: textOf(input), isLong: input.kind === 'choice' }));
    return [{ label: this.areaLabel, text: area, isLong: true }, ...inputs];
  });
}
