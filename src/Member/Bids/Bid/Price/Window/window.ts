/*
 * Lays out the window worksheet for its template. `WindowWorksheet` holds the records, rows and
 * totals; this component derives from them the cards of each floor, the list of gutters and the
 * warning about a low price. As these are computed from the sheet's signals, they follow it
 * without any calls to refresh them.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Field } from '@/common/Widgets/field/field';
import { FoldingSection } from '@/common/Widgets/foldingSection/foldingSection';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { PriceTab } from '../priceTab';
import { ratings } from '../Worksheet/lineInputs';
import { PriceRange } from '../Worksheet/priceRange';
import { Recalculate } from '../Worksheet/recalculate';
import { WorkHeader } from '../Worksheet/workHeader';
import { worksheetProviders } from '../Worksheet/worksheetProviders';
import { WorksheetView } from '../Worksheet/worksheetView';
import type { WorkKind } from './windowPrice';
import { WindowRowView } from './windowRowView';
import { extraKinds, floorNumber, paneKinds, rowKey } from './windowSheet';
import { WindowWorksheet } from './windowWorksheet';

/** The price of a window bid. */
@Component({
  selector: 'sv-window-price',
  templateUrl: './window.html',
  styleUrl: './window.scss',
  imports: [
    Field,
    FilterSelect,
    FoldingSection,
    MatButton,
    PriceRange,
    Recalculate,
    WindowRowView,
    WorkHeader,
    WorksheetView,
  ],
  providers: worksheetProviders(WindowWorksheet),
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WindowPriceController {
  protected readonly sheet = inject(WindowWorksheet);
  protected readonly tab = inject(PriceTab);
  protected readonly ratings = ratings;
  protected readonly rowKey = rowKey;
  protected readonly gutterLabels = ['1st Floor', '2nd Floor'];

  /** Each floor has a card for its panes and one for the rest. */
  protected readonly cards = computed(() =>
    this.sheet.records().floors.flatMap((floor) =>
      [paneKinds, extraKinds].map((kinds: readonly WorkKind[]) => ({
        id: `${floor.id}-${kinds[0]}`,
        title: `${floor.floorName} Floor - ${this.sheet.selectedType().name}`,
        rows: this.sheet
          .shownRows()
          .filter((row) => row.floor === floorNumber(floor) && kinds.includes(row.kind)),
      })),
    ),
  );
  /**
   * The gutters of both floors share one list. They appear on no card, as neither `paneKinds` nor
   * `extraKinds` includes them.
   */
  protected readonly gutters = computed(() =>
    this.sheet.shownRows().filter(({ kind }) => kind === 'gutters'),
  );
  /**
   * Has three outcomes: true when even the high end is too low, 'low' when just the low end is,
   * and false otherwise. The high end has to be tested first, or the worse case would pass for the
   * milder one.
   */
  protected readonly tooLow = computed(() => {
    const { low, high } = this.sheet.total();
    return this.sheet.isTooLow(high) || (this.sheet.isTooLow(low) && 'low');
  });

  /**
   * The key may be stored as a number, hence the comparison as text. An unknown key gives
   * undefined.
   */
  protected ratingOf(key: unknown) {
    return ratings.find((rating) => rating.key === String(key));
  }
}
