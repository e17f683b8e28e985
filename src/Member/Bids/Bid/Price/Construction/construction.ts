/*
 * Lays out the price of a construction bid: the total, a worksheet line for each row that the
 * sheet holds, and the windows below them. ConstructionWorksheet and WindowCleaning are provided
 * on the component itself, so the sheet and the window section share one WindowCleaning: panes
 * entered in the section are those that the sheet prices and saves.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PriceTotal } from '../Worksheet/priceTotal';
import { WorksheetLine } from '../Worksheet/worksheetLine';
import { worksheetProviders } from '../Worksheet/worksheetProviders';
import { WorksheetView } from '../Worksheet/worksheetView';
import { ConstructionWorksheet } from './constructionWorksheet';
import { WindowCleaning } from './windowCleaning';
import { WindowSection } from './windowSection';

/** The price of a bid for cleaning after construction work. */
@Component({
  selector: 'sv-construction-price',
  template: `
    <sv-worksheet-view>
      <sv-price-total />
      @for (line of sheet.lines(); track line.row.id) {
        <sv-worksheet-line [line]="line" />
      }
      <sv-window-section />
    </sv-worksheet-view>
  `,
  imports: [PriceTotal, WindowSection, WorksheetLine, WorksheetView],
  providers: [...worksheetProviders(ConstructionWorksheet), WindowCleaning],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConstructionPriceController {
  protected readonly sheet = inject(ConstructionWorksheet);
}
