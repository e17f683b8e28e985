/*
 * Shows the price worksheet of a move in/out bid: a row for the units expected per month, marked
 * `besideWage`, and then one line for each layout. Row and lines work on the same
 * `MovingWorksheet`, so choosing another number of units affects the price of every layout.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { WorksheetLine } from '../Worksheet/worksheetLine';
import { worksheetProviders } from '../Worksheet/worksheetProviders';
import { WorksheetView } from '../Worksheet/worksheetView';
import { MovingWorksheet } from './movingWorksheet';
import { UnitsRow } from './unitsRow';

/** The price of a move in/out bid. */
@Component({
  selector: 'sv-moving-price',
  template: `
    <sv-worksheet-view>
      <sv-units-row besideWage />
      @for (line of sheet.lines(); track line.row.id) {
        <sv-worksheet-line [line]="line" />
      }
    </sv-worksheet-view>
  `,
  imports: [UnitsRow, WorksheetLine, WorksheetView],
  providers: worksheetProviders(MovingWorksheet),
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MovingPriceController {
  protected readonly sheet = inject(MovingWorksheet);
}
