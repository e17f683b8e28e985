/*
 * Shows the worksheet of a carpet bid: a line for each entry of the sheet, and the upholstery
 * below them. The sheet does the reading, pricing and saving. Once it finds that the bid uses
 * custom pricing, a notice takes the place of the whole worksheet, upholstery included.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { WorksheetLine } from '../Worksheet/worksheetLine';
import { worksheetProviders } from '../Worksheet/worksheetProviders';
import { WorksheetView } from '../Worksheet/worksheetView';
import { CarpetWorksheet } from './carpetWorksheet';
import { UpholsterySection } from './upholsterySection';

/** The price of a carpet bid. */
@Component({
  selector: 'sv-carpet-price',
  template: `
    @if (sheet.useCustomPricing()) {
      <p class="svPage">Custom Pricing Not Supported On Mobile</p>
    } @else {
      <sv-worksheet-view>
        @for (line of sheet.lines(); track line.row.id) {
          <sv-worksheet-line [line]="line" />
        }
        <sv-upholstery />
      </sv-worksheet-view>
    }
  `,
  imports: [UpholsterySection, WorksheetLine, WorksheetView],
  providers: worksheetProviders(CarpetWorksheet),
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CarpetPriceController {
  protected readonly sheet = inject(CarpetWorksheet);
}
