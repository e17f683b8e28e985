/*
 * Shows the disinfecting worksheet's lines inside the common worksheet view, with the total above
 * them only when there is more than one line. Lines are tracked by their row's id, so a line's
 * component is kept when the sheet replaces the line object with a new one.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PriceTotal } from '../Worksheet/priceTotal';
import { WorksheetLine } from '../Worksheet/worksheetLine';
import { worksheetProviders } from '../Worksheet/worksheetProviders';
import { WorksheetView } from '../Worksheet/worksheetView';
import { DisinfectWorksheet } from './disinfectWorksheet';

/** The price of a disinfecting bid. */
@Component({
  selector: 'sv-disinfect-price',
  template: `
    <sv-worksheet-view>
      @if (sheet.lines().length > 1) {
        <sv-price-total />
      }
      @for (line of sheet.lines(); track line.row.id) {
        <sv-worksheet-line [line]="line" />
      }
    </sv-worksheet-view>
  `,
  imports: [PriceTotal, WorksheetLine, WorksheetView],
  providers: worksheetProviders(DisinfectWorksheet),
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DisinfectPriceController {
  protected readonly sheet = inject(DisinfectWorksheet);
}
