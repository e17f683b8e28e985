/*
 * Shows the price worksheet of a maid service bid, with one line for each entry of
 * `sheet.lines()`. The worksheet supplies each title and, through `areaSourceOf`, the line whose
 * area and options a rhythm takes over, so the component itself holds no state or rules.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { WorksheetLine } from '../Worksheet/worksheetLine';
import { worksheetProviders } from '../Worksheet/worksheetProviders';
import { WorksheetView } from '../Worksheet/worksheetView';
import { MaidWorksheet } from './maidWorksheet';

/** The price of a maid service bid. */
@Component({
  selector: 'sv-maid-price',
  template: `
    <sv-worksheet-view>
      @for (line of sheet.lines(); track line.row.id) {
        <sv-worksheet-line
          [line]="line"
          [title]="sheet.titleOf(line)"
          [inputsFrom]="sheet.areaSourceOf(line.row)"
        />
      }
    </sv-worksheet-view>
  `,
  imports: [WorksheetLine, WorksheetView],
  providers: worksheetProviders(MaidWorksheet),
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MaidPriceController {
  protected readonly sheet = inject(MaidWorksheet);
}
