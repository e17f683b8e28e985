/*
 * Shows the price worksheet of a hard floor bid, with one line for each entry of `sheet.lines()`.
 * A line with a seal color also gets a "Clean + Seal" range inside it. That range is read without
 * naming a line, so all such lines show the same amounts, while the mark for a price that is too
 * low is decided line by line.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PriceRange } from '../Worksheet/priceRange';
import { WorksheetLine } from '../Worksheet/worksheetLine';
import { worksheetProviders } from '../Worksheet/worksheetProviders';
import { WorksheetView } from '../Worksheet/worksheetView';
import { TileWorksheet } from './tileWorksheet';

/** The price of a hard floor bid. */
@Component({
  selector: 'sv-tile-price',
  template: `
    @let symbol = sheet.currency().xml1;
    <sv-worksheet-view>
      @for (line of sheet.lines(); track line.row.id) {
        <sv-worksheet-line [line]="line">
          @if (sheet.hasSealColor(line)) {
            <sv-price-range
              label="Clean + Seal"
              [low]="symbol + sheet.cleanAndSeal().low"
              [high]="symbol + sheet.cleanAndSeal().high"
              [tooLow]="sheet.isTooLow(line)"
            />
          }
        </sv-worksheet-line>
      }
    </sv-worksheet-view>
  `,
  imports: [PriceRange, WorksheetLine, WorksheetView],
  providers: worksheetProviders(TileWorksheet),
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TilePriceController {
  protected readonly sheet = inject(TileWorksheet);
}
